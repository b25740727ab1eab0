import { assureZone, orderAll, orderComplex } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import { serverTime } from '@/api/server-clock'
import { StepEnded, unasked, type ApiReply } from '@/api/service'
import { agreed, goToField, need } from '@/common/action'
import { offerSubscription } from '@/common/action/subscribe'
import { getData, removeData, saveData } from '@/common/fun'
import { give } from '@/common/hand-over'
import { dataOf } from '@/common/loading'
import { route } from '@/common/route'
import { code, same } from '@/common/values'
import { t } from '@/locales'
import { dialogOpen, showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import { beyond, contentsOf, linesOf, setDealOrdered, takeOrdered, type Cart } from '../cart'
import { useOrderPayment } from '../payment'
import type { Placing, Submission } from '../placing'
import type { Context } from './context'
import { isForDeal, type Entry } from './entry'
import { GOODS_GONE, stale, type Notice } from './notices'
import { orderRequest } from './order-request'
import { lacksPrice } from './price'
import { cartsFor, storedCart } from './read-cart'
import { FETCH, fetchPhoneOf, isAddressLost } from './state'
import { isShiftOver, refusalOf, type Refusal } from './submit-checks'
import { timeRowText } from './time-text'
import type { AddressChoice } from './use-address'
import { refuseCoupon } from './use-coupons'
import type { Fees } from './use-fees'
import type { Times } from './use-times'

interface Placed {
  ids?: Code[] | null
  pay_id: Code
  total_price: Code
}

declare module '@/api/replies' {
  interface Replies {
    /** Any field may be missing until `place` has checked for the id. */
    '/order/complex': Placed
  }
}

/** Prices expire this many seconds after the checkout was loaded. */
const FRESH = 600

/** Ends the submission. `step` has told the customer why, and may still be under way. */
function stop(step: unknown): never {
  throw new StepEnded(step)
}

/** The customer's own order of the same goods of a deal, if it still waits for its payment. */
export async function unpaidOrder({ goodId }: Entry) {
  const newest = { status: '-1', page: 1, has_refund: '', limit: 10, _order_by: 'id desc' }
  return dataOf(await unasked(() => orderAll(newest)))?.find(
    ({ status, goods }) =>
      code(status) === 0 && goodId && goods?.some(({ good_id }) => same(good_id, goodId)),
  )
}

interface Steps {
  /** Loads all anew. */
  initData: () => Promise<void>
  /** Asks again for what didn't come. */
  complete: () => Promise<void>
  /** Goes on with what the cart holds now. */
  takeCart: () => Promise<void>
  tell: (notice: Notice, message: string) => unknown
  refused: (reply: ApiReply) => unknown
  times: Times
  address: AddressChoice
  fees: Fees
  /** The next order begins anew. */
  forgetChoices: () => void
}

/** Checks and places the order, starts the payment and opens the next screen. */
export function useOrder(
  { checkout, change, set }: Context,
  placing: Placing,
  { initData, complete, takeCart, tell, refused, times, address, fees, forgetChoices }: Steps,
) {
  const paying = useOrderPayment('order')

  /** The time for which it is ordered, as its row tells it; empty for as soon as possible. */
  const timeText = () => (code(checkout.dateInfo.time) ? timeRowText(checkout).text : '')

  function check(isOthers: boolean) {
    // Another tab may have ordered them meanwhile.
    const stored = storedCart(checkout)
    need(linesOf(stored).length, '购物车里没有商品了')
    if (beyond(checkout.cart, stored).length)
      stop(takeCart().then(() => showToast('购物车有变动，请确认后重新提交')))
    if (isAddressLost(checkout) || lacksPrice(checkout)) stop(complete())
    const refusal = refusalOf(checkout)
    // A tap that only opens the surcharge sheet must not change who pays.
    if (!refusal?.fee) set({ isOthers })
    if (refusal) stop(refuse(refusal))
    if (checkout.TabCur === FETCH) saveData('fetchPhone', fetchPhoneOf(checkout))
    if (isShiftOver(checkout, serverTime())) stop(offerNextShift())
    // Since midnight, "tomorrow" is another day. The time of a group's leader has its date.
    if (checkout.isCanChangeAddress && timeText() && times.isOld())
      stop(initData().then(() => need(dialogOpen.value, '时间有变动，请确认后重新提交')))
  }

  function refuse({ text, duration, fee, leadsTo }: Refusal) {
    if (text) showToast(text, { duration })
    if (fee) fees.surcharges.open(fee)
    if (leadsTo === 'contact') address.contact.open()
    else if (leadsTo) goToField(leadsTo)
  }

  async function offerNextShift() {
    await agreed(t('shiFouQieHuanShangJia'), {
      title: t('dangQianBanCiYiGuanBi'),
      confirmText: t('ziDongQieHuan'),
      cancelText: t('buXuYao'),
    })
    await times.takeNextShift()
  }

  async function submitOrder(assure: () => void) {
    const { cart } = checkout
    const reply = await placing.place({
      async prepare() {
        await assureZone(checkout.shopInfo?.zone_id)
        assure()
        const loadedAt = Number(getData('calcPriceTime'))
        if (loadedAt > 0 && serverTime() - loadedAt > FRESH) {
          stop(tell(stale, '订单已失效，请点击刷新按钮后，重新提交订单'))
        }
        return orderRequest(checkout)
      },
      create: orderComplex,
      idOf: placed => placed?.ids?.[0],
      contents: () => contentsOf(cart),
      time: timeText(),
      clearUp: () => clearAfterOrder(cart!),
    })
    if (reply.status === 1) {
      // If it isn't known to be paid, the order's own screen follows, where it can be paid as well.
      return payment(reply.data).finally(() => placing.leadOn())
    }
    // The request layer has already shown the message of any other status.
    if (reasonOf(reply) === 'couponExpired') await change(refuseCoupon)
    if ([GOODS_GONE, -203, -204].includes(reply.status)) stop(refused(reply))
  }

  /** Clears what must not carry over to the next order. */
  function clearAfterOrder(ordered: Cart) {
    removeData('calcPriceTime', 'shoppingCartCount')
    const { id } = checkout.addressInfo
    if (checkout.TabCur !== FETCH && Number(id)) saveData('lastAddress', id)
    give('selectRiderInfo', {})
    forgetChoices()
    takeOrdered(cartsFor(checkout), ordered)
    const { entry } = checkout
    if (isForDeal(entry) && entry.goodId) setDealOrdered(entry.goodId, true)
  }

  async function payment(placed: Placed) {
    const record = { ...placed, order_id: 0 }
    const order = { id: placing.orderId.value, pay_type: checkout.payTypeValue }
    const isFree = code(placed.total_price) === 0
    if (isFree || (await paying.pay('order', record, order))) orderJump()
  }

  function orderJump() {
    const id = placing.orderId.value
    const next = checkout.entry.deals.includes('groupon')
      ? route('/pagesGroup/group-success/group-success', { id })
      : route('/pagesPay/pay-success', { id, from: 'take' })
    if (!placing.leadOn(next)) return
    give('paidOrder', id)
    showToast('支付成功')
    offerSubscription('order')
  }

  return {
    paying,
    submission: (isOthers: boolean): Submission => ({
      check: () => check(isOthers),
      send: submitOrder,
    }),
  }
}
