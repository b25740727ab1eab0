import { walletOf, type HeldCoupon } from '../coupons/records'
import type { Operator } from '../protocol/operator'
import { isDropped, progress } from './progress'
import { orders, type Order } from './records'
import { returnCoupons } from './rewards'

/** An order holds its coupon from its making on, and lets it go when it is cancelled or never paid. */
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

/** From here on a newcomer is none any more. */
export function takePayment(operator: Operator, order: Order) {
  const { priced } = order
  order.paid_at = operator.now()
  order.wasFirst = !priced.user.is_first
  priced.user.is_first = 1
  order.earned = returnCoupons(operator, priced)
}

/** For a paid order that has been cancelled. */
export function undoPayment(operator: Operator, order: Order) {
  for (const coupon of order.earned ?? []) coupon.expired_at = operator.now()
  const paid = orders(operator).filter(({ uid, paid_at }) => uid === order.uid && paid_at)
  if (paid.some(({ wasFirst }) => wasFirst) && paid.every(({ cancelled_at }) => cancelled_at))
    order.priced.user.is_first = 0
}
