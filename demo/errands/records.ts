import type { HeldCoupon } from '../coupons/records'
import { records } from '../protocol/operator'
import type { Priced } from './pricing'

/** An errand as the operator stores it. Times are Unix seconds, 0 for not yet. */
export interface Errand {
  id: number
  uid: number
  priced: Priced
  /** Every field that the form sent. */
  sent: Partial<Record<string, string>>
  /** The values of the form's own fields, such as the addresses. */
  fields: Partial<Record<string, string>>
  images: string[]
  pay_type: number
  created_at: number
  paid_at: number
  /** When a runner took it. */
  taken_at: number
  completed_at: number
  cancelled_at: number
  /** The coupons that the customer got for paying it. */
  earned?: HeldCoupon[]
}

export const errands = records('errands', (): Errand[] => [])
