/* eslint-disable @typescript-eslint/no-empty-object-type */

/** The server's reply. Status 1 is success; the request layer reports any other status itself. */
export interface ApiReply<T = unknown> {
  status: number
  msg: string
  data: T
  /** The page size, for paged lists. */
  per?: number
}

/**
 * The type of each endpoint's data on success, by path. The module that owns the record adds it,
 * and the compiler then requires a shape for the endpoint (see shapes.ts):
 *
 *     declare module '@/api/replies' {
 *       interface Replies {
 *         '/address/list': Address[] | null
 *       }
 *     }
 */
export interface Replies {}

/** Reply fields next to `data`, such as a list's `summary`. Modules extend it like `Replies`. */
export interface BesideData {}

export type ReplyOf<Path extends string> = Path extends unknown
  ? ApiReply<Path extends keyof Replies ? Replies[Path] : unknown> &
      (Path extends keyof BesideData ? BesideData[Path] : unknown)
  : never
