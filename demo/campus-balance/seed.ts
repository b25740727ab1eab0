import { localDate, timeOf } from '../time-zone'

const HOUR = 3600

export const CASH_OUT = '提现'
export const RETURN = '提现退回'

/** What fellow students paid for, and what they paid in cents. */
const errands: [name: string, amount: number][] = [
  ['代取快递', 500],
  ['代买带饭', 650],
  ['代取快递', 300],
  ['代买带饭', 800],
  ['代取快递', 480],
]

/** The hours since an errand of the last days. */
const recently = [2, 5, 20, 27, 51]
/** The days of a month on which there were errands, by how many months ago. The first is a busy one. */
const earlier = [
  [28, 27, 25, 24, 22, 19, 18, 17, 14, 13, 10, 8, 5, 4, 2],
  [26, 23, 20, 12, 9, 3],
  [21, 16, 11],
]

function dayBefore(now: number, months: number, day: number) {
  const today = localDate(now)
  return timeOf(Date.UTC(today.getUTCFullYear(), today.getUTCMonth() - months, day, 18, 20))
}

/** What the seeded customer has earned and cashed out, the newest first. */
export function seed(now: number) {
  const rewarded = [
    ...recently.map(hours => now - hours * HOUR),
    ...earlier.flatMap((days, months) => days.map(day => dayBefore(now, months + 1, day))),
  ]
  const rewards = rewarded.map((time, index) => {
    const [name, amount] = errands[index % errands.length]
    return { time, describe: `完成${name}`, amount }
  })

  const cashOuts = [
    { time: dayBefore(now, 1, 20) + HOUR, amount: 4000, status: 1, message: '' },
    {
      time: dayBefore(now, 1, 15),
      amount: 3000,
      status: 2,
      message: '收款账户与收款方姓名不符，请核对后重新申请',
    },
    { time: dayBefore(now, 2, 21), amount: 1500, status: 1, message: '' },
  ]
  const paidOut = cashOuts.flatMap(({ time, amount, status }) => [
    { time, describe: CASH_OUT, amount: -amount },
    ...(status === 2 ? [{ time: time + HOUR, describe: RETURN, amount }] : []),
  ])
  return { cashOuts, changes: [...rewards, ...paidOut].sort((one, other) => other.time - one.time) }
}
