import { serverTime } from '@/api/server-clock'
import type { Code, DeliveryPoint, OpenHours } from '@/store/types'
import { mixinDate } from './format'

/** Whether a shop is in `shops`, which is a list of ids or a comma-separated string. */
export const mixinHandleShops = (shops: Code[] | string | null | undefined, shopId: Code) =>
  String(shops ?? '')
    .split(',')
    .filter(Boolean)
    .includes(String(shopId))

/** Seconds since midnight, or NaN for a time without seconds. */
function secondsOfDay(time: string) {
  const [hours, minutes, seconds] = time.split(':').map(Number)
  return hours * 3600 + minutes * 60 + seconds
}

/** Whether a moment, or now, lies between two times of its day. */
export function mixinTimeRange(start: string, end: string, moment?: Code) {
  const time = secondsOfDay(mixinDate(Number(moment) || serverTime(), false))
  return secondsOfDay(start) <= time && time <= secondsOfDay(end)
}

/** Whether a moment lies outside all of these hours. */
export const mixinHandleOpenHours = (hours: OpenHours[] | null | undefined, moment?: Code) =>
  !hours?.some(({ start_at, end_at }) => mixinTimeRange(start_at, end_at, moment))

/** Marks whether an order of this shop can be delivered to the point at that time, or now. */
export function mixinHandleIsOrder<P extends DeliveryPoint>(
  point: P,
  time: Code = 0,
  shopId: Code = 0,
) {
  const { shops, open_hours } = point
  const isRefused = mixinHandleShops(shops, shopId)
  const isClosed = !isRefused && !!open_hours?.length && mixinHandleOpenHours(open_hours, time)
  return Object.assign(point, {
    disabled: isRefused || isClosed,
    disabledText: isRefused
      ? '该地址不支持当前店铺配送'
      : isClosed
        ? '该地址不在生效时间范围内'
        : '',
    disabledOpenHours: isClosed,
  })
}
