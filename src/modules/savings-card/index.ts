import { monthCardConfig } from '@/api/api-list'
import { unasked } from '@/api/service'
import { dataOf } from '@/common/loading'
import { displayPrice, mixinIsTrue } from '@/common/mixin'
import { code, same } from '@/common/values'
import type { Code } from '@/store/types'
import type { Coupon } from '../coupons'
import { followPayments, usePaymentNews, type AwaitedPayment } from '../payment'

/** What savings cards cost, in thousandths of a yuan. */
export interface CardFees {
  /** How many cards the customer has bought. */
  buy_count?: Code
  /** The price of the first card and of any other, and what cards cost before. */
  first_pay_fee?: Code
  pay_fee?: Code
  origin_fee?: Code
}

/** Coupons that holders of the card can buy in addition, once each. */
export interface CardPack {
  id: Code
  name?: string
  amount?: Code
  can_buy?: Code
  coupons?: Coupon[] | null
}

/** The savings card, on offer or held. Amounts are in thousandths of a yuan. */
export interface SavingsCard extends CardFees {
  /** Whether the customer has the card. */
  is_vip?: unknown
  /** In Unix seconds. */
  expire_time?: Code
  /** How many days a card is valid, and so are the coupons of its packs. */
  effect_day?: Code
  /** What a card is expected to save, and the operator's own figure for it. */
  save_money?: Code
  custom_save_money?: Code
  coupon_config?: Coupon[] | null
  card_config?: CardPack[] | null
}

declare module '@/api/replies' {
  interface Replies {
    '/market_month_card/getConfig': SavingsCard
    /** Without the packs and the validity. */
    '/market_month_card/getConfigOrigin': SavingsCard | null
    '/market_month_card/createOrder': { id: Code; order_amount?: Code }
  }
}

export const savingOf = ({ custom_save_money, save_money }: SavingsCard) =>
  displayPrice(Number(custom_save_money) > 0 ? custom_save_money : save_money)

/** The first card may be cheaper. */
export const isFirstCheaper = ({ buy_count, first_pay_fee }: CardFees) =>
  Number(buy_count) < 1 && Number(first_pay_fee) > 0

/** What the next card costs. */
export const nextFee = (card: CardFees) =>
  isFirstCheaper(card) ? card.first_pay_fee : card.pay_fee

/** What a card costs this customer, and the offer that makes it so, if there is one. */
export function cardPrice({ origin_fee, ...card }: CardFees) {
  const fee = Number(nextFee(card))
  const saved = Number(origin_fee) - fee
  return {
    now: displayPrice(fee),
    before: Number(origin_fee) > 0 && displayPrice(origin_fee),
    saved: Number(origin_fee) > 0 && saved >= 0 && displayPrice(saved),
  }
}

/** A pack that doesn't say is on sale. */
export const canBuy = ({ can_buy }: CardPack) => code(can_buy) !== 0

/** Whether the customer has what a payment was for: a pack, or the card if it names none. */
async function isHeard({ of }: AwaitedPayment) {
  const card = dataOf(await unasked(monthCardConfig))
  if (!of) return mixinIsTrue(card?.is_vip)
  return card?.card_config?.some(pack => same(pack.id, of) && !canBuy(pack))
}

/** Runs once the card or a pack has been paid for in the messenger. */
export const useCardNews = (reload: () => unknown) =>
  usePaymentNews('market-month_card', isHeard, reload)

/** The same beside something else that is paid for, without a question that could be taken for that. */
export const followCard = (reload: () => unknown) =>
  followPayments('market-month_card', isHeard, reload)
