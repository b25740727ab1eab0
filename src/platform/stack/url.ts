import { is } from '../shape'

export type Query = Partial<Record<string, string>>

/** Decodes all but what can't be decoded: a stray "%", as in "满100%送", stays as it is. */
export const decode = (text = '') =>
  text.replace(/(%[\da-f]{2})+/gi, characters => {
    try {
      return decodeURIComponent(characters)
    } catch {
      return characters
    }
  })

/**
 * These ids are stored beyond the screen that gets them, and the zone goes into every request's
 * header.
 */
const keptIds = ['zone_id', 'market_invite_uid', 'table_id']

/** Drops malformed ids: anybody can write a link, and chat apps may append a full stop to it. */
export const withoutBadIds = (query: Query): Query =>
  Object.fromEntries(
    Object.entries(query).filter(
      ([key, value]) => !value || !keptIds.includes(key) || is.id(value),
    ),
  )

export function parseUrl(url: string): { path: string; query: Query } {
  const start = url.indexOf('?')
  const path = start < 0 ? url : url.slice(0, start)
  const query: Query = {}
  if (start >= 0) {
    for (const pair of url.slice(start + 1).split('&')) {
      if (!pair) continue
      const [key, ...value] = pair.split('=')
      query[decode(key)] = decode(value.join('='))
    }
  }
  return { path: path.startsWith('/') ? path : '/' + path, query: withoutBadIds(query) }
}
