import { calculatePrice as askPrice, showUserOrderCoupons } from '@/api/api-list'
import type { ApiReply } from '@/api/service'
import { busy } from '@/common/action'
import { getData } from '@/common/fun'
import { latest, unlessEnded, useRecord } from '@/common/loading'
import { useVisit } from '@/common/screen'
import { same } from '@/common/values'
import { showModal, showToast } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { useStore } from '@/store'
import type { OrderCoupon } from '../coupons'
import {
  asModal,
  GOODS_GONE,
  noticeOf,
  reasonOf,
  stepChosen,
  type NextStep,
  type Notice,
} from './notices'
import { submitData } from './order-request'
import type { PriceReply } from './price'
import { FETCH, SHIPPING, unpriced, type Checkout } from './state'
import { getSubmitTypeScope } from './ways'

const noCoupon = { id: 0, coupon_id: 0, money: 0 }

type NextSteps = Record<NextStep, () => unknown>

/** Asks the server for the order's price after every change, and picks its coupon. */
export function usePricing(checkout: Checkout, steps: NextSteps) {
  const newest = latest()
  const coupons = useRecord(showUserOrderCoupons)
  const during = useVisit()

  function order() {
    const { zone_id, userInfo } = useStore()
    const position = getData('userLocation') || ''
    return submitData(checkout, { zone_id, gender: userInfo.gender, position })
  }

  async function tell(notice: Notice, message: string) {
    const chosen = stepChosen(notice, await during(showModal(asModal(notice, message))))
    if (chosen) await steps[chosen]()
  }

  /** Handles a refusal of either the price request or the order. */
  function refused(reply: ApiReply) {
    if (reply.status === GOODS_GONE) {
      checkout.backIsEmptyShoppingCart = true
      events.emit('refreshShop')
    }
    // A string is an error page, which the request layer has already reported.
    if (typeof reply !== 'string') return tell(noticeOf(reply.status), reasonOf(reply))
  }

  async function calculatePrice() {
    const isNewest = newest()
    const asking = busy('计算中...', () => during(askPrice(order())))
    const reply = await asking.catch(error => {
      if (isNewest()) checkout.priceErrAllData = {}
      throw error
    })
    if (!reply || !isNewest()) return

    if (reply.status !== 1) {
      checkout.priceErrAllData = {}
      if (!reply.msg?.includes('不满足使用金额')) return refused(reply)
      if (Number(checkout.usedCouponInfo.id) > 0) return callCoupon()
      // Without a coupon to drop, asking again would only bring the same refusal. No dialog
      // explains this one, so a total of 0 would pass for the price.
      checkout.is_amount_error = false
      showToast(reply.msg)
      return
    }
    checkout.is_amount_error = true
    checkout.priceErrAllData = reply.data
    const isListDue = !checkout.couponsApiLoad || checkout.isRefreshCoupon
    if (Number(reply.data.can_use_coupon) && isListDue) await getCouponList(reply.data)
  }

  async function calculationDeliveryPrice(reason?: 'selectTime') {
    if (checkout.orderId) return
    if (checkout.TabCur !== FETCH && !checkout.addressInfo.position) {
      dropPrice()
      showToast('请选择收货地址')
      return
    }
    if (reason === 'selectTime') clearCouponInfo()
    if (checkout.TabCur === SHIPPING && !checkout.shipIsCanCalc) return
    await calculatePrice()
  }

  /** Clears the outdated price and ignores any price request still under way. */
  function dropPrice() {
    newest()
    Object.assign(checkout, unpriced())
  }

  async function getCouponList(price: PriceReply) {
    checkout.isRefreshCoupon = false
    checkout.couponsApiLoad = true
    const asking = coupons.load({
      money: price.order_shop_money_except_coupon,
      special_money: price.special_goods_coupon_money,
      shop_id: checkout.shopId,
      promise_time: checkout.dateInfo.time,
      scope: getSubmitTypeScope(checkout),
    })
    const data = await during(asking.catch(unlessEnded))
    if (data === undefined) return
    const usable = data?.usable ?? []
    const unusable = data?.unusable ?? []
    checkout.handleCouponList = [
      ...usable.map(coupon => ({ ...coupon, unavailable: 0 })),
      ...unusable.map(coupon => ({ ...coupon, unavailable: 1, unreason: coupon.msg })),
    ]
    checkout.isAvailableCoupon = usable.length > 0
    await callCoupon(usable[0])
  }

  async function callCoupon(coupon: Partial<OrderCoupon> = {}) {
    checkout.usedCouponInfo = Number(coupon.id) > 0 ? coupon : noCoupon
    if (checkout.isAvailableCoupon) await calculationDeliveryPrice()
  }

  /** Drops the coupon after a change to the order, and ignores pending price and coupon replies. */
  function clearCouponInfo() {
    newest()
    coupons.reset()
    checkout.isAvailableCoupon = false
    checkout.isRefreshCoupon = true
    checkout.usedCouponInfo = noCoupon
  }

  return {
    order,
    tell,
    refused,
    calculatePrice,
    calculationDeliveryPrice,
    clearCouponInfo,
    dropPrice,
    selectMyCoupon: (coupon: Partial<OrderCoupon>) =>
      same(coupon.id, checkout.usedCouponInfo.id) ? undefined : callCoupon(coupon),
  }
}

export type Pricing = ReturnType<typeof usePricing>
