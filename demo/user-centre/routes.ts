import { couponsLeft } from '../orders/effects'
import type { Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { handledReviews, identities } from './records'

export default {
  '/my/has_remind': call => ({
    unused_coupons: couponsLeft(call.operator, signedIn(call).uid).length,
  }),

  '/campusInfo/index': () => ({ setting: { open_task_auth: 1 } }),
  // Like any record without fields, a missing identity is written as an empty list.
  '/campusInfo/userAuthDetail': call => identities(call.operator)[signedIn(call).uid] ?? [],

  '/notify/getRiderEvaluateHandleResult': call => ({
    notifiy: handledReviews(call.operator)[signedIn(call).uid] ? 1 : 0,
  }),
} satisfies Endpoints
