import { is, isRecord, readable, type Check } from '@/platform/shape'
import { vedarava } from '@/platform/vedarava'

/**
 * The parts of reply shapes. Servers write the same data in several ways: an empty list may come as
 * null, an empty record as null or `[]`. These checks read them all alike.
 * The stricter `is.record` and `is.list` are for what must come whole.
 */

/** How many rows the server sent where some were left out, by the list that was kept. */
const sent = new WeakMap<readonly unknown[], number>()
export const sentCount = (rows: readonly unknown[]) => sent.get(rows) ?? rows.length

/** One bad row hides no others. Where no row fits, the whole list counts as misshapen. */
export const list = (row: Check): Check => ({
  keep(value) {
    if (!Array.isArray(value)) return undefined
    const read = value.map(entry => readable(entry, row))
    const kept = read.filter(entry => entry !== undefined)
    if (kept.length === value.length) return kept
    if (!kept.length) return undefined
    vedarava.log('rows left out', { rows: value.filter((_, index) => read[index] === undefined) })
    sent.set(kept, value.length)
    return kept
  },
})

/** The fields that are named must fit; each of them is replaced by what was read. */
export const record = (fields: Record<string, Check> = {}): Check => ({
  keep(value) {
    if (!isRecord(value)) return undefined
    for (const [name, check] of Object.entries(fields)) {
      const part = readable(value[name] ?? null, check)
      if (part === undefined) return undefined
      if (part !== null || name in value) value[name] = part
    }
    return value
  },
})

export const optional = (check: Check): Check => ({
  keep: value => (is.nothing(value) ? null : readable(value, check)),
})

export const either = (...checks: Check[]): Check => ({
  keep: value => checks.map(check => readable(value, check)).find(read => read !== undefined),
})

/** A text. One of digits may come as a number. */
export const text: Check = { keep: value => (is.code(value) ? String(value) : undefined) }

/** What a customer has typed, such as a phone number. A record stands without it. */
export const words: Check = { keep: value => (is.code(value) ? String(value) : '') }

/** The id of a zone. Servers write 0 for none, also as a text. */
export const zoneId = optional({ keep: value => (Number(value) ? value : 0) })

export const isEmpty = (value: unknown) =>
  (Array.isArray(value) || isRecord(value)) && !Object.keys(value).length

/** A record that may be missing or empty. One that needs some field is missing if it is empty. */
export function maybe(fields?: Record<string, Check>) {
  const whole = record(fields)
  return optional({
    keep: value => (isEmpty(value) ? (readable({}, whole) ?? null) : readable(value, whole)),
  })
}

/** A list of records, or none. */
export const rows = optional(list(record()))

/** The shape of a successful reply's data. Data that doesn't fit is treated like a network failure. */
export type ReplyShape = Check & { isQuiet?: true }

/**
 * For calls that the app can do without. Malformed data then opens no dialog and throws nothing: it
 * becomes a refusal without a message, as for `silentEndpoints`. Never use it for a call that
 * creates something.
 */
export const quiet = (check: Check): ReplyShape => ({
  keep: value => readable(value, check),
  isQuiet: true,
})
