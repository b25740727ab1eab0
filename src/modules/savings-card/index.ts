import { displayPrice } from '@/common/mixin'
import type { Code } from '@/store/types'
import type { Coupon } from '../coupons'

/** The savings card on offer. Fees are in thousandths of a yuan. */
export interface CardOffer {
  coupon_config?: Coupon[] | null
  /** Whether the customer has the card. */
  is_vip?: unknown
  /** How many cards the customer has bought. */
  buy_count?: Code
  /** The price of the first card and of any other, and what cards cost before. */
  first_pay_fee?: Code
  pay_fee?: Code
  origin_fee?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/market_month_card/getConfigOrigin': CardOffer | null
  }
}

/** What a card costs this customer, and the offer that makes it so, if there is one. */
export function cardPrice({ buy_count, first_pay_fee, pay_fee, origin_fee }: CardOffer) {
  const isFirst = Number(buy_count) < 1 && Number(first_pay_fee) > 0
  const fee = Number(isFirst ? first_pay_fee : pay_fee)
  const saved = Number(origin_fee) - fee
  return {
    now: displayPrice(fee),
    before: Number(origin_fee) > 0 && displayPrice(origin_fee),
    saved: Number(origin_fee) > 0 && saved > 0 && displayPrice(saved),
  }
}
