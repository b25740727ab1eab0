/** Entries of a list, characters of a text, fields of a record; anything else has none. */
const size = (value: unknown) => Object.keys(value ?? {}).length

/** Whether there is anything in a value or in one of its fields. "object" counts it, other modes give it. */
export function mixinSizeOf(value: unknown, field?: string): boolean
export function mixinSizeOf(value: unknown, field: string, mode: 'object'): number
export function mixinSizeOf(value: unknown, field: string, mode: string): unknown
export function mixinSizeOf(value: unknown, field = '', mode = 'boolean') {
  const part = field && size(value) ? (value as Record<string, unknown>)[field] : value
  if (mode === 'boolean') return size(part) > 0
  return mode === 'object' ? size(part) : part
}

/** A switch of the server, in whatever form it comes. */
export function mixinIsTrue(flag: unknown) {
  if (typeof flag === 'object') return size(flag) > 0
  const number = Number(flag)
  if (!Number.isNaN(number)) return number > 0
  return typeof flag === 'string' && flag !== 'false'
}
