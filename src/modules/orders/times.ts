import { clockOf, minuteOf, mixinDate } from '@/common/mixin'
import { isOne } from '@/common/values'
import type { Code, Settings } from '@/store/types'
import type { Order } from './record'

declare module '@/store/types' {
  interface Settings {
    /** How many minutes before and after the requested time an order may arrive. */
    zone_promise_range_start_sub_minutes?: Code
    zone_promise_range_end_add_minutes?: Code
  }
}

const minutes = (count?: Code) => 60 * Math.max(0, Number(count ?? 0))

/** The requested time, widened to the zone's range. */
function reservedTime({ promise_time }: Order, settings: Settings) {
  const time = Number(promise_time)
  const start = time - minutes(settings.zone_promise_range_start_sub_minutes)
  const end = time + minutes(settings.zone_promise_range_end_add_minutes)
  return `${minuteOf(start)} - ${clockOf(end)}`
}

const hasTimeRange = ({ promise_time }: Order, settings: Settings) =>
  isOne(settings.reserve_order_open) &&
  Number(promise_time) > 0 &&
  (minutes(settings.zone_promise_range_start_sub_minutes) > 0 ||
    minutes(settings.zone_promise_range_end_add_minutes) > 0)

function expectedTime({ et_time, promise_time, shops }: Order) {
  const time = Number(et_time)
  const { send_limit, min_send_limit } = shops[0].shop_info
  const [longest, shortest] = [minutes(send_limit), minutes(min_send_limit)]
  const isRange = !Number(promise_time) && longest > shortest && shortest > 0
  return isRange ? `${minuteOf(time - longest + shortest)}-${clockOf(time)}` : minuteOf(time)
}

/** The time that the customer has asked for; empty for "as soon as possible". */
export const promisedTime = (order: Order, settings: Settings) =>
  hasTimeRange(order, settings) ? reservedTime(order, settings) : mixinDate(order.promise_time)

/** The expected arrival; empty if the server has no estimate. */
export function arrivalTime(order: Order, settings: Settings) {
  if (hasTimeRange(order, settings)) return reservedTime(order, settings)
  return Number(order.et_time) > 0 ? expectedTime(order) : ''
}
