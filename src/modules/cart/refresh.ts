import { getGoodInfo } from '@/api/api-list'
import { goodsFields } from '@/api/goods-fields'
import { unasked } from '@/api/service'
import { dataOf } from '@/common/loading'
import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import type { Shop } from '../goods'
import { inPockets } from './in-pockets'
import { atPresentPrices, atShopTerms, mayChange } from './present'
import type { Cart } from './records'
import type { Carts } from './store'
import { takeaway } from './takeaway'
import { linesOf } from './totals'

/** The goods that still can be found. Nobody has asked for them, so no failure is told. */
async function goodsNow(cart: Cart) {
  const ids = new Set(
    linesOf(cart)
      .filter(mayChange)
      .map(({ id }) => id),
  )
  const ask = (id: Code) => getGoodInfo(goodsFields({}, id), unasked).catch(() => undefined)
  return (await Promise.all([...ids].map(ask))).flatMap(reply => dataOf(reply) ?? [])
}

/** Brings a stored cart up to the present prices. Gives what has changed, in words for the customer. */
export async function refreshCart(carts: Carts, shop: Shop) {
  const asked = carts.of(shop.id)
  const goods = asked ? await goodsNow(asked) : []
  // The customer may have changed the cart meanwhile.
  const cart = carts.of(shop.id)
  if (!cart) return []
  const profile = isOne(cart.open_car_pocket) ? inPockets(takeaway) : takeaway
  const present = atPresentPrices(atShopTerms(cart, shop), goods, profile)
  if (present.changes.length) carts.keep(present.cart)
  return present.changes
}
