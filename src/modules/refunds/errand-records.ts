/*
 * Turns the refund requests filed for an errand into blocks of labelled rows for a screen. Both
 * replies declared here deliver a list of such requests or null, and each request is mapped on its
 * own, with the wording of state, amounts and times taken from the row builders in ./records.
 */
import { code } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import {
  amountRow,
  requestTimeRows,
  stateRow,
  type RefundBlock,
  type RefundRecord,
} from './records'

/** A request for the money of an errand. In `plan`, 1 stands for a part of it. */
interface ErrandRefund extends Omit<RefundRecord, 'reason'> {
  long_id?: Code
  /** What the errand had cost. */
  actual?: Code
  amount?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/run_refund/getManyByRun': ErrandRefund[] | null
    '/customer2/getHistoryRunRefund': ErrandRefund[] | null
  }
}

export const isPending = ({ status }: ErrandRefund) => code(status) === 0

/**
 * A plan other than 0 or 1 gets no tag; plan 5, for example, gives undefined.
 */
function planTag(plan?: Code): RefundBlock['tag'] {
  if (code(plan) === 0) return { text: t('ZDTK'), tone: 'green' }
  return code(plan) === 1 ? { text: t('BFTK'), tone: 'orange' } : undefined
}

/**
 * The refusal's reason is added for status 2 alone and comes last, after the times.
 */
export const errandRefundBlock = (refund: ErrandRefund): RefundBlock => ({
  title: t('TKXX'),
  tag: planTag(refund.plan),
  rows: [
    { label: t('liuShuiHao'), value: String(refund.long_id ?? '') },
    stateRow(refund.status),
    amountRow(t('SJFK'), refund.actual),
    amountRow(t('TKJE'), refund.amount),
    { label: t('SQYY'), value: refund.remarks },
    ...requestTimeRows(refund),
    ...(code(refund.status) === 2
      ? [{ label: t('juJueYuanYin'), value: refund.message, red: 'row' as const }]
      : []),
  ],
})
