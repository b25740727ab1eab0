/**
 * The compiler can't vouch for values from the server or from storage. A shape checks such a value
 * at run time. It names only the parts that would break the app if they were wrong.
 */
export type Shape = (value: unknown) => boolean

export const isRecord = (value: unknown): value is Record<string, unknown> =>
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

const code = either(text, number)

function record(fields: Record<string, Shape> = {}): Shape {
  const checks = Object.entries(fields)
  return value => isRecord(value) && checks.every(([name, fits]) => fits(value[name]))
}

const list =
  (entry = anything): Shape =>
  value =>
    Array.isArray(value) && value.every(entry)

export const is = {
  anything,
  nothing,
  text,
  number,
  flag,
  /** An id, a code or an amount, which may come as a number or as a string. */
  code,
  /** The numeric id of a zone, a user, a shop or the like. */
  id: (value: unknown) => code(value) && /^\d{1,20}$/.test(String(value)),
  either,
  optional: (shape: Shape) => either(nothing, shape),
  record,
  list,
  /** A list of records, or none. */
  rows: either(nothing, list(record())),
  /** An object with any keys, whose values all have one shape. */
  table:
    (entry = anything): Shape =>
    value =>
      isRecord(value) && Object.values(value).every(entry),
}

/** Either a shape that the whole value must have, or a filter that keeps the value's valid parts. */
export type Check = Shape | { keep: (value: unknown) => unknown }

function keepFields(value: unknown, checkOf: (name: string) => Check) {
  if (!isRecord(value)) return undefined
  const read = Object.entries(value).map(([name, field]) => [name, readable(field, checkOf(name))])
  return Object.fromEntries(read.filter(([, field]) => field !== undefined))
}

/** These checks drop only the invalid entries or fields of a value and keep the rest. */
export const sound = {
  entries: (entry: Shape): Check => ({
    keep: value => (Array.isArray(value) ? value.filter(entry) : undefined),
  }),
  values: (entry: Check): Check => ({ keep: value => keepFields(value, () => entry) }),
  fields: (fields: Record<string, Check>, whole = anything): Check => ({
    keep: value =>
      whole(value)
        ? keepFields(value, name => (name in fields ? fields[name] : anything))
        : undefined,
  }),
}

/** A part is chosen as a whole, so its blank must not stand in for what it lacks. */
const sharedBlank = (part: unknown, blank: unknown) =>
  isRecord(part) && isRecord(blank)
    ? Object.fromEntries(Object.entries(blank).filter(([name]) => name in part))
    : blank

/**
 * Brings a value into the shape of a blank one, which stands in for what is missing or of another kind.
 * What a list holds, and what the blank doesn't name, stays as it is.
 */
export function fitted(value: unknown, blank: unknown): unknown {
  if (isRecord(blank)) {
    const known = isRecord(value) ? value : {}
    const fields = Object.entries(blank).map(([name, part]) => [
      name,
      fitted(known[name], sharedBlank(known[name], part)),
    ])
    // In the order of the blank, as the two may be compared as texts.
    return { ...blank, ...known, ...Object.fromEntries(fields) }
  }
  const kind = [code, flag, list()].find(fits => fits(blank)) ?? anything
  if (value === undefined || !kind(value)) return blank
  return text(blank) ? String(value) : value
}

/** Returns the part of a value that passes the check, or undefined if none does. */
export function readable(value: unknown, check: Check) {
  if (typeof check !== 'function') return check.keep(value)
  return check(value) ? value : undefined
}
