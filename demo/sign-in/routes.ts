/*
 * Answers the requests of the daily sign-in page. The handlers learn from `signedIn` who is
 * asking, look up that customer's account, and leave the counting of days and the claiming of
 * rewards to the records. Streak and calendar depend on the operator's clock, so the same account
 * gives other answers once that clock moves.
 */
import { pointsOf } from '../points/records'
import { ledgerPage, type Endpoints } from '../protocol/call'
import { written } from '../protocol/operator'
import { signedIn } from '../users/records'
import { accountOf, claim, daysShown, rewardsShown, signInToday, streakOf } from './records'
import { rewardOn } from './seed'

export default {
  '/market_sign_in/userDetail': call => {
    const { operator } = call
    const { uid } = signedIn(call)
    const account = accountOf(operator, uid)
    const { streak, hasToday } = streakOf(account, operator.now())
    return {
      user_id: uid,
      balance: pointsOf(operator, uid).balance,
      continuity_day: streak,
      today_is_sign_in: hasToday,
      sign_in_data: daysShown(account, operator.now()),
    }
  },

  '/market_sign_in/getConfig': call => ({
    continuity_config: rewardsShown(accountOf(call.operator, signedIn(call).uid)),
  }),

  '/market_sign_in/signIn': call => signInToday(call.operator, signedIn(call).uid),

  '/market_sign_in/takeContinuityReward': call =>
    claim(call.operator, signedIn(call).uid, call.fields.log_id),

  '/market_sign_in/signInLogs': call => {
    const { signIns } = accountOf(call.operator, signedIn(call).uid)
    // `toReversed` copies, so the account keeps its own order. A sign-in with a streak of 3 is
    // listed as 3 * 1000 = 3000.
    const rows = signIns.toReversed().map(({ at, streak }) => ({
      day_reward: rewardOn(streak) * 1000,
      createtime_text: written(at),
    }))
    return ledgerPage(rows, call)
  },
} satisfies Endpoints
