import { records, type Operator } from '../protocol/operator'
import type { Good } from '../shops/catalogue'

/** A customer's price cut. Friends take a part off by and by. */
export interface Cut {
  id: number
  uid: number
  good: Good
  started_at: number
}

export const cuts = records('cuts', (): Cut[] => [])

const CUT_EVERY = 20
/** The part of what is left to cut that each friend takes off. */
const SHARE = 0.3
/** A rest below this many yuan is cut at once. */
const LITTLE = 0.5

const endOf = ({ started_at, good }: Cut) => started_at + good.bargain!.minutes * 60

export const isRunning = (cut: Cut, now: number) => now < endOf(cut)

/** What the goods cost after the cuts made until now, in yuan. */
export function priceOf({ good, started_at }: Cut, now: number) {
  const { min_price } = good.bargain!
  const friends = Math.floor((now - started_at) / CUT_EVERY)
  const rest = (Number(good.price) - min_price) * (1 - SHARE) ** friends
  return (min_price + (rest < LITTLE ? 0 : rest)).toFixed(2)
}

export const cutShown = (cut: Cut, now: number) => ({
  id: cut.id,
  status: isRunning(cut, now) ? 1 : 0,
  price: priceOf(cut, now),
})

export const runningCut = (operator: Operator, good: Good, uid?: number) =>
  cuts(operator).find(
    cut => cut.good.id === good.id && cut.uid === uid && isRunning(cut, operator.now()),
  )
