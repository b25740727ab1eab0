import { displayPrice } from '@/common/mixin'
import type { Code } from '@/store/types'
import type { Coupon } from '../coupons'

/** What savings cards cost, in thousandths of a yuan. */
export interface CardFees {
  /** How many cards the customer has bought. */
  buy_count?: Code
  /** The price of the first card and of any other, and what cards cost before. */
  first_pay_fee?: Code
  pay_fee?: Code
  origin_fee?: Code
}

/** The savings card on offer. */
export interface CardOffer extends CardFees {
  coupon_config?: Coupon[] | null
  /** Whether the customer has the card. */
  is_vip?: unknown
}

declare module '@/api/replies' {
  interface Replies {
    '/market_month_card/getConfigOrigin': CardOffer | null
  }
}

/** What the next card costs. The first one may be cheaper. */
export function nextFee({ buy_count, first_pay_fee, pay_fee }: CardFees) {
  const isFirst = Number(buy_count) < 1 && Number(first_pay_fee) > 0
  return isFirst ? first_pay_fee : pay_fee
}

/** What a card costs this customer, and the offer that makes it so, if there is one. */
export function cardPrice({ origin_fee, ...card }: CardFees) {
  const fee = Number(nextFee(card))
  const saved = Number(origin_fee) - fee
  return {
    now: displayPrice(fee),
    before: Number(origin_fee) > 0 && displayPrice(origin_fee),
    saved: Number(origin_fee) > 0 && saved > 0 && displayPrice(saved),
  }
}
