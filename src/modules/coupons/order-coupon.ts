import { mixinDate } from '@/common/mixin'
import { code, same } from '@/common/values'
import { t } from '@/locales'
import { showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import type { Coupon } from './coupon'

/** A coupon that the customer holds, as an order sees it. */
export interface OrderCoupon extends Coupon {
  /** The id of the customer's own copy; `coupon_id` is the id of the coupon that was offered. */
  id: Code
  coupon_id?: Code
  /** In Unix seconds, 0 for never. */
  expired_at?: Code
  /** 1 when this order can't use the coupon; `unreason` says why. */
  unavailable?: Code
  unreason?: string
}

/** The customer's coupons, by whether an order can use them; `msg` says why it can't. */
interface OrderCoupons {
  usable?: OrderCoupon[] | null
  unusable?: (OrderCoupon & { msg?: string })[] | null
}

declare module '@/api/replies' {
  interface Replies {
    '/coupon/showUserOrderCoupons': OrderCoupons | null
    '/coupon/showUserRunCoupons': OrderCoupons | null
  }
}

/** Both kinds in one list, as the coupon picker takes them. */
export const everyCoupon = (coupons: OrderCoupons | null) => [
  ...(coupons?.usable ?? []).map(coupon => ({ ...coupon, unavailable: 0 })),
  ...(coupons?.unusable ?? []).map(({ msg, ...coupon }) => ({
    ...coupon,
    unavailable: 1,
    unreason: msg,
  })),
]

/** The customer's choice that is passed over, so that they hear of it once. */
let passedOver: Code | undefined

/**
 * The coupon for an order: the customer's own choice (0 for none) or, for as long as that doesn't hold, the
 * first one.
 */
export function chooseCoupon({ ownCoupon }: { ownCoupon?: Code }, usable: OrderCoupon[]) {
  if (same(ownCoupon, 0)) return undefined
  const chosen = usable.find(({ id }) => same(id, ownCoupon))
  const missing = chosen ? undefined : ownCoupon
  if (missing !== undefined && !same(missing, passedOver)) showToast('您选择的优惠券已不可用')
  passedOver = missing
  return chosen ?? usable.at(0)
}

/** Until when a coupon is valid, or for how many days once it has been claimed. */
export function validity({ expired_at, lifetime }: Pick<OrderCoupon, 'expired_at' | 'lifetime'>) {
  if (code(expired_at) > 0) return `${t('youXiaoQi')}:${mixinDate(expired_at)}`
  return code(expired_at) === 0
    ? t('yongJiuYouXiao')
    : `${t('youXiaoQi')}：${lifetime ?? ''}${t('day')}`
}
