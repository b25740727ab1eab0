import type { Incomplete } from '@/api/replies'
import type { Code } from '@/store/types'

/** A coupon as the server sends it, on offer or held. */
export interface Coupon {
  name?: string
  /** 2 a discount, 3 a random amount, any other a fixed amount. */
  kind?: Code
  /** In yuan. */
  money?: Code
  /** In tenths: 8.5 takes 15 % off. */
  discount?: Code
  random_max_money?: Code
  /** The minimum order amount; 0 for none. */
  min_money?: Code
  /** How many days it is valid after being claimed. */
  lifetime?: Code
  expired_at_str?: string
  /** The most that it can be expanded to, and what it has been expanded to. */
  expansion_high_money?: Code
  amount_expansion_money?: Code
  shop?: { name?: string; image_url?: string } | null
}

declare module '@/api/replies' {
  interface Replies {
    '/coupon/getUsableCoupons': Incomplete<Record<'new' | 'normal' | 'shop', Coupon[]>> | null
    '/coupon/getUserUnUsedCouponsV2': Coupon[] | null
  }
}

export const canExpand = ({ expansion_high_money, amount_expansion_money }: Coupon) =>
  Number(expansion_high_money) > 0 && !Number(amount_expansion_money)
