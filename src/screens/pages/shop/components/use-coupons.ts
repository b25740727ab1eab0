import { ref } from 'vue'
import { couponBatchV2, listByShopV2 } from '@/api/api-list'
import { accepted, need, submitted, told, useAction } from '@/common/action'
import { changing } from '@/common/changes'
import { has_login } from '@/common/fun'
import { dataOf } from '@/common/loading'
import { same } from '@/common/values'
import type { ShopCoupon } from '@/modules/storefront'
import type { Code } from '@/store/types'

/** A shop's free coupons. Their sheet opens by itself until the customer has closed it once. */
export function useCoupons(isOpenedForThem: boolean) {
  /** Undefined until they have loaded. Visitors have none. */
  const coupons = ref<ShopCoupon[] | undefined>(has_login() ? undefined : [])
  const show = ref(isOpenedForThem)
  let wasClosed = false

  return {
    coupons,
    show,
    close: () => (wasClosed = true),
    async load(shop_id: Code) {
      const data = dataOf(await listByShopV2({ shop_id }))
      if (!data?.length) {
        coupons.value ??= []
        return
      }
      coupons.value = data.map(coupon => ({ ...coupon, cannot_receive: false }))
      show.value = !wasClosed
    },
    /** Marks the shop's coupons that were claimed through the platform's popups. */
    async markTaken(shop_id: Code) {
      if (!show.value) return
      const data = accepted(await listByShopV2({ shop_id }))
      for (const coupon of coupons.value ?? []) {
        coupon.cannot_receive ||= !data?.some(({ id }) => same(id, coupon.id))
      }
    },
    claim: useAction(async (coupon: ShopCoupon) => {
      need(!coupon.cannot_receive, '请不要重复领取！')
      const take = () =>
        changing({ kind: 'account' }, couponBatchV2({ type: '', ids: '', coupon_id: coupon.id }))
      await submitted(take, '领取中..')
      coupon.cannot_receive = true
      told('领取成功！')
    }),
  }
}
