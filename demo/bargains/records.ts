import { piecesHeld } from '../orders/records'
import { records, type Operator } from '../protocol/operator'
import type { Good } from '../shops/catalogue'
import { earlierCuts } from './earlier'
import { progressOf, type Cut } from './helpers'

export type { Cut }

export const cuts = records('cuts', earlierCuts)

export const endOf = ({ started_at, good }: Cut) => started_at + good.bargain!.minutes * 60

/** What one piece costs after the cuts made until now, in yuan. */
export function priceOf(cut: Cut, now: number) {
  const { left } = progressOf(cut, Math.min(now, endOf(cut)))
  return (cut.good.bargain!.min_price + left / 100).toFixed(2)
}

/** A cut ends with its time or its order. It runs on if that order is cancelled or never paid. */
export function isRunning(operator: Operator, cut: Cut) {
  const isSpent = () => piecesHeld(operator, (_, { priced }) => priced.deal?.cut === cut) > 0
  return operator.now() < endOf(cut) && !isSpent()
}

export const runningCut = (operator: Operator, good: Good, uid?: number) =>
  cuts(operator).find(cut => cut.good.id === good.id && cut.uid === uid && isRunning(operator, cut))

/** A running cut as the goods' own screen gets it. */
export const cutShown = (cut: Cut, now: number) => ({
  id: cut.id,
  status: 1,
  price: priceOf(cut, now),
})
