/**
 * Readers for what the server sends. A code comes as a number or as its text, a switch also as true
 * or false, and lists and records now and then as JSON text.
 */

/** The code as a number. A missing one is NaN, which is neither 0 nor anything else. */
export const code = (value: unknown) =>
  value === undefined || value === null || value === '' ? NaN : Number(value)

export const isOne = (value: unknown) => code(value) === 1

/** Whether two ids or codes are the same, whichever of them came as text. */
export const same = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

export function parseJson<T>(value: unknown, fallback: T): T {
  if (typeof value !== 'string') return (value as T | null | undefined) ?? fallback
  try {
    return JSON.parse(value) ?? fallback
  } catch {
    return fallback
  }
}

/** An amount in yuan as whole cents, the only way in which amounts add up exactly. */
export const cents = (amount: unknown) => Math.round(Number(amount || 0) * 100)

/** Cents as yuan with two decimals. */
export const yuan = (amount: number) => (amount / 100).toFixed(2)

/** A part of a date or a time, without its fraction. */
export const twoDigits = (count: number) => String(Math.floor(count)).padStart(2, '0')
