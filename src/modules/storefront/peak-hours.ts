import { serverDate } from '@/api/server-clock'
import { hoursAround } from '@/common/fun'
import { code } from '@/common/values'
import type { Settings } from '@/store/types'
import type { Shop } from '../goods'

/** Whether `now` is strictly inside one of the ranges. */
const isPeakHour = (ranges: Shop['peak_hours'], now: Date) =>
  ranges?.some(({ start_at, end_at }) => {
    const [from, until] = hoursAround(start_at ?? '', end_at ?? '', now)
    return from < now.getTime() && now.getTime() < until
  })

/** The warning shown during a shop's peak hours; empty at other times. */
export const peakWarning = (shop: Shop, settings: Settings, now = serverDate()) =>
  [0, 1, 6].includes(code(shop.status)) && isPeakHour(shop.peak_hours, now)
    ? `高峰时段${shop.peak_message || settings.app_peakshow || ''}`
    : ''
