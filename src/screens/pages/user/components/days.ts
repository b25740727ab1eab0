import { serverTime } from '@/api/server-clock'
import { dateOf } from '@/common/mixin'

/** The first and the last day of a search among past orders, as YYYY-MM-DD. */
export interface Days {
  first: string
  last: string
}

const DAY = 24 * 60 * 60
const MOST_DAYS = 31

export const today = () => dateOf(serverTime())

/** The last day that a search from this day on can include. */
export const lastDayFrom = (first: string) =>
  // Noon, because a day on which the clocks change is not 24 hours long.
  dateOf(Math.min(Date.parse(`${first}T12:00`) / 1000 + MOST_DAYS * DAY, serverTime()))

export const daysFrom = (first: string): Days => ({ first, last: lastDayFrom(first) })
