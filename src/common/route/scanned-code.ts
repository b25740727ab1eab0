import { decode, withoutBadIds, type Query } from '@/platform/stack/url'

/** A scanned code is a web address whose query says what to open. */
export function readCode(text: string) {
  const [, query = ''] = decode(text).split('?')
  const pairs = query.split('&').filter(Boolean)
  const code: Query = Object.fromEntries(
    pairs.map(pair => {
      const [key, value = ''] = pair.split('=')
      return [key, value]
    }),
  )
  return withoutBadIds(code.page ? { ...code, page: decode(code.page) } : code)
}

/** The zone that a code names. It is ignored for the top-up screen, which chooses its zone itself. */
export const zoneOf = ({ page, zone_id }: Query) =>
  page?.includes('app-recharge') ? undefined : zone_id

export const zoneOfCode = (text = '') => zoneOf(readCode(text))

/** Whether a code stands at a delivery point, which it then chooses. */
export const namesPoint = (text = '') => readCode(text).type === 'preAddress'
