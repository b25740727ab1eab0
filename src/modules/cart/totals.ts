import { cents, same, yuan } from '@/common/values'
import { buyMoreRules, type FullReductionRule, type GoodsRecord } from '../goods'
import type { Pricing } from './profile'
import type { Cart, CartLine, CartShopEntry } from './records'

export const linesOf = (cart?: Cart) => Object.values(cart?.goodslist ?? {})

export const pieces = (lines: CartLine[]) => lines.reduce((sum, { count }) => sum + count, 0)

export const getCurGoodsSumCount = (cart: Cart | undefined, { id }: Pick<GoodsRecord, 'id'>) =>
  pieces(linesOf(cart).filter(line => same(line.id, id)))

export const linePacking = ({ is_packfee, packfee, count }: CartLine) =>
  is_packfee ? cents(packfee) * count : 0

export const shopPacking = ({ is_packfee, packfee }: Cart) => (is_packfee ? cents(packfee) : 0)

/** Special prices and full reductions don't go together. */
const isReducible = (line: CartLine) => !line.dump && !buyMoreRules(line).length

/**
 * The amount that does not count towards the full reduction. Only the first line of each of the
 * excluded goods is left out.
 */
function leftOut(cart: Cart, lines: CartLine[]) {
  return (cart.special_goods ?? [])
    .map(special => lines.find(({ id }) => same(id, special)))
    .reduce(
      (sum, line) => sum + (line ? cents(line.cPrice) + linePacking({ ...line, count: 1 }) : 0),
      0,
    )
}

const nothing: FullReductionRule = { min: 0, money: 0 }

/** The full reduction that a sum has reached, and the next higher one. */
function reductions(rules: FullReductionRule[], sum: number) {
  const reached = rules.find(({ min }) => cents(min) <= sum) ?? nothing
  const next = rules.findLast(({ money }) => cents(money) > cents(reached.money))
  return { reached, next: next ?? nothing, missing: next ? cents(next.min) - sum : 0 }
}

/** Adds up a cart for display. The server prices the order again at the checkout. */
export function subtotalPrice(cart: Cart, pricing: Pricing): CartShopEntry {
  const lines = linesOf(cart)
  const packfee = lines.reduce(
    (sum, line) => sum + linePacking(line),
    pricing.hidesPacking(cart) ? 0 : pricing.shopPacking(cart),
  )
  const total = lines.reduce((sum, { cPrice }) => sum + cents(cPrice), packfee)
  const rules = lines.every(isReducible) ? (cart.break?.rules ?? []) : []
  const { reached, next, missing } = reductions(rules, total - leftOut(cart, lines))
  return {
    ...cart,
    sub_yx_min: yuan(cents(reached.min)),
    sub_yx_money: yuan(cents(reached.money)),
    sub_must_add_money: yuan(missing),
    sub_kx_min: yuan(cents(next.min)),
    sub_kx_money: yuan(cents(next.money)),
    total_packfee: yuan(packfee),
    old_cPrice: yuan(total),
    start_price_cha: yuan(Math.max(0, cents(cart.start_price) - total)),
    cPrice: yuan(total - cents(reached.money)),
  }
}
