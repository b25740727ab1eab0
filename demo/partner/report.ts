import { income, statusOf, type Partner } from './records'

/** Midnight at the beginning of a day, some days ago. */
function midnight(now: number, daysAgo = 0) {
  const day = new Date(now * 1000)
  day.setHours(0, 0, 0, 0)
  day.setDate(day.getDate() - daysAgo)
  return day.getTime() / 1000
}

/** What the partner has earned in each period, settled or not. */
export function reportOf({ sales, team }: Partner, now: number) {
  const today = new Date(now * 1000)
  const periods: Record<string, [from: number, to: number]> = {
    today: [midnight(now), Infinity],
    yesterday: [midnight(now, 1), midnight(now)],
    week: [midnight(now, (today.getDay() + 6) % 7), Infinity],
    month: [midnight(now, today.getDate() - 1), Infinity],
    all: [0, Infinity],
  }
  return Object.fromEntries(
    Object.entries(periods).map(([name, [from, to]]) => {
      const isIn = (time: number) => from <= time && time < to
      const earning = sales.filter(sale => isIn(sale.at) && statusOf(sale, now) !== 2)
      const child_count = team.filter(({ joined_at }) => isIn(joined_at)).length
      return [name, { amount: income(earning), order_count: earning.length, child_count }]
    }),
  )
}
