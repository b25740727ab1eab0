/*
 * Builds the large order entries from the operator's offers and settings. Each kind of order adds
 * its entry only when it is on, takeaway first, and the coupons fill in unless both kinds are on,
 * so the list is never empty.
 */
import { route, type Url } from '@/common/route'
import { t } from '@/locales'
import type { Offers } from '@/store/offers'
import type { Settings } from '@/store/types'

declare module '@/store/types' {
  interface Settings {
    client_run_list_title?: string
  }
}

export interface OrderEntry {
  title: string
  /** What a tap leads to. */
  action: string
  icon: string
  target: Url
}

/** One or two large entries: the orders of each kind, and the coupons where a kind is missing. */
export function orderEntries(
  { isDelivery, isRider, isDrive }: Pick<Offers, 'isDelivery' | 'isRider' | 'isDrive'>,
  { client_order_list_title, client_run_list_title }: Settings,
): OrderEntry[] {
  const takeaway = {
    title: client_order_list_title || '外卖订单',
    action: t('chaKanDingDan'),
    icon: 'delivery-order',
    target: route('/pages/orders/orders', { from: 'my' }),
  }
  const errands = {
    title: client_run_list_title || '跑腿订单',
    action: t('chaKanDingDan'),
    icon: 'run-order',
    target: '/pages/rider/order/index' as const,
  }
  const coupons = {
    title: t('youHuiQuan'),
    action: t('chaKanYouHuiQuan'),
    icon: 'my-coupon',
    target: '/pagesCoupon/coupon-list' as const,
  }
  // Either flag is enough, and both together still give one entry: with isRider and isDrive but no
  // isDelivery, the result is errands, then coupons.
  const hasErrands = isRider || isDrive
  return [
    ...(isDelivery ? [takeaway] : []),
    ...(hasErrands ? [errands] : []),
    ...(isDelivery && hasErrands ? [] : [coupons]),
  ]
}
