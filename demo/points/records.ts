import { records, written, type Operator } from '../protocol/operator'
import { rewardOn, signedBefore } from '../sign-in/seed'
import { users } from '../users/records'

/** Points in thousandths, as everywhere with the operator. */
export interface Change {
  remark: string
  /** "INC" for points that came, "DEC" for points that went. */
  kind: 'INC' | 'DEC'
  amount: number
  date: string
}

interface Account {
  balance: number
  /** The newest first. */
  changes: Change[]
}

const DAY = 86_400

/** The seeded customer has collected some points before the demo began. */
const earlier: [amount: number, remark: string, daysAgo: number][] = [
  [10_000, '注册奖励', 40],
  [5_000, '首次下单奖励', 39],
  [2_000, '评价订单', 12],
  ...signedBefore.map(([daysAgo, streak]): (typeof earlier)[number] => [
    rewardOn(streak) * 1000,
    '每日签到',
    daysAgo,
  ]),
]

const accounts = records('points', operator => {
  const [{ uid }] = users(operator)
  const account: Account = { balance: 0, changes: [] }
  for (const [amount, remark, daysAgo] of earlier)
    note(account, amount, remark, operator.now() - daysAgo * DAY)
  return new Map([[uid, account]])
})

function note(account: Account, amount: number, remark: string, at: number) {
  account.balance += amount
  account.changes.unshift({
    remark,
    kind: amount < 0 ? 'DEC' : 'INC',
    amount: Math.abs(amount),
    date: written(at),
  })
}

export function pointsOf(operator: Operator, uid: number) {
  const account = accounts(operator).get(uid) ?? { balance: 0, changes: [] }
  accounts(operator).set(uid, account)
  return account
}

/** Gives points to a customer, or takes them if the amount is negative. */
export const addPoints = (operator: Operator, uid: number, amount: number, remark: string) =>
  note(pointsOf(operator, uid), amount, remark, operator.now())
