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
  /** The number of a zone, a user, a shop or the like. */
  id: (value: unknown) => either(text, number)(value) && /^\d{1,20}$/.test(String(value)),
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

/** A shape that a value has as a whole, or a way to keep those of its parts that have theirs. */
export type Check = Shape | { keep: (value: unknown) => unknown }

const keepFields = (value: unknown, fits: (field: [string, unknown]) => boolean) =>
  isRecord(value) ? Object.fromEntries(Object.entries(value).filter(fits)) : undefined

/** For values of many parts, where a broken part must not cost the others. */
export const sound = {
  entries: (entry: Shape): Check => ({
    keep: value => (Array.isArray(value) ? value.filter(entry) : undefined),
  }),
  values: (entry: Shape): Check => ({
    keep: value => keepFields(value, ([, field]) => entry(field)),
  }),
  fields: (fields: Record<string, Shape>, whole = anything): Check => ({
    keep(value) {
      if (!isRecord(value) || !whole(value)) return undefined
      const broken = Object.keys(fields).filter(name => name in value && !fields[name](value[name]))
      return broken.length ? keepFields(value, ([name]) => !broken.includes(name)) : value
    },
  }),
}

/** As much of a value as can be read, which may be nothing. */
export function readable(value: unknown, check: Check) {
  if (typeof check !== 'function') return check.keep(value)
  return check(value) ? value : undefined
}
