import { sum } from '../orders/basket'
import type { Operator } from '../protocol/operator'
import { settings } from '../zones/settings'
import { statusOf } from './progress'
import type { Errand, Increase } from './records'

const added = ({ increases }: Errand, kind: Increase['kind']) =>
  sum(increases.filter(row => row.paid_at && row.kind === kind).map(({ amount }) => amount))

/** An errand's sums with what was added to it since, in cents. */
export function moneyOf(errand: Errand) {
  const { priced } = errand
  const [tips, price] = [added(errand, 0), added(errand, 1)]
  return {
    tips: priced.tips + tips,
    price: priced.price + price,
    amount: priced.amount + tips + price,
    actual: priced.actual + tips + price,
  }
}

/** Who calls a runner off late owes half the delivery fee, but no more than was paid of it. */
export function dutyOf(operator: Operator, errand: Errand) {
  const now = operator.now()
  const free = settings(operator).rn_duty_timeout_mine * 60
  if (![20, 25].includes(statusOf(errand, now)) || now - errand.taken_at <= free) return 0
  const { prefee, first, coupon } = errand.priced
  return Math.min(Math.round(prefee / 2), prefee - first - coupon, moneyOf(errand).actual)
}

/** What a refund of the whole errand returns at the moment, in cents. */
export const refundable = (operator: Operator, errand: Errand) =>
  moneyOf(errand).actual -
  dutyOf(operator, errand) -
  sum(errand.refunds.filter(({ status }) => status === 1).map(({ amount }) => amount))
