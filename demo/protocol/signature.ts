import { createHash } from 'node:crypto'
import { settings } from './settings'

export type Fields = Partial<Record<string, string>>

const ORDER = '_-,;:!?.0123456789abcdefghijklmnopqrstuvwxyz'
const UNSIGNED = ['sign', 'content', 'contents', 'test_sign', 'file']
const SECONDS_APART = 300

const rank = (letter?: string) => (letter ? ORDER.indexOf(letter) : -1)

/**
 * Sorts punctuation before digits before letters. Case matters only in a tie, with lower case
 * first.
 */
function byName(a: string, b: string) {
  const [x, y] = [a.toLowerCase(), b.toLowerCase()]
  const at = [...x].findIndex((letter, index) => letter !== y[index])
  if (at >= 0) return rank(x[at]) - rank(y[at])
  return x.length - y.length || (a > b ? -1 : 1)
}

/** What both sides sign, without the secret at its end. */
export function textToSign(fields: Fields) {
  return Object.keys(fields)
    .filter(name => !UNSIGNED.includes(name) && !name.includes('['))
    .sort(byName)
    .map(name => name + fields[name])
    .join('')
    .concat(settings.version)
}

export const sign = (text: string) =>
  createHash('md5')
    .update(text + settings.signSuffix)
    .digest('hex')

/** The time hidden in a `uSign` header: Unix seconds without their first digit. */
export function readUSign(value: string) {
  const [first, middle, last] = [value.slice(0, 2), value.slice(2, -4), value.slice(-4)].map(Number)
  return middle - settings.signAddend - first + last
}

/** Describes what is wrong with a request's signatures, or returns undefined if they are valid. */
export function faultOf(fields: Fields, uSign = '') {
  if (!fields.timestamp) return '请求没有 timestamp'
  const text = textToSign(fields)
  if (sign(text) !== fields.sign) return `sign 不对。服务器签名的文本（密钥之前）是：${text}`
  const apart = Math.abs(readUSign(uSign) - Number(fields.timestamp.slice(1)))
  if (!(apart <= SECONDS_APART)) return `uSign 不对：${uSign || '没有'}，它与 timestamp 对不上`
}
