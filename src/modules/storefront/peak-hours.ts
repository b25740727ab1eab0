import type { Shop } from '../goods'

const secondsOf = (time: string) => {
  const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map(Number)
  return hours * 3600 + minutes * 60 + seconds
}

/** Whether the clock stands inside one of the ranges, their ends not counted. None reaches past midnight. */
export function isPeakHour(ranges: Shop['peak_hours'] = [], now = new Date()) {
  const clock = secondsOf(now.toTimeString().slice(0, 8))
  return ranges.some(
    ({ start_at, end_at }) =>
      start_at?.includes(':') &&
      end_at?.includes(':') &&
      secondsOf(start_at) < clock &&
      clock < secondsOf(end_at),
  )
}
