import type { ReplyShape } from './reading'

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

/**
 * The same data from a server that writes null for an empty list or record: whatever may be missing
 * may also be null. A list or record that a type requires is one that the endpoint's shape insists on,
 * or that is filled in before anyone reads it. Plain values need neither: a screen stands without one.
 */
type WithNulls<Data> = Data extends object
  ? {
      [Name in keyof Data]: undefined extends Data[Name]
        ? WithNulls<Data[Name]> | (NonNullable<Data[Name]> extends object ? null : never)
        : WithNulls<Data[Name]>
    }
  : Data

type EmptyList<Data> = Data extends readonly unknown[] ? null : never

/** A record of which every part may be missing or null. */
export type Incomplete<Data> = { [Name in keyof Data]?: Data[Name] | null }

/** The shape that a path with a type has to give. */
export type ShapeFor<Path extends keyof Replies> =
  WithNulls<Replies[Path]> | EmptyList<Replies[Path]> extends Replies[Path]
  ? ReplyShape
  : 'Each list and record of the reply that may be missing may also be null'

/** Reply fields next to `data`, such as a list's `summary`. Modules extend it like `Replies`. */
export interface BesideData {}

export type ReplyOf<Path extends string> = Path extends unknown
  ? ApiReply<Path extends keyof Replies ? Replies[Path] : unknown> &
      (Path extends keyof BesideData ? BesideData[Path] : unknown)
  : never
