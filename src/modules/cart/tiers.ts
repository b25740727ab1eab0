/*
 * Reprices goods that get cheaper by quantity, and words the tip about the tier reached and the
 * next one. The pieces of all lines with the same goods decide the tier, which then sets the price
 * of each of those lines. The result is a new cart whose sums are still the old ones, so
 * `subtotalPrice` has to follow.
 */
import { same } from '@/common/values'
import { buyMoreRules, inTenths, type BuyMoreRule, type GoodsRecord } from '../goods'
import { good_dump } from './price'
import type { Pricing } from './profile'
import type { Cart } from './records'
import { linesOf, pieces } from './totals'

/** The quantity discount reached with `count` pieces, and the next one. */
export interface Tier {
  count: number
  reached?: BuyMoreRule
  next?: BuyMoreRule
}

/**
 * Without `next`, `reached` must be set. With 3 pieces and a next tier at 5, the tip asks for 2
 * more.
 */
export function tierTip({ count, reached, next }: Tier, lead = '目前已享') {
  const now = reached && inTenths(reached.discount)
  if (!next) return `已享${now}折优惠`
  const missing = parseInt(String(next.count)) - count
  return now
    ? `${lead}${now}折优惠，再买${missing}件，可享${inTenths(next.discount)}折优惠`
    : `再买${missing}件，享${inTenths(next.discount)}折优惠`
}

/**
 * Applies a quantity discount. All lines of the same goods count together and get the same price.
 */
export function isDuoMaiDiscount(cart: Cart, goods: GoodsRecord, pricing: Pricing): Cart {
  const rules = buyMoreRules(goods)
  if (!rules.length) return cart
  const lines = linesOf(cart).filter(({ id }) => same(id, goods.id))
  const count = pieces(lines)
  // Relies on rules in ascending order of count. Below the first tier this is -1: no rule is
  // reached, the original price returns, and `rules[0]` is the next tier.
  const at = rules.findLastIndex(rule => Number(rule.count) <= count)
  const price = rules[at]?.price ?? lines[0]?.original_price
  const repriced = lines.map(line => ({
    ...good_dump({ ...line, price }, cart, line.dump, pricing),
    duomaiTipsText: pricing.tierTip({ count, reached: rules[at], next: rules[at + 1] }),
  }))
  // Spread last, so the repriced lines replace the old ones under the same keys.
  const own = Object.fromEntries(repriced.map(line => [line.uuid, line]))
  return { ...cart, goodslist: { ...cart.goodslist, ...own } }
}
