import { walletOf, type HeldCoupon } from '../coupons/records'
import { leaveGroup, takePlaces, type Places } from '../groups/places'
import { completedAt, type Group } from '../groups/records'
import type { Operator } from '../protocol/operator'
import { groupFailed } from '../refunds/records'
import { isDropped, progress } from './progress'
import { orders, type Order } from './records'
import { returnCoupons } from './rewards'

/**
 * A coupon is spent as soon as an order uses it, and freed if that order is cancelled or never
 * paid.
 */
const isSpent = (operator: Operator, coupon: HeldCoupon): boolean =>
  orders(operator).some(
    order =>
      Number(order.priced.wish.coupon_item_id) === coupon.id &&
      !isDropped(progress(order, operator.now())),
  )

export const couponsLeft = (operator: Operator, uid: number) =>
  walletOf(operator, uid).filter(
    coupon => coupon.expired_at > operator.now() && !isSpent(operator, coupon),
  )

/** Marks an order as paid. Its buyer stops being a newcomer and gets the coupons that it earns. */
export function takePayment(operator: Operator, order: Order) {
  const { priced } = order
  order.paid_at = operator.now()
  order.wasFirst = !priced.user.is_first
  priced.user.is_first = 1
  order.earned = returnCoupons(operator, priced)
  if (priced.deal?.places) enterGroup(operator, order, priced.deal.places)
}

function enterGroup(operator: Operator, order: Order, places: Places) {
  const { deal, user, atOnce } = order.priced
  const group = takePlaces(operator, deal!.good, places, user)
  order.group = group
  if (atOnce) group.completed_at = order.paid_at
  operator.after(group.ended_at - order.paid_at, () => refundFailed(operator, order, group))
}

/** The orders of a group that ran out of time are refunded. */
function refundFailed(operator: Operator, order: Order, group: Group) {
  if (order.cancelled_at || completedAt(group, group.ended_at) !== undefined) return
  const after = group.ended_at - order.paid_at
  order.cancelled_at = group.ended_at
  order.refund = { ...groupFailed, asked: after, decided: after }
  undoPayment(operator, order)
}

/** Reverses `takePayment` when a paid order is cancelled. */
export function undoPayment(operator: Operator, order: Order) {
  if (order.group) leaveGroup(order.group, order.uid, operator.now())
  for (const coupon of order.earned ?? []) coupon.expired_at = operator.now()
  const paid = orders(operator).filter(({ uid, paid_at }) => uid === order.uid && paid_at)
  if (paid.some(({ wasFirst }) => wasFirst) && paid.every(({ cancelled_at }) => cancelled_at))
    order.priced.user.is_first = 0
}
