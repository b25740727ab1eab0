import { StepEnded, type ApiReply } from '@/api/service'

/** The data of a yes, for a step that goes on without it. */
export const dataOf = <T>(reply: ApiReply<T> | undefined) =>
  reply?.status === 1 ? reply.data : undefined

/** Lets `useRecord` load what doesn't come as a reply. Nothing counts as a failure. */
export const asReply = <T>(data: T | undefined): ApiReply<T> | undefined =>
  data === undefined ? undefined : { status: 1, msg: '', data }

/** Goes on after a load that failed or was overtaken, but hides no fault: `.catch(unlessEnded)`. */
export function unlessEnded(error: unknown): undefined {
  if (!(error instanceof StepEnded)) throw error
}
