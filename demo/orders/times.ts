import { refuse } from '../protocol/call'
import type { ShopRecord } from '../shops/catalogue'
import { opening } from '../shops/search'
import { clockAt, timeOfDay } from '../time-zone'

const MINUTE = 60
const STEP = 20 * MINUTE
const DAY = 24 * 60 * MINUTE

/** The times of a day (0 today) at which a shop can deliver. */
export function slots(shop: ShopRecord, now: number, day: number) {
  if (shop.slots_down) refuse('配送时间加载失败')
  const start = timeOfDay(now + day * DAY)
  const soonest = now + shop.send_limit * MINUTE
  return Array.from({ length: DAY / STEP }, (_, index) => start + index * STEP)
    .filter(time => time >= soonest && !opening(shop, time).status)
    .map(timestamp => ({ hour: clockAt(timestamp), timestamp }))
}

/**
 * Shops such as bakeries deliver in a few rounds, each with an order deadline and a delivery
 * window.
 */
const rounds = [
  { until: '10:00', from: '11:30', to: '12:30' },
  { until: '15:00', from: '16:30', to: '17:30' },
  { until: '17:30', from: '19:00', to: '20:00' },
]

const at = (day: number, time: string) => {
  const [hours, minutes] = time.split(':').map(Number)
  return day + (hours * 60 + minutes) * MINUTE
}

/** The rounds of today (0) and tomorrow (1) that still take orders. */
export const openRounds = (now: number) =>
  [0, 1]
    .flatMap(day => {
      const start = timeOfDay(now + day * DAY)
      return rounds.map(round => ({ ...round, day, start, limit: at(start, round.until) }))
    })
    .filter(({ limit }) => limit > now)

export const shifts = (now: number) =>
  openRounds(now).map(({ day, start, limit, from, to }) => {
    const text = day ? '明天' : '今天'
    return { value: at(start, from), limit, time_range: `${text} ${from}-${to}`, text }
  })
