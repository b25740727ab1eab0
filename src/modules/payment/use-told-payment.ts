import { onUnmounted, ref } from 'vue'
import { unasked } from '@/api/service'
import { useAction } from '@/common/action'
import { onShow } from '@/common/screen'
import { showModal } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import { awaited, settle, usePaymentNews } from './awaited'
import type { PaymentKind } from './kinds'
import { outcomeOf } from './pay-outcome'

/**
 * For a screen that does nothing but pay. Whether an order is paid, the operator tells. For all else there
 * is no such request, so whoever comes back is asked.
 */
export function useToldPayment(kind: PaymentKind, of?: Code) {
  const isPaid = ref(false)

  /** Until then, not even a reload has the same payment offered again. */
  function end() {
    isPaid.value = false
    const payment = awaited(kind, of)
    if (payment) settle(payment)
  }

  const ask = useAction(async () => {
    if (isPaid.value || !awaited(kind, of)) return
    const buttons = [{ text: '已完成支付' }, { text: '还没有支付', color: 'var(--text-1)' }]
    const { index } = await showModal({ title: '支付完成了吗？', buttons })
    if (index === 0) isPaid.value = true
    if (index === 1) end()
  })

  if (of && (kind === 'order' || kind === 'run')) {
    usePaymentNews(kind, async payment => {
      isPaid.value = (await outcomeOf(kind, payment, unasked)) === 'paid'
      return isPaid.value
    })
  } else {
    onShow(ask)
    onUnmounted(end)
  }
  return { isPaid, end }
}
