import type { HeldCoupon } from '../coupons/records'
import type { Group } from '../groups/records'
import { records, type Operator } from '../protocol/operator'
import type { Refunds } from '../refunds/records'
import type { Good } from '../shops/catalogue'
import type { Line } from './basket'
import type { Priced } from './pricing'
import { isDropped, progress } from './progress'

/** An order as the operator stores it. Its status is derived from its timestamps. */
export interface Order extends Refunds {
  id: number
  uid: number
  /** The id by which a payment refers to this order. */
  pay_id: number
  priced: Priced
  /** The recipient, the delivery method and the time, as the checkout sent them. */
  sent: Partial<Record<string, string>>
  pay_type: number
  created_at: number
  paid_at: number
  cancelled_at: number
  /** This was the buyer's first paid order. */
  wasFirst?: boolean
  /** The coupons that the buyer got for paying this order. */
  earned?: HeldCoupon[]
  /** The customer has removed the order from their list. */
  isDeleted?: boolean
  /** The buyer has reviewed the shop. */
  isReviewed?: boolean
  /** The number of lines in each pocket, if the goods are packed separately. */
  pockets?: number[]
  /** The group in which the buyer has paid for places. */
  group?: Group
  /** A seeded order stays where it was this many seconds after its payment. */
  heldAt?: number
  /** When the buyer took the order out of its locker. */
  collected_at?: number
  /** The tips that the buyer has paid the runner, in cents. */
  tips?: { amount: number; remark: string }[]
  /** The runner whom a shop has called to deliver for it, or has called off again. */
  errand?: 'called' | 'called off'
  /** Extra reply fields, which add to or override the derived ones. */
  more?: object
}

export const orders = records('orders', (): Order[] => [])

/** What the buyer pays, in cents. */
export const totalOf = ({ priced }: Order) => priced.orderFee + priced.riderFee

/**
 * The pieces of these lines that are taken: as soon as an order is placed, unless it is cancelled or
 * never paid.
 */
export const piecesHeld = (operator: Operator, counts: (line: Line, order: Order) => boolean) =>
  orders(operator)
    .filter(order => !isDropped(progress(order, operator.now())))
    .flatMap(order => order.priced.lines.filter(line => counts(line, order)))
    .reduce((sum, { quantity }) => sum + quantity, 0)

export const stockLeft = (operator: Operator, { id, open_good_stocks, good_stocks }: Good) =>
  open_good_stocks
    ? Math.max(0, good_stocks - piecesHeld(operator, ({ good }) => good.id === id))
    : good_stocks

/** Pieces of goods that a customer has bought at their special price. */
export const specialsBought = (operator: Operator, uid: number, good: number) =>
  orders(operator)
    .filter(order => order.uid === uid && order.paid_at && !order.cancelled_at)
    .flatMap(({ priced }) => priced.lines)
    .filter(line => line.special && line.good.id === good)
    .reduce((sum, { quantity }) => sum + quantity, 0)
