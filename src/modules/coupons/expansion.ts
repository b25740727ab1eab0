import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import type { Coupon } from './coupon'

/** A coupon that can be expanded once, or has been. */
export interface ExpandableCoupon extends Coupon {
  id: Code
  expired_at?: Code
  /** The coupon that was offered; its `uses` is 1 for errands. */
  coupon?: { uses?: Code } | null
  expansion?: { content?: Rule | null } | null
}

interface Rule {
  money_high?: Code
  /** If above 0, this is shown in place of `money_high`. */
  show_money_high?: Code
  /** 1 if the threshold rises too, to `show_min_money_high`. */
  open_min_money?: Code
  show_min_money_high?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/coupon/getExpansionCoupons': ExpandableCoupon[] | null
    /** What the coupon has become. */
    '/coupon/expansion': Pick<ExpandableCoupon, 'money' | 'min_money' | 'expired_at'> | null
  }
}

/** The most that a coupon can become, and whether its threshold rises too. */
export function atMost({ expansion, min_money }: ExpandableCoupon) {
  const rule = expansion?.content ?? {}
  const rises = isOne(rule.open_min_money)
  return {
    money: Number(rule.show_money_high) > 0 ? rule.show_money_high : rule.money_high,
    min_money: rises ? rule.show_min_money_high : min_money,
    rises,
  }
}
