import { readable } from '@/platform/shape'
import { useStore } from '@/store'
import type { RequestOptions } from './common-params'
import { send, type Failure } from './line'
import { silentEndpoints } from './path-lists'
import type { ApiReply, Replies, ReplyOf, ShapeFor } from './replies'
import { isTimeout, logMisfit, reportFailure, reportReply } from './reports'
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
   * timeout never restarts the app.
   */
  repeats?: boolean
}

let isUnasked = false

/**
 * Sends what the customer has not asked for, such as a popup or a renewal in the background. Nobody misses
 * it, so no failure is told, and nobody is asked to log in. What is sent after a pause needs `after`.
 */
export function unasked<T>(send: () => T) {
  const before = isUnasked
  isUnasked = true
  try {
    return send()
  } finally {
    isUnasked = before
  }
}

/** Wraps what is sent each time a screen is shown: only the first time, the customer has asked for it. */
export function onceAsked<T>(send: () => T) {
  let isFirst = true
  return () => {
    if (!isFirst) return unasked(send)
    isFirst = false
    return send()
  }
}

/** Gives a function that sends later what belongs to the present request, unasked if that is. */
export const asNow = () => (isUnasked ? unasked : <T>(send: () => T) => send())

/** Wraps a request that something has to come before. If nobody has asked for the first, it is unasked, too. */
export const after =
  <Question extends unknown[], Answer>(
    first: (...question: NoInfer<Question>) => unknown,
    ask: (...question: Question) => Promise<Answer>,
  ) =>
  async (...question: Question) => {
    const send = asNow()
    await first(...question)
    return send(() => ask(...question))
  }

type Options<Path> = [Path] extends [keyof Replies]
  ? [fields: Fields | undefined, options: PostOptions & { shape: ShapeFor<Path> }]
  : [fields?: Fields, options?: PostOptions]

/** What came of a request. Only the last one is reported. */
interface Outcome {
  /** Another attempt may succeed. */
  isWorthAnother: boolean
  /** Reports the outcome, and gives the reply or ends the action. */
  conclude: () => ApiReply
}

type AnyOptions = PostOptions & { shape?: ReplyShape }

async function attempt(
  path: string,
  fields: Fields = {},
  { shape, ...options }: AnyOptions = {},
): Promise<Outcome> {
  const { request, answer } = send(path, fields, options)
  request.repeats = isUnasked ? 'silently' : options.repeats
  const fail = (failure: Failure): Outcome => ({
    // Whoever has waited for so long is told.
    isWorthAnother: !isTimeout(failure),
    conclude() {
      reportFailure(failure, request)
      throw new StepEnded(failure)
    },
  })

  const reply = await answer.catch((failure: Failure) => fail(failure))
  if ('conclude' in reply) return reply
  useStore().setSkeletonShow(true)
  const body = reply.body as ApiReply
  const data = body.status === 1 && shape ? readable(body.data ?? null, shape) : body.data
  if (body.status !== 1 || !shape || data !== undefined)
    return {
      // Other codes say what the customer has to do.
      isWorthAnother: !body.status,
      conclude() {
        if (typeof body === 'string' && /<!doctype/i.test(body))
          reportFailure({ errMsg: 'request:ok', ...reply }, request)
        else reportReply(reply, request)
        // No refusal: whoever logs in again may get another answer.
        if (body.status === -1) throw new SignedOut(body)
        return typeof body === 'string' ? body : { ...body, data }
      },
    }

  const misfit = { errMsg: 'request:ok, data of another shape', ...reply }
  if (!shape.isQuiet && !silentEndpoints.has(path)) return fail(misfit)
  return {
    isWorthAnother: true,
    conclude() {
      logMisfit(misfit, request)
      return { status: 0, msg: '', data: undefined }
    },
  }
}

/** Calls the operator's server. A path that has a type in `Replies` must give a shape. */
export function post<Path extends string>(
  path: Path,
  ...rest: Options<Path>
): Promise<ReplyOf<Path>>
export async function post(path: string, fields?: Fields, options?: AnyOptions) {
  return (await attempt(path, fields, options)).conclude()
}

/** The same for what changes nothing at the server: if it fails, it is asked once more. */
export function ask<Path extends string>(path: Path, ...rest: Options<Path>): Promise<ReplyOf<Path>>
export async function ask(path: string, fields?: Fields, options?: AnyOptions) {
  const again = asNow()
  const first = await attempt(path, fields, options)
  return first.isWorthAnother
    ? again(() => post(path, fields, options as PostOptions))
    : first.conclude()
}
