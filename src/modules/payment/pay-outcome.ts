import { getWithShops, runGet } from '@/api/api-list'
import { dataOf } from '@/common/loading'
import { cents, code } from '@/common/values'
import type { Code } from '@/store/types'
import { begunSince, type AwaitedPayment } from './awaited'
import type { PaymentKind } from './kinds'

/** The operator has called an order off that nobody has paid in time, as far as it has heard. */
export const LAPSED = 99
const CANCELLED = 100

/** What is known for good. */
export type Outcome = 'paid' | 'cancelled'

/** What an order's status means for its payment. */
export function payOutcome(status: unknown): Outcome | 'unpaid' {
  const state = code(status)
  if (state === CANCELLED) return 'cancelled'
  return state && state !== LAPSED ? 'paid' : 'unpaid'
}

const read = {
  order: (id: Code) => getWithShops({ _id: id, hasRoads: 1 }),
  run: (id: Code) => runGet({ order_id: id }),
}

export type OrderType = keyof typeof read

/** What the customer can add to once an order is paid: tips, or the budget of an errand. */
export interface Extras {
  tips?: Code
  price?: Code
  rider_give_reward?: { pay_amount?: Code } | null
}

/** The sums of an errand that can grow. */
export type Extra = 'tips' | 'price'

/** In cents. An order from a shop has only the tips for its runner. */
export const extraOf = (order: Extras, extra?: string) =>
  cents(extra ? order[extra as Extra] : order.rider_give_reward?.pay_amount)

/** The kinds of payments that concern an order or an errand. */
export const kindsOf = {
  order: ['order', 'rider_give_reward'],
  run: ['run', 'increase'],
} as const satisfies Record<OrderType, PaymentKind[]>

export interface PaidOrder extends Extras {
  status: Code
}

/** What an order tells of a payment for it. */
export function toldBy(order: PaidOrder, orderType: OrderType, payment: AwaitedPayment) {
  const { kind, extra, before } = payment
  if (kind === orderType) return payOutcome(order.status)
  const due = [payment, ...begunSince(payment)].reduce((sum, { total }) => sum + cents(total), 0)
  return extraOf(order, extra) - Number(before) < due ? 'unpaid' : 'paid'
}

/** Whether an order already shows what was added to it. */
export const shownBy = (order: PaidOrder, orderType: OrderType) => (payment: AwaitedPayment) =>
  toldBy(order, orderType, payment) === 'paid'

/** Asks the operator what became of a payment. Undefined if no answer comes. */
export async function outcomeOf(orderType: OrderType, payment: AwaitedPayment) {
  const reply = await read[orderType](payment.of).catch(() => undefined)
  const order = dataOf<PaidOrder>(reply)
  return order && toldBy(order, orderType, payment)
}
