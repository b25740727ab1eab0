import { cartsOf } from '../cart'
import { isForDeal } from './entry'
import type { Checkout } from './state'

/**
 * Reloads the shop's cart and returns whether it changed. A deal's cart is kept even when it is
 * gone from storage, because opening the shop drops it there.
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
