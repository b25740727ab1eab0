import type { HeldCoupon } from '../coupons/records'
import { records, type Operator } from '../protocol/operator'
import type { Good } from '../shops/catalogue'
import type { Priced } from './pricing'
import { isDropped, progress } from './progress'

/** An order as the operator keeps it; how far it has come follows from its times. */
export interface Order {
  id: number
  uid: number
  /** What a payment names. */
  pay_id: number
  priced: Priced
  /** The receiver, the way and the time, as the checkout sent them. */
  sent: Partial<Record<string, string>>
  pay_type: number
  created_at: number
  paid_at: number
  cancelled_at: number
  /** Its buyer was a newcomer until it was paid. */
  wasFirst?: boolean
  /** The coupons that its payment brought. */
  earned?: HeldCoupon[]
  /** The customer doesn't want to see it any more. */
  isDeleted?: boolean
  /** 10 asked for, 11 granted, 12 refused. */
  refund?: { status: number; reason: number; message?: string }
  /** How many lines lie in each pocket, where the goods are packed apart. */
  pockets?: number[]
  /** The group that it waits for: the places in it, and those that are taken. */
  group?: { people_count: number; good_quantity: number }
  /** What is told of it beside, or in place of, what follows from the rest. */
  more?: object
}

export const orders = records('orders', (): Order[] => [])

/** An order holds its goods from its making on, and lets them go when it is cancelled or never paid. */
export function stockLeft(operator: Operator, { id, open_good_stocks, good_stocks }: Good) {
  if (!open_good_stocks) return good_stocks
  const held = orders(operator)
    .filter(order => !isDropped(progress(order, operator.now())))
    .flatMap(({ priced }) => priced.lines)
    .filter(line => line.good.id === id)
    .reduce((sum, { quantity }) => sum + quantity, 0)
  return Math.max(0, good_stocks - held)
}

/** Pieces of goods that a customer has bought at their special price. */
export const specialsBought = (operator: Operator, uid: number, good: number) =>
  orders(operator)
    .filter(order => order.uid === uid && order.paid_at && !order.cancelled_at)
    .flatMap(({ priced }) => priced.lines)
    .filter(line => line.special && line.good.id === good)
    .reduce((sum, { quantity }) => sum + quantity, 0)
