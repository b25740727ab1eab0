/*
 * Lets a customer add a tip or budget to a running errand, and lists what was paid and returned.
 * `increase` stores an unpaid row and returns its id; the payment side passes that id to
 * `payables.increase`, which bills the row and then marks it paid. Only then does `moneyOf` count
 * it. Kind 0 is a tip and kind 1 a budget throughout.
 */
import { cents, yuan } from '../orders/basket'
import { payables } from '../payment/records'
import { page, refuse, type Call, type Endpoints } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import { moneyOf } from './money'
import { ownErrand } from './own'
import { allErrands } from './past'
import { DEAREST } from './pricing'
import { pace, plan, statusOf } from './progress'
import { ended, type Errand } from './records'
import { isDriving } from './way'

const isRunning = (operator: Operator, errand: Errand) =>
  [10, 20, 25].includes(statusOf(errand, operator.now()))

/** Only what a runner buys at their own choice has a budget that can grow. */
const hasBudget = ({ priced: { type, goods } }: Errand) =>
  !goods && !isDriving(type) && type.en_name !== 'send_print'

function increase(call: Call) {
  const { operator, fields } = call
  const errand = ownErrand(call)
  const kind = fields.kind === '1' ? 1 : 0
  const amount = cents(fields.amount || 0)
  // Written as a negation so that NaN is refused too; `amount <= 0` would let it through.
  if (!(amount > 0)) refuse('请输入正确金额')
  if (!isRunning(operator, errand)) refuse('订单已结束，无法加款')
  if (kind && !hasBudget(errand)) refuse('该订单不能增加预算')
  // Compares in cents, with earlier paid additions included. Reaching `DEAREST` exactly is
  // allowed.
  if (moneyOf(errand)[kind ? 'price' : 'tips'] + amount > cents(DEAREST))
    refuse(`最多加到${DEAREST}元`)
  // The first addition to errand 890003 gets 89000301, the next 89000302. Rows must stay in the
  // array, since its length supplies the number.
  const id = errand.id * 100 + errand.increases.length + 1
  errand.increases.push({ id, kind, amount, created_at: operator.now(), paid_at: 0 })
  return id
}

/** An unpaid addition to an errand that still runs. */
function unpaid(operator: Operator, id: string) {
  for (const errand of allErrands(operator)) {
    const row = errand.increases.find(row => String(row.id) === id && !row.paid_at)
    if (row && isRunning(operator, errand)) return { errand, row }
  }
  return undefined
}

/** A tip halves the time until a runner takes the errand. */
function hurry(operator: Operator, errand: Errand) {
  const now = operator.now()
  // `taken_at` is Infinity while no runner is due, so the usual pace caps the wait. With 60
  // seconds left, the errand is taken in 30; once taken, the wait is not positive and nothing
  // changes.
  const wait = Math.min(errand.taken_at - now, pace(operator).taking)
  if (wait > 0) plan(operator, errand, now + Math.ceil(wait / 2))
}

payables.increase = {
  bill(operator, id) {
    const due = unpaid(operator, id)
    return due && { title: due.row.kind ? '商品预算' : '跑腿小费', amount: due.row.amount / 100 }
  },
  paid(operator, id) {
    // Looked up afresh, since the errand may have ended after the bill. A row already paid is not
    // found, so a repeated call does nothing.
    const due = unpaid(operator, id)
    if (!due) return
    due.row.paid_at = operator.now()
    if (!due.row.kind) hurry(operator, due.errand)
  },
}

/** The tips and budgets of an errand: those it was placed with, then those that were added. */
function paymentsOf({ priced, created_at, paid_at, increases }: Errand) {
  // The position in this pair becomes the kind, so tips must come first.
  const first = ([priced.tips, priced.price] as const).map((amount, kind) => ({
    kind,
    amount,
    created_at,
    paid_at,
    first: 1,
  }))
  const all = [...first, ...increases.map(row => ({ ...row, first: 0 }))]
  return all.filter(({ amount }) => amount)
}

const returned: Errand['outcome'][] = [
  ended.cancelled,
  ended.refunded,
  ended.refundedByOffice,
  ended.untaken,
]

/** What came back of these payments: all of them with the errand, or a part of the budget. */
function returnsOf(errand: Errand) {
  const { refunds, outcome, cancelled_at } = errand
  // Partial refunds concern the budget alone, hence the fixed kind 1.
  const parts = refunds
    .filter(({ plan, status }) => plan && status === 1)
    .map(({ amount, remarks, updated_at }) => ({
      kind: 1,
      amount,
      message: remarks,
      created_at: updated_at,
    }))
  if (!returned.includes(outcome)) return parts
  const message = refunds.at(-1)?.remarks ?? '无人接单，自动退款'
  // Additions that were never paid have nothing to return.
  const whole = paymentsOf(errand)
    .filter(({ paid_at }) => paid_at)
    .map(({ kind, amount }) => ({ kind, amount, message, created_at: cancelled_at }))
  return [...parts, ...whole]
}

function moneyRecords(call: Call) {
  const { fields } = call
  const errand = ownErrand(call)
  const back = returnsOf(errand)
  // Matches by kind, not by row: after a partial refund, every paid budget row shows status 2
  // while tips keep 1.
  const isBack = (kind: number) => back.some(row => row.kind === kind)
  const rows =
    fields.type === '1'
      ? back.map(row => ({ ...row, amount: yuan(-row.amount), first: 0, status: 1 }))
      : paymentsOf(errand).map(({ paid_at, ...row }) => ({
          ...row,
          amount: yuan(row.amount),
          message: '',
          status: paid_at ? (isBack(row.kind) ? 2 : 1) : 0,
        }))
  // Takes a list such as "1,2"; without one, all rows pass.
  const wanted = fields.status ? fields.status.split(',') : undefined
  return page(
    rows.filter(({ status }) => wanted?.includes(String(status)) ?? true).toReversed(),
    call,
  )
}

export const increases = {
  '/run/increase': increase,
  '/run/increases': moneyRecords,
} satisfies Endpoints
