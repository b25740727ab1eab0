import { getData, removeData } from '@/platform/storage'
import { isOne } from '../values'

/** Carts survive a restart only if the operator allows it, and goods of a deal never do. */
export function pruneCarts() {
  removeData('shoppingCartProxy', 'dealCart')
  const settings = getData('settings')
  // Without stored settings the operator's choice is unknown, so the carts are kept.
  if (settings && !isOne(settings.open_shopping_cart)) {
    removeData('shoppingCart', 'shoppingCartCount')
  }
}
