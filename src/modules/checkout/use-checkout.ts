import { onUnmounted, shallowReactive } from 'vue'
import type { ApiReply } from '@/api/service'
import { busy, useAction } from '@/common/action'
import { peek } from '@/common/hand-over'
import { changeSavedContact } from '@/common/mixin'
import { onShow, useVisit } from '@/common/screen'
import { code, same } from '@/common/values'
import { showModal, showToast } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { emptyShoppingCart1 } from '../cart'
import type { OrderCoupon } from '../coupons'
import { useDraft, usePlacing } from '../placing'
import type { PointContact } from '../preset-points'
import { withFee, type Surcharge, type SurchargeGroup } from '../surcharges'
import type { Context } from './context'
import { isForDeal, type CheckoutQuery } from './entry'
import { asModal, gifts, GOODS_GONE, messageOf, noticeOf, stepChosen, type Notice } from './notices'
import { isPriced } from './price'
import { storedCart } from './read-cart'
import { giftRulesText } from './rewards'
import { lacksAddress, newCheckout, type Checkout, type Draft } from './state'
import { useLinks } from './use-links'
import { useLoad } from './use-load'
import { useOrder } from './use-order'
import { callCoupon, clearCouponInfo, usePricing } from './use-pricing'
import { useTimes } from './use-times'
import { useWays } from './use-ways'
import type { CheckoutWidgets } from './widgets'

/** The checkout's state and actions, from reading the cart to paying. */
export function useCheckout(query: CheckoutQuery, widgets: () => CheckoutWidgets) {
  const during = useVisit()
  const optional: Context['optional'] = request => during(request.catch(() => undefined))
  const draft = useDraft(shallowReactive(newCheckout(query)), usePricing(optional, refused))
  const checkout: Checkout = draft.order
  const set: Context['set'] = fields => draft.set(now => Object.assign(now, fields))
  const placing = usePlacing('order', checkout.shopId)

  const context: Context = { checkout, change, set, optional, widgets }
  const times = useTimes(context, (draft): Promise<void> => getShopInfoFun(draft))
  const ways = useWays(context, times)
  const links = useLinks(context)
  const { skeletonShow, load, getShopInfoFun } = useLoad(context, { times, ways, links })
  const order = useOrder(context, placing, { tell, refused, times })
  let backIsEmptyShoppingCart = isForDeal(checkout.entry)

  async function change(edit?: (draft: Draft) => unknown) {
    if (placing.orderId.value) return
    await busy('计算中...', () => draft.change(edit))
    if (lacksAddress(checkout)) showToast('请选择收货地址')
  }

  function initData() {
    const loading = busy('加载中...', () => draft.change(load))
    return loading.finally(() => (skeletonShow.value = false))
  }

  async function tell(notice: Notice, message: string) {
    const steps = {
      add: links.gotoAddGoods,
      selectTime: times.actions.selectTime,
      selectAddress: ways.actions.used,
      initData,
    }
    const chosen = stepChosen(notice, await during(showModal(asModal(notice, message))))
    if (chosen) await steps[chosen]()
  }

  /** Handles a refusal of either the price request or the order. */
  async function refused(reply: ApiReply) {
    if (reply.status === GOODS_GONE) {
      backIsEmptyShoppingCart = true
      events.emit('refreshShop')
    }
    // A string is an error page, which the request layer has already reported.
    if (typeof reply !== 'string') await tell(noticeOf(reply.status), messageOf(reply))
  }

  const submitSelect = useAction((mode: 'common' | 'others') =>
    placing.orderId.value ? placing.leadOn() : draft.submit(order.submission(mode === 'others')),
  )

  onShow(() => {
    set({ selectRiderInfo: peek('selectRiderInfo') || checkout.selectRiderInfo })
    // The customer may have changed the cart on another screen.
    if (skeletonShow.value || !checkout.shopInfo || storedCart(checkout) === checkout.cart) return
    return change(draft => {
      draft.cart = storedCart(draft)
      clearCouponInfo(draft)
    })
  })

  onUnmounted(() => backIsEmptyShoppingCart && emptyShoppingCart1(checkout.shopId))

  return {
    ...times.actions,
    ...ways.actions,
    ...links,
    checkout,
    set,
    skeletonShow,
    isSent: placing.isSent,
    initData,
    submitSelect,
    paying: order.paying,

    /** Takes the contact entered for a delivery point, then submits the order again. */
    async preConfirmInput(contact: PointContact) {
      const { name: userName, phone, content, addition_text } = contact
      changeSavedContact(checkout.addressInfo, { userName, phone, content, addition_text })
      await change(draft => (draft.addressInfo = { ...draft.addressInfo, ...contact }))
      if (isPriced(checkout)) await submitSelect(checkout.isOthers ? 'others' : 'common')
    },
    changeRecharge: (isOn: boolean) => change(draft => (draft.checkedRecharge = isOn)),
    changePDB: (isOn: boolean) => change(draft => (draft.checkedPDB = isOn)),

    clickCustomize: (group: SurchargeGroup) => widgets().fees.show(group),
    confirmCharge: (group: SurchargeGroup, item: Surcharge) =>
      change(draft => (draft.customizeFeeArr = withFee(draft.customizeFeeArr, group, item))),

    async useCoupon() {
      const { can_use_coupon } = checkout.priceErrAllData
      if (code(can_use_coupon) === 0) return
      // The list got lost.
      if (can_use_coupon && checkout.isRefreshCoupon) await change()
      widgets().coupons.show(checkout.handleCouponList, checkout.usedCouponInfo.id ?? 0)
    },
    selectMyCoupon(coupon: Partial<OrderCoupon>) {
      const isNew = checkout.isAvailableCoupon && !same(coupon.id, checkout.usedCouponInfo.id)
      if (isNew) return change(draft => callCoupon(draft, coupon))
    },
    giftRules: () => tell(gifts, giftRulesText(checkout.priceErrAllData.shop_gift_groups)),
  }
}

export type CheckoutOrder = ReturnType<typeof useCheckout>
