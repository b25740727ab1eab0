import { serverTime } from '@/api/server-clock'
import type { Code, DeliveryPoint, OpenHours } from '@/store/types'
import { checkAuditTime } from '../fun/hours'

/** Whether a shop is in `shops`, which is a list of ids or a comma-separated string. */
export const mixinHandleShops = (shops: Code[] | string | null | undefined, shopId: Code) =>
  String(shops ?? '')
    .split(',')
    .filter(Boolean)
    .includes(String(shopId))

const hasSeconds = (time: string) => time.split(':').length > 2

/** Whether a moment, or now, lies between two times of day. Those of a point are told to the second. */
export function mixinTimeRange(start: string, end: string, moment?: Code) {
  const at = new Date((Number(moment) || serverTime()) * 1000)
  return hasSeconds(start) && hasSeconds(end) && checkAuditTime(start, end, at).isBusiness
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
