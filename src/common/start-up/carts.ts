import { getData, removeData, saveData } from '@/platform/storage'
import type { Code } from '@/store/types'
import { isOne } from '../values'

interface Line {
  market_type?: Code
  type?: string
}

/** Campaign goods are bought at once or not at all. */
const isCampaign = ({ market_type, type }: Line) =>
  [2, 3, 4, 7].includes(parseInt(String(market_type))) || type === 'LOCAL_GROUP'

/** Carts outlive the app only where the operator wants it, and never with campaign goods. */
export function pruneCarts() {
  if (!isOne(getData('settings').open_shopping_cart)) {
    removeData('shoppingCart', 'shoppingCartCount')
    return
  }
  const carts = getData<{ goodslist?: Line[] }[]>('shoppingCart') || []
  const kept = carts.filter(cart => !cart.goodslist?.some(isCampaign))
  if (kept.length < carts.length) saveData('shoppingCart', kept)
}
