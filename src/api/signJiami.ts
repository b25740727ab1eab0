import { md5 } from 'js-md5'
import { systemService } from '@/settings'

type Scalar = string | number | boolean | null | undefined

/** The values that a form field can hold. Objects must be passed as JSON text. */
export type Fields = Record<string, Scalar | readonly Scalar[]>

export const listText = (list: readonly Scalar[]) => list.map(item => item ?? 'undefined').join(',')

const unsigned = new Set(['sign', 'content', 'contents', 'test_sign', 'file'])

/**
 * Sorts names in English order: "_", digits, then letters of either case. `localeCompare` would do
 * the same, but it loads the locale's rules while the first request waits.
 */
const rank = (name: string) => name.toLowerCase().replaceAll('_', ' ')
const byRank = (a: string, b: string) => (rank(a) < rank(b) ? -1 : 1)

/**
 * Signs a request. Undefined fields are changed to "undefined" in place, to be sent as they were
 * signed.
 */
export function encrypt(_: string, fields: Fields, version: string) {
  if (!('timestamp' in fields)) return ''
  let text = ''
  for (const name of Object.keys(fields).sort(byRank)) {
    if (unsigned.has(name) || name.includes('[')) continue
    const value = fields[name]
    if (Array.isArray(value)) text += name + listText(value)
    else if (value === undefined) text += name + (fields[name] = 'undefined')
    else if (value !== null && typeof value !== 'object') text += name + value
  }
  return md5(text + version + systemService.signSuffix)
}
