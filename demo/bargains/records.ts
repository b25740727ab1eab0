import { piecesHeld } from '../orders/records'
import { records, type Operator } from '../protocol/operator'
import type { Good } from '../shops/catalogue'

/** A customer's price cut. */
export interface Cut {
  id: number
  uid: number
  good: Good
  started_at: number
}

export const cuts = records('cuts', (): Cut[] => [])

/** The part that friends have cut off after so many seconds. */
const cutOff = [
  [0, 0],
  [15, 0.35],
  [30, 0.6],
  [60, 0.8],
  [120, 0.95],
  [240, 1],
]

/** What one piece costs after the cuts made until now, in yuan. */
export function priceOf({ good, started_at }: Cut, now: number) {
  const [, part] = cutOff.findLast(([after]) => now - started_at >= after)!
  const full = Number(good.price)
  return (full - (full - good.bargain!.min_price) * part).toFixed(2)
}

/** A cut ends with its time or its order. It runs on if that order is cancelled or never paid. */
function isRunning(operator: Operator, cut: Cut) {
  const ends = cut.started_at + cut.good.bargain!.minutes * 60
  const isSpent = () => piecesHeld(operator, (_, { priced }) => priced.deal?.cut === cut) > 0
  return operator.now() < ends && !isSpent()
}

export const runningCut = (operator: Operator, good: Good, uid?: number) =>
  cuts(operator).find(cut => cut.good.id === good.id && cut.uid === uid && isRunning(operator, cut))

/** A running cut as the goods' own screen gets it. */
export const cutShown = (cut: Cut, now: number) => ({
  id: cut.id,
  status: 1,
  price: priceOf(cut, now),
})
