import { orderCancel, runCancel } from '@/api/api-list'
import { agreed, submitted, useAction } from '@/common/action'
import { changing } from '@/common/changes'
import {
  agreedToPayAgain,
  cancelQuestion,
  useOrderPayment,
  type Payable,
  type PlacedOrder,
  type ShownOrders,
} from '@/modules/payment'
import type { Code } from '@/store/types'

const kinds = {
  order: { title: '提示', ask: orderCancel },
  run: { title: '友情提醒', ask: runCancel },
}

/** Pays or cancels an order or an errand that was left unpaid. */
export function useUnpaid<K extends keyof typeof kinds>(kind: K, orders: ShownOrders) {
  const paying = useOrderPayment(kind, orders)

  /** They are still shown as unpaid until they have been read again. */
  const cancelled = new Set<Code>()

  const payment = useAction(async (order: Payable<K> & PlacedOrder) => {
    if (cancelled.has(order.id)) return
    await agreedToPayAgain(kind, { of: order.id })
    await paying.pay(kind, order, order)
  })

  const cancel = useAction(async ({ id }: { id: Code }) => {
    if (cancelled.has(id)) return
    const { title, ask } = kinds[kind]
    await agreed(cancelQuestion('确定要取消订单吗？', kind, id), { title })
    await submitted(() => changing({ kind, id }, ask({ _id: id })), '取消中...')
    cancelled.add(id)
  })

  return { payment, cancel, paying }
}
