import type { Bill } from '../messenger'
import type { Payment } from '../messenger/messages'
import { records, type Operator } from '../protocol/operator'

/** The record as the app passed it, for what only the payer knows, such as the amount of a tip. */
type Sent = Payment['orderInfo']

/** How one kind of record is billed and marked as paid, given the id that the app pays it under. */
export interface Payable {
  /** Returns undefined if there is nothing left to pay. */
  bill: (
    operator: Operator,
    id: string,
    sent?: Sent,
  ) => { title: string; amount: number } | undefined
  paid: (operator: Operator, id: string, by: 'messenger' | 'alipay', sent?: Sent) => void
}

/** By payment kind ("order", "run" ...); a subject adds its own. */
export const payables: Partial<Record<string, Payable>> = {}

/** The field that holds the id of what is being paid, for the kinds where it isn't `id`. */
const named: Partial<Record<string, string>> = {
  order: 'pay_id',
  run: 'run_id',
  increase: 'increase_id',
  rider_give_reward: 'order_id',
  'social-info': 'service_id',
  'campus-info': 'service_id',
  'campus-task': 'task_id',
  'market-month_card': 'month_card_order_id',
  'market-member_recharge': 'member_recharge_id',
  'offline-code': 'pay_id',
}

/** A payment that began outside the app carries its whole record as JSON text. */
function tradeNumber(json: unknown) {
  try {
    return JSON.parse(String(json)).out_trade_no
  } catch {
    return undefined
  }
}

export const idOf = ({ kind, orderInfo }: Payment) =>
  String(orderInfo[named[kind] ?? 'id'] ?? orderInfo.id ?? tradeNumber(orderInfo.json) ?? '')

/** For kinds without a `Payable`, the bill is the amount that the payer typed. */
function typed({ orderInfo }: Payment) {
  const amount = Number(orderInfo.total)
  return amount > 0 ? { title: '向商家付款', amount } : undefined
}

/** After how many seconds the operator hears of a payment. */
const pace = records('paymentPace', () => ({ hearing: 0 }))

/** What has been paid without the operator knowing yet. The messenger takes no second payment for it. */
const unheard = records('unheardPayments', () => new Set<string>())

const keyOf = (payment: Payment) => `${payment.kind} ${idOf(payment)}`

export function billOf(operator: Operator, payment: Payment): Bill | undefined {
  if (unheard(operator).has(keyOf(payment))) return undefined
  const payable = payables[payment.kind]
  const bill = payable ? payable.bill(operator, idOf(payment), payment.orderInfo) : typed(payment)
  return bill && { zone: '云澜生活', ...bill }
}

export function pay(operator: Operator, payment: Payment, by: 'messenger' | 'alipay') {
  const bill = billOf(operator, payment)
  if (!bill) return { ok: false, msg: '没有待支付的内容', amount: 0 }
  const hear = () => {
    unheard(operator).delete(keyOf(payment))
    payables[payment.kind]?.paid(operator, idOf(payment), by, payment.orderInfo)
  }
  const { hearing } = pace(operator)
  if (hearing) {
    unheard(operator).add(keyOf(payment))
    operator.after(hearing, hear)
  } else {
    hear()
  }
  return { ok: true, msg: '支付成功', amount: bill.amount }
}
