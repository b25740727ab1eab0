import { shallowReactive } from 'vue'
import { reasonOf } from '@/api/reasons'
import { unasked, type ApiReply } from '@/api/service'
import { asCustomer, busy, pause, useAction } from '@/common/action'
import { goto1 } from '@/common/fun'
import { peek } from '@/common/hand-over'
import { route } from '@/common/route'
import { onShow, useLeave, useVisit } from '@/common/screen'
import { dialogOpen, showModal, showToast } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import type { Code } from '@/store/types'
import { unpaidWord } from '../payment'
import { useDraft, usePlacing } from '../placing'
import type { PointContact } from '../preset-points'
import type { Context } from './context'
import { isForDeal, type CheckoutQuery } from './entry'
import { useChoices } from './kept'
import {
  asModal,
  GOODS_GONE,
  messageOf,
  noticeOf,
  stepChosen,
  unpaid,
  type Notice,
} from './notices'
import { isPriced } from './price'
import { cartsFor, putDealBack, storedCart, takePresentPrices } from './read-cart'
import { isAddressLost, lacksAddress, newCheckout, type Checkout, type Draft } from './state'
import { useAddress } from './use-address'
import { clearCouponInfo, useCoupons } from './use-coupons'
import { useFees } from './use-fees'
import { useLinks } from './use-links'
import { useLoad } from './use-load'
import { unpaidOrder, useOrder } from './use-order'
import { usePricing } from './use-pricing'
import { useShop } from './use-shop'
import { useTimes } from './use-times'
import { useWays } from './use-ways'

/** For how many milliseconds an order waits for the present prices of its goods. */
const patience = 3000

/**
 * The checkout, from the cart to the paid order. `initData` reads the cart and loads what the order
 * needs (use-load.ts), every `change` brings a new price (use-pricing.ts), and `submitSelect` checks,
 * places and pays the order (use-order.ts). What the customer chooses meanwhile has a home for each
 * subject, with its actions and its sheets: `times`, `address`, `ways`, `fees`, `coupons`, `links`.
 */
export function useCheckout(query: CheckoutQuery) {
  const during = useVisit()
  const leave = useLeave()
  const optional: Context['optional'] = request => during(request.catch(() => undefined))
  const { chosen, forget: forgetChoices } = useChoices(query)
  const initial = shallowReactive({ ...newCheckout(query), chosen })
  initial.cart = storedCart(initial)
  const draft = useDraft(initial, usePricing(optional, refused))
  const checkout: Checkout = draft.order
  const set: Context['set'] = fields => draft.set(now => Object.assign(now, fields))
  const choose: Context['choose'] = choices => draft.set(now => Object.assign(now.chosen, choices))
  const placing = usePlacing('order', checkout.shopId)

  const context: Context = { checkout, change, choose, set, hold: draft.hold, optional }
  const getShopInfoFun = useShop(context)
  const links = useLinks(context)
  const coupons = useCoupons(context)
  const fees = useFees(context)
  const address = useAddress(context)
  const times = useTimes(context, { getShopInfoFun, address, fees })
  const ways = useWays(context, times, address)
  const subjects = { times, address, ways, fees, coupons }
  const { skeletonShow, load } = useLoad(context, { ...subjects, getShopInfoFun })
  const order = useOrder(context, placing, {
    ...subjects,
    initData,
    complete,
    takeCart,
    tell,
    refused,
    forgetChoices,
  })

  async function initData() {
    const loading = () => draft.change(load)
    const loaded = asCustomer(() => (skeletonShow.value ? loading() : busy('加载中...', loading)))()
    await loaded.finally(() => (skeletonShow.value = false))
    if (!checkout.shopInfo) return
    await renewCart()
  }

  async function change(edit?: (draft: Draft) => unknown) {
    if (placing.orderId.value) return
    await busy('计算中...', () => draft.change(edit))
    if (lacksAddress(checkout) && !isAddressLost(checkout)) showToast('请选择收货地址')
  }

  async function complete() {
    await change(async draft => {
      if (isAddressLost(draft)) await address.askAgain(draft)
      if (draft.areFeesUnknown) await fees.getCustomizeFeeCost(draft)
    })
  }

  async function takeCart() {
    const cart = storedCart(checkout)
    if (cart === checkout.cart) return
    return change(draft => {
      draft.cart = cart
      clearCouponInfo(draft)
    })
  }

  /** Whether the customer doesn't want to go on without what is gone. */
  let isStuck = false

  /** Goes on with what the cart holds now, and takes the present prices as soon as they are there. */
  async function renewCart(explain?: () => unknown) {
    await takeCart()
    const renewing = during(takePresentPrices(checkout, () => placing.isSent.value, explain))
    renewing.then(
      () => (isStuck = false),
      () => (isStuck = true),
    )
    const renewed = renewing.then(takeCart)
    // What the customer is told or asked takes as long as their answer.
    const enough = pause(patience).then(() => (explain || dialogOpen.value ? renewed : undefined))
    await draft.hold(() => Promise.race([renewed, enough]))
  }

  onShow(async () => {
    // What is added by now is for the next order.
    if (placing.isSent.value) return
    draft.set(now => (now.rider = peek('selectRiderInfo')))
    putDealBack(checkout)
    // The customer may have changed the cart on another screen, which may still be adding to it.
    await optional(cartsFor(checkout).complete(checkout.shopId))
    if (skeletonShow.value) return
    if (!checkout.shopInfo || times.isOld()) return unasked(initData)
    if (isAddressLost(checkout) || checkout.areFeesUnknown) complete()
    if (storedCart(checkout) !== checkout.cart) return renewCart()
  })

  const submitSelect = useAction(async (mode: 'common' | 'others') => {
    if (placing.orderId.value) return placing.leadOn()
    // Opening anew asks them again.
    if (isStuck) return initData()
    await draft.submit(order.submission(mode === 'others'))
  })

  /** Takes the contact that a delivery point lacked, then submits the order again. */
  async function preConfirmInput(contact: PointContact) {
    await address.setContact(contact)
    if (isPriced(checkout)) await submitSelect(checkout.isOthers ? 'others' : 'common')
  }

  /** Handles a refusal of either the price request or the order. */
  async function refused(reply: ApiReply) {
    // The request layer has already reported an error page, which is a string.
    if (typeof reply === 'string') return
    const explain = () => tell(noticeOf(reply.status), messageOf(reply))
    if (reply.status !== GOODS_GONE) return explain()
    events.emit('refreshShop')
    const { cart, entry } = checkout
    const own = reasonOf(reply) === 'limitReached' && (await optional(unpaidOrder(entry)))
    if (own)
      return tell(
        unpaid,
        `${messageOf(reply)}，您有一笔${unpaidWord('order', own.id)}的订单`,
        own.id,
      )
    // A deal that has ended leaves its goods at their ordinary price.
    await renewCart(explain)
    // Otherwise the customer finds other groups, and other ways to buy, where they came from.
    if (isForDeal(entry) && checkout.cart === cart) leave()
  }

  async function tell(notice: Notice, message: string, order: Code = '') {
    const steps = {
      add: links.gotoAddGoods,
      selectTime: times.selectTime,
      selectAddress: address.used,
      viewOrder: () => goto1(route('/pages/orders/viewOrder', { id: order })),
      initData,
    }
    const chosen = stepChosen(notice, await during(showModal(asModal(notice, message))))
    if (chosen) await steps[chosen]()
  }

  return {
    checkout,
    choose,
    set,
    obtain: draft.obtain,
    skeletonShow,
    initData,
    isPricing: draft.isPricing,
    complete,

    times,
    address,
    ways,
    fees,
    coupons,
    links,

    submitSelect,
    preConfirmInput,
    isSent: placing.isSent,
    paying: order.paying,
  }
}

export type CheckoutOrder = ReturnType<typeof useCheckout>
