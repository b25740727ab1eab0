import { onUnmounted, ref } from 'vue'
import { unasked } from '@/api/service'
import { useAction } from '@/common/action'
import { onShow } from '@/common/screen'
import { showModal } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import { awaited, settle, usePaymentNews, type AwaitedPayment } from './awaited'
import type { PaymentKind } from './kinds'
import { outcomeOf } from './pay-outcome'

/**
 * For a screen that does nothing but pay. Whether an order is paid, the operator tells. For all else there
 * is no such request, so whoever comes back is asked.
 */
export function useToldPayment(kind: PaymentKind, of: Code = '') {
  const isPaid = ref(false)
  let isTold = false

  /** Until then, neither a reload nor another way to the screen has the same payment offered again. */
  function end() {
    isPaid.value = false
    awaited(kind, of).forEach(settle)
  }

  const ask = useAction(async () => {
    if (isPaid.value || !awaited(kind, of).length) return
    const buttons = [{ text: '已完成支付' }, { text: '还没有支付', color: 'var(--text-1)' }]
    const { index } = await showModal({ title: '支付完成了吗？', buttons })
    if (index === 0) isPaid.value = isTold = true
    if (index === 1) end()
  })

  if (of && (kind === 'order' || kind === 'run')) {
    const isHeard = async (payment: AwaitedPayment) =>
      (await outcomeOf(kind, payment, unasked)) === 'paid'
    usePaymentNews(kind, isHeard, () => (isPaid.value = true), of)
  } else {
    onShow(ask)
    onUnmounted(() => isTold && end())
  }
  return { isPaid, end }
}
