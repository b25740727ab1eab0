import { cartsOf } from '../cart'
import { isForDeal } from './entry'
import type { Checkout } from './state'

/**
 * Takes the shop's cart as it is now; says whether it has changed. Goods of a deal stay: any screen of
 * the shop drops them from the stored carts.
 */
export function readCart(checkout: Checkout) {
  const carts = cartsOf('shoppingCart')
  carts.load()
  const stored = carts.of(checkout.shopId)
  const isSame = JSON.stringify(stored) === JSON.stringify(checkout.cart)
  if (isSame || (!stored && isForDeal(checkout.entry))) return false
  checkout.cart = stored
  return true
}
