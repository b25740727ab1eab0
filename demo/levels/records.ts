import type { Call } from '../protocol/call'
import { records, written, type Operator } from '../protocol/operator'
import { signedIn, users } from '../users/records'

/** The levels that customers rise to, above the plain membership. */
const levels = [
  { id: 1, name: '青铜会员', val: 200 },
  { id: 2, name: '白银会员', val: 800 },
  { id: 3, name: '黄金会员', val: 2000 },
  { id: 4, name: '铂金会员', val: 5000 },
  { id: 5, name: '钻石会员', val: 12_000 },
]

/** The level of the regulars, which is the one that the discounts at the checkout are for. */
const REGULARS = levels[2]

interface Change {
  remark: string
  /** The growth value gained, below 0 for a loss. */
  amount: number
  time: number
}

const DAY = 86_400

/** The seeded customer has ordered a few times. */
const earlier: [remark: string, amount: number, daysAgo: number][] = [
  ['首次登录', 20, 40],
  ['完成订单', 30, 39],
  ['完成订单', 45, 12],
]

const growth = records('levelGrowth', operator => {
  const [{ uid }] = users(operator)
  const changes = earlier.map(([remark, amount, daysAgo]): Change => {
    return { remark, amount, time: operator.now() - daysAgo * DAY }
  })
  return new Map([[uid, changes]])
})

/** What changed a customer's growth value, the oldest first. */
export function growthChanges(operator: Operator, uid: number) {
  const changes = growth(operator).get(uid) ?? []
  growth(operator).set(uid, changes)
  return changes
}

/** Adds growth value, whose sum decides a customer's level. */
export const grow = (operator: Operator, uid: number, amount: number, remark: string) =>
  growthChanges(operator, uid).push({ remark, amount, time: operator.now() })

export function growthOf(call: Call) {
  const start = call.mode === 'regulars' ? REGULARS.val : 0
  const changes = growthChanges(call.operator, signedIn(call).uid)
  return changes.reduce((sum, { amount }) => sum + amount, start)
}

export function levelsOf(call: Call) {
  const own = levels.findLast(({ val }) => val <= growthOf(call))
  const end = written(call.operator.now() + 200 * DAY).slice(0, 10)
  return levels.map(level => ({
    ...level,
    level: String(level.id),
    val: String(level.val),
    current: level === own,
    expire_date: level === own ? end + '到期' : '',
  }))
}
