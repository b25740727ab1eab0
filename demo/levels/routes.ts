/*
 * Answers the calls about membership levels: the list, one level's benefits, the caller's standing
 * and the ledger of growth changes. Three of the four handlers start with `customer`, which books
 * the login tasks and hands over level coupons. Only then do they read the standing or the ledger,
 * so the reply already holds what this look has earned.
 */
import { levelRulesText } from '../agreements/texts'
import { levelRules, THANKS } from '../orders/regulars'
import { ledgerPage, refuse, type Call, type Endpoints } from '../protocol/call'
import { written } from '../protocol/operator'
import { signedIn } from '../users/records'
import { growthChanges, hasDiscounts, levels, reward, standingOf, type Level } from './records'
import { growBy, tasksShown } from './tasks'

/**
 * Gives one line for each rule and a closing line with the ceiling, the last rule's `max`. The
 * list must not be empty, or `at(-1)!` is undefined and reading `max` throws.
 */
const discounts = (rules: typeof levelRules.goods) => [
  ...rules.map(({ min, discount }) => `商品满${min}元减${discount}元`),
  `商品不满${rules.at(-1)!.max}元的订单可用`,
]

function rulesOf(level: Level) {
  const { money, min_money, lifetime } = level.gift
  const has = hasDiscounts(level)
  return {
    coupon_rules: [
      `升级即送${Number(money)}元券，满${Number(min_money)}元可用，${lifetime}天内有效`,
    ],
    good_fee_rules: has ? discounts(levelRules.goods) : [],
    rider_fee_rules: has ? discounts(levelRules.delivery) : [],
    member_value_rules: has ? [`每完成一单，赠送${THANKS / 100}元`] : [],
  }
}

/** The caller, whose first look of the day counts as their login. */
function customer(call: Call) {
  const { uid } = signedIn(call)
  // Growth comes before `reward`, which reads the standing: a login that lifts the customer over a
  // threshold brings the coupon at once. Repeated looks add nothing, as `growBy` skips a task that
  // is still done.
  growBy(call.operator, uid, 'first_login')
  growBy(call.operator, uid, 'day_login')
  reward(call, uid)
  return uid
}

export default {
  '/vip/levelList': call => {
    customer(call)
    // `own.level` is one of the objects in `levels`, so the rows can compare by identity. Below
    // 200 it is undefined and no row is current.
    const own = standingOf(call)
    return levels.map(level => ({
      id: level.id,
      name: level.name,
      level: String(level.id),
      val: String(level.val),
      current: level === own.level,
      expire_date: level === own.level ? own.until + '到期' : '',
      ...(call.fields.more_field === '1' && rulesOf(level)),
    }))
  },

  '/vip/levelDetail': call => {
    signedIn(call)
    const level = levels.find(({ id }) => String(id) === call.fields._id) ?? refuse('等级不存在')
    const rules = rulesOf(level)
    return {
      level: {
        level: level.id,
        ...rules,
        coupon_status: 1,
        good_fee_status: rules.good_fee_rules.length ? 1 : 0,
        rider_fee_status: rules.rider_fee_rules.length ? 1 : 0,
        member_value_status: rules.member_value_rules.length ? 1 : 0,
      },
    }
  },

  '/vip/getConfig': call => {
    const uid = customer(call)
    const { value, level } = standingOf(call)
    // At 796 this is the second level, with 800 - 796 = 4 to go. From 12,000 on there is none, and
    // the reply says 0.
    const next = levels.find(({ val }) => val > value)
    return {
      current_amount: value,
      next_level_amount: next ? next.val - value : 0,
      current_level: level?.id ?? 0,
      share_title: '云澜会员，越用越省',
      share_image: '/fixed/buyer/vip/share-card.png',
      share_poster: '/fixed/buyer/vip/poster.png',
      rules: levelRulesText,
      configs: tasksShown(call.operator, uid),
    }
  },

  '/vip/changeList': call => {
    // `customer` runs before the changes are read, so today's login is among them. `toReversed`
    // copies: the stored list has to stay oldest first for `standingOf`.
    const rows = growthChanges(call.operator, customer(call)).toReversed()
    return ledgerPage(
      rows.map(({ remark, amount, time }) => ({
        remark,
        kind: amount > 0 ? 1 : 0,
        amount,
        date: written(time),
      })),
      call,
    )
  },
} satisfies Endpoints
