/*
 * Adds up a partner's earnings, orders and newly joined team members for today, yesterday, this
 * week, this month and all time. One reading of the clock serves the bounds of the periods and the
 * status of the sales, so they can't disagree within a report.
 */
import type { Operator } from '../protocol/operator'
import { localDate, timeOfDay } from '../time-zone'
import { income, salesOf, statusOf, type Partner } from './records'

/** Midnight at the beginning of a day, some days ago. */
const midnight = (now: number, daysAgo = 0) => timeOfDay(now) - daysAgo * 86_400

/** What the partner has earned in each period, settled or not. */
export function reportOf(operator: Operator, partner: Partner) {
  const now = operator.now()
  const sales = salesOf(operator, partner)
  const today = localDate(now)
  // Weeks begin on Monday: getUTCDay gives 0 on a Sunday, and (0 + 6) % 7 goes back six days,
  // while a Monday's 1 goes back none.
  const periods: Record<string, [from: number, to: number]> = {
    today: [midnight(now), Infinity],
    yesterday: [midnight(now, 1), midnight(now)],
    week: [midnight(now, (today.getUTCDay() + 6) % 7), Infinity],
    month: [midnight(now, today.getUTCDate() - 1), Infinity],
    all: [0, Infinity],
  }
  return Object.fromEntries(
    Object.entries(periods).map(([name, [from, to]]) => {
      // The upper bound is excluded, so a sale at the stroke of midnight counts for today and not
      // for yesterday as well.
      const isIn = (time: number) => from <= time && time < to
      const earning = sales.filter(sale => isIn(sale.at) && statusOf(sale, now) !== 2)
      const child_count = partner.team.filter(({ joined_at }) => isIn(joined_at)).length
      return [name, { amount: income(earning), order_count: earning.length, child_count }]
    }),
  )
}
