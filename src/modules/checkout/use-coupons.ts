import { shallowRef, watch } from 'vue'
import { monthCardConfig, showUserOrderCoupons } from '@/api/api-list'
import { unasked } from '@/api/service'
import { goto } from '@/common/fun'
import { dataOf } from '@/common/loading'
import { mixinIsTrue } from '@/common/mixin'
import { route } from '@/common/route'
import { useEvent, useSeen, useSheet } from '@/common/screen'
import { code, same } from '@/common/values'
import { useStore } from '@/store'
import { chooseCoupon, everyCoupon, type OrderCoupon } from '../coupons'
import { followCard, type SavingsCard } from '../savings-card'
import type { Context } from './context'
import { lacksCoupons } from './price'
import type { Checkout, Draft } from './state'
import { getSubmitTypeScope } from './ways'

declare module '@/platform/events' {
  interface AppEvents {
    /** A coupon was expanded. */
    updateSubmit: void
    /** The customer comes back from the savings card, and has bought one or a pack. */
    refreshCoupon: void
  }
}

export function callCoupon(draft: Draft, coupon?: Partial<OrderCoupon>) {
  draft.usedCouponInfo =
    coupon && Number(coupon.id) > 0 ? coupon : { id: 0, coupon_id: 0, money: 0 }
}

/** Drops a coupon that the server has refused. The next price looks for another one. */
export function refuseCoupon(draft: Draft) {
  draft.refusedCoupons = [...draft.refusedCoupons, draft.usedCouponInfo.id ?? 0]
  clearCouponInfo(draft)
}

/** Drops the coupon after a change that it may not outlast. The next price looks for a new one. */
export function clearCouponInfo(draft: Draft) {
  draft.isAvailableCoupon = false
  draft.isRefreshCoupon = true
  callCoupon(draft)
}

/** The coupons for an order of this price; undefined if they don't come. */
async function askCoupons(order: Checkout, optional: Context['optional']) {
  const asking = showUserOrderCoupons({
    money: order.priceErrAllData.order_shop_money_except_coupon,
    special_money: order.priceErrAllData.special_goods_coupon_money,
    shop_id: order.shopId,
    promise_time: order.dateInfo.time,
    scope: getSubmitTypeScope(order),
  })
  const data = dataOf(await optional(asking))
  return data === undefined ? undefined : everyCoupon(data)
}

const usableFor = ({ refusedCoupons }: Checkout, coupons: OrderCoupon[]) =>
  coupons.filter(coupon => !coupon.unavailable && !refusedCoupons.some(id => same(id, coupon.id)))

/** Loads the coupons, and takes the best. */
export async function getCouponList(
  draft: Draft,
  optional: Context['optional'],
  isLast: () => boolean,
) {
  const coupons = await askCoupons(draft, optional)
  if (!coupons || !isLast()) return
  const usable = usableFor(draft, coupons)
  draft.isRefreshCoupon = false
  draft.handleCouponList = coupons
  draft.isAvailableCoupon = usable.length > 0
  callCoupon(draft, chooseCoupon(draft.chosen, usable))
}

/** The order's coupon, and the savings card, which brings more of them. */
export function useCoupons({ checkout, change, set, optional }: Context) {
  const list = useSheet()
  const seen = useSeen()

  /** Missing if no savings card is offered, or the customer already has one. */
  const monthCardConfigInfo = shallowRef<SavingsCard>()

  async function getMonthCardConfig() {
    if (!useStore().offers.isMonthCard) return
    const card = dataOf(await monthCardConfig())
    monthCardConfigInfo.value = mixinIsTrue(card?.is_vip) ? undefined : card
  }
  watch(() => useStore().offers.isMonthCard, getMonthCardConfig)

  // One may have been claimed in the shop.
  useEvent('changed', async ({ kind }) => {
    if (kind !== 'account') return
    await seen()
    await change(draft => (draft.isRefreshCoupon = true))
  })

  /** Whoever went to get more coupons wants the best of them. */
  const refreshCoupons = () =>
    change(draft => {
      draft.isRefreshCoupon = true
      draft.chosen.ownCoupon = undefined
    })
  useEvent('updateSubmit', refreshCoupons)

  function takeCard() {
    getMonthCardConfig()
    return refreshCoupons()
  }
  followCard(takeCard)
  useEvent('refreshCoupon', takeCard)

  return {
    list,
    async useCoupon() {
      const isAllowed = () => code(checkout.priceErrAllData.can_use_coupon) !== 0
      // The list got lost, or the price before it.
      if (isAllowed() && checkout.isRefreshCoupon) await change()
      if (!isAllowed() || lacksCoupons(checkout)) return
      list.open()
      // One may have been claimed on another phone.
      const coupons = await unasked(() => askCoupons(checkout, optional))
      if (!coupons || !list.show) return
      const usable = usableFor(checkout, coupons)
      set({ handleCouponList: coupons, isAvailableCoupon: usable.length > 0 })
      // The order's own may have expired.
      const { id } = checkout.usedCouponInfo
      if (Number(id) > 0 && !usable.some(coupon => same(coupon.id, id)))
        await change(clearCouponInfo)
    },
    selectMyCoupon(coupon: Partial<OrderCoupon>) {
      const isNew = checkout.isAvailableCoupon && !same(coupon.id, checkout.usedCouponInfo.id)
      if (!isNew) return
      return change(draft => {
        draft.chosen.ownCoupon = coupon.id ?? 0
        callCoupon(draft, coupon)
      })
    },
    gotoExpansionList: () => goto(route('/pagesCoupon/swell-coupon', { from: 'take' })),

    monthCardConfigInfo,
    getMonthCardConfig,
    gotoOpenMonthCard: () => goto(route('/pagesMember/open-member/open-member', { from: 'order' })),
  }
}

export type Coupons = ReturnType<typeof useCoupons>
