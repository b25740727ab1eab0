import { getData, removeData, saveData } from '@/platform/storage'
import { isMarketingGoods } from '../fun/marketing-goods'
import { isOne } from '../values'

/** Carts outlive the app only where the operator wants it, and never with goods of a deal. */
export function pruneCarts() {
  const settings = getData('settings')
  // Without settings nobody knows what the operator wants.
  if (settings && !isOne(settings.open_shopping_cart)) {
    removeData('shoppingCart', 'shoppingCartCount')
    return
  }
  const carts = getData('shoppingCart') || []
  const kept = carts.filter(({ goodslist }) => !Object.values(goodslist).some(isMarketingGoods))
  if (kept.length < carts.length) saveData('shoppingCart', kept)
}
