import { minuteOf } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import type { Code, OpenHours } from '@/store/types'
import type { OrderCoupon } from './order-coupon'

export interface CouponShop {
  shop_id: Code
  shop_name?: string
  image_url?: string
}

/** A coupon in the customer's wallet. */
export interface WalletCoupon extends OrderCoupon {
  /** 1 for errands, any other for takeaway orders. */
  uses?: Code
  /** What a discount on an errand counts for: "START_FEE" or the whole order. */
  use_range?: string | null
  /** The ways of delivery that it is for, or none for all. */
  use_scope?: string[] | null
  /** The shop that has issued it, if any. */
  shop_id?: Code | null
  /** The only shops that take it, and those that don't. */
  limits?: CouponShop[] | null
  excepts?: CouponShop[] | null
  describe?: string | null
  /** 0 usable, 1 used, 2 expired. */
  status?: Code
  used_at?: Code
  /** 1 if it can only be used at certain times of the day. */
  time_limit_type?: Code
  time_open_hours?: OpenHours[] | null
  /** The order or the errand that it was used on. */
  order?: { order_id?: Code } | null
  run?: { long_id?: Code } | null
}

declare module '@/api/replies' {
  interface Replies {
    '/coupon/all': WalletCoupon[] | null
  }
}

function orderNumber({ uses, run, order }: WalletCoupon) {
  const number = isOne(uses) ? run?.long_id : order?.order_id
  return number ? `订单号：${number}` : ''
}

const describe = (coupon: WalletCoupon) => coupon.describe ?? ''

/** The wallet's tabs, in the order of the server's `status`. */
export const walletTabs = [
  {
    title: '未使用',
    note: describe,
    validity: ({ expired_at }: WalletCoupon) =>
      code(expired_at) === 0 ? '永久有效' : `有效期至：${minuteOf(expired_at)}`,
  },
  {
    title: '已使用',
    note: orderNumber,
    validity: ({ used_at }: WalletCoupon) => `使用时间:${minuteOf(used_at)}`,
  },
  {
    title: '已过期',
    note: describe,
    validity: ({ expired_at }: WalletCoupon) => `失效时间:${minuteOf(expired_at)}`,
  },
]

const ways: Record<string, string | undefined> = {
  PLATFORM: '平台配送',
  SHOP: '商家配送',
  DINE: '到店堂食',
  PACKAGE: '打包带走',
  SHIP: '物流配送',
}

export function useScopeText({ use_scope, shop_id, shop }: WalletCoupon) {
  if (use_scope?.length) return `仅${use_scope.map(way => ways[way] ?? way).join('，')}可用`
  return Number(shop_id) > 0 && shop?.name ? `仅${shop.name}可用` : ''
}

/** Where a coupon can be spent: on errands, in some shops or in all of them. */
export function whereToUse({ uses, shop_id, limits }: WalletCoupon) {
  if (isOne(uses)) return 'errands'
  if (Number(shop_id) > 0) return [{ shop_id: shop_id! }]
  return limits?.length ? limits : 'everywhere'
}
