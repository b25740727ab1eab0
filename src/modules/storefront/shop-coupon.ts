import { code } from '@/common/values'
import { t } from '@/locales'
import { validity, type Coupon } from '../coupons'
import type { Code } from '@/store/types'

/** A coupon that a shop gives away on its own screen. */
export interface ShopCoupon extends Coupon {
  id: Code
  /** Unix seconds; 0 for one that never ends. */
  expired_at?: Code
  /** Set once the customer has claimed the coupon on this screen. */
  cannot_receive?: boolean
}

declare module '@/api/replies' {
  interface Replies {
    '/coupon/listByShopV2': ShopCoupon[] | null
  }
}

function condition({ kind, min_money, discount }: ShopCoupon) {
  const least = Number(min_money)
  if (code(kind) === 1) return `${t('full')}¥${least}${t('shiYong')}`
  return code(kind) === 2 ? `${t('full')}${least}元，打${discount}折` : t('wuMenKanDiKouqQuan')
}

export const shopCouponWords = (coupon: ShopCoupon) => ({
  value: code(coupon.kind) === 2 ? `${coupon.discount}折` : `¥${Number(coupon.money ?? 0)}`,
  condition: condition(coupon),
  validity: validity(coupon),
})
