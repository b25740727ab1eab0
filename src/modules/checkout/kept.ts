import { forgetEntered, useEntered } from '@/common/screen'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { seatAt } from '../cart'
import type { CheckoutQuery } from './entry'
import type { Choices } from './state'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What has been chosen for each order that isn't placed yet. */
    checkoutChoices: Record<string, Choices>
  }
}

/**
 * An order is one of the shop's, whatever is in its cart, or of goods in a deal. What holds in somebody's
 * group doesn't hold outside, nor does a table of the shop, or a place in another zone.
 */
function orderKey({ shop_id = '', good_id = '', groupon_open_id = '' }: CheckoutQuery) {
  // Whoever scans a table's code once more wants to be served there.
  const since = seatAt(shop_id)?.since
  return [useStore().zone_id, since, shop_id, good_id, groupon_open_id].join(':')
}

/** The shop's next order is another one. */
export const forgetChoices = (shop_id: Code) =>
  forgetEntered('checkoutChoices', orderKey({ shop_id: String(shop_id) }))

/** What the customer has chosen for this order, until it is placed. */
export function useChoices(query: CheckoutQuery) {
  // The value itself: a placed order goes on showing it while it is paid, and the next one begins anew.
  const { value: chosen, forget } = useEntered('checkoutChoices', {}, { of: orderKey(query) })
  return { chosen, forget }
}
