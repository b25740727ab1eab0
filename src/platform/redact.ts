const leftOut = new Set(['token', 'vy-token'])
const hidden = new Set([
  ...['password', 'mobile', 'phone'],
  ...['real_name', 'realname', 'emergency_name', 'emergency_phone'],
  ...['id_card', 'id_card_image_front', 'id_card_image_back'],
  ...['driver_license_no', 'driver_license_front', 'driver_license_back'],
  ...['alipay_account', 'pay_image', 'remark'],
  ...['account', 'remarks'],
])

/**
 * Matches mobile numbers, e-mail addresses, which are payment accounts too, and identity card numbers,
 * which are recognised by their date of birth.
 */
const personal =
  /\b(?:86)?1[3-9]\d{9}\b|\b[\w.+-]+@[\w-]+\.[\w.-]+|\b\d{6}(?:19|20)\d\d(?:0[1-9]|1[0-2])(?:0[1-9]|[12]\d|3[01])\d{3}[\dX]\b/gi

/** Matches tokens and hidden fields inside JSON text, even if that text is escaped or cut off. */
const named = new RegExp(
  String.raw`((?:token|${[...hidden].join('|')})\\*"\s*:\s*\\*")(?:[^"\\]|\\+[^"\\])+`,
  'gi',
)

function redactField(key: string, value: unknown) {
  if (leftOut.has(key.toLowerCase())) return undefined
  if (value && hidden.has(key)) return '***'
  if (typeof value === 'object') return value
  const text = String(value)
  const shown = text.replace(personal, '***').replace(named, '$1***')
  return shown === text ? value : shown
}

/** Turns a value into JSON for the log, the clipboard or a dialog, without tokens or personal data. */
export const redact = (value: unknown) => JSON.stringify(value, redactField)
