/*
 * Follows the growth value of a customer through the endpoints: how it is earned, which level it
 * leads to, what that level brings and when it runs out. Each test starts with a new operator and
 * a fresh sign-in, and moves the operator's clock instead of waiting.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import type { HeldCoupon } from '../coupons/records'
import { command } from '../protocol/control'
import { growthChanges } from './records'
import { growBy } from './tasks'

const uid = 20001
const DAY = 86_400

let demo: ReturnType<typeof callOperator>
let ask: (path: string, fields?: object) => ReturnType<typeof demo.ask>

beforeEach(async () => {
  demo = callOperator()
  const me = await demo.signIn()
  ask = (path, fields) => demo.ask(path, fields, me)
})

interface Shown {
  name: string
  current: boolean
  expire_date: string
}

const config = async () => (await ask('/vip/getConfig')).data
/**
 * Undefined when no level is current, despite the cast; the test of expiry relies on that.
 */
const level = async () =>
  (await ask('/vip/levelList')).data.find(({ current }: Shown) => current) as Shown
/**
 * Other coupons that the customer holds are ignored.
 */
const coupons = async () =>
  (await ask('/coupon/getUserUnUsedCouponsV2')).data
    .map(({ name }: HeldCoupon) => name)
    .filter((name: string) => name.endsWith('升级券'))

it('lets a sign-in lift the customer, once a day, and gives the coupon of each level once', async () => {
  const before = await config()
  expect(before).toMatchObject({ current_amount: 796, next_level_amount: 4, current_level: 1 })
  const isDone = async () =>
    (await config()).configs.find(({ type }: { type: string }) => type === 'sign_in').done
  expect(await isDone()).toBe(false)
  await ask('/market_sign_in/signIn')
  await ask('/market_sign_in/signIn')
  // Two sign-ins add 5 once: 796 becomes 801, which passes the level at 800 and leaves 1199 to the
  // one at 2000.
  expect(await config()).toMatchObject({ current_amount: 801, next_level_amount: 1199 })
  expect([await isDone(), (await level()).name, await coupons()]).toEqual([
    true,
    '白银会员',
    ['白银升级券'],
  ])

  command(demo.operator, { clock: DAY })
  expect([await isDone(), (await config()).current_amount]).toEqual([false, 802])
})

it('keeps growth value for a year, and names the day on which the level would be lost', async () => {
  const { expire_date } = await level()
  const last = Date.parse(expire_date.slice(0, 10)) / 1000
  // `clock` moves time on by so many seconds. This stops a day before the date named, and the next
  // command goes a day past it.
  command(demo.operator, { clock: last - demo.operator.now() - DAY })
  expect((await level()).name).toBe('青铜会员')
  command(demo.operator, { clock: 2 * DAY })
  expect(await level()).toBeUndefined()
})

it('counts money by whole steps, and gives the discounts of the third level to all who reach it', async () => {
  growBy(demo.operator, uid, 'order_complete', 39.9)
  // What exceeds the last whole step is dropped, so 39.9 counts as 30.
  expect(growthChanges(demo.operator, uid).at(-1)).toMatchObject({ amount: 30 })
  const { data } = await ask('/vip/levelDetail', { _id: 2 })
  expect(data.level).toMatchObject({ coupon_status: 1, good_fee_status: 0, good_fee_rules: [] })
  expect((await ask('/vip/levelDetail', { _id: 3 })).data.level.good_fee_status).toBe(1)
})
