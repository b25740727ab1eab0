import type { Shape } from '@/platform/shape'
import { useStore } from '@/store'
import type { RequestOptions } from './common-params'
import { ask, type Failure } from './line'
import { reportFailure, reportReply } from './reports'
import type { Fields } from './signJiami'

/** What the server answers. Callers act on status 1; everything else the customer has been told here. */
export interface ApiReply<T = unknown> {
  status: number
  msg: string
  data: T
  /** The size of a page, on lists. */
  per?: number
}

/** A step that ended early, after the customer was told why. Whoever is not prepared for it just stops. */
export class StepEnded extends Error {
  constructor(readonly reason?: unknown) {
    super('step ended')
  }
}

export interface PostOptions extends RequestOptions {
  /** The call repeats, or runs beside others: while a dialog is open, its failure opens no other. */
  repeats?: boolean
  /** What the data of a yes must look like. With any other, the call has failed like one without a reply. */
  shape?: Shape
}

export async function post<T = unknown>(
  path: string,
  fields: Fields = {},
  options: PostOptions = {},
): Promise<ApiReply<T>> {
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
  const body = reply.body as ApiReply<T>
  if (body.status === 1 && options.shape && !options.shape(body.data)) {
    reportFailure({ errMsg: 'request:ok, data of another shape', ...reply }, request)
    throw new StepEnded(reply)
  }
  return body
}
