import { readonly, ref } from 'vue'
import { unasked } from '@/api/service'
import { busy, pause, useAction } from '@/common/action'
import { tips } from '@/common/fun'
import { useVisit } from '@/common/screen'
import { same } from '@/common/values'
import type { Code } from '@/store/types'
import {
  awaitPayment,
  followPayments,
  unpaidWord,
  usePaymentNews,
  type AwaitedPayment,
} from './awaited'
import { totalOf, type Payable, type PaymentKind } from './kinds'
import { createUrl, pay as payInMessenger } from './pay'
import {
  extraOf,
  kindsOf,
  outcomeOf,
  toldBy,
  type Extra,
  type Extras,
  type OrderType,
  type Outcome,
  type PaidOrder,
} from './pay-outcome'

/** The order or errand that a payment is for. */
export interface PlacedOrder extends Extras {
  id: Code
  /** How the customer chose to pay. 0 stands for the messenger, any other for Alipay. */
  pay_type?: Code
}

/** What a screen shows of orders that may be paid for there. */
export interface ShownOrders {
  /** Runs once it is known what became of a payment. */
  reload: () => unknown
  shown: () => readonly ((PaidOrder & { id: Code }) | undefined)[]
}

/** How often the operator is asked about a payment by Alipay, which it may hear of late. */
const patience = 4

/**
 * Pays orders or errands the way their customer chose. The screen shows `QvAlipayQrcode` for the
 * payments by Alipay. One that doesn't show the orders themselves leads on to one that does.
 */
export function useOrderPayment(orderType: OrderType, orders?: ShownOrders) {
  const visit = useVisit()
  const payUrl = ref('')
  let current: AwaitedPayment
  /** Ends the payment whose code is open. */
  let answer: ((isPaid: boolean) => void) | undefined

  function end(outcome?: Outcome) {
    if (outcome) tips(outcome === 'paid' ? '支付成功' : '支付取消')
    payUrl.value = ''
    answer?.(outcome === 'paid')
    answer = undefined
  }

  const hasCode = ({ at }: AwaitedPayment) => Boolean(payUrl.value) && at === current.at

  function looksUnpaid(payment: AwaitedPayment) {
    const order = orders?.shown().find(order => same(order?.id, payment.of))
    return order && toldBy(order, orderType, payment) === 'unpaid'
  }

  /** The code lies over what tells of its payment, so it closes with the news. */
  async function isHeard(payment: AwaitedPayment) {
    const outcome = await unasked(() => outcomeOf(orderType, payment))
    if (!outcome || outcome === 'unpaid') return false
    if (hasCode(payment)) end(outcome)
    return true
  }

  // Only a screen that shows the orders asks the customer about them.
  const follow = orders ? usePaymentNews : followPayments
  follow(
    kindsOf[orderType],
    isHeard,
    orders?.reload,
    payment => hasCode(payment) || looksUnpaid(payment),
  )

  /** Resolves to whether the payment is known to be made, for an order or for what is added to it. */
  async function pay<K extends PaymentKind>(
    kind: K,
    record: Payable<K>,
    order: PlacedOrder,
    extra?: Extra,
  ) {
    const awaiting = { of: order.id, ...(extra && { extra, before: extraOf(order, extra) }) }
    if (!Number(order.pay_type)) {
      await payInMessenger(kind, record, awaiting)
      return false
    }
    // A refusal mostly means that the order was paid or called off meanwhile.
    const asking = createUrl(kind, record).catch(async refusal => {
      await orders?.reload()
      throw refusal
    })
    const url = await visit(asking)
    current = awaitPayment(kind, { ...awaiting, total: totalOf(kind, record) })
    payUrl.value = url
    const isPaid = await visit(new Promise<boolean>(resolve => (answer = resolve)))
    const reloading = orders?.reload()
    // What has been paid must not be paid again before the screen knows it.
    if (isPaid) await reloading
    return isPaid
  }

  /** Asks again for a while, unless the customer closes the code. */
  async function findOutcome(asks = patience): ReturnType<typeof outcomeOf> {
    const outcome = await outcomeOf(orderType, current)
    if (outcome !== 'unpaid' || !payUrl.value || asks === 1) return outcome
    await pause(1500)
    return findOutcome(asks - 1)
  }

  const getOrderStatus = useAction(async () => {
    const outcome = await busy('正在确认支付...', () => visit(findOutcome()), false)
    // News of it may have come meanwhile.
    if (!answer) return
    if (outcome && outcome !== 'unpaid') end(outcome)
    // The customer may have closed the code while the order was read.
    else if (!payUrl.value) end()
    else if (outcome) tips(unpaidWord(current.kind, current.of, '未完成支付'))
  })

  return {
    pay,
    /** The link that the code stands for. The code is open while there is one. */
    payUrl: readonly(payUrl),
    getOrderStatus,
    hideQrCode() {
      payUrl.value = ''
      return getOrderStatus()
    },
  }
}

export type OrderPayment = ReturnType<typeof useOrderPayment>
