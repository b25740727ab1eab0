/*
 * Checks refunds through the routes alone, with a fresh operator and sign-in before each test so
 * that no filed refund carries over. Requests are decided by moving the clock, cancellations at
 * once. The later tests compare two views of the same past order, its detail and its refund lists,
 * whose amounts must agree.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'

const STALLED = 870306
const GATHERING = 870009

let demo: ReturnType<typeof callOperator>
let me: Awaited<ReturnType<typeof demo.signIn>>

beforeEach(async () => {
  demo = callOperator()
  me = await demo.signIn()
})

const data = async (path: string, fields: Record<string, number>) =>
  (await demo.ask(path, fields, me)).data
const detail = (_id: number) => data('/customer2/getOrderDetail', { _id })
const why = { reason: 9, remarks: '等太久了' }
const request = (more = {}) =>
  demo.ask(
    '/refund/create',
    { plan: 0, actor: 0, order_id: STALLED, shop_id: 1001, ...why, ...more },
    me,
  )
const cancel = (_id: number, more = {}) =>
  demo.ask('/order/cancel_paid', { _id, ...why, ...more }, me)

it('refuses a change of mind, and then grants another reason what is left of the payment', async () => {
  const states = async () =>
    (await data('/refund/getManyByOrder', { order_id: STALLED, shop_id: 1001 }))
      .filter(({ plan }: { plan: number }) => plan === 0)
      .map(({ status }: { status: string }) => status)

  await request({ reason: 2 })
  expect((await request()).msg).toContain('已申请退款')
  // The second request was turned away while the first was pending, so one record exists; '0' is
  // ASKED (10) less 10.
  expect(await states()).toEqual(['0'])
  command(demo.operator, { clock: 15 })
  expect(await detail(STALLED)).toMatchObject({ status: '25', order_shop: { refund_status: 12 } })

  await request()
  command(demo.operator, { clock: 15 })
  const order = await detail(STALLED)
  expect(order).toMatchObject({ status: '101', order_shop: { refund_status: 11 } })
  // Oldest first: the refused request moved to the former ones when the new one was filed, and 12
  // and 11 show as '2' and '1'.
  expect(await states()).toEqual(['2', '1'])
  const whole = await data('/refund/getReason', { order_id: STALLED })
  expect(whole).toMatchObject(why)
  // What went back in part earlier is not returned again, so it comes off the total.
  expect(Number(whole.total_amount)).toBeCloseTo(
    order.total_price - order.order_refund_money.total_refund_price,
  )
})

it.each([{ reason: 0 }, { remarks: '' }, { shop_id: 1002 }, { plan: 1 }, { order_id: 870001 }])(
  'files no request with %j',
  async wrong => expect((await request(wrong)).status).toBe(0),
)

it('cancels a paid order once, with its reason, and only until the shop has it', async () => {
  // This order passes the checks that a refund request meets too; the 20 comes from the cancelling
  // itself.
  expect((await cancel(STALLED)).status).toBe(20)
  expect((await cancel(GATHERING, { remarks: '' })).status).toBe(0)
  // Works because the try without remarks was refused before anything in the order changed.
  expect((await cancel(GATHERING)).status).toBe(1)
  expect((await cancel(GATHERING)).status).toBe(0)
  const { total_price } = await detail(GATHERING)
  expect(await data('/refund/getReason', { order_id: GATHERING })).toMatchObject({
    ...why,
    total_amount: total_price,
  })
})

it.each([870002, 870003, 870004, 870012])('keeps the record that order %i tells of', async id => {
  const { order_shop: part } = await detail(id)
  const fields = { order_id: id, shop_id: part.shop_id }
  const [record, ...others] = await data('/customer2/getHistoryOrderRefund', fields)
  expect(others).toEqual([])
  expect(record).toMatchObject({ ...part.refund, status: String(part.refund_status - 10) })
  expect(Number(record.order_amount) + Number(record.rider_amount)).toBeCloseTo(part.pay_money)
})

it.each([870005, STALLED])('lists partial refunds that add up to those of order %i', async id => {
  const { order_refund_money: money, order_shop } = await detail(id)
  const rows = await data('/customer2/getOrderRefundPartList', { order_id: id })
  // An order in pockets lists pockets with their goods inside, so these are flattened to lines
  // first.
  const lines: { total_refund_price: string }[] = order_shop.is_car_pocket
    ? rows.flatMap(({ goods }: { goods: object[] }) => goods)
    : rows
  // A line's total already includes its packing fee, which the order's detail keeps apart, hence
  // the sum of both.
  expect(lines.reduce((sum, line) => sum + Number(line.total_refund_price), 0)).toBeCloseTo(
    Number(money.total_refund_price) + Number(money.total_refund_additional),
  )
})
