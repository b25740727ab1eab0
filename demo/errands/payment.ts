import { give, terms } from '../coupons/records'
import { payables } from '../payment/records'
import type { Operator } from '../protocol/operator'
import { settings } from '../zones/settings'
import { allErrands } from './past'
import { pace, plan, statusOf } from './progress'
import { ALIPAY, ended, type Errand } from './records'
import { rewardFor } from './rewards'

/** Seconds in which an errand must be paid, and then taken by a runner. */
export const patience = (operator: Operator) => settings(operator).cancel_round_run_accept * 60

/** Ends an errand. What it has cost and used is the customer's again. */
export function callOff(errand: Errand, outcome: Errand['outcome'], time: number) {
  errand.outcome = outcome
  errand.cancelled_at = time
  for (const step of ['taken_at', 'left_at', 'completed_at'] as const)
    if (errand[step] > time) errand[step] = Infinity
  for (const coupon of errand.earned) coupon.expired_at = time
}

/** Calls an errand off if it still waits by then. */
export function callOffLater(
  operator: Operator,
  errand: Errand,
  outcome: Errand['outcome'],
  isWaiting: (time: number) => boolean,
) {
  const time = operator.now() + patience(operator)
  operator.after(patience(operator), () => {
    if (!errand.outcome && isWaiting(time)) callOff(errand, outcome, time)
  })
}

export function takePayment(operator: Operator, errand: Errand) {
  errand.paid_at = operator.now()
  plan(operator, errand, errand.paid_at + pace(operator).taking)
  errand.earned = rewardFor(errand.priced.actual).flatMap(({ coupon, num }) => {
    const { name, money } = coupon
    const given = { id: 44, shop_id: 0, ...terms(name, { money: money.toFixed(2), uses: 1 }) }
    return Array.from({ length: num }, () => give(operator, errand.uid, given))
  })
  callOffLater(operator, errand, ended.untaken, time => errand.taken_at > time)
}

const unpaid = (operator: Operator, id: string) =>
  allErrands(operator).find(
    errand => String(errand.id) === id && statusOf(errand, operator.now()) === 0,
  )

payables.run = {
  bill(operator, id) {
    const errand = unpaid(operator, id)
    return errand && { title: errand.priced.type.name, amount: errand.priced.actual / 100 }
  },
  paid(operator, id, by) {
    const errand = allErrands(operator).find(errand => String(errand.id) === id && !errand.paid_at)
    if (!errand || errand.outcome === ended.cancelledUnpaid) return
    // It was paid in time, although the operator has heard of that only now.
    Object.assign(errand, { outcome: undefined, cancelled_at: 0 })
    errand.pay_type = by === 'alipay' ? ALIPAY : 0
    takePayment(operator, errand)
  },
}
