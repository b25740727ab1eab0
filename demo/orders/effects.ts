/*
 * Carries out what follows from paying or cancelling an order: newcomer status, earned coupons,
 * group places, membership points and automatic refunds. `takePayment` starts it all and leaves
 * later steps with `operator.after`; `undoPayment` reverses the parts that a cancellation must
 * take back. Whether a coupon is spent is not stored but worked out from the orders and errands,
 * so dropping an order frees its coupon without a further step.
 */
import { hasExpired, walletOf, type HeldCoupon } from '../coupons/records'
import type { Deal } from '../deals/pricing'
import { isSpentOnErrand } from '../errands/progress'
import { leaveGroup, takePlaces } from '../groups/places'
import { completedAt } from '../groups/records'
import { growBy } from '../levels/tasks'
import { earn } from '../membership/records'
import { rewardTask } from '../points/tasks'
import type { Operator } from '../protocol/operator'
import { byItself, file, groupFailed, neverUsed } from '../refunds/records'
import { isDropped, isOver, progress } from './progress'
import { orders, totalOf, type Order } from './records'
import { returnCoupons } from './rewards'

/**
 * A coupon is spent as soon as an order uses it, and freed if that order is cancelled or never
 * paid.
 */
export const isSpent = (operator: Operator, coupon: HeldCoupon): boolean =>
  isSpentOnErrand(operator, coupon.id) ||
  orders(operator).some(
    order =>
      Number(order.priced.wish.coupon_item_id) === coupon.id &&
      !isDropped(progress(order, operator.now())),
  )

export const couponsLeft = (operator: Operator, uid: number) =>
  walletOf(operator, uid).filter(
    coupon => !hasExpired(operator, coupon) && !isSpent(operator, coupon),
  )

/**
 * A spent coupon appears neither here nor in `couponsLeft`, even after it has expired.
 */
export const couponsExpired = (operator: Operator, uid: number) =>
  walletOf(operator, uid).filter(
    coupon => hasExpired(operator, coupon) && !isSpent(operator, coupon),
  )

/** An order counts towards its buyer's membership once it has arrived. */
function countWhenOver(operator: Operator, order: Order) {
  const state = progress(order, operator.now())
  if (isDropped(state)) return
  // Looks again every 20 seconds until the order has arrived or is dropped, so the rewards are
  // given once for each payment.
  if (!isOver(state)) return operator.after(20, () => countWhenOver(operator, order))
  const { shop, user, orderFee } = order.priced
  rewardTask(operator, user.uid, 'order')
  earn(operator, shop, user.uid, 'complete')
  // Fees are in cents and the rewards count yuan: 2350 becomes 23.5.
  earn(operator, shop, user.uid, 'consume', orderFee / 100)
  growBy(operator, user.uid, 'order_complete', totalOf(order) / 100)
}

/** Marks an order as paid. Its buyer stops being a newcomer and gets the coupons that it earns. */
export function takePayment(operator: Operator, order: Order) {
  const { priced } = order
  // Set first, because `beginDeal` and `refundAt` count from this time.
  order.paid_at = operator.now()
  // Must be read before the next line sets `is_first`, or no order would count as the first.
  order.wasFirst = !priced.user.is_first
  priced.user.is_first = 1
  order.earned = returnCoupons(operator, priced)
  if (priced.deal) beginDeal(operator, order, priced.deal)
  countWhenOver(operator, order)
}

function beginDeal(operator: Operator, order: Order, { good, places, kind }: Deal) {
  if (places) {
    const group = takePlaces(operator, good, places, order.priced.user)
    order.group = group
    if (order.priced.atOnce) group.completed_at = order.paid_at
    // Checked only when the group's time is up, since it may still fill until then.
    const hasFailed = () => completedAt(group, group.ended_at) === undefined
    refundAt(operator, order, group.ended_at, groupFailed, hasFailed)
  }
  // Other kinds of deal, and zero days, give a falsy value and no refund date.
  const days = kind === 'local_group' && good.local_group!.effect_days
  if (days) refundAt(operator, order, order.paid_at + days * 86_400, neverUsed)
}

/** Refunds an order when its time comes, if that is then due. */
function refundAt(
  operator: Operator,
  order: Order,
  time: number,
  remarks: string,
  isDue = () => true,
) {
  const after = time - order.paid_at
  operator.after(after, () => {
    // An order that was cancelled in the meantime must not be refunded twice.
    if (order.cancelled_at || !isDue()) return
    // The due time is recorded, not the moment at which this runs. It has to be set before
    // `undoPayment`, which looks for paid orders that are not cancelled.
    order.cancelled_at = time
    file(order, byItself(remarks, after))
    undoPayment(operator, order)
  })
}

/** Reverses `takePayment` when a paid order is cancelled. */
export function undoPayment(operator: Operator, order: Order) {
  if (order.group) leaveGroup(order.group, order.uid, operator.now())
  for (const coupon of order.earned ?? []) coupon.expired_at = operator.now()
  const paid = orders(operator).filter(({ uid, paid_at }) => uid === order.uid && paid_at)
  // The buyer is a newcomer again only when every paid order is cancelled and one of them was the
  // first. With two paid orders, cancelling the first changes nothing yet; cancelling the second
  // does.
  if (paid.some(({ wasFirst }) => wasFirst) && paid.every(({ cancelled_at }) => cancelled_at))
    order.priced.user.is_first = 0
}
