import { areaOf } from '../maps/city'
import { readPosition } from '../maps/position'
import { NIGHT } from '../orders/fee-rules'

/** What a runner's way costs. Amounts are in yuan. */
export interface Tariff {
  start: number
  /** Kilometres that the start fee covers. */
  covers: number
  /** For each further kilometre that has begun. */
  further: number
}

export const tariff = (start: number, covers: number, further: number): Tariff => ({
  start,
  covers,
  further,
})

/** The price `p` of a weight from `s` to `e` kilograms; in the last row, that of each kilogram more. */
interface WeightRow {
  s: number
  e: number
  p: number
}

const usualWeights: WeightRow[] = [
  { s: 1, e: 5, p: 0 },
  { s: 5, e: 10, p: 3 },
  { s: 10, e: 30, p: 1 },
]

/** Districts where runners carry by other rates. */
const ownWeights: Record<string, WeightRow[] | undefined> = {
  书院区: [
    { s: 1, e: 3, p: 0 },
    { s: 3, e: 8, p: 2 },
    { s: 8, e: 20, p: 1.5 },
  ],
}

export function weightsAt(position?: string) {
  const place = readPosition(position, 'lng,lat')
  return ownWeights[(place && areaOf(place)?.district) ?? ''] ?? usualWeights
}

const rule = (name: string, p: number, unit = '元') => ({ name, p, unit })

/** The price rules in words, as the app lists them. */
export function feeRules({ start, covers, further }: Tariff, weights: WeightRow[]) {
  const heavier = weights.map(({ s, e, p }, at) =>
    at === weights.length - 1 ? rule(`${s}公斤以上`, p, '元/公斤') : rule(`${s}至${e}公斤`, p),
  )
  return [
    {
      title: '里程',
      rules: [rule(`${covers}公里内`, start), rule(`超出${covers}公里`, further, '元/公里')],
    },
    { title: '夜间', rules: [rule(`${NIGHT.start_at}至次日${NIGHT.end_at}`, NIGHT.price)] },
    ...(weights.length ? [{ title: '物品重量', rules: heavier }] : []),
  ]
}

/** The surcharge for the weight at this place of the app's list; undefined if nobody carries it. */
export function priceOfWeight(rows: WeightRow[], index: number) {
  const last = rows.length - 1
  if (index < last) return rows[index]?.p
  const kilograms = index - last
  const { s, e, p } = rows[last]
  return kilograms <= e - s ? (rows[last - 1]?.p ?? 0) + p * (kilograms + 1) : undefined
}
