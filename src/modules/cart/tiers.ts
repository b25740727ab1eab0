import { same } from '@/common/values'
import { buyMoreRules, inTenths, type BuyMoreRule, type GoodsRecord } from '../goods'
import { good_dump } from './price'
import type { Cart } from './records'

function tip(rules: BuyMoreRule[], reached: number, pieces: number) {
  const now = rules[reached] && inTenths(rules[reached].discount)
  const next = rules[reached + 1]
  if (!next) return `已享${now}折优惠`
  const missing = parseInt(String(next.count)) - pieces
  return now
    ? `目前已享${now}折优惠，再买${missing}件，可享${inTenths(next.discount)}折优惠`
    : `再买${missing}件，享${inTenths(next.discount)}折优惠`
}

/** Goods that get cheaper with their number: all their lines take the price that is reached. */
export function isDuoMaiDiscount(cart: Cart, goods: GoodsRecord, dump: 0 | 1): Cart {
  const rules = buyMoreRules(goods)
  if (!rules.length) return cart
  const lines = Object.values(cart.goodslist).filter(({ id }) => same(id, goods.id))
  const pieces = lines.reduce((sum, { count }) => sum + count, 0)
  const reached = rules.findLastIndex(({ count }) => Number(count) <= pieces)
  const price = rules[reached]?.price ?? lines[0]?.original_price
  const repriced = lines.map(line => ({
    ...good_dump({ ...line, price }, cart, dump),
    duomaiTipsText: tip(rules, reached, pieces),
  }))
  const own = Object.fromEntries(repriced.map(line => [line.uuid, line]))
  return { ...cart, goodslist: { ...cart.goodslist, ...own } }
}
