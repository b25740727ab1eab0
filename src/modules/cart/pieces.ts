import { isOne, same } from '@/common/values'
import type { Code } from '@/store/types'
import type { GoodsRecord, Shop } from '../goods'
import { is_packfee } from './packing-fee'
import { good_dump, withCount, type Unpriced } from './price'
import type { Limits, Pricing } from './profile'
import type { Cart, CartLine, Choice, PickedGoods } from './records'
import { allowanceOf, handle_dump } from './special'
import { isDuoMaiDiscount } from './tiers'
import { getCurGoodsSumCount, linesOf, subtotalPrice } from './totals'

/** A cart's pricing, plus the customer's table, which affects the packing fee. */
export type Terms = Pricing & { tableId?: Code }

const chargesPacking = (level: 'shop' | 'goods', shop: Shop, tableId?: Code) =>
  is_packfee(level, shop.packfee_type, shop.packfee_scenes, shop.self_send, tableId)

const withLine = (cart: Cart, line: CartLine): Cart => ({
  ...cart,
  goodslist: { ...cart.goodslist, [line.uuid]: line },
})

export const onePieceMore = (cart: Cart, line: CartLine) =>
  withLine(cart, withCount(line, line.count + 1))

/** Adds a piece to the line with the same options and price, or starts a new line. */
function putPiece(
  cart: Cart,
  piece: Omit<Unpriced, 'uuid' | 'count'>,
  dump: 0 | 1,
  terms: Pricing,
) {
  const uuid = terms.lineKey(cart.goodslist, piece, dump)
  if (cart.goodslist[uuid]) return onePieceMore(cart, cart.goodslist[uuid])
  return withLine(cart, good_dump({ ...piece, uuid, count: 1 }, cart, dump, terms))
}

export function addPiece(
  cart: Cart,
  goods: PickedGoods,
  choice: Choice,
  dump: 0 | 1,
  terms: Terms,
) {
  const is_packfee = chargesPacking('goods', cart, terms.tableId)
  return putPiece(cart, { ...goods, ...choice, is_packfee }, dump, terms)
}

/**
 * Decides anew which pieces get the special price, once others have made room for them or the terms
 * have changed. Those that have it come first, and the lines keep their order.
 */
export function decidedAnew(cart: Cart, terms: Pricing & Pick<Limits, 'shopCap'>): Cart {
  const lines = linesOf(cart)
  let anew: Cart = { ...cart, goodslist: {} }
  for (const line of lines.toSorted((one, other) => other.dump - one.dump)) {
    for (let piece = 0; piece < line.count; piece++) {
      const { dump } = handle_dump(line, anew, allowanceOf(line), terms)
      anew = putPiece(anew, line, dump, terms)
    }
  }
  const { goodslist } = anew
  const keys = Object.keys({ ...cart.goodslist, ...goodslist }).filter(key => goodslist[key])
  return { ...cart, goodslist: Object.fromEntries(keys.map(key => [key, goodslist[key]])) }
}

function onePieceLess(cart: Cart, line: CartLine): Cart {
  if (line.count > 1) return withLine(cart, withCount(line, line.count - 1))
  const { [line.uuid]: _gone, ...others } = cart.goodslist
  return { ...cart, goodslist: others }
}

/** The pieces that a cart holds beyond another one of its shop. */
export const beyond = (cart?: Cart, other?: Cart) =>
  linesOf(cart).flatMap(line => {
    const count = line.count - (other?.goodslist[line.uuid]?.count ?? 0)
    return count > 0 ? withCount(line, count) : []
  })

function without(cart: Cart, { id }: Pick<GoodsRecord, 'id'>): Cart {
  const kept = Object.entries(cart.goodslist).filter(([, line]) => !same(line.id, id))
  return { ...cart, goodslist: Object.fromEntries(kept) }
}

/** Removes a piece. Going below the minimum quantity removes the goods altogether. */
export function removePiece(cart: Cart, line: CartLine): Cart {
  const count = getCurGoodsSumCount(cart, line)
  const ordinaries = linesOf(cart).filter(({ id, dump }) => same(id, line.id) && !dump)
  // Another pocket is another person's meal, so the line's own pocket gives first.
  const ordinary =
    ordinaries.find(({ pocketIndex }) => pocketIndex === line.pocketIndex) ?? ordinaries.at(0)

  if (Number(line.dump_starts) > 0) {
    if (Number(line.dump_starts) >= count) return without(cart, line)
    const giver = line.dump ? ordinary : line
    return giver ? onePieceLess(cart, giver) : cart
  }
  if (Number(line.good_starts) > 0 && !isOne(line.is_dump)) {
    return count === Number(line.good_starts) ? without(cart, line) : onePieceLess(cart, line)
  }
  const isLastSpecial = line.count === 1 && line.dump
  return onePieceLess(cart, (isLastSpecial && ordinary) || line)
}

/** Recalculates quantity discounts and totals. Every change to a cart must end with this. */
export function recounted(cart: Cart, changed: GoodsRecord, terms: Terms) {
  const is_packfee = chargesPacking('shop', cart, terms.tableId)
  return subtotalPrice({ ...isDuoMaiDiscount(cart, changed, terms), is_packfee }, terms)
}
