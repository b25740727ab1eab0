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

/** A tip (`kind` 0) or more budget (1) that the customer adds to a running errand, in cents. */
export interface Increase {
  id: number
  kind: 0 | 1
  amount: number
  created_at: number
  paid_at: number
}

export interface Refund {
  /** 0 for the whole errand, 1 for a part of it. */
  plan: 0 | 1
  /** 0 asked for, 1 granted, 2 refused. */
  status: 0 | 1 | 2
  /** In cents. */
  amount: number
  remarks: string
  /** Why the runner refused. */
  message: string
  created_at: number
  updated_at: number
}

/** Why an errand was called off, by the app's codes. */
export const ended = {
  unpaid: 99,
  cancelledUnpaid: 100,
  cancelled: 101,
  refunded: 102,
  refundedByOffice: 103,
  untaken: 104,
} as const

/** How the app calls a payment of an errand by Alipay. */
export const ALIPAY = 5

/** An errand as the operator stores it. Times are Unix seconds. */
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
  /** 0 for not yet. */
  paid_at: number
  /** When a runner takes it, is on the way to the customer, and is done; `Infinity` for never. */
  taken_at: number
  left_at: number
  completed_at: number
  outcome?: (typeof ended)[keyof typeof ended]
  cancelled_at: number
  /** The coupons that the customer got for paying it. */
  earned: HeldCoupon[]
  increases: Increase[]
  /** Oldest first. */
  refunds: Refund[]
  isReviewed?: boolean
  /** The customer has removed it from their lists. */
  isDeleted?: boolean
  /** Extra reply fields, which override the derived ones. */
  more?: object
}

export const errands = records('errands', (): Errand[] => [])
