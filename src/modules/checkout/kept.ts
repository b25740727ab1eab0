import { watchEffect } from 'vue'
import { peek, type HandOvers } from '@/common/hand-over'
import { isReloaded, useKept } from '@/common/screen'
import { cartsOf } from '../cart'
import type { Checkout, Draft, Earlier } from './state'

/** What holds at once after a reload. The choices in `earlier` wait until their lists have loaded. */
const lasting = [
  'TabCur',
  'extract',
  'tableInfo',
  'addressInfo',
  'shipAddressInfo',
  'preinstallAddressId',
  'fetch_phone',
  'fetchAddressIndex',
  'remarkInfo',
  'payTypeValue',
] as const

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What the customer has chosen at the checkout, and for which order. Empty once that is placed. */
    checkoutDraft: Partial<Pick<Draft, (typeof lasting)[number] | 'earlier'>> & { of?: string }
  }
}

/** The choices from lists that load again with the checkout. */
export const earlierOf = ({
  dateInfo,
  customizeFeeArr,
  checkedRecharge,
  checkedPDB,
  isAvailableCoupon,
  usedCouponInfo,
}: Checkout): Earlier => ({
  ...{ dateInfo, customizeFeeArr, checkedRecharge, checkedPDB },
  couponId: isAvailableCoupon ? usedCouponInfo.id : undefined,
})

/** Tells an order from those with another cart. Missing once the cart is gone. */
function orderOf({ shopId, entry }: Checkout) {
  const cart = cartsOf('shoppingCart').of(shopId)
  return cart && JSON.stringify([entry, cart])
}

function choicesOf(checkout: Checkout): HandOvers['checkoutDraft'] {
  const of = orderOf(checkout)
  const earlier = checkout.isLoaded ? earlierOf(checkout) : checkout.earlier
  if (!of || !earlier) return {}
  return {
    ...Object.fromEntries(lasting.map(field => [field, checkout[field]])),
    earlier,
    of,
  }
}

/** Keeps the customer's choices over a reload. They belong to this cart only. */
export function useKeptChoices(draft: Draft) {
  const { of, ...choices } = peek('checkoutDraft') ?? {}
  if (isReloaded() && of === orderOf(draft)) Object.assign(draft, choices)
  const kept = useKept('checkoutDraft', choicesOf(draft), {})
  watchEffect(() => (kept.value = choicesOf(draft)))
  return draft
}
