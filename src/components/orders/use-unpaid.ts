import type { ShallowRef } from 'vue'
import { orderCancel, runCancel } from '@/api/api-list'
import { agreed, submitted, useAction } from '@/common/action'
import { pay } from '@/modules/payment'
import type { Code } from '@/store/types'
import type QvPayType from '../qv-common/qv-pay-type/qv-pay-type.vue'

interface Unpaid {
  id: Code
  /** 0: paid through the messenger. */
  pay_type?: Code
}

const kinds = {
  order: { title: '提示', ask: orderCancel },
  run: { title: '友情提醒', ask: runCancel },
}

/**
 * Pays or cancels an order or an errand that was left unpaid. The screen hosts `QvPayType` for the
 * Alipay code, and hears the outcome of that payment from it.
 */
export function useUnpaid(
  payType: Readonly<ShallowRef<InstanceType<typeof QvPayType> | null>>,
  onCancelled: () => unknown,
  kind: keyof typeof kinds = 'order',
) {
  const payment = useAction(async (order: Unpaid) => {
    if (Number(order.pay_type)) return payType.value?.createUrl(kind, { ...order }, order.id)
    await pay(kind, { ...order })
  })

  const cancel = useAction(async ({ id }: Unpaid) => {
    const { title, ask } = kinds[kind]
    await agreed('确定要取消订单吗？', { title })
    await submitted(() => ask({ _id: id }), '取消中...')
    await onCancelled()
  })

  return { payment, cancel }
}
