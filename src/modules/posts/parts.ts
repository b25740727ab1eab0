import { isRecord } from '@/platform/shape'

/** Readers for parts of a reply that can't be relied on. */

export const recordsIn = <T>(value: unknown) =>
  (Array.isArray(value) ? value.filter(isRecord) : []) as unknown as T[]

export const textOf = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ''
