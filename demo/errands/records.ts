import type { HeldCoupon } from '../coupons/records'
import { records } from '../protocol/operator'
import type { Priced } from './pricing'

/** A parcel that the runner fetches from a station. */
export interface Parcel {
  expressSitesItem: { name: string; address?: string; position?: string }
  pickupCode: string
  mobileNumber: string
  priceRuleItem: { n?: string; p?: string | number }
  imageList: string[]
}

/** An errand as the operator stores it. Times are Unix seconds, 0 for not yet. */
export interface Errand {
  id: number
  uid: number
  priced: Priced
  /** All that the form has sent. */
  sent: Partial<Record<string, string>>
  /** The values of the form's own fields, such as the addresses. */
  fields: Partial<Record<string, string>>
  /** Paths on the image host. */
  images: string[]
  parcels: Parcel[]
  /** What the runner must be told before handing over; empty if the customer wants none. */
  code: string
  pay_type: number
  created_at: number
  paid_at: number
  /** When a runner took it. */
  taken_at: number
  completed_at: number
  cancelled_at: number
  /** The coupons that the customer got for paying it. */
  earned: HeldCoupon[]
}

export const errands = records('errands', (): Errand[] => [])
