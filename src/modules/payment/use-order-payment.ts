import { readonly, ref } from 'vue'
import { StepEnded } from '@/api/service'
import { busy, pause, useAction } from '@/common/action'
import { tips } from '@/common/fun'
import { useVisit } from '@/common/screen'
import type { Code } from '@/store/types'
import { awaitPayment, settle, usePaymentNews, type AwaitedPayment } from './awaited'
import type { Payable, PaymentKind } from './kinds'
import { createUrl, pay as payInMessenger } from './pay'
import { extrasOf, isSettled, kindsOf, outcomeOf, type Extras, type OrderType } from './pay-outcome'

/** The order or errand that a payment is for. */
export interface PlacedOrder extends Extras {
  id: Code
  /** How the customer chose to pay. 0 stands for the messenger, any other for Alipay. */
  pay_type?: Code
}

/** How often the operator is asked about a payment by Alipay, which it may hear of late. */
const patience = 4

/**
 * Pays orders or errands the way their customer chose. The screen shows `QvAlipayQrcode` for the
 * payments by Alipay. `reload` runs once it is known what became of a payment; a screen without it leads
 * on to one that shows this. A screen that is about one order says `of` which.
 */
export function useOrderPayment(orderType: OrderType, reload?: () => unknown, of?: Code) {
  const visit = useVisit()
  const payUrl = ref('')
  let current: AwaitedPayment
  let answer: { resolve: (isPaid: boolean) => void; reject: (reason: StepEnded) => void }

  if (reload)
    usePaymentNews(kindsOf[orderType], payment => isSettled(orderType, payment), reload, of)

  /** Resolves to whether the payment is known to be made. */
  async function pay<K extends PaymentKind>(kind: K, record: Payable<K>, order: PlacedOrder) {
    const awaiting = { of: order.id, before: kind === orderType ? 0 : extrasOf(order) }
    if (!Number(order.pay_type)) {
      await payInMessenger(kind, record, awaiting)
      return false
    }
    // A refusal mostly means that the order was paid or called off meanwhile.
    const asking = createUrl(kind, record).catch(async refusal => {
      await reload?.()
      throw refusal
    })
    const url = await visit(asking)
    current = awaitPayment(kind, awaiting)
    payUrl.value = url
    const isPaid = await visit(
      new Promise<boolean>((resolve, reject) => (answer = { resolve, reject })),
    )
    const reloading = reload?.()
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
    // The customer may have closed the code while the order was read.
    const isClosed = !payUrl.value
    if (!outcome) {
      if (isClosed) answer.reject(new StepEnded('no answer'))
      return
    }
    if (outcome === 'unpaid' && !isClosed) {
      tips('未完成支付')
      return
    }

    // The customer may have paid before closing the code.
    if (outcome === 'unpaid') awaitPayment(current.kind, current)
    else settle(current)
    const isPaid = outcome === 'paid'
    if (outcome !== 'unpaid') tips(isPaid ? '支付成功' : '支付取消')
    payUrl.value = ''
    answer.resolve(isPaid)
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
