/*
 * Tests the balance through signed requests to a fresh operator. One test files cash-outs, steps
 * the clock past their check and compares balance and list; the other compares the monthly
 * summaries with the balance.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { cents } from '../orders/basket'
import { command } from '../protocol/control'

it('a cash-out takes money from the balance, and gives it back if it is refused', async () => {
  const { ask, signIn, operator } = callOperator()
  const me = await signIn()
  const call = (name: string, fields = {}) => ask(`/campusInfo/${name}`, fields, me)
  const balance = async () => (await call('userBalance')).data
  const payee = { account: 'xiaolan', realname: '云小澜' }
  const apply = async (amount: string, remarks = '支付宝') =>
    (await call('campusApply', { ...payee, amount, remarks })).status

  const before = await balance()
  const more = (amount: string, by: number) => ((cents(amount) + by) / 100).toFixed(2)
  // Each of these must be refused before anything is booked; the last asks for one cent more than
  // there is.
  for (const wrong of ['0', '-1', '1.001', '1e1', more(before.amount, 1)])
    expect(await apply(wrong), wrong).toBe(0)
  expect(await apply('1', ' ')).toBe(0)

  // Two cash-outs, of one cent and of all the rest, empty the balance. After 30 seconds the
  // second, with 测试 in its remark, comes back, so just the one cent is gone for good.
  expect(await apply('0.01')).toBe(1)
  expect(await apply(more(before.amount, -1), '测试')).toBe(1)
  expect(await balance()).toEqual({ ...before, amount: '0.00' })
  command(operator, { clock: 30 })
  expect(await balance()).toEqual({
    amount: more(before.amount, -1),
    out_amounts: more(before.out_amounts, 1),
  })
  const { data } = await call('campusApply', { page: 1, _: 'all' })
  expect(data.slice(0, 2)).toMatchObject([
    { status: 2, message: expect.stringContaining('测试') },
    { status: 1 },
  ])
})

it('the ledger of each month adds up to the balance', async () => {
  const { ask, signIn, operator } = callOperator()
  // The seed counts back from now, so from 20 May 2030 its errands fall in February to May.
  command(operator, { clock: '2030-05-20T08:00:00Z' })
  const me = await signIn()
  const changes = (month: string, page = 1) =>
    ask('/campusInfo/campusChanges', { year: '2030', month, page }, me)
  const sums = async (month: string) =>
    (({ summary }) => cents(summary.ins) + cents(summary.outs))(
      (await changes(month)) as unknown as { summary: { ins: string; outs: string } },
    )

  // April has 18 changes, namely 15 errands, two cash-outs and one return, so they fill one page
  // of 10 and part of a second.
  expect((await changes('04')).data).toHaveLength(10)
  expect((await changes('04', 2)).data.length).toBeGreaterThan(0)
  expect((await changes('06')).data).toEqual([])
  const months = await Promise.all(['02', '03', '04', '05'].map(sums))
  const { data } = await ask('/campusInfo/userBalance', {}, me)
  expect(months.reduce((total, month) => total + month)).toBe(cents(data.amount))
})
