import { isRecord } from '../../src/platform/shape'
import type { Call } from './call'

const isNothing = (value: unknown) =>
  value === null || value === '' || (typeof value === 'object' && !Object.keys(value).length)

/**
 * Other servers write the same replies otherwise. `WRITING=texts npm start` has the demo write like one of
 * them.
 */
export const writings = {
  /** Every number comes as text, and every switch as "1" or "0". */
  texts(value: unknown) {
    if (typeof value === 'boolean') return value ? '1' : '0'
    return typeof value === 'number' ? String(value) : value
  },

  /** An empty list comes as null, and an empty record as an empty list. */
  nulls(value: unknown) {
    if (Array.isArray(value)) return value.length ? value : null
    return isRecord(value) && !Object.keys(value).length ? [] : value
  },

  /** A text of digits only comes as a number, if it can be read back from that. */
  numbers: (value: unknown) =>
    typeof value === 'string' && /^\d+$/.test(value) && String(Number(value)) === value
      ? Number(value)
      : value,

  /** An empty text comes as null. */
  blanks: (value: unknown) => (value === '' ? null : value),

  /** What is empty or null is left out of its record. */
  absent: (value: unknown) =>
    isRecord(value)
      ? Object.fromEntries(Object.entries(value).filter(([, part]) => !isNothing(part)))
      : value,

  /** Each row has a field that the app doesn't know. Pictures have a host of their own. */
  strangers: (value: unknown) =>
    isRecord(value) && 'id' in value ? { ...value, tenant: { no: 7, notes: [null] } } : value,
}

type Writing = keyof typeof writings

export const chosenWriting = () => process.env.WRITING as Writing | undefined

/** The image host of an operator who has one. */
export const ownPictures = ({ operator, origin }: Call) =>
  operator.writing === 'strangers' ? `${origin}/own-pictures` : ''

/** Writes a reply's data, from the innermost values outwards. */
export function rewrite(data: unknown, writing?: Writing): unknown {
  if (!writing) return data
  const write = writings[writing]
  // As in the reply's text, a date is a plain value and what is undefined is missing.
  const reply = JSON.parse(JSON.stringify({ data: data ?? null }), (_, value: unknown) =>
    write(value),
  )
  return reply.data
}
