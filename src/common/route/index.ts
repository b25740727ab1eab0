import type { NoOtherKeys, QueryValues, Url } from '@/platform/stack/queries'
import type { Path } from '@/platform/stack/routes'

export type { QueryOf, QueryValues, Url } from '@/platform/stack/queries'
export type { Path }

function withQuery(path: string, values: object) {
  const query = Object.entries(values)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&')
  return (query ? path + (path.includes('?') ? '&' : '?') + query : path) as Url
}

/** A screen's address. The values are escaped here and decoded by the screen stack; missing ones are left out. */
export const route = <P extends Path, Given extends QueryValues<P>>(
  path: P,
  values: Given & NoOtherKeys<Given, P>,
) => withQuery(path, values)

/**
 * An address that the compiler can't check, because the operator or a scanned code gave it. The screen
 * stack refuses it if it names no screen.
 */
export const outsideUrl = (url: string, values: object = {}) => withQuery(url, values)
