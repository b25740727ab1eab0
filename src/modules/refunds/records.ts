/*
 * Turns refund replies into titled blocks of rows for a screen. A listed request and the refund of
 * a whole order each have their own block builder, and both are put together from the same small
 * row builders, which other refund views import too. One table of states supplies the wording, the
 * colour and the name of the decision, so that rows, tags and the band over the records agree.
 */
import { mixinDate } from '@/common/mixin'
import { code } from '@/common/values'
import { t, type TextKey } from '@/locales'
import { statusTables } from '@/store/status-tables'
import type { Code } from '@/store/types'
import type { RefundListParams } from '../orders'

/** Amounts are yuan, times Unix seconds. */
export interface RefundRecord {
  /** 0 asked for the whole order, 1 made by the shop on its own. */
  plan?: Code
  /** 0 pending, 1 refunded, 2 refused. */
  status?: Code
  reason?: Code
  remarks?: string
  /** Why the refund was refused. */
  message?: string
  created_at?: Code
  /** When it was granted or refused. */
  updated_at?: Code
  rider_amount?: Code
  order_amount?: Code
}

export interface WholeRefund extends Pick<RefundRecord, 'reason' | 'remarks' | 'created_at'> {
  total_amount?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/refund/getManyByOrder': RefundRecord[] | null
    '/customer2/getHistoryOrderRefund': RefundRecord[] | null
    '/refund/getReason': WholeRefund | null
  }
}

export type RefundTone = 'orange' | 'green' | 'red'

export interface RefundRow {
  label: string
  value?: string
  /** Shows the value as a tag of this colour. */
  tag?: RefundTone
  red?: 'value' | 'row'
}

/** One refund as a screen shows it. */
export interface RefundBlock {
  title: string
  /** Stands beside the title. */
  tag?: { text: string; tone: RefundTone }
  rows: RefundRow[]
}

const words = (...keys: TextKey[]) => keys.map(t).join('')

/**
 * Only settled states have a `decision`; requestTimeRows takes its absence to mean that there is
 * no second time to show.
 */
const states: Record<number, { text: TextKey[]; tone: RefundTone; decision?: TextKey }> = {
  0: { text: ['tuiKuangZhong'], tone: 'orange' },
  1: { text: ['tuiKuan', 'chengGong'], tone: 'green', decision: 'tongYi' },
  2: { text: ['tuiKuanBeiJuJue'], tone: 'red', decision: 'juJue' },
}

/**
 * A status outside the table leaves the label alone, with neither value nor tag.
 */
export function stateRow(status?: Code): RefundRow {
  const state = states[code(status)]
  const label = words('tuiKuan', 'zhuangTai')
  return state ? { label, value: words(...state.text), tag: state.tone } : { label }
}

const timeRow = (of: TextKey, time?: Code) => ({
  label: words(of, 'shiJian'),
  value: mixinDate(time),
})

/** When a request was filed and, if it has been, when it was granted or refused. */
export function requestTimeRows({ status, created_at, updated_at }: RefundRecord): RefundRow[] {
  // Status 0 gives just the filing time. Status 2 adds updated_at under the label 拒绝时间, status 1
  // under 同意时间.
  const decision = states[code(status)]?.decision
  return [timeRow('shenQing', created_at), ...(decision ? [timeRow(decision, updated_at)] : [])]
}

/**
 * Null, undefined and an empty string give an empty text, but a 0 is a real amount and becomes ¥0.
 */
const price = (amount?: Code) => ((amount ?? '') === '' ? '' : `¥${amount}`)

export const amountRow = (label: string, amount?: Code): RefundRow => ({
  label,
  value: price(amount),
  red: 'value',
})

/**
 * A reason missing from the table shows `unknownReason`: nothing for a whole refund, 进行中 for a
 * listed record.
 */
const reasonRows = ({ reason, remarks }: WholeRefund, unknownReason = '') => [
  {
    label: words('tuiKuan', 'yuanYin'),
    value: statusTables.reasonTitle[String(reason)] ?? unknownReason,
  },
  { label: words('tuiKuan', 'shuoMing'), value: remarks },
]

const title = (kind = '') => words('tuiKuan', 'xinXi') + kind

/**
 * This reply has no status field, so the state row is fixed at 1, refunded.
 */
export const wholeRefundBlock = (refund: WholeRefund): RefundBlock => ({
  title: title(`(${t('zhengDanTui')})`),
  rows: [
    stateRow(1),
    ...reasonRows(refund),
    timeRow('tuiKuan', refund.created_at),
    amountRow(words('tuiKuan', 'jinE'), refund.total_amount),
  ],
})

/**
 * A payMoney of 20.00 with 3.5 refunded earlier reads ¥20.00（已退3.5元）. At order status 102 the note
 * is dropped.
 */
function paidRow({ payMoney, refundDetailsPrice, orderStatus }: RefundListParams): RefundRow {
  const note =
    refundDetailsPrice && code(orderStatus) !== 102 ? `（已退${refundDetailsPrice}元）` : ''
  return { label: '退款金额', value: price(payMoney) + note }
}

/**
 * `index` counts from zero and is shown from one, in the title of a plan 1 record alone: index 2
 * gives 3(商家主动退款).
 */
export function recordBlock(record: RefundRecord, index: number, order: RefundListParams) {
  const status = code(record.status)
  // A refund that the shop made on its own was never requested, so it has one time, updated_at, in
  // place of the request's rows.
  const plans: Record<number, RefundBlock> = {
    0: { title: title(`(${t('zhengDanTui')})`), rows: requestTimeRows(record) },
    1: {
      title: title(`${index + 1}(${t('shangJiaZhuDongTuiKuan')})`),
      rows: [timeRow('tuiKuan', record.updated_at)],
    },
  }
  // Any other plan still gets a block, with the bare title and no time rows.
  const plan = plans[code(record.plan)] ?? { title: title(), rows: [] }
  const refusal: RefundRow = { label: words('juJue', 'liYou'), value: record.message, red: 'row' }
  const shares = [
    amountRow(t('peiSongFei'), record.rider_amount),
    amountRow(words('shangPin', 'jinE'), record.order_amount),
  ]
  // The order here is the order on screen: the state first, a refusal's reason right below it, the
  // paid amount last. Both shares depend on rider_amount, so a refunded record with "0.00" there
  // doesn't show order_amount either.
  const rows = [
    stateRow(status),
    ...(status === 2 ? [refusal] : []),
    ...reasonRows(record, t('jinXingZhong')),
    ...plan.rows,
    ...(status === 1 && Number(record.rider_amount) > 0 ? shares : []),
    paidRow(order),
  ]
  return { title: plan.title, rows } satisfies RefundBlock
}

/** The band over the records takes the colour of a single one. */
export const bandTone = (records: RefundRecord[]): RefundTone =>
  (records.length === 1 && states[code(records[0].status)]?.tone) || 'orange'
