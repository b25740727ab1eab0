/*
 * Follows a partner's money through the endpoints: withdrawals out of the balance, and earnings
 * from orders. The operator's clock is moved by command, so the test needs no waiting.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'

interface Ordered {
  order_id: string
  status: string
}

interface Earned {
  partner_order: { order_no: string }
  status: number
}

it('a withdrawal takes money from the balance, and gives it back if it is refused', async () => {
  const { ask, signIn, operator } = callOperator()
  const me = await signIn()
  const call = (name: string, fields = {}) => ask(`/market_partner/${name}`, fields, me)
  const account = async () => (await call('userDetail')).data
  const payee = { real_name: '云小澜', alipay_account: 'xiaolan', pay_image: '' }
  const withdraw = async (amount: number, remark = '支付宝') =>
    (await call('withdraw', { ...payee, amount, remark })).status

  const { balance, min_withdraw, withdraw_money } = await account()
  expect(await withdraw(min_withdraw - 1)).toBe(0)
  expect(await withdraw(balance + 1)).toBe(0)
  // The whole balance is an allowed amount, so what is refused here is the picture beside the
  // account.
  expect((await call('withdraw', { ...payee, amount: balance, pay_image: '/x.png' })).status).toBe(
    0,
  )

  expect(await withdraw(min_withdraw)).toBe(1)
  // Together the two withdrawals empty the balance. The remark 测试 marks the one that will be
  // refunded.
  expect(await withdraw(balance - min_withdraw, '测试')).toBe(1)
  expect(await account()).toMatchObject({ balance: 0, withdrawing_money: balance, ...payee })
  // Moving the clock settles both: the first is paid out, the second returns to the balance.
  command(operator, { clock: 30 })
  expect(await account()).toMatchObject({
    balance: balance - min_withdraw,
    withdrawing_money: 0,
    withdraw_money: withdraw_money + min_withdraw,
  })
  // The newest comes first, so the refunded withdrawal, made second, leads with status 2.
  const { data } = await call('withdrawLogs')
  expect(data.data.slice(0, 2)).toMatchObject([
    { status: 2, message: expect.stringContaining('测试') },
    { status: 1 },
  ])
})

it('earns by the partner’s own orders, and nothing by those that were refunded', async () => {
  const { ask, signIn } = callOperator()
  const me = await signIn()
  const { data: ordered } = await ask('/order/all', {}, me)
  const { data: earned } = await ask('/market_partner/incomeOrderList', {}, me)
  const statuses = new Map(
    earned.data.map((row: Earned) => [row.partner_order.order_no, row.status]),
  )
  // Order status '101' is refunded and '30' has arrived; the history must contain both.
  const [refunded, arrived] = ['101', '30'].map(status =>
    ordered.find((order: Ordered) => order.status === status),
  )
  // Earnings use codes of their own: 2 for the refunded order, 0 for the one that arrived.
  expect([refunded, arrived].map(({ order_id }) => statuses.get(order_id))).toEqual([2, 0])
})
