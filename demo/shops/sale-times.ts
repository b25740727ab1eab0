import { clockAt, localDate } from '../time-zone'

/** When goods are sold: in these hours of every day, or of the named days only. */
export interface SaleTime {
  hours: [from: string, until: string][]
  /** 1 for Monday to 7 for Sunday. */
  weekdays?: number[]
  /** Days of the month. */
  dates?: number[]
}

const week = [1, 2, 3, 4, 5, 6, 7]

export const saleTimesOf = (seeds: SaleTime[] = []) => ({
  is_sale_time: seeds.length ? 1 : 0,
  sale_time_goods: seeds.map(({ hours, weekdays = week, dates }) => ({
    sale_times: {
      type: dates ? '1' : '0',
      day: dates ?? weekdays,
      open_hours: hours.map(([start_at, end_at]) => ({ start_at, end_at })),
    },
  })),
})

export function isInSaleTime(
  { is_sale_time, sale_time_goods }: ReturnType<typeof saleTimesOf>,
  now: number,
) {
  const date = localDate(now)
  const clock = clockAt(now)
  return (
    !is_sale_time ||
    sale_time_goods.some(
      ({ sale_times: { type, day, open_hours } }) =>
        day.includes(type === '1' ? date.getUTCDate() : date.getUTCDay() || 7) &&
        open_hours.some(({ start_at, end_at }) => start_at <= clock && clock < end_at),
    )
  )
}
