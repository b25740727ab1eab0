import type { Code, SpecialSetting } from '@/store/types'
import { amountRow, type RefundRow } from './records'

/** A line of goods of which some pieces were refunded. */
export interface RefundedLine {
  image?: string
  title?: string
  quantity?: Code
  refund_quantity?: Code
  /** Returned to the stored value, in that wallet's unit. */
  refund_price_member?: Code
  /** Returned to the online payment, in yuan. */
  refund_price_weixin?: Code
  total_refund_price?: Code
  remarks?: string
  /** Written out by the server. */
  created_at?: string
}

interface RefundedPocket {
  name?: string
  goods?: RefundedLine[] | null
}

/** Lines, or pockets of lines for an order that is packed in pockets. */
type RefundedParts = (RefundedLine & RefundedPocket)[] | null

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getOrderRefundPartList': RefundedParts
  }
}

/** The pockets that have refunded lines; an ordinary order is one pocket without a name. */
export function refundedPockets(parts: RefundedParts, isPocketOrder: boolean) {
  const pockets = isPocketOrder ? (parts ?? []) : [{ name: '', goods: parts }]
  return pockets.flatMap(({ name, goods }) => (goods?.length ? [{ name, goods }] : []))
}

export const refundedLineRows = (
  line: RefundedLine,
  { custom_recharge_name = '', custom_recharge_unit = '' }: SpecialSetting,
): RefundRow[] => [
  { label: '商品总数：', value: `*${line.quantity ?? 0}` },
  { label: '已退款数量：', value: `*${line.refund_quantity ?? 0}` },
  {
    label: `退回${custom_recharge_name}：`,
    value: `${line.refund_price_member ?? 0}${custom_recharge_unit}`,
    red: 'value',
  },
  amountRow('退回在线支付金额：', line.refund_price_weixin),
  amountRow('退款总金额：', line.total_refund_price),
]
