/*
 * Checks payments for things not ordered in the app: typed transfers and recharge codes. Each test
 * starts with a new operator and a signed-in user, creates a due through an endpoint, and compares
 * the bill with it.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { billOf, pay } from '../payment/records'

let demo: ReturnType<typeof callOperator>
let me: Awaited<ReturnType<typeof demo.signIn>>
beforeEach(async () => {
  demo = callOperator()
  me = await demo.signIn()
})

const create = async (recharge_code: string, money: number) => {
  const fields = { recharge_code, money }
  return (await demo.request('/index/recharge/create', fields, me)).json()
}

it('bills a transfer as it was typed, once', async () => {
  const scan = (money: string) => demo.ask('/offline_code/scan', { shop_id: 1304, money }, me)
  // Zero, negative, a third decimal, not a number, and one cent above the limit.
  for (const bad of ['0', '-1', '1.234', 'NaN', '50000.01'])
    expect((await scan(bad)).status).toBe(0)
  const { data: id } = await scan('1.15')
  // The false total of 9 must be ignored in favour of the recorded 1.15.
  const payment = { kind: 'offline-code', orderInfo: { id, total: 9 } }
  expect(billOf(demo.operator, payment)).toMatchObject({ amount: 1.15 })
  expect(pay(demo.operator, payment, 'messenger').ok).toBe(true)
  expect(pay(demo.operator, payment, 'messenger').ok).toBe(false)
})

it.each([
  ['XY-3302', 1_000, 10],
  ['SK-1304', 100, 100],
])('bills the code %s in its own unit', async (code, money, amount) => {
  // Seven times the amount, 7_000 or 700, is not on offer.
  expect((await create(code, money * 7)).status).toBe(0)
  const { data } = await create(code, money)
  expect(data.money).toBe(amount * 100)
  const orderInfo = { json: JSON.stringify({ ...data, pay_money: 1 }) }
  expect(billOf(demo.operator, { kind: 'app-recharge', orderInfo })).toMatchObject({ amount })
})
