import { deepCopy } from '@/common/fun'
import { cartsOf } from '../cart'
import { isForDeal } from './entry'
import type { Checkout } from './state'

/**
 * The shop's cart as it is stored now, or the checkout's own if nothing has changed. A deal's cart
 * is kept even when it is gone from storage, because opening the shop drops it there.
 */
export function storedCart({ shopId, cart, entry }: Checkout) {
  const stored = cartsOf('shoppingCart').of(shopId)
  if (!stored) return isForDeal(entry) ? cart : undefined
  // A copy, or a shop screen above the checkout would change the order behind its price.
  return JSON.stringify(stored) === JSON.stringify(cart) ? cart : deepCopy(stored)
}
