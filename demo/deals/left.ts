import { piecesHeld } from '../orders/records'
import type { Call } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import type { Good } from '../shops/catalogue'
import { timeOf } from '../time-zone'
import { roundAt } from './flash-sale'

/** The fields in which goods keep their deals. */
export const dealKinds = [
  'groupon',
  'seckill',
  'gather_discount',
  'bargain',
  'local_group',
] as const

export type DealKind = (typeof dealKinds)[number]

export const RUNNING = 1
const OVER = 2
export const SOLD_OUT = 3

/** The pieces bought in a deal, by anyone or by one customer. A flash sale starts anew each round. */
export function boughtIn(
  operator: Operator,
  { id, seckill }: Good,
  kind: DealKind,
  { uid, at = operator.now() }: { uid?: number; at?: number } = {},
) {
  const since = kind === 'seckill' ? roundAt(seckill!, at).start_at : 0
  return piecesHeld(
    operator,
    ({ good }, order) =>
      good.id === id &&
      order.priced.deal?.kind === kind &&
      order.created_at >= since &&
      (uid === undefined || uid === order.uid),
  )
}

/** The goods' deal of this kind with what is left of it. */
export function offerNow<Kind extends DealKind>(
  operator: Operator,
  good: Good,
  kind: Kind,
  at?: number,
) {
  const offer = good[kind]
  if (offer?.stock_mode !== 2) return offer
  const stocks = Math.max(0, offer.stocks - boughtIn(operator, good, kind, { at }))
  return { ...offer, stocks, status: stocks ? offer.status : SOLD_OUT }
}

export const dealsNow = (operator: Operator, good: Good): Pick<Good, DealKind> =>
  Object.fromEntries(
    dealKinds.filter(kind => good[kind]).map(kind => [kind, offerNow(operator, good, kind)]),
  )

/** A flash sale in the round that begins at this date and hour, by default in the present one. */
export function flashSaleNow(
  operator: Operator,
  good: Good,
  { date = '', hour = '' }: Call['fields'],
) {
  const now = operator.now()
  const at = timeOf(Date.parse(`${date}T${hour.padStart(5, '0')}Z`)) || now
  const sale = offerNow(operator, good, 'seckill', at)!
  const { start_at, end_at } = roundAt(sale, at)
  const in_hour = start_at <= now && now < end_at
  return { ...sale, start_at, end_at, in_hour, status: end_at > now ? sale.status : OVER }
}
