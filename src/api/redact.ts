const left_out = new Set(['token', 'vy-token'])
const hidden = new Set(['password', 'id_card', 'driver_license_no', 'mobile', 'phone'])

/** A record for the log or the clipboard: without tokens, and without what the customer keeps private. */
export function redact(value: unknown, alsoHidden: string[] = []): unknown {
  if (Array.isArray(value)) return value.map(item => redact(item, alsoHidden))
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.entries(value)
      .filter(([key]) => !left_out.has(key.toLowerCase()))
      .map(([key, field]) => [
        key,
        field && (hidden.has(key) || alsoHidden.includes(key)) ? '***' : redact(field, alsoHidden),
      ]),
  )
}
