import { getData, removeData, saveData } from '@/platform/storage'
import { withoutDeals } from '../fun/marketing-goods'
import { isOne } from '../values'

/** Carts survive a restart only if the operator allows it, and never if they hold goods of a deal. */
export function pruneCarts() {
  const settings = getData('settings')
  // Without stored settings the operator's choice is unknown, so the carts are kept.
  if (settings && !isOne(settings.open_shopping_cart)) {
    removeData('shoppingCart', 'shoppingCartCount')
    return
  }
  const carts = getData('shoppingCart') || []
  const kept = withoutDeals(carts)
  if (kept.length < carts.length) saveData('shoppingCart', kept)
}
