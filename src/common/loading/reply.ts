import { StepEnded, type ApiReply } from '@/api/service'

/** The data of a successful reply, or undefined. Unlike `accepted`, it never ends the action. */
export const dataOf = <T>(reply: ApiReply<T> | undefined) =>
  reply?.status === 1 ? reply.data : undefined

/** Wraps a plain value as a reply for `useRecord`. Undefined counts as a failure. */
export const asReply = <T>(data: T | undefined): ApiReply<T> | undefined =>
  data === undefined ? undefined : { status: 1, msg: '', data }

/** `.catch(unlessEnded)` carries on after a failed or overtaken load, but rethrows real errors. */
export function unlessEnded(error: unknown): undefined {
  if (!(error instanceof StepEnded)) throw error
}
