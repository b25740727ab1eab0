/*
 * Shows customers the campaign and the friends they have invited.
 */
import { ledgerPage, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { campaign, friendsOf } from './records'

export default {
  '/market_invite/getConfig': ({ operator }) => campaign(operator),

  '/market_invite/userList': call => {
    const friends = friendsOf(call.operator, signedIn(call).uid)
    // The summary covers all friends, whichever page is asked for. An empty reward adds 0 to the
    // sum. `inviter` and `time` are left out of the list.
    return {
      summary: {
        user_count: friends.length,
        sum_reward: friends.reduce((sum, { reward_money }) => sum + Number(reward_money), 0),
      },
      list: ledgerPage(
        friends.map(({ id, child_app_user, reward_money }) => ({
          id,
          child_app_user,
          reward_money,
        })),
        call,
      ),
    }
  },
} satisfies Endpoints
