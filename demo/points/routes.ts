import type { Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { pointsOf } from './records'

export default {
  '/market_exchange_store/userDetail': call => ({
    balance: pointsOf(call.operator, signedIn(call).uid).balance,
  }),
} satisfies Endpoints
