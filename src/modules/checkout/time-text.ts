import { mixinDate, mixinGetWeek } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import { linesOf } from '../cart'
import { DELIVERY, FETCH, isLocalGroup, isReserveTime, type Checkout } from './state'

export const takesOrdersForLater = ({ shopInfo }: Checkout) =>
  isOne(shopInfo?.status) && isOne(shopInfo?.is_contract)

/** Between when and when an order placed now arrives. */
export function calcDeliveryTime({ shopInfo }: Checkout, now: number) {
  const [min, max] = [Number(shopInfo?.min_send_limit), Number(shopInfo?.send_limit)]
  const after = (minutes: number) => mixinDate(now + minutes * 60, false, true, false)
  if (!(max > 0)) return ''
  return min > 0 && min < max ? `${after(min)}-${after(max)}` : after(max)
}

/** The days of the week on which a voucher holds. */
function showLimitDate({ cart }: Checkout) {
  const lines = linesOf(cart)
  const limited = lines.findLast(({ local_group_good }) => local_group_good?.limit_date?.length)
  return lines.length ? mixinGetWeek(limited?.local_group_good?.limit_date) + t('keYong') : ''
}

function soonestText(checkout: Checkout, now: number) {
  if (checkout.TabCur === FETCH) {
    if (isLocalGroup(checkout)) return showLimitDate(checkout)
    return checkout.settingsInfo.platform_now_dinner_name || '立即就餐'
  }
  if (takesOrdersForLater(checkout)) return t('QXZSJ')
  const window = checkout.TabCur === DELIVERY && calcDeliveryTime(checkout, now)
  return window ? `立即送出 预计 ${window} 之前送达` : '立即送出'
}

/** The chosen time in words. */
export function timeRowText(checkout: Checkout, now: number) {
  const { time, text, leftName = '', rightName = '' } = checkout.dateInfo
  if (!checkout.isCanChangeAddress) return code(time) ? mixinDate(time) : '尽快送达'
  if (isReserveTime(checkout)) return text ?? ''
  return code(time) ? text || `${leftName} ${rightName}` : soonestText(checkout, now)
}
