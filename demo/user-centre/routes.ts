/*
 * Tells the signed-in customer's app how many unused coupons are left and, as 1 or 0, whether
 * reviews have been handled.
 */
import { couponsLeft } from '../orders/effects'
import type { Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { handledReviews } from './records'

export default {
  '/my/has_remind': call => ({
    unused_coupons: couponsLeft(call.operator, signedIn(call).uid).length,
  }),

  '/notify/getRiderEvaluateHandleResult': call => ({
    notifiy: handledReviews(call.operator)[signedIn(call).uid] ? 1 : 0,
  }),
} satisfies Endpoints
