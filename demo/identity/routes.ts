import type { Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { identities } from './records'

export default {
  // Like any record without fields, a missing identity is written as an empty list.
  '/campusInfo/userAuthDetail': call => identities(call.operator)[signedIn(call).uid] ?? [],
} satisfies Endpoints
