import { getWithShops, runGet } from '@/api/api-list'
import { unasked } from '@/api/service'
import { dataOf } from '@/common/loading'
import { cents, code } from '@/common/values'
import type { Code } from '@/store/types'
import type { PaymentKind } from './kinds'

const cancelled = [99, 100]

/** What an order's status means for its payment. */
export function payOutcome(status: unknown) {
  const state = code(status)
  if (cancelled.includes(state)) return 'cancelled'
  return state ? 'paid' : 'unpaid'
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

export const extrasOf = ({ tips, price, rider_give_reward }: Extras) =>
  cents(tips) + cents(price) + cents(rider_give_reward?.pay_amount)

/** The kinds of payments that concern an order or an errand. */
export const kindsOf = {
  order: ['order', 'rider_give_reward'],
  run: ['run', 'increase'],
} as const satisfies Record<OrderType, PaymentKind[]>

interface Paid {
  kind: string
  /** The id of the order or errand. */
  of: Code
  /** The extras before this one. */
  before?: unknown
}

export interface PaidOrder extends Extras {
  status: Code
}

/** What an order tells of a payment for it. */
export function toldBy(order: PaidOrder, orderType: OrderType, { kind, before }: Paid) {
  if (kind === orderType) return payOutcome(order.status)
  return extrasOf(order) === Number(before) ? 'unpaid' : 'paid'
}

/** Asks the operator what became of a payment. Undefined if no answer comes. */
export async function outcomeOf(orderType: OrderType, payment: Paid) {
  const reply = await read[orderType](payment.of).catch(() => undefined)
  const order = dataOf<PaidOrder>(reply)
  return order && toldBy(order, orderType, payment)
}

/** Whether a payment needs no more asking about. */
export async function isSettled(orderType: OrderType, payment: Paid) {
  const outcome = await unasked(() => outcomeOf(orderType, payment))
  return Boolean(outcome) && outcome !== 'unpaid'
}
