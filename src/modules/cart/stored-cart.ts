import { yuan } from '@/common/values'
import { t } from '@/locales'
import { countPrice } from './bar'
import { requiredTag, type LineLook } from './looks'
import { pocketPacking } from './pockets'
import type { CartShopEntry } from './records'
import { takeaway } from './takeaway'
import { linePacking, linesOf } from './totals'

/** A line in the list of all carts, where it can't be changed. */
export const storedLine: LineLook = {
  specialBadge: () => t('zhe'),
  tags: requiredTag,
  packing: () => 0,
  hasStepper: false,
}

/** Unlike the cart's own sum, this counts a shop's fee that `shop_hide_packfee` hides. */
const sumPackfee = (cart: CartShopEntry) =>
  linesOf(cart).reduce((sum, line) => sum + linePacking(line), pocketPacking(cart))

/** A stored cart's packing fee and buy button in the list of all carts, where no shop is loaded. */
export function summary(cart: CartShopEntry) {
  const { state, settlementText } = countPrice(cart, takeaway)
  return {
    sumPackfee: yuan(sumPackfee(cart)),
    settlementText: state === 'lacksAmount' ? `差¥${cart.start_price_cha}起送` : settlementText,
    isReady: state === 'ready',
  }
}
