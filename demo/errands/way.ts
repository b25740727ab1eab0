import { areaOf, type Position } from '../maps/city'
import { readPosition } from '../maps/position'
import { ride } from '../maps/route'
import { sum } from '../orders/basket'
import { refuse, type Call } from '../protocol/call'
import type { ErrandType } from './catalogue'
import type { Tariff } from './tariffs'

/** Metres that a runner goes at most. Drivers go anywhere in the city. */
export const FARTHEST = 6000

/** By the streets. */
export const metresBetween = (start: Position, end: Position) =>
  sum(ride(start, end).map(({ distance }) => distance))

/** What the way costs beyond the start fee, in yuan. */
export const furtherFee = ({ covers, further }: Tariff, metres: number) =>
  Math.ceil(Math.max(0, metres / 1000 - covers)) * further

export const isDriving = ({ kind }: ErrandType) => kind === 'drive' || kind === 'call_car'

/** Some errands need no place: the runner calls the customer. */
export const hasPlace = ({ forms }: ErrandType) =>
  forms.some(({ type }) => type.startsWith('address'))

function placeOf(text: string | undefined): Position {
  const place = readPosition(text, 'lng,lat') ?? refuse('坐标不能为空')
  return areaOf(place) ? place : refuse('该地址还没有开通服务<br>请换一个云澜市内的地址')
}

/** How far an errand goes; 0 if the runner starts nearby or goes nowhere. */
export function metresOf({ fields }: Pick<Call, 'fields'>, type: ErrandType) {
  if (!hasPlace(type)) return 0
  const end = placeOf(fields['fields[position]'])
  if (fields['fields[ride_type]'] !== '1') return 0
  const metres = metresBetween(placeOf(fields['fields[ride_position]']), end)
  if (metres > FARTHEST && !isDriving(type)) {
    const kilometres = (metres / 1000).toFixed(1)
    refuse(`全程${kilometres}公里，超出服务范围<br>骑手最远跑${FARTHEST / 1000}公里`)
  }
  return metres
}
