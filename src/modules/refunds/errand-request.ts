/*
 * Works out the terms on which an errand can be given up: the amounts shown, the wording and the
 * call that is sent. Whether the errand still waits for a runner decides between cancelling and
 * asking for a refund, and the button, prompt, question and call all follow that one flag. Sums
 * are done in cents and turned back into yuan for display.
 */
import { runCancelPaid, runRefundCreate } from '@/api/api-list'
import { changing } from '@/common/changes'
import { alert } from '@/common/fun'
import { cents } from '@/common/values'
import { t } from '@/locales'
import type { Settings } from '@/store/types'
import { runnerText, type RunOrder } from '../errand-orders'
import type { RefundDraft, RefundTerms } from './request'

declare module '@/store/types' {
  interface Settings {
    /** So many minutes after a runner has taken an errand, giving it up begins to cost something. */
    rn_duty_timeout_mine?: Code
  }
}

const WAITING = 10
const TAKEN = 20

/** An errand that waits for a runner is cancelled; for any other the runner is asked. */
export function errandRefundTerms(
  order: RunOrder,
  { rn_duty_timeout_mine: minutes }: Settings,
): RefundTerms {
  const { id, status, actual, cancel_duty } = order
  const cancels = status === WAITING
  const paid = cents(actual)
  // Capped at what was paid, so that the refund can't fall below zero: 8.20 paid and 12.00 owed
  // give 820 cents of duty and a refund of 0.
  const duty = Math.min(cents(cancel_duty), paid)
  // This governs just the separate line. A duty under 100 cents is still deducted: 10.00 paid and
  // 0.50 owed show 9.5 to refund without naming the 0.50.
  const isOwed = !cancels && duty >= 100

  const request = ({ explanation }: RefundDraft) =>
    cancels
      ? runCancelPaid({ _id: id, remarks: explanation })
      : runRefundCreate({ run_id: id, plan: 0, actor: 0, remarks: explanation, backs: '{}' })

  return {
    key: `refund:run:${id}`,
    plan: status === TAKEN ? t('zhengDanTui') : undefined,
    amounts: [
      { label: `${t('SJFK')}：`, amount: Number(actual) },
      ...(isOwed
        ? [{ label: `${t('buChang')}：`, amount: duty === paid ? actual : cancel_duty!, red: true }]
        : []),
      { label: `${t('TKJE')}:`, amount: (paid - duty) / 100, red: true },
    ],
    explanation: {
      label: `${t('tuiKuanYuanYin')}：`,
      prompt: `请输入${cancels ? '取消' : '退款'}的「原因」`,
    },
    rule:
      duty > 0 && minutes !== undefined
        ? runnerText(order, t('BCFCQSJDDQ')) + minutes + t('FZSQTK')
        : undefined,
    button: cancels ? t('quXiaoDingDan') : t('tiJiao') + t('shenQing'),
    question: [
      cancels
        ? '确定要取消订单吗？'
        : runnerText(order, '确定要提交吗，提交后需要骑手同意，请知晓！'),
      { title: '友情提醒' },
    ],
    cancels,
    send: draft => changing({ kind: 'run', id }, request(draft)),
    tell: alert,
  }
}
