import { assureZone, calculatePrice as askPrice, canDelivery } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import type { ApiReply } from '@/api/service'
import { useVisit } from '@/common/screen'
import { same } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { linesOf } from '../cart'
import type { Context } from './context'
import { orderRequest } from './order-request'
import { DELIVERY, lacksAddress, SHIPPING, unpriced, type Checkout, type Draft } from './state'
import { callCoupon, getCouponList, refuseCoupon } from './use-coupons'

/** Asks the server for the order's price, and picks its coupon. */
export function usePricing(optional: Context['optional'], refused: (reply: ApiReply) => unknown) {
  const during = useVisit()
  /** The position that the shop is known to ship to. */
  let shipsTo = ''

  async function price(draft: Draft, isLast: () => boolean) {
    if (!draft.shopInfo || !linesOf(draft.cart).length || lacksAddress(draft)) {
      Object.assign(draft, unpriced())
    } else if (draft.TabCur === DELIVERY && draft.areFeesUnknown) {
      dropPrice(draft)
    } else if (draft.TabCur !== SHIPPING || (await shipIsCanCalcFun(draft))) {
      if (isLast()) await calculatePrice(draft, isLast)
    } else if (isLast()) {
      dropPrice(draft)
      draft.is_amount_error = false
    }
  }

  function dropPrice(draft: Draft) {
    draft.priceErrAllData = {}
  }

  async function shipIsCanCalcFun({ shopId: shop_id, addressInfo: { position } }: Checkout) {
    if (position === shipsTo) return true
    const reply = await optional(canDelivery({ shop_id, position }))
    if (reply && (reply.status === 1 || reasonOf(reply) === 'tooManyQuestions')) shipsTo = position
    return position === shipsTo
  }

  async function calculatePrice(draft: Draft, isLast: () => boolean): Promise<void> {
    const inZone = () => during(assureZone(draft.shopInfo?.zone_id))
    const ask = () => during(askPrice(orderRequest(draft)))
    await inZone()
    if (!isLast()) return
    let reply = await ask()
    // The start or another tab may have told the server another zone meanwhile.
    if (isLast() && (await inZone())) reply = await ask()
    if (!reply || !isLast()) return
    const { id } = draft.usedCouponInfo

    if (reply.status === 1) {
      draft.is_amount_error = true
      draft.priceErrAllData = reply.data
      if (Number(reply.data.can_use_coupon) && draft.isRefreshCoupon) {
        await getCouponList(draft, optional, isLast)
      }
    } else if (reasonOf(reply) === 'couponExpired' && Number(id) > 0) {
      showToast(reply.msg)
      refuseCoupon(draft)
    } else if (reasonOf(reply) !== 'belowCouponMinimum') {
      dropPrice(draft)
      // The dialog is not awaited, because its buttons begin changes of their own.
      refused(reply)
    } else if (Number(id) > 0) {
      callCoupon(draft)
    } else {
      // Without a coupon to drop, asking again would only bring the same refusal. No dialog
      // explains this one, so a total of 0 would pass for the price.
      dropPrice(draft)
      draft.is_amount_error = false
      showToast(reply.msg)
    }
    if (isLast() && !same(id, draft.usedCouponInfo.id)) await calculatePrice(draft, isLast)
  }

  return { price, dropPrice }
}
