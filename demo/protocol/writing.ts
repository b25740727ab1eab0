import { isRecord } from '../../src/platform/shape'
import type { Call } from './call'

/**
 * Other servers write the same replies otherwise. `WRITING=texts npm start` has the demo write like one of
 * them.
 */
export const writings = {
  /** Every number comes as text. */
  texts: (value: unknown) => (typeof value === 'number' ? String(value) : value),

  /** An empty list comes as null, and an empty record as an empty list. */
  nulls(value: unknown) {
    if (Array.isArray(value)) return value.length ? value : null
    return isRecord(value) && !Object.keys(value).length ? [] : value
  },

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
  return JSON.parse(JSON.stringify(data ?? null), (_, value: unknown) => write(value))
}
