import { code } from '@/common/values'
import type { Settings } from '@/store/types'
import type { Shop } from '../goods'

const secondsOf = (time: string) => {
  const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map(Number)
  return hours * 3600 + minutes * 60 + seconds
}

/** Whether the clock stands inside one of the ranges, their ends not counted. None reaches past midnight. */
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

/** What a shop in business tells those who come in a busy hour; empty at other times. */
export const peakWarning = (shop: Shop, settings: Settings, now = new Date()) =>
  [0, 1, 6].includes(code(shop.status)) && isPeakHour(shop.peak_hours, now)
    ? `高峰时段${shop.peak_message || settings.app_peakshow || ''}`
    : ''
