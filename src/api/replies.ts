/* eslint-disable @typescript-eslint/no-empty-object-type */

/** What the server answers. Callers act on status 1; everything else the customer has been told here. */
export interface ApiReply<T = unknown> {
  status: number
  msg: string
  data: T
  /** The size of a page, on lists. */
  per?: number
}

/**
 * The data of each endpoint's yes, by its path. The module that owns the record adds it, and the compiler
 * then asks for the endpoint's shape (see shapes.ts):
 *
 *     declare module '@/api/replies' {
 *       interface Replies {
 *         '/address/list': Address[] | null
 *       }
 *     }
 */
export interface Replies {}

/** What stands beside the data, such as a list's `summary`. It is added in the same way. */
export interface BesideData {}

export type ReplyOf<Path extends string> = Path extends unknown
  ? ApiReply<Path extends keyof Replies ? Replies[Path] : unknown> &
      (Path extends keyof BesideData ? BesideData[Path] : unknown)
  : never
