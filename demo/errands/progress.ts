import type { Operator } from '../protocol/operator'
import { errands, type Errand } from './records'

/** An errand that was called off, by the customer or because nobody paid for it or took it. */
export const isDropped = ({ cancelled_at }: Errand) => cancelled_at > 0

/** The app's code for where an errand stands. */
export function statusOf({ paid_at, taken_at, completed_at, cancelled_at }: Errand) {
  if (cancelled_at) return paid_at ? 104 : 99
  if (completed_at) return 30
  if (taken_at) return 20
  return paid_at ? 10 : 0
}

const kept = (operator: Operator) => errands(operator).filter(errand => !isDropped(errand))

export const isFirstErrand = (operator: Operator, uid: number) =>
  !kept(operator).some(errand => errand.uid === uid)

/** Whether an errand has used this coupon. It is free again once the errand is called off. */
export const isSpentOnErrand = (operator: Operator, coupon: number) =>
  kept(operator).some(({ sent }) => Number(sent.coupon_item_id) === coupon)

/** What errands have changed in a customer's stored value, in cents. */
export const storedByErrands = (operator: Operator, uid: number) =>
  kept(operator)
    .filter(errand => errand.uid === uid)
    .reduce(
      (sum, { priced, completed_at }) => sum - priced.stored + (completed_at ? priced.thanks : 0),
      0,
    )
