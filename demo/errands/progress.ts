import { records, type Operator } from '../protocol/operator'
import { errands, type Errand } from './records'

/** Seconds that a runner needs to take an errand, to get what it is about, and to bring it. */
export const pace = records('errandPace', () => ({ taking: 30, getting: 45, bringing: 120 }))

/** Plans an errand's course from the moment at which a runner takes it. */
export function plan(operator: Operator, errand: Errand, taken_at: number) {
  const { getting, bringing } = pace(operator)
  errand.taken_at = taken_at
  errand.left_at = taken_at + getting
  errand.completed_at = errand.left_at + bringing
}

/** An errand that was called off, by the customer or because nobody paid for it or took it. */
export const isDropped = ({ outcome }: Errand) => outcome !== undefined

/** The app's code for where an errand stands. */
export function statusOf(errand: Errand, now: number) {
  if (errand.outcome) return errand.outcome
  if (errand.completed_at <= now) return errand.isReviewed ? 40 : 30
  if (errand.left_at <= now) return 25
  if (errand.taken_at <= now) return 20
  return errand.paid_at ? 10 : 0
}

const kept = (operator: Operator) => errands(operator).filter(errand => !isDropped(errand))

/** Errands of the seeded past don't count, so that whoever tries the demo gets the discount. */
export const isFirstErrand = (operator: Operator, uid: number) =>
  !kept(operator).some(errand => errand.uid === uid)

/** Whether an errand has used this coupon. It is free again once the errand is called off. */
export const isSpentOnErrand = (operator: Operator, coupon: number) =>
  kept(operator).some(({ sent }) => Number(sent.coupon_item_id) === coupon)
