import { code } from '@/common/values'
import type { Settings } from '@/store/types'
import type { Shop } from '../goods'

const secondsOf = (time: string) => {
  const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map(Number)
  return hours * 3600 + minutes * 60 + seconds
}

/** Whether `now` is strictly inside one of the ranges. Ranges can't span midnight. */
function isPeakHour(ranges: Shop['peak_hours'], now: Date) {
  const clock = secondsOf(now.toTimeString().slice(0, 8))
  return ranges?.some(
    ({ start_at, end_at }) =>
      start_at?.includes(':') &&
      end_at?.includes(':') &&
      secondsOf(start_at) < clock &&
      clock < secondsOf(end_at),
  )
}

/** The warning shown during a shop's peak hours; empty at other times. */
export const peakWarning = (shop: Shop, settings: Settings, now = new Date()) =>
  [0, 1, 6].includes(code(shop.status)) && isPeakHour(shop.peak_hours, now)
    ? `高峰时段${shop.peak_message || settings.app_peakshow || ''}`
    : ''
