/*
 * Answers with the signed-in customer's balance and with their changes by the page, both in
 * thousandths as the account holds them.
 */
import { ledgerPage, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { pointsOf } from './records'

export default {
  '/market_exchange_store/userDetail': call => ({
    balance: pointsOf(call.operator, signedIn(call).uid).balance,
  }),

  '/market_invite/userBalanceChange': call =>
    ledgerPage(pointsOf(call.operator, signedIn(call).uid).changes, call),
} satisfies Endpoints
