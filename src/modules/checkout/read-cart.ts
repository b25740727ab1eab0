import { deepCopy } from '@/common/fun'
import { same } from '@/common/values'
import { showModal } from '@/platform/dialog/dialog'
import { cartsOf, isDealOrdered, linesOf, refreshCart } from '../cart'
import { isForDeal } from './entry'
import type { Checkout } from './state'

/** The carts among which the order's own is. */
export const cartsFor = ({ entry }: Pick<Checkout, 'entry'>) =>
  cartsOf(isForDeal(entry) ? 'dealCart' : 'shoppingCart')

/** Puts back the goods of a deal: another one may have been begun over this order, and given up. */
export function putDealBack(checkout: Checkout) {
  const { shopId, cart, entry } = checkout
  if (!cart || !isForDeal(entry)) return
  const carts = cartsFor(checkout)
  carts.remove(shopId)
  carts.keep(cart)
}

/** The order's cart as it is stored now, or the checkout's own if its goods are the same. */
export function storedCart(checkout: Checkout) {
  const { shopId, cart, entry } = checkout
  if (isForDeal(entry) && isDealOrdered(entry.goodId ?? '')) return undefined
  const stored = cartsFor(checkout).of(shopId)
  // Another deal of the shop may have been begun over this one.
  if (isForDeal(entry) && !linesOf(stored).some(({ id }) => same(id, entry.goodId))) return cart
  if (!stored) return undefined
  // A copy, or a shop screen above the checkout would change the order behind its price.
  return JSON.stringify(stored.goodslist) === JSON.stringify(cart?.goodslist)
    ? cart
    : deepCopy(stored)
}

/** Brings the stored cart up to what is sold now, and tells the customer of prices that have changed. */
export async function takePresentPrices(
  checkout: Checkout,
  isSent: () => boolean,
  explain?: () => unknown,
) {
  if (!checkout.shopInfo) return
  const changes = await refreshCart(cartsFor(checkout), checkout.shopInfo, isSent, explain)
  if (changes.length)
    showModal({ title: '价格有变动', content: changes.join('\n'), showCancel: false })
}
