import { useEntry } from '@/common/screen'
import { useStore } from '@/store'
import { cartsOf, tableAt } from '../cart'
import type { Checkout, Draft, Earlier } from './state'

/** What holds at once. The choices in `earlier` wait until their lists have loaded. */
const lasting = [
  'TabCur',
  'extract',
  'tableInfo',
  'addressInfo',
  'shipAddressInfo',
  'preinstallAddressId',
  'fetch_phone',
  'fetchAddressIndex',
  'times',
  'ownCoupon',
  'remarkInfo',
  'payTypeValue',
  'selectRiderInfo',
] as const

type Choices = Pick<Draft, (typeof lasting)[number]> & { earlier: Earlier }

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What has been chosen for each order that isn't placed yet. */
    checkoutDrafts: Record<string, Partial<Choices>>
  }
}

/** The choices from lists that load again with the checkout. */
export const earlierOf = ({ customizeFeeArr, checkedRecharge, checkedPDB }: Checkout): Earlier => ({
  customizeFeeArr,
  checkedRecharge,
  checkedPDB,
})

const choicesOf = (checkout: Checkout) =>
  ({
    ...Object.fromEntries(lasting.map(field => [field, checkout[field]])),
    earlier: checkout.earlier ?? earlierOf(checkout),
  }) as Choices

/**
 * An order is of the shop's cart, or of goods in a deal. What holds in somebody's group, such as its
 * address, doesn't hold outside, nor does a table of the shop, or a delivery point in another zone.
 */
function orderKey({ shopId, entry: { goodId, groupId } }: Checkout) {
  const place = [useStore().zone_id, tableAt(shopId), shopId]
  return () => {
    if (goodId) return [...place, goodId, groupId].join(':')
    // A later cart is another order, unless this one is still open: its only dish may have been exchanged.
    const cart = cartsOf('shoppingCart').of(shopId)
    return cart && [...place, cart.begun].join(':')
  }
}

/** Fills in what the customer has chosen for this order before, and keeps what they choose now. */
export function useKeptChoices(draft: Draft) {
  const { before, keep, forget } = useEntry('checkoutDrafts', orderKey(draft))
  Object.assign(draft, before)
  return { keep: () => keep(() => choicesOf(draft)), forget }
}
