import { ref, watch } from 'vue'
import { agreed, busy, useAction } from '@/common/action'
import { getData, goto1, removeData, saveData } from '@/common/fun'
import { give, take } from '@/common/hand-over'
import { pay } from '@/modules/payment'
import { route, type Url } from '@/common/route'
import { useDelay, useScreen } from '@/common/screen'
import { offerSubscription } from '@/common/action/subscribe'
import { code, same } from '@/common/values'
import { t } from '@/locales'
import { hideLoading, showToast } from '@/platform/dialog/dialog'
import { holdBack, top } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { emptyShoppingCart1, linesOf } from '../cart'
import type { PointContact } from '../preset-points'
import { stale } from './notices'
import { placeOrder, type Placed } from './placing'
import { hasPrice } from './price'
import { FETCH, SHIPPING, type Checkout } from './state'
import { isShiftOver, refusalOf, type Refusal } from './submit-checks'
import type { Pricing } from './use-pricing'
import type { Times } from './use-times'
import type { Ways } from './use-ways'
import type { CheckoutWidgets } from './widgets'

/** Prices expire this many seconds after the checkout was loaded. */
const FRESH = 600

const now = () => Date.now() / 1000

/**
 * Places the order, starts the payment and opens the next screen. An order is never placed twice.
 */
export function useOrder(
  checkout: Checkout,
  widgets: () => CheckoutWidgets,
  pricing: Pricing,
  times: Times,
  ways: Ways,
) {
  const screen = useScreen()
  const delay = useDelay()
  let isLeaving = false
  const due = ref<Url>()

  // Redirecting replaces the top screen, so it waits until the checkout is on top again.
  watch([due, top], () => due.value && top.value === screen && goto1(due.value))

  const submitSelect = useAction(async (mode: 'common' | 'others') => {
    if (checkout.orderId) return orderJump('cancel')
    if (!linesOf(checkout.cart).length) return showToast('购物车里没有商品了')
    if (!hasPrice(checkout)) {
      hideLoading()
      const isUndeliverable = checkout.TabCur === SHIPPING && !checkout.shipIsCanCalc
      return isUndeliverable ? ways.priceWay() : pricing.calculatePrice()
    }
    const refusal = refusalOf(checkout)
    // A tap that only opens the surcharge sheet must not change who pays.
    if (!refusal?.fee) checkout.isOthers = mode === 'others'
    if (refusal) return refuse(refusal)
    if (checkout.TabCur === FETCH) saveData('fetchPhone', checkout.fetch_phone)
    if (isShiftOver(checkout, now())) return offerNextShift()
    await agreed('确定要提交订单吗？')
    await submitOrder()
  })

  function refuse({ text, duration, fee, leadsTo }: Refusal) {
    if (text) showToast(text, { duration })
    if (fee) widgets().fees.show(fee)
    if (leadsTo === 'contact') widgets().contact.showInputFun(checkout.addressInfo)
    if (leadsTo === 'phone') widgets().focusPhone()
  }

  async function offerNextShift() {
    await agreed(t('shiFouQieHuanShangJia'), {
      title: t('dangQianBanCiYiGuanBi'),
      confirmText: t('ziDongQieHuan'),
      cancelText: t('buXuYao'),
    })
    await busy('加载中...', () => times.getReserveTimeList({ isForced: true }))
  }

  async function submitOrder() {
    const loadedAt = Number(getData('calcPriceTime'))
    if (loadedAt > 0 && now() - loadedAt > FRESH) {
      return pricing.tell(stale, '订单已失效，请点击刷新按钮后，重新提交订单')
    }
    // Going back is blocked, or the customer would not learn that the order was placed.
    const release = holdBack(() => true)
    const placing = await placeOrder(checkout.shopId, pricing.order()).finally(release)
    if ('there' in placing) {
      settle(placing.there)
      showToast('订单已提交')
      return orderJump('cancel')
    }
    const { reply } = placing
    if (reply.status === 1) {
      settle(reply.data.ids[0])
      return code(reply.data.total_price) === 0 ? orderJump() : payment(reply.data)
    }
    // The request layer has already shown the message of any other status.
    if ([-200, -203, -204].includes(reply.status)) await pricing.refused(reply)
  }

  /** Records the placed order and clears what must not carry over to the next one. */
  function settle(id: Code) {
    checkout.orderId = id
    removeData('calcPriceTime', 'shoppingCartCount')
    take('table_id')
    emptyShoppingCart1(checkout.shopId)
    give('selectRiderInfo', {})
  }

  async function payment(placed: Placed) {
    const record = { ...placed, order_id: 0 }
    if (checkout.payTypeValue) return widgets().createUrl('order', record, checkout.orderId)
    const { isPaySuccess } = await pay('order', record)
    orderJump(isPaySuccess ? undefined : 'cancel')
  }

  function next(mode?: 'cancel') {
    const id = checkout.orderId
    if (mode === 'cancel') return route('/pages/orders/viewOrder', { id })
    if (checkout.entry.deals.includes('groupon')) {
      return route('/pagesGroup/group-success/group-success', { id })
    }
    return route('/pagesPay/pay-success', { id, from: 'take' })
  }

  function orderJump(mode?: 'cancel') {
    if (isLeaving) return
    isLeaving = true
    if (mode !== 'cancel') {
      showToast('支付成功')
      offerSubscription('order')
    }
    delay(1000, () => (due.value = next(mode)))
  }

  return {
    submitSelect,
    orderJump,

    /** Saves the contact entered for a delivery point, then submits the order again. */
    preConfirmInput(contact: PointContact) {
      Object.assign(checkout.addressInfo, contact)
      const { pid, sid } = checkout.addressInfo
      const points = getData('wmUsedPreAddressList') || []
      const point = points.find(known => same(known.pid, pid) && same(known.sid, sid))
      if (point) {
        const { name: userName, phone, content, addition_text } = contact
        Object.assign(point, { userName, phone, content, addition_text })
        saveData('wmUsedPreAddressList', points)
      }
      return submitSelect(checkout.isOthers ? 'others' : 'common')
    },
  }
}
