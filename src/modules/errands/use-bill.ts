/*
 * Gives the form's bill its actions: choosing a coupon, switching the recharge and opening the fee
 * details. The coupon list and the fee details both wait for `settled` before they go on. The
 * details reach their screen through named hand-overs, and the route carries none of them.
 */
import { busy, need } from '@/common/action'
import { give } from '@/common/hand-over'
import { route } from '@/common/route'
import { useEvent, useSheet, useWays } from '@/common/screen'
import { useStore } from '@/store'
import type { OrderCoupon } from '../coupons'
import type { Context } from './context'
import { missingPlace } from './form'
import { chargeLines, feeLines } from './price'
import type { Pricing } from './use-pricing'

/** What takes something off the price, and the screen that explains it. */
export function useBill({ errand, change }: Context, { coupons, settled }: Pricing) {
  const couponPicker = useSheet()
  const { goto } = useWays()
  const needPlaces = (are: unknown) => need(are, '请填写地址', missingPlace(errand)?.id)
  useEvent('updateSubmit', coupons.renewForExpansion)

  return {
    areCouponsLost: coupons.areLost,
    couponPicker,
    async useCoupon() {
      const { ride_type, ride_position, position } = errand.values
      // An errand without a `ride_type` passes here even with no address; a ride needs both of its
      // ends.
      needPlaces(!ride_type || (ride_position && position))
      await busy('计算中...', settled)
      couponPicker.open()
      await coupons.look()
    },
    /** Whoever looks at a list without a usable coupon refuses none. */
    selectMyCoupon: (coupon: Partial<OrderCoupon>) =>
      errand.isAvailableCoupon && coupons.choose(coupon),
    gotoExpansionList: () => goto(route('/pagesCoupon/swell-coupon', { from: 'run' })),

    changeRecharge: (isOn: boolean) => change(errand => (errand.chosen.storedValue = isOn)),

    async gotoDetailed() {
      await busy('计算中...', settled)
      // The quote is read after the wait, as an earlier one may have been replaced meanwhile.
      // Without a quote both lists are empty and the type's rules are handed over.
      needPlaces(!errand.noAddress)
      const { quote, typeInfo } = errand
      give('rider_detail_list', quote ? feeLines(quote, useStore().specialSetting) : [])
      give('rider_detail_list1', quote ? chargeLines(quote, typeInfo) : [])
      give('fee_rules', (quote ?? typeInfo)?.fee_rules?.rules ?? {})
      give('rider_costs', typeInfo?.costs ?? {})
      goto('/pages/rider/detailed')
    },
  }
}
