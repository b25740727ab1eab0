import { orderCancel, runCancel } from '@/api/api-list'
import { agreed, submitted, useAction } from '@/common/action'
import { useOrderPayment, type Payable, type PlacedOrder } from '@/modules/payment'
import type { Code } from '@/store/types'

const kinds = {
  order: { title: '提示', ask: orderCancel },
  run: { title: '友情提醒', ask: runCancel },
}

/** Pays or cancels an order or an errand that was left unpaid. `reload` shows what became of it. */
export function useUnpaid<K extends keyof typeof kinds>(kind: K, reload: () => unknown) {
  const paying = useOrderPayment(kind, reload)

  const payment = useAction((order: Payable<K> & PlacedOrder) => paying.pay(kind, order, order))

  const cancel = useAction(async ({ id }: { id: Code }) => {
    const { title, ask } = kinds[kind]
    await agreed('确定要取消订单吗？', { title })
    // A refusal mostly means that the order was paid or called off meanwhile.
    await submitted(() => ask({ _id: id }), '取消中...').finally(reload)
  })

  return { payment, cancel, paying }
}
