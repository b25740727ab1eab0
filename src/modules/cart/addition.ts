import { code, isOne } from '@/common/values'
import type { Goods, GoodsRecord, Shop } from '../goods'
import { addPiece, onePieceMore, recounted, type Terms } from './pieces'
import type { CartProfile, Way } from './profile'
import type { Cart, CartLine, CartShopEntry, Choice } from './records'
import { handle_dump, type Allowance, type Decision } from './special'

/** What one tap puts into a cart. */
interface Addition {
  goods: Goods
  choice: Choice
  way: Way
  allowance: Allowance
}

export const outOfStock = '库存不足'

/** Says what is wrong with records that a cart can't take. */
export function flawOf(shop: Shop | undefined, goods: Goods) {
  if (!(Number(shop?.id) >= 1)) return '初始化购物车失败，商铺信息有误'
  if (!(Number(goods.id) >= 1)) return '初始化购物车失败，商品信息有误'
}

/**
 * Clears an unavailable special price on the goods object itself, so that the menu updates too.
 * Returns whether the customer is to be told.
 */
export function dropSpecialPrice(goods: GoodsRecord, profile: CartProfile) {
  const isShort = code(goods.dump_stocks) < code(goods.dump_starts)
  const isGone = code(goods.dump_stocks) === 0 || isOne(goods.dump_disabled)
  if (!isOne(goods.is_dump) || !(isShort || isGone)) return false
  Object.assign(goods, { is_dump: 0, dump_starts: 0 })
  return !isShort && profile.tellsSpecialOver(goods)
}

/** The cart with at least one piece more, and the decision on the last piece's price. */
export interface Added {
  cart: CartShopEntry
  decision: Decision
}

/** Puts goods into a cart. Gives undefined when they are out of stock. */
export function withAddition(
  cart: Cart,
  { goods, choice, way, allowance }: Addition,
  terms: CartProfile & Terms,
): Added | undefined {
  const count = terms.quantity[way](goods, cart)
  if (!(count > 0)) return undefined
  if (goods.againOrder) goods.againOrder = 0
  const { limit: dump_limit, used: dump_buys } = allowance
  const counted = allowance.isCountedByServer ? { ...goods, dump_limit, dump_buys } : goods

  const decide = () => handle_dump(goods, cart, allowance, terms)
  const isJudgedAtOnce = terms.judgedAtOnce.includes(way) && allowance.isCountedByServer
  let decision = decide()
  for (let left = count; left > 0; left--) {
    cart = addPiece(cart, counted, choice, decision.dump, terms)
    if (left > 1 && !isJudgedAtOnce) decision = decide()
  }
  return { cart: recounted(cart, goods, terms), decision }
}

/**
 * Adds a piece from a cart line. Past the special price's limit, the piece goes on a line at the
 * ordinary price.
 */
export function withLineAddition(
  cart: Cart,
  line: CartLine,
  allowance: Allowance,
  terms: CartProfile & Terms,
): Added | undefined {
  if (!terms.quantity.line(line, cart)) return undefined
  const decision = handle_dump(line, cart, allowance, terms)
  const there = cart.goodslist[line.uuid]
  const isRefused = there?.dump && !decision.dump
  const more =
    there && !isRefused
      ? onePieceMore(cart, there)
      : addPiece(cart, line, line, decision.dump, terms)
  return { cart: recounted(more, line, terms), decision }
}
