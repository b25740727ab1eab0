import { neighbour } from '../groups/neighbours'
import type { Good } from '../shops/catalogue'

/** A friend who cuts the price once. */
interface Helper {
  uid: number
  user: { nick_name: string; avatar_url: string }
  /** The neighbours' help is planned ahead. */
  helped_at: number
  /** The part of what is left that they cut off. */
  part: number
  isNew?: boolean
}

/** A customer's price cut. */
export interface Cut {
  id: number
  uid: number
  nick_name: string
  good: Good
  started_at: number
  helpers: Helper[]
}

/** When neighbours help, in seconds from the start, and the part of what is left that each cuts off. */
const help = [
  [15, 0.35],
  [30, 0.385],
  [60, 0.5],
  [120, 0.75],
  [240, 1],
]

/** The neighbours who help with a cut that begins at this time. */
export function helping(started_at: number, { count = help.length, from = 0 } = {}): Helper[] {
  return help.slice(0, count).map(([after, part], index) => {
    const { user_id, user } = neighbour(from + index, 0)
    return { uid: user_id, user, helped_at: started_at + after, part, isNew: index === 1 }
  })
}

const cents = (amount: number | string) => Math.round(Number(amount) * 100)

/** What can still be cut off by then, in cents, and who has cut off how much. */
export function progressOf({ good, helpers }: Cut, time: number) {
  const { min_price, last_finish_count } = good.bargain!
  let left = cents(good.price) - cents(min_price)
  const members = helpers
    .filter(({ helped_at }) => helped_at <= time)
    .toSorted((one, other) => one.helped_at - other.helped_at)
    .flatMap((helper, index) => {
      const isSure = index + 1 === last_finish_count
      const amount = Math.ceil(left * (isSure ? 1 : helper.part))
      left -= amount
      return amount ? [{ ...helper, amount }] : []
    })
  return { left, members }
}
