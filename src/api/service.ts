import { readable } from '@/platform/shape'
import { useStore } from '@/store'
import type { RequestOptions } from './common-params'
import { ask, type Failure } from './line'
import { silentEndpoints } from './path-lists'
import type { ApiReply, Replies, ReplyOf, ShapeFor } from './replies'
import { logMisfit, reportFailure, reportReply } from './reports'
import type { ReplyShape } from './reading'
import type { Fields } from './signJiami'

export type { ApiReply }

/**
 * Thrown to end an action early when there is nothing more to tell the customer. It need not be
 * caught: the app's error handler ignores it.
 */
export class StepEnded extends Error {
  constructor(readonly reason?: unknown) {
    super('step ended')
  }
}

/** Ends an action because nobody is signed in, or no longer. Whoever can be asked to log in has been. */
export class SignedOut extends StepEnded {}

export interface PostOptions extends RequestOptions {
  /**
   * For polled or parallel calls: a failure opens no dialog while another dialog is open, and a
   * timeout never restarts the app. "silently": a failure opens no dialog at all.
   */
  repeats?: boolean | 'silently'
}

/**
 * For what the customer has not asked for, such as a popup or a renewal in the background: nobody
 * misses it, so no failure is told.
 */
export const unasked = { repeats: 'silently' } as const satisfies PostOptions

type Options<Path> = [Path] extends [keyof Replies]
  ? [fields: Fields | undefined, options: PostOptions & { shape: ShapeFor<Path> }]
  : [fields?: Fields, options?: PostOptions]

/** Calls the operator's server. A path that has a type in `Replies` must give a shape. */
export function post<Path extends string>(
  path: Path,
  ...rest: Options<Path>
): Promise<ReplyOf<Path>>
export async function post(
  path: string,
  fields: Fields = {},
  { shape, ...options }: PostOptions & { shape?: ReplyShape } = {},
): Promise<ApiReply> {
  const { request, answer } = ask(path, fields, options)
  request.repeats = options.repeats

  const reply = await answer.catch((failure: Failure) => {
    reportFailure(failure, request)
    throw new StepEnded(failure)
  })
  useStore().setSkeletonShow(true)
  if (typeof reply.body === 'string' && /<!doctype/i.test(reply.body)) {
    reportFailure({ errMsg: 'request:ok', ...reply }, request)
  } else {
    reportReply(reply, request)
  }
  const body = reply.body as ApiReply
  // No refusal: whoever logs in again may get another answer.
  if (body.status === -1) throw new SignedOut(body)
  if (body.status !== 1 || !shape) return body
  const data = readable(body.data ?? null, shape)
  if (data !== undefined) return { ...body, data }

  const failure = { errMsg: 'request:ok, data of another shape', ...reply }
  if (shape.isQuiet || silentEndpoints.has(path)) {
    logMisfit(failure, request)
    return { status: 0, msg: '', data: undefined }
  }
  reportFailure(failure, request)
  throw new StepEnded(failure)
}
