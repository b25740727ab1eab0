/*
 * Keeps a points account for each customer: a balance and the changes that led to it. Every change
 * made here passes through note, which moves both together, so the balance stays the sum of the
 * list. The first user's account is filled from the seeds of exchanges, invitations, wheel draws
 * and sign-ins, and other accounts start empty when first asked for.
 */
import { exchangedBefore, seeds } from '../exchange/items'
import { invitedBefore } from '../invitations/seed'
import { records, written, type Operator } from '../protocol/operator'
import { rewardOn, signedBefore } from '../sign-in/seed'
import { users } from '../users/records'
import { drawsBefore } from '../wheel/seed'

/** Points in thousandths, as everywhere with the operator. */
interface Change {
  remark: string
  /** "INC" for points that came, "DEC" for points that went. */
  kind: 'INC' | 'DEC'
  /**
   * Never negative, as the direction is in kind: -5,000 is kept as "DEC" and 5,000.
   */
  amount: number
  date: string
}

interface Account {
  balance: number
  /** The newest first. */
  changes: Change[]
}

const DAY = 86_400

/**
 * Here the amount still has its sign: what was spent is negative.
 */
type Earlier = [amount: number, remark: string, daysAgo: number]

/**
 * Prices are in whole points, hence the factor 1000. A failed exchange gives two entries on the
 * same day, so 2 pieces at 50 take 100,000 and bring 100,000 back. Each id must be found in seeds,
 * or loading fails.
 */
const exchanged = exchangedBefore.flatMap(([id, quantity, daysAgo, end]): Earlier[] => {
  const { name, price } = seeds.find(item => item.id === id)!
  const amount = price * quantity * 1000
  const spent: Earlier = [-amount, `兑换${name}`, daysAgo]
  return end === 'failed' ? [spent, [amount, '兑换失败退回', daysAgo]] : [spent]
})

/** The seeded customer has collected and spent some points before the demo began. */
const earlier: Earlier[] = [
  [8_000, '注册成为会员', 212],
  [2_000, '首次登录应用', 212],
  [5_000, '完成第一笔外卖订单', 212],
  [177_000, '云澜生活节奖励', 38],
  [2_000, '评价一笔已完成的订单', 12],
  ...invitedBefore
    .filter(({ reward }) => reward)
    .map(({ reward, daysAgo }): Earlier => [reward, '邀请新用户', daysAgo]),
  ...drawsBefore.map(([, , daysAgo]): Earlier => [-5_000, '幸运大转盘抽奖', daysAgo]),
  ...exchanged,
  ...signedBefore.map(([daysAgo, streak]): Earlier => [
    rewardOn(streak) * 1000,
    '每日签到',
    daysAgo,
  ]),
]

const accounts = records('points', operator => {
  const [{ uid }] = users(operator)
  const account: Account = { balance: 0, changes: [] }
  // Oldest first, because note puts each change in front of the others. The sort is stable, so a
  // refund stays newer than the spending of the same day.
  for (const [amount, remark, daysAgo] of earlier.toSorted((one, other) => other[2] - one[2]))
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
  // Stores a new account at once, so that what note later changes in the returned object is kept.
  accounts(operator).set(uid, account)
  return account
}

/** Gives points to a customer, or takes them if the amount is negative. */
export const addPoints = (operator: Operator, uid: number, amount: number, remark: string) =>
  note(pointsOf(operator, uid), amount, remark, operator.now())
