import { shallowRef, watch } from 'vue'
import { monthCardConfig } from '@/api/api-list'
import { goto, goto1 } from '@/common/fun'
import { give } from '@/common/hand-over'
import { dataOf } from '@/common/loading'
import { route } from '@/common/route'
import { useAnswer, useEvent } from '@/common/screen'
import { isOne } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { SavingsCard } from '../savings-card'
import type { Context } from './context'
import { SHIPPING, type RemarkInfo } from './state'

declare module '@/platform/events' {
  interface AppEvents {
    /** A coupon was expanded. */
    updateSubmit: void
    /** The customer comes back from the savings card. */
    refreshCoupon: void
  }
}

declare module '@/platform/stack/methods' {
  interface ScreenMethods {
    setOrderRemark: (remark: RemarkInfo) => void
  }
}

/** Opens the checkout's subscreens and takes their results. */
export function useLinks({ checkout, change, set }: Context) {
  const afterCard = useAnswer('refreshCoupon')

  /** Missing if no savings card is offered, or the customer already has one. */
  const monthCardConfigInfo = shallowRef<SavingsCard>()

  async function getMonthCardConfig() {
    if (!useStore().offers.isMonthCard) return
    const card = dataOf(await monthCardConfig())
    monthCardConfigInfo.value = Number(card?.is_vip) ? undefined : card
  }
  watch(() => useStore().offers.isMonthCard, getMonthCardConfig)

  const refreshCoupons = () => change(draft => (draft.isRefreshCoupon = true))
  useEvent('updateSubmit', refreshCoupons)

  function viewDeliveryPrice() {
    const { TabCur, priceErrAllData, shopInfo, settingsInfo, addressInfo } = checkout
    if (TabCur === SHIPPING || !shopInfo) return
    const { preinstall_address_name, preinstall_address_price } = priceErrAllData
    if (Number(preinstall_address_price) > 0) {
      give('preinstallAddress', { preinstall_address_name, preinstall_address_price })
    }
    give('sumRiderFee', priceErrAllData.sum_rider_fee ?? 0)
    give('roads', priceErrAllData.roads ?? {})

    const page = '/pages/orders/settlement/deliveryPrice'
    const { id: shop_id, self_send, open_self_send_ridefee } = shopInfo
    const { open_shop_order_rule } = settingsInfo
    if (isOne(self_send) && [open_self_send_ridefee, open_shop_order_rule].some(isOne)) {
      give('selfSendRidefeeRules', shopInfo.self_send_ridefee_rules?.app_priceshow ?? '')
      goto(route(page, { self_send, open_self_send_ridefee, open_shop_order_rule, shop_id }))
    } else if (addressInfo.position) {
      goto(route(page, { self_send }))
    } else {
      showToast('请选择收货地址')
    }
  }

  return {
    monthCardConfigInfo,
    getMonthCardConfig,
    viewDeliveryPrice,
    /** Replaces the checkout with the shop's screen. */
    gotoAddGoods: () => goto1(route('/pages/shop/shop', { shop_id: checkout.shopId })),
    gotoExpansionList: () => goto(route('/pagesCoupon/swell-coupon', { from: 'take' })),
    gotoOpenMonthCard() {
      afterCard(() => {
        getMonthCardConfig()
        return refreshCoupons()
      })
      goto(route('/pagesMember/open-member/open-member', { from: 'order' }))
    },
    openOrderRemark() {
      const textRemark = checkout.cart?.orderRemark
      give('remarkInfo', checkout.remarkInfo ?? { kind: 'text', textRemark })
      goto('/pages/shop/remark')
    },
    setOrderRemark(remark: RemarkInfo) {
      if (checkout.cart) set({ remarkInfo: remark })
      else showToast('设置备注失败！')
    },
  }
}

export type Links = ReturnType<typeof useLinks>
