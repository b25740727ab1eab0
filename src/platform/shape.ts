/**
 * Types end where a value comes from outside: from the server, or from what an earlier run has stored.
 * A shape tells whether such a value can be read. It names only what the app would trip over.
 */
export type Shape = (value: unknown) => boolean

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const anything: Shape = () => true
const text: Shape = value => typeof value === 'string'
const number: Shape = value => typeof value === 'number'
const flag: Shape = value => typeof value === 'boolean'
const nothing: Shape = value => value === undefined || value === null

const either =
  (...shapes: Shape[]): Shape =>
  value =>
    shapes.some(fits => fits(value))

const record =
  (fields: Record<string, Shape> = {}): Shape =>
  value =>
    isRecord(value) && Object.entries(fields).every(([name, fits]) => fits(value[name]))

const list =
  (entry = anything): Shape =>
  value =>
    Array.isArray(value) && value.every(entry)

export const is = {
  anything,
  text,
  number,
  flag,
  /** An id, a code or an amount, which come as a number or as its text. */
  code: either(text, number),
  either,
  optional: (shape: Shape) => either(nothing, shape),
  record,
  list,
  /** Entries of one shape, under keys of any name. */
  table:
    (entry = anything): Shape =>
    value =>
      isRecord(value) && Object.values(value).every(entry),
}
