import { give, terms } from '../coupons/records'
import { sum } from '../orders/basket'
import type { Call } from '../protocol/call'
import { records, writtenDay, type Operator } from '../protocol/operator'
import { users, visitor } from '../users/records'

const gift = (id: number, name: string, money: string, min_money: string) => ({
  id,
  shop_id: 0,
  ...terms(name + '升级券', { money, min_money }),
})

/** The levels that customers rise to, above the plain membership, each with its coupon. */
export const levels = [
  { id: 1, name: '青铜会员', val: 200, gift: gift(24, '青铜', '5.00', '50.00') },
  { id: 2, name: '白银会员', val: 800, gift: gift(25, '白银', '8.00', '88.00') },
  { id: 3, name: '黄金会员', val: 2000, gift: gift(26, '黄金', '12.00', '100.00') },
  { id: 4, name: '铂金会员', val: 5000, gift: gift(27, '铂金', '20.00', '128.00') },
  { id: 5, name: '钻石会员', val: 12_000, gift: gift(28, '钻石', '30.00', '150.00') },
]

export type Level = (typeof levels)[number]

/** The level of the regulars. From there on the checkout gives discounts. */
const REGULARS = levels[2]

export const hasDiscounts = ({ val }: Level) => val >= REGULARS.val

interface Change {
  remark: string
  /** The growth value gained, below 0 for a loss. */
  amount: number
  time: number
}

const YEAR = 365 * 86_400

/**
 * The levels begin with the demo: one change stands for all that the seeded customer has bought
 * before, and what comes later they see happen. They are about to rise to the second level.
 */
const growth = records('levelGrowth', operator => {
  const [{ uid }] = users(operator)
  const before = { remark: '等级上线前的消费', amount: 775, time: operator.now() }
  return new Map<number, Change[]>([[uid, [before]]])
})

/** What changed a customer's growth value, the oldest first. */
export function growthChanges(operator: Operator, uid: number) {
  const changes = growth(operator).get(uid) ?? []
  growth(operator).set(uid, changes)
  return changes
}

/** What still counts: growth value is kept for a year. */
const counted = (operator: Operator, uid: number) =>
  growthChanges(operator, uid).filter(({ time }) => time > operator.now() - YEAR)

/** Adds growth value, whose sum decides a customer's level. */
export const grow = (operator: Operator, uid: number, amount: number, remark: string) =>
  growthChanges(operator, uid).push({ remark, amount, time: operator.now() })

/** The caller's growth value, their level, and the day on which they lose it if they earn no more. */
export function standingOf(call: Call) {
  const changes = counted(call.operator, visitor(call)?.uid ?? 0)
  const start = call.mode === 'regulars' ? REGULARS.val : 0
  const value = start + sum(changes.map(({ amount }) => amount))
  const level = levels.findLast(({ val }) => val <= value)
  let left = value
  const lost = level && changes.find(({ amount }) => (left -= amount) < level.val)
  const until = writtenDay((lost?.time ?? call.operator.now()) + YEAR)
  return { value, level, until }
}

/** The highest level whose coupon each customer has got. */
const rewarded = records('levelsRewarded', operator => new Map([[users(operator)[0].uid, 1]]))

/** Hands over the coupons of the levels that a customer has risen to since they last looked. */
export function reward(call: Call, uid: number) {
  const last = rewarded(call.operator).get(uid) ?? 0
  const now = standingOf(call).level?.id ?? 0
  for (const { gift } of levels.slice(last, now)) give(call.operator, uid, gift)
  rewarded(call.operator).set(uid, Math.max(last, now))
}

/** Whether the caller's level has discounts. */
export function isRegular(call: Call) {
  const { level } = standingOf(call)
  return !!level && hasDiscounts(level)
}
