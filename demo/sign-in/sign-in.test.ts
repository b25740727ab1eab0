/*
 * Leads one seeded customer through several days of signing in by moving the operator's clock, and
 * checks streak, calendar, points and the reward for seven days. The steps build on each other, so
 * their order matters.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import type { HeldCoupon } from '../coupons/records'
import { command } from '../protocol/control'

const DAY = 86_400

it('counts days without a break, and gives each reward once', async () => {
  const { ask, signIn, operator } = callOperator()
  command(operator, { clock: '2030-05-01T23:30:00' })
  const me = await signIn()
  const call = async (name: string, fields = {}) => ask(`/market_sign_in/${name}`, fields, me)
  const state = async () => (await call('userDetail')).data
  const logs = async (day: number) => {
    const { continuity_config } = (await call('getConfig')).data
    return continuity_config.find((reward: { day: number }) => reward.day === day).logs
  }
  const signs = async () =>
    (await state()).sign_in_data.map((day: { is_sign: number }) => day.is_sign)

  const before = await state()
  expect(before).toMatchObject({ continuity_day: 6, today_is_sign_in: false })
  // Eight days ago was signed, the day after was missed (-1), and six signed days follow. Index 8
  // is today, still open, and five days to come fill up the 14.
  expect(await signs()).toEqual([1, -1, 1, 1, 1, 1, 1, 1, 0, 0, 0, 0, 0, 0])
  expect(await logs(7)).toEqual([])
  expect((await call('signIn')).status).toBe(1)
  expect((await call('signIn')).msg).toContain('已经签到')
  const after = await state()
  expect(after).toMatchObject({ continuity_day: 7, today_is_sign_in: true })
  // The calendar gives whole points, while the balance counts thousandths of a point.
  expect(after.balance - before.balance).toBe(before.sign_in_data[8].balance * 1000)

  const [{ id: log_id }] = await logs(7)
  const claims = [await call('takeContinuityReward', { log_id })]
  claims.push(await call('takeContinuityReward', { log_id }))
  expect(claims.map(({ status }) => status)).toEqual([1, 0])
  const { data: wallet } = await ask('/coupon/getUserUnUsedCouponsV2', {}, me)
  expect(wallet.filter(({ name }: HeldCoupon) => name === '连签七天外卖券')).toHaveLength(1)

  // A new day begins at midnight.
  command(operator, { clock: 3600 })
  expect((await call('signIn')).status).toBe(1)
  // The clock goes from 2 May, 00:30, to 4 May. Nobody signed in on 3 May, so the streak is 0
  // before the next sign-in and 1 after it.
  command(operator, { clock: 2 * DAY })
  expect(await state()).toMatchObject({ continuity_day: 0, today_is_sign_in: false })
  await call('signIn')
  expect((await state()).continuity_day).toBe(1)
  expect(await logs(7)).toEqual([])
})
