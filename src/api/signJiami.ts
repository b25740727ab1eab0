import { md5 } from 'js-md5'
import { systemService } from '@/settings'

type Scalar = string | number | boolean | null | undefined

/** What a form can hold. Records go as JSON text. */
export type Fields = Record<string, Scalar | readonly Scalar[]>

export const listText = (list: readonly Scalar[]) => list.map(item => item ?? 'undefined').join(',')

const unsigned = new Set(['sign', 'content', 'contents', 'test_sign', 'file'])

// One order for all phones, whatever language they are set to: the server sorts the same way.
const compare = (a: string, b: string) => a.localeCompare(b, 'en')

/** The signature of a request. Fields without a value are set to "undefined", as they are signed and sent. */
export function encrypt(_: string, fields: Fields, version: string) {
  if (!('timestamp' in fields)) return ''
  let text = ''
  for (const name of Object.keys(fields).sort(compare)) {
    if (unsigned.has(name) || name.includes('[')) continue
    const value = fields[name]
    if (Array.isArray(value)) text += name + listText(value)
    else if (value === undefined) text += name + (fields[name] = 'undefined')
    else if (value !== null && typeof value !== 'object') text += name + value
  }
  return md5(text + version + systemService.signSuffix)
}
