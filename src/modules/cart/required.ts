import { isOne, same } from '@/common/values'
import type { Goods } from '../goods'
import type { Cart } from './records'
import { linesOf } from './totals'

/** What a shop asks of every order. */

const holds = (cart: Cart, { id }: Goods) => linesOf(cart).some(line => same(line.id, id))

/** Some goods are only delivered together with others. */
export const singleNoSend = (cart: Cart) =>
  linesOf(cart).some(({ is_single_no_send }) => !isOne(is_single_no_send))

export const missingGoods = (cart: Cart) =>
  (cart.requires ?? []).filter(goods => !holds(cart, goods))

/** The id of the first category of which something must be ordered and nothing is there. */
export function missingCate(cart: Cart) {
  const asks = linesOf(cart).some(({ exclude_required_cates }) => !isOne(exclude_required_cates))
  const missing = Object.entries(cart.required_cate_goods ?? {}).find(
    ([, goods]) => !goods.some(one => holds(cart, one)),
  )
  return asks ? missing?.[0] : undefined
}
