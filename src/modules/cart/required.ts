import { isOne, same } from '@/common/values'
import type { Goods } from '../goods'
import type { Cart } from './records'
import { linesOf, pieces } from './totals'

/** The shop's order requirements that a cart does not meet yet. */
export interface Lacks {
  goods: Goods[]
  /** The first required category that the cart has no goods from. */
  cate?: string
  /** The cart holds only goods that can't be ordered on their own. */
  company: boolean
  /** The pieces missing for the shop's minimum quantity. */
  count: number
}

const holds = (cart: Cart, { id }: Goods) => linesOf(cart).some(line => same(line.id, id))

const singleNoSend = (cart: Cart) =>
  linesOf(cart).some(({ is_single_no_send }) => !isOne(is_single_no_send))

function missingCate(cart: Cart) {
  const asks = linesOf(cart).some(({ exclude_required_cates }) => !isOne(exclude_required_cates))
  const missing = Object.entries(cart.required_cate_goods ?? {}).find(
    ([, goods]) => !goods.some(one => holds(cart, one)),
  )
  return asks ? missing?.[0] : undefined
}

export const lacks = (cart: Cart): Lacks => ({
  goods: (cart.requires ?? []).filter(goods => !holds(cart, goods)),
  cate: missingCate(cart),
  company: !singleNoSend(cart),
  count: Math.max(0, (Number(cart.start_num) || 0) - pieces(linesOf(cart))),
})
