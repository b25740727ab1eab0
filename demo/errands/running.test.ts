/*
 * Plays the life of an errand through the app's own requests: placing, paying, the runner's way,
 * cancelling, tips, refunds, a change of address and the review. Time passes only through wait,
 * which moves the operator's clock, so the seconds in a case add up from the moment of payment.
 * Nearly all cases begin with paid, which quotes, places and pays for the same errand. With the
 * usual pace it has status 20 after 30 seconds, 25 after 75 and 30 after 195.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { payables } from '../payment/records'
import { command } from '../protocol/control'

let demo: ReturnType<typeof callOperator>
let me: Awaited<ReturnType<typeof demo.signIn>>
beforeEach(async () => {
  // A new caller and a new sign-in for each case, since the cases move the clock and one of them
  // changes the runner's pace.
  demo = callOperator()
  me = await demo.signIn()
})

const ask = (path: string, fields: object) => demo.ask(path, fields, me)
const detail = async (order_id: number) =>
  (await ask('/customer2/getRunOrderDetail', { order_id })).data
const wait = (seconds: number) => command(demo.operator, { clock: seconds })
/**
 * Reports the payment straight to the record that is due, as if alipay had confirmed it, so no
 * case has to go through a payment page.
 */
const pay = (kind: 'run' | 'increase', id: number) =>
  payables[kind]!.paid(demo.operator, String(id), 'alipay')

/**
 * The runner buys at ride_position and brings the goods to position. ride_type 1 makes the way
 * between the two count; otherwise metresOf gives 0. The chosen runner is matched by uid, which is
 * why the first case can expect a certain name.
 */
const asked = {
  type_id: 11,
  content: '桂花糕两盒',
  price: 20,
  appoint_rider_id: 30_012,
  'fields[position]': '118.639,29.0614',
  'fields[address]': '书院大道501号「3幢2单元501」',
  'fields[ride_type]': 1,
  'fields[ride_position]': '118.6126,29.0494',
  'fields[ride_address]': '文庙街406号',
}

/**
 * Quotes first and sends the quoted amount back as client_actual, in the same order as the app:
 * price, then order.
 */
async function placed() {
  const { actual } = (await ask('/run/calculate_price', asked)).data
  return (await ask('/run/create', { ...asked, client_actual: actual })).data.id as number
}

async function paid() {
  const id = await placed()
  pay('run', id)
  return id
}

it('is taken by the chosen runner, who comes along the streets', async () => {
  const id = await paid()
  expect(await detail(id)).toMatchObject({ status: 10, rider: {}, remain_takeout: 600 })
  wait(30)
  const first = await detail(id)
  expect(first).toMatchObject({ status: 20, rider: { realname: '何立夏' }, can_change_address: 1 })
  // 50 seconds after payment the runner is still moving, so only a change of position is expected,
  // not a certain place.
  wait(20)
  expect((await detail(id)).rider.position).not.toBe(first.rider.position)
  // At 75 seconds the runner stands exactly at ride_position, written with six decimals, and from
  // here the address is fixed.
  wait(25)
  expect(await detail(id)).toMatchObject({
    status: 25,
    rider: { position: '118.612600,29.049400' },
    can_change_address: 0,
  })
  wait(120)
  expect(await detail(id)).toMatchObject({ status: 30, show_delete: 1 })
})

it('is cancelled at no cost until a runner has it', async () => {
  const [unpaid, waiting, taken] = [await placed(), await paid(), await paid()]
  const cancel = async (_id: number) =>
    (await ask('/run/cancel_paid', { _id, remarks: '不用了' })).status
  // The plain cancel is for unpaid errands and refuses a paid one, which needs cancel_paid.
  expect((await ask('/run/cancel', { _id: waiting })).status).toBe(0)
  await ask('/run/cancel', { _id: unpaid })
  expect(await cancel(waiting)).toBe(1)
  wait(30)
  // The answers differ by state: 20 for the errand that a runner has by now, 0 for the one already
  // cancelled and 0 for the one that was never paid.
  expect([await cancel(taken), await cancel(waiting), await cancel(unpaid)]).toEqual([20, 0, 0])
  const states = [await detail(unpaid), await detail(waiting), await detail(taken)]
  expect(states.map(({ status }) => status)).toEqual([100, 101, 20])
  // Long enough for a running errand to be finished. The cancelled one must not move on with the
  // clock: it still has no runner and no time of completion.
  wait(300)
  const over = { refund_status: 11, rider: {}, completed_at: 0, show_complaint_btn: 0 }
  expect(await detail(waiting)).toMatchObject(over)
})

it('costs more by each tip and budget that was paid, which brings a runner sooner', async () => {
  const id = await paid()
  const { amount, actual } = await detail(id)
  const add = (kind: number, yuan: string) =>
    ask('/run/increase', { run_id: id, kind, amount: yuan, pay_type: 5 })
  // Zero, negative, not a number, empty, and one cent above 2000 are all refused before anything
  // is due.
  for (const wrong of ['0', '-5', 'abc', '', '2000.01'])
    expect((await add(0, wrong)).status).toBe(0)
  const [tip, budget] = [(await add(0, '0.1')).data, (await add(1, '10.25')).data]
  // Asking for an increase changes nothing yet; only its payment does.
  expect((await detail(id)).actual).toBe(actual)

  // The tip is reported as paid twice and must count once. So tips is 0.10, the budget goes from
  // 20 to 30.25, and the total grows by 0.10 + 10.25 = 10.35.
  for (const due of [tip, tip, budget]) pay('increase', due)
  expect(await detail(id)).toMatchObject({
    tips: '0.10',
    price: '30.25',
    amount: (Number(amount) + 10.35).toFixed(2),
    actual: (Number(actual) + 10.35).toFixed(2),
  })
  // Newest first, with the budget given at the start as the last row, marked by first.
  const rows = (await ask('/run/increases', { run_id: id, type: 0, status: '1,2' })).data
  expect(rows.map(({ amount, first }: typeof rows) => [amount, first])).toEqual([
    ['10.25', 0],
    ['0.10', 0],
    ['20.00', 1],
  ])
  // Half the 30 seconds that the other cases allow for a runner to take the errand.
  wait(15)
  expect((await detail(id)).status).toBe(20)
})

it('refunds a good reason, less what the runner is owed after some minutes', async () => {
  // Keeps the runner at status 20 throughout. At the usual pace the errand would be done within
  // the 345 seconds of this case, and nothing would be left to refund.
  command(demo.operator, { set: { 'errandPace.getting': 600 } })
  const id = await paid()
  const request = (remarks: string) =>
    ask('/run_refund/create', { run_id: id, plan: 0, actor: 0, remarks, backs: '{}' })
  const records = async () => (await ask('/run_refund/getManyByRun', { run_id: id })).data
  // Refused because no runner has the errand yet; until then it is cancelled instead.
  expect((await request('店关门了')).status).toBe(0)
  wait(30)
  expect(await detail(id)).toMatchObject({ status: 20, cancel_duty: '0.00' })
  await request('不想要了')
  // Even a good reason is refused while the request before it is still open.
  expect((await request('店关门了')).status).toBe(0)
  wait(15)
  expect(await detail(id)).toMatchObject({ status: 20, refund_status: 12, has_refund: 0 })

  wait(300)
  const { actual, cancel_duty } = await detail(id)
  expect(Number(cancel_duty)).toBeGreaterThan(0)
  await request('店关门了')
  wait(15)
  expect(await detail(id)).toMatchObject({ status: 102, refund_status: 11, has_refund: 1 })
  // Oldest first. The declined request was for the full amount, as nothing was owed at that time;
  // the granted one is less by cancel_duty.
  expect(await records()).toMatchObject([
    { status: 2, amount: actual },
    { status: 1, amount: (Number(actual) - Number(cancel_duty)).toFixed(2) },
  ])
})

it('goes to another address in the city until the runner is on the way', async () => {
  const id = await paid()
  const move = async (position: string) => {
    const to = { name: '林国平', phone: '13800138001', address: '澜庭花园「6幢1802」', position }
    return (await ask('/run/changeAddress', { _id: id, ...to })).status
  }
  // The first position lies outside the city and is refused. The second is accepted, and only the
  // destination changes, not the place where the runner buys.
  expect([await move('121.47,31.23'), await move('118.6248,29.0492')]).toEqual([0, 1])
  expect((await detail(id)).fields).toMatchObject({
    name: '林国平',
    position: '118.6248,29.0492',
    ride_position: asked['fields[ride_position]'],
  })
  wait(75)
  expect(await move('118.6248,29.0492')).toBe(0)
})

it('shows whoever has its link how far the runner still has to come', async () => {
  const id = await paid()
  // Asked without signing in, as someone would who was only sent the link.
  const route = async () => demo.ask('/run/getRiderRoute', { run_id: id })
  expect((await route()).status).toBe(0)
  wait(75)
  const before = (await route()).data
  wait(60)
  const after = (await route()).data
  expect(after.route_points).toEqual(before.route_points)
  expect([after.status, after.time_remain]).toEqual([25, 60])
  // The way from the shop takes 120 seconds at an even pace, so after 60 of them half the distance
  // is left. One metre of difference is allowed for rounding.
  expect(Math.abs(after.distance - before.distance / 2)).toBeLessThanOrEqual(1)
  wait(60)
  expect((await route()).data).toMatchObject({ status: 30, distance: 0 })
})

it('can be reviewed, talked about and looked up once it is done', async () => {
  const id = await paid()
  const review = { _: 'create', kind: 1, target_id: id, match_score: 5, service_score: 5 }
  const chat = () => ask('/contact/enterChat', { order_id: id, kind: 'run' })
  expect([(await ask('/evaluate/rider', review)).status, (await chat()).status]).toEqual([0, 0])
  wait(200)
  expect((await ask('/evaluate/rider', review)).status).toBe(1)
  expect((await chat()).status).toBe(1)
  // The Swedish locale writes a date as year-month-day, the form of the two date fields. The clock
  // counts seconds and Date wants milliseconds.
  const today = new Date(demo.operator.now() * 1000).toLocaleDateString('sv')
  const days = { created_at_start: today, created_at_end: today }
  const { data } = await ask('/customer2/getHistoryRunList', { type: 'all', page: 1, ...days })
  expect(data).toMatchObject([{ id, status: 40 }])
})

it.each([
  ['/customer2/getPendingRunOrders', [0, 10, 20, 25]],
  ['/customer2/getCompletedRunOrders', [30, 40]],
  ['/customer2/getCancelRunOrders', [99, 100, 101, 104]],
  ['/customer2/getRefundRunOrders', [20, 25, 30, 101, 102, 103]],
])('%s has seeds in each of its states', async (path, states) => {
  const { data } = await ask(path, { page: 1, limit: 100 })
  const found = new Set<number>(data.map(({ status }: { status: number }) => status))
  // Sorted as numbers, because the default order compares text and would put 99 after 104. The
  // comparison is exact, so a state too many fails as well as one that is missing.
  expect([...found].toSorted((a, b) => a - b)).toEqual(states)
})
