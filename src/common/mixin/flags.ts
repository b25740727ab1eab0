/** Counts a list's entries, a string's characters or an object's fields. Anything else has size 0. */
const size = (value: unknown) => Object.keys(value ?? {}).length

/**
 * Whether a value, or its `field`, is non-empty. Mode "object" returns its size instead, and any
 * other mode returns the value or field itself.
 */
export function mixinSizeOf(value: unknown, field?: string): boolean
export function mixinSizeOf(value: unknown, field: string, mode: 'object'): number
export function mixinSizeOf(value: unknown, field: string, mode: string): unknown
export function mixinSizeOf(value: unknown, field = '', mode = 'boolean') {
  const part = field && size(value) ? (value as Record<string, unknown>)[field] : value
  if (mode === 'boolean') return size(part) > 0
  return mode === 'object' ? size(part) : part
}

/** Reads a server switch, which may be a boolean, a number, a string, a list or an object. */
export function mixinIsTrue(flag: unknown) {
  if (typeof flag === 'object') return size(flag) > 0
  const number = Number(flag)
  if (!Number.isNaN(number)) return number > 0
  return typeof flag === 'string' && flag !== 'false'
}
