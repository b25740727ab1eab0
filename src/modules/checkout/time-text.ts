/*
 * Words the checkout's time row: its title, the chosen time, and an estimated arrival where one
 * can be given. A fixed order of cases decides the text: a leader's address first, then delivery
 * rounds, then a chosen time, and last the wording for an order without one.
 */
import { clockOf, mixinDate, mixinGetWeek } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import { linesOf } from '../cart'
import { DELIVERY, FETCH, isLocalGroup, isReserveTime, SHIPPING, type Checkout } from './state'

const takesOrdersForLater = ({ shopInfo }: Checkout) =>
  isOne(shopInfo?.status) && isOne(shopInfo?.is_contract)

/** The estimated arrival of an order placed now, as a time or a range. */
function calcDeliveryTime({ shopInfo, shopLoadedAt }: Checkout) {
  const [min, max] = [Number(shopInfo?.min_send_limit), Number(shopInfo?.send_limit)]
  const after = (minutes: number) => clockOf(shopLoadedAt + minutes * 60)
  // A missing limit becomes NaN, which fails this comparison just as 0 does, so neither gives an
  // estimate.
  if (!(max > 0)) return ''
  // Loaded at 12:00 with limits 20 and 40, this gives 12:20-12:40; a minimum of 0, or one not
  // below the maximum, leaves a single time.
  return min > 0 && min < max ? `${after(min)}-${after(max)}` : after(max)
}

/** The weekdays on which a voucher is valid. */
function showLimitDate({ cart }: Checkout) {
  const lines = linesOf(cart)
  // If several lines limit their weekdays, the last such line decides for the whole cart.
  const limited = lines.findLast(({ local_group_good }) => local_group_good?.limit_date?.length)
  return lines.length ? mixinGetWeek(limited?.local_group_good?.limit_date) + t('keYong') : ''
}

interface TimeText {
  text: string
  /** The estimated arrival of an order that is sent at once. */
  note?: string
}

function soonestText(checkout: Checkout): TimeText {
  if (checkout.TabCur === FETCH) {
    if (isLocalGroup(checkout)) return { text: showLimitDate(checkout) }
    return { text: checkout.settingsInfo.platform_now_dinner_name || '立即就餐' }
  }
  if (takesOrdersForLater(checkout)) return { text: t('QXZSJ') }
  // This is false for a parcel and empty without a limit; spreading either below adds no note.
  const window = checkout.TabCur === DELIVERY && calcDeliveryTime(checkout)
  return { text: '立即送出', ...(window && { note: `预计 ${window} 之前送达` }) }
}

export function timeRowText(checkout: Checkout): TimeText {
  const { time, text = '', leftName = '', rightName = '' } = checkout.dateInfo
  if (!checkout.isCanChangeAddress) return { text: code(time) ? mixinDate(time) : '尽快送达' }
  // Rounds are named by `text` alone, which stays empty until one is chosen.
  if (isReserveTime(checkout)) return { text }
  return code(time) ? { text: text || leftName + rightName } : soonestText(checkout)
}

export function timeRowTitle({ TabCur, settingsInfo }: Checkout) {
  if (TabCur === DELIVERY) return '预计送达时间'
  return TabCur === SHIPPING ? '送出时间' : settingsInfo.platform_fetch_time_name || '就餐时间'
}
