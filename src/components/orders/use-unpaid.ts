import type { ShallowRef } from 'vue'
import { orderCancel } from '@/api/api-list'
import { accepted, agreed, busy, pause, useAction } from '@/common/action'
import type { Order } from '@/modules/orders'
import { pay } from '@/modules/payment'
import type QvPayType from '../qv-common/qv-pay-type/qv-pay-type.vue'

/**
 * Pays or cancels an order that was left unpaid. The screen hosts `QvPayType` for the Alipay code,
 * and hears the outcome of that payment from it.
 */
export function useUnpaid(
  payType: Readonly<ShallowRef<InstanceType<typeof QvPayType> | null>>,
  onCancelled: () => unknown,
) {
  const payment = useAction(async (order: Order) => {
    if (order.pay_type) return payType.value?.createUrl('order', { ...order }, order.id)
    await pay('order', { ...order })
    // The messenger takes a moment to open: a second tap would open it twice.
    await pause(1500)
  })

  const cancel = useAction(async ({ id }: Order) => {
    await agreed('确定要取消订单吗？')
    accepted(await busy('取消中...', () => orderCancel({ _id: id })))
    await onCancelled()
  })

  return { payment, cancel }
}
