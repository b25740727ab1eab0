import { give, terms } from '../coupons/records'
import { addPoints } from '../points/records'
import { refuse } from '../protocol/call'
import { growBy } from '../levels/tasks'
import { records, type Operator } from '../protocol/operator'
import { localDate } from '../time-zone'
import { users } from '../users/records'
import { rewardOn, signedBefore } from './seed'

interface SignIn {
  at: number
  /** The days signed in without a break, this one included. */
  streak: number
}

/** A streak's reward that a customer has earned; `status` 1 once it has been claimed. */
interface Earned {
  id: number
  day: number
  status: 0 | 1
}

interface Account {
  /** The oldest first. */
  signIns: SignIn[]
  /** The newest first. */
  earned: Earned[]
}

const coupon = (id: number, name: string, money: string, min_money: string) => ({
  type: 'coupon',
  amount: 0,
  coupons: [{ id, shop_id: 0, ...terms(name, { money, min_money }) }],
})
const points = (amount: number) => ({ type: 'balance', amount, coupons: [] })

const streakRewards = [
  { day: 3, ...points(5_000) },
  { day: 7, ...coupon(71, '连签七天外卖券', '6.00', '20.00') },
  { day: 14, ...points(20_000) },
  { day: 30, ...coupon(72, '连签满月无门槛券', '15.00', '0.00') },
]

const DAY = 86_400
const FIRST_ID = 7001

const accounts = records('signIns', operator => {
  const [{ uid }] = users(operator)
  const signIns = signedBefore.map(([daysAgo, streak]) => ({
    at: operator.now() - daysAgo * DAY,
    streak,
  }))
  const account: Account = { signIns, earned: [{ id: FIRST_ID, day: 3, status: 0 }] }
  return new Map([[uid, account]])
})

export function accountOf(operator: Operator, uid: number) {
  const account = accounts(operator).get(uid) ?? { signIns: [], earned: [] }
  accounts(operator).set(uid, account)
  return account
}

/** Counts the days by the calendar, so that a new one begins at midnight. */
const dayOf = (time: number) => Math.floor(localDate(time).getTime() / 1000 / DAY)

/** The streak that still runs, and whether today belongs to it already. */
export function streakOf({ signIns }: Account, now: number) {
  const last = signIns.at(-1)
  const daysAgo = last ? dayOf(now) - dayOf(last.at) : Infinity
  return { streak: last && daysAgo <= 1 ? last.streak : 0, hasToday: daysAgo === 0 }
}

/** The days shown together. */
const ROUND = 14

/** The customer's present fortnight, counted from the first time they signed in. */
export function daysShown(account: Account, now: number) {
  const today = dayOf(now)
  const signed = new Set(account.signIns.map(({ at }) => dayOf(at)))
  const [first = today] = signed
  const start = today - ((today - first) % ROUND)
  const { streak, hasToday } = streakOf(account, now)
  return Array.from({ length: ROUND }, (_, place) => {
    const day = start + place
    return {
      is_sign: signed.has(day) ? 1 : day < today ? -1 : 0,
      is_current: day === today,
      balance: rewardOn(streak + (hasToday ? 0 : 1) + day - today),
    }
  })
}

export function signInToday(operator: Operator, uid: number) {
  const account = accountOf(operator, uid)
  const { streak: before, hasToday } = streakOf(account, operator.now())
  if (hasToday) refuse('今天已经签到过了，明天再来吧')
  const streak = before + 1
  account.signIns.push({ at: operator.now(), streak })
  addPoints(operator, uid, rewardOn(streak) * 1000, '每日签到')
  growBy(operator, uid, 'sign_in')
  // A new streak earns everything anew.
  if (streak === 1) account.earned = account.earned.filter(({ status }) => !status)
  if (streakRewards.some(({ day }) => day === streak))
    account.earned.unshift({ id: FIRST_ID + account.signIns.length, day: streak, status: 0 })
}

/** The rewards for streaks, with what the customer has earned of them. */
export const rewardsShown = ({ earned }: Account) =>
  streakRewards.map(reward => ({ ...reward, logs: earned.filter(({ day }) => day === reward.day) }))

export function claim(operator: Operator, uid: number, log_id?: string) {
  const log = accountOf(operator, uid).earned.find(({ id }) => String(id) === log_id)
  if (!log) return refuse('还没有达到领取条件')
  if (log.status) refuse('奖励已经领过了')
  log.status = 1
  const { amount, coupons } = streakRewards.find(({ day }) => day === log.day)!
  if (amount) addPoints(operator, uid, amount, `连续签到${log.day}天奖励`)
  for (const coupon of coupons) give(operator, uid, coupon)
}
