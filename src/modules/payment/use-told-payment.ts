import { useAction } from '@/common/action'
import { onShow, useScreen } from '@/common/screen'
import { showModal } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import { awaited, settle } from './awaited'
import type { PaymentKind } from './kinds'

/**
 * For payments of which no request tells what became of them: whoever comes back is asked. Their word ends the
 * question, and is no receipt. `leave` closes the screen, so that nothing is paid twice there. Where something
 * else can be paid to the same payee, only a payment that was begun there does so.
 */
export function useToldPayment(
  kind: PaymentKind,
  of: Code = '',
  leave: (isBegunHere: boolean) => unknown,
) {
  // A reload, or the phone ending the page, begins again with the screen that was open.
  const openedAt = useScreen().id === 1 ? 0 : Date.now()
  const ask = useAction(async () => {
    if (!awaited(kind, of).length) return
    const buttons = [{ text: '已完成支付' }, { text: '还没有支付', color: 'var(--text-1)' }]
    const { index } = await showModal({ title: '支付完成了吗？', buttons })
    if (index < 0) return
    const payments = awaited(kind, of)
    payments.forEach(settle)
    if (index === 0) await leave(payments.some(({ at }) => at >= openedAt))
  })
  onShow(ask)
}
