import { readonly, ref } from 'vue'
import { getWithShops, runGet } from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { useAction } from '@/common/action'
import { tips } from '@/common/fun'
import { dataOf } from '@/common/loading'
import { useVisit } from '@/common/screen'
import type { Code } from '@/store/types'
import type { Payable, PaymentKind } from './kinds'
import { createUrl, pay as payInMessenger } from './pay'
import { payOutcome } from './pay-outcome'

/** The order or errand that a payment is for. */
export interface PlacedOrder {
  id: Code
  /** How the customer chose to pay. 0 stands for the messenger, any other for Alipay. */
  pay_type?: Code
}

const read = {
  order: (id: Code) => getWithShops({ _id: id, hasRoads: 1 }),
  run: (id: Code) => runGet({ order_id: id }),
}

/**
 * Pays orders or errands the way their customer chose. The screen shows `QvAlipayQrcode` for the
 * payments by Alipay, and `reload` runs after each of them. After a payment in the messenger, the
 * screen finds out by itself.
 */
export function useOrderPayment(orderType: keyof typeof read, reload?: () => unknown) {
  const visit = useVisit()
  const payUrl = ref('')
  let current: { kind: PaymentKind; orderId: Code }
  let answer: { resolve: (isPaid: boolean) => void; reject: (reason: StepEnded) => void }

  /** Resolves to whether the payment is known to be made. */
  async function pay<K extends PaymentKind>(
    kind: K,
    record: Payable<K>,
    { id, pay_type }: PlacedOrder,
  ) {
    if (!Number(pay_type)) return (await payInMessenger(kind, record)).isPaySuccess
    // A refusal mostly means that the order was paid or called off meanwhile.
    const url = await createUrl(kind, record).catch(async refusal => {
      await reload?.()
      throw refusal
    })
    current = { kind, orderId: id }
    payUrl.value = url
    const isPaid = await visit(
      new Promise<boolean>((resolve, reject) => (answer = { resolve, reject })),
    )
    const reloading = reload?.()
    // What has been paid must not be paid again before the screen knows it.
    if (isPaid) await reloading
    return isPaid
  }

  const getOrderStatus = useAction(async () => {
    const reply = await read[orderType](current.orderId).catch(() => undefined)
    // The customer may have closed the code while the order was read.
    const isClosed = !payUrl.value
    const order = dataOf<{ status: Code }>(reply)
    if (!order) {
      if (isClosed) answer.reject(new StepEnded(reply))
      return
    }
    const outcome = payOutcome(order.status, isClosed)
    if (outcome === 'unpaid') {
      tips('未完成支付')
      return
    }

    const isPaid = outcome === 'paid'
    if (!isPaid) tips('支付取消')
    else if (current.kind !== 'increase') tips('支付成功')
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
