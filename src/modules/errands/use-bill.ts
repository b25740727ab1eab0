import { busy } from '@/common/action'
import { give } from '@/common/hand-over'
import { route } from '@/common/route'
import { useEvent, useSheet, useWays } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { OrderCoupon } from '../coupons'
import type { Context } from './context'
import { chargeLines, feeLines } from './price'
import type { Pricing } from './use-pricing'

/** What takes something off the price, and the screen that explains it. */
export function useBill({ errand, change }: Context, { coupons, settled }: Pricing) {
  const couponPicker = useSheet()
  const { goto } = useWays()
  useEvent('updateSubmit', coupons.renewForExpansion)

  return {
    areCouponsLost: coupons.areLost,
    couponPicker,
    async useCoupon() {
      const { ride_type, ride_position, position } = errand.values
      if (ride_type && !(ride_position && position)) return showToast('请填写地址')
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
      if (errand.noAddress) return showToast('请填写地址')
      const { quote, typeInfo } = errand
      give('rider_detail_list', quote ? feeLines(quote, useStore().specialSetting) : [])
      give('rider_detail_list1', quote ? chargeLines(quote, typeInfo) : [])
      give('fee_rules', (quote ?? typeInfo)?.fee_rules?.rules ?? {})
      give('rider_costs', typeInfo?.costs ?? {})
      goto('/pages/rider/detailed')
    },
  }
}
