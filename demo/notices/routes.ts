/*
 * Serves a customer's notices and rewards subscribing to new ones. The subscription routes share
 * one record per uid: subscribing raises its counts, and claiming checks them, marks the reward as
 * taken and gives a coupon.
 */
import { give, terms } from '../coupons/records'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { records } from '../protocol/operator'
import { signedIn } from '../users/records'
import { notices } from './records'

/** How many subscriptions a day earn a reward. */
const REWARDED = 3

/** Who has subscribed to notices of new activities: by uid, with the subscriptions of today. */
const subscribers = records(
  'subscribers',
  () => new Map([[20001, { total_count: 12, today_count: REWARDED, today_reward: 0 }]]),
)

/**
 * Stores a new record at once and returns the stored object itself, so the routes change the
 * counts in place without writing back.
 */
function subscriber(call: Call) {
  const all = subscribers(call.operator)
  const { uid } = signedIn(call)
  const known = all.get(uid) ?? { total_count: 0, today_count: 0, today_reward: 0 }
  all.set(uid, known)
  return known
}

export default {
  '/notify/getNoticeMsgList': call => notices(call.operator).get(signedIn(call).uid) ?? [],

  '/customer2/miniPushGetInfo': call => ({
    subscribe_info: subscriber(call),
    config: { mini_push_reward_open: 1, mini_push_reward_count: REWARDED },
    template_id: ['new-activity', 'flash-sale'],
  }),

  '/customer2/miniPushSubscribe': call => {
    const known = subscriber(call)
    // Splitting an empty string still yields one empty entry, which the filter drops;
    // 'new-activity,flash-sale' counts as 2.
    const count = (call.fields.template_id ?? '').split(',').filter(Boolean).length
    known.total_count += count
    known.today_count += count
    return known
  },

  '/customer2/miniPushReceiveReward': call => {
    const known = subscriber(call)
    // A claim needs today_count of at least 3 and no earlier reward. Each refusal must come before
    // the flag is set, or a failed claim would use up the reward.
    if (known.today_reward) refuse('今天已经领过了')
    if (known.today_count < REWARDED) refuse('授权次数还不够')
    known.today_reward = 1
    const { uid } = signedIn(call)
    give(call.operator, uid, { id: 61, shop_id: 0, ...terms('订阅有礼', { money: '2.00' }) })
    return '恭喜获得2元优惠券，下单可用'
  },
} satisfies Endpoints
