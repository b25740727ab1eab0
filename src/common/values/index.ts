/**
 * Readers for the server's values. Codes come as numbers or strings, switches also as booleans, and
 * lists and records sometimes as JSON text.
 */

/** A code as a number. A missing code gives NaN, so that it isn't mistaken for 0. */
export const code = (value: unknown) =>
  value === undefined || value === null || value === '' ? NaN : Number(value)

export const isOne = (value: unknown) => code(value) === 1

/** Compares two ids or codes, whether they came as numbers or strings. */
export const same = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

export function parseJson<T>(value: unknown, fallback: T): T {
  if (typeof value !== 'string') return (value as T | null | undefined) ?? fallback
  try {
    return JSON.parse(value) ?? fallback
  } catch {
    return fallback
  }
}

/** The texts of a stored list, which is kept as JSON text and may be damaged. */
export function storedTexts(value: unknown) {
  const list = parseJson<unknown>(value, [])
  return Array.isArray(list) ? list.filter(entry => typeof entry === 'string') : []
}

/** Converts yuan to whole cents, so that amounts add up without floating-point errors. */
export const cents = (amount: unknown) => Math.round(Number(amount || 0) * 100)

/** Cents as yuan with two decimals. */
export const yuan = (amount: number) => (amount / 100).toFixed(2)

export const twoDigits = (count: number) => String(Math.floor(count)).padStart(2, '0')

/** A date as YYYY-MM-DD. */
export const dayText = (date: Date) =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(twoDigits).join('-')

/** The chosen ones of some texts, with one more or one less. They keep the order of all. */
export const toggled = (all: readonly string[], chosen: readonly string[], one: string) =>
  all.filter(text => chosen.includes(text) !== (text === one))
