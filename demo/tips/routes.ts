/*
 * Lets a tip be paid through the common payment, by adding an entry to `payables` when this module
 * loads. `bill` checks amount and order, and `paid` then adds the tip to the order itself.
 */
import { cents } from '../orders/basket'
import { allOrders } from '../orders/past'
import { payables } from '../payment/records'
import type { Endpoints } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import { isTooOld, offersTip, tipConfig } from './records'

function tippable(operator: Operator, id: string) {
  const now = operator.now()
  return allOrders(operator).find(
    order => String(order.id) === id && offersTip(order, now) && !isTooOld(order, now),
  )
}

payables.rider_give_reward = {
  bill(operator, id, sent) {
    // A missing total becomes NaN, which fails both comparisons, so no bill is made. Both limits,
    // 0.1 and 50 yuan, are allowed.
    const amount = Number(sent?.total)
    const isAllowed = amount >= 0.1 && amount <= Number(tipConfig.max_custom_money)
    return isAllowed && tippable(operator, id) ? { title: '打赏骑手', amount } : undefined
  },
  paid(operator, id, _, sent) {
    const order = tippable(operator, id)!
    const tip = {
      amount: cents(Number(sent?.total)),
      remark: String(sent?.remark ?? ''),
    }
    order.tips = [...(order.tips ?? []), tip]
  },
}

/** A tip has no endpoint of its own: it is offered with the order and paid like anything else. */
export default {} satisfies Endpoints
