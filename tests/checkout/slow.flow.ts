/*
 * Drives the checkout while an answer of the server is held back, lost or refused, and checks that
 * the price and the order still fit each other. A test opens a checkout into the shared `app`,
 * then usually holds or forces the reply of one path and taps on before it has come. What counts
 * in the end is the shown total and the recorded requests. The last test moves the clock instead,
 * so that a round closes between question and answer.
 */
import { expect, it } from 'vitest'
import { fruit, noodles, openCheckout, type Checkout } from './steps'

let app: Checkout

/** Reaches the button whatever lies over it, as a tap does once a toast has replaced the mask. */
const payAtOnce = () => app.top('.pay-bar .own').dispatchEvent('click')

it('sends no order without its surcharge while a new time is being loaded', async () => {
  app = await openCheckout({ shop: 1304, goods: [['山泉水18.9升', 1]] })
  await app.total().toBe('¥23.00')
  async function chooseStairs() {
    await app.page.getByRole('button', { name: '步梯4楼及以上' }).click()
    await app.tap('确定')
    await app.total().toBe('¥27.00')
  }
  await app.row('送水上楼')
  await chooseStairs()

  // The surcharges stay unanswered until `release` is called, and the tap on pay falls into that
  // gap. The new time drops the chosen stairs, so the total returns to ¥23.00 and they have to be
  // chosen again.
  const release = await app.hold('/order/getCustomizeFeeCost')
  await app.row('预计送达时间')
  await app.chooseSlot(2)
  await payAtOnce()
  release()
  await app.total().toBe('¥23.00')
  await chooseStairs()
  expect(await app.placed()).toMatchObject({
    'fields[customize_fee]': '13040-3,13041-1',
    promise_time: expect.stringMatching(/^\d{10}$/),
  })
})

it('asks its first questions while its code still loads, and none of them twice', async () => {
  app = await openCheckout(noodles)
  await app.total().toBe('¥27.00')
  // Opening has already asked these questions, so the record is emptied before the reload;
  // otherwise the counts below would include the first visit.
  await app.control({ forget: true })
  const first = async () => [
    (await app.asked('/customer/getSettings')).filter(({ shop_id }) => shop_id).length,
    (await app.asked('/home/getShopInfo')).length,
    (await app.asked('/customer2/reserveTimeList')).length,
  ]
  // Lets the checkout's script through only after the three requests were seen. If they waited for
  // that script, the poll would fail.
  await app.page.route('**/assets/settlement-*.js', async request => {
    await expect.poll(first).toEqual([1, 1, 1])
    await request.continue()
  })
  await app.page.reload()
  await app.total().toBe('¥27.00')
  await app.settled()
  expect(await first()).toEqual([1, 1, 1])
})

it('asks again for surcharges that failed to load before it sends an order', async () => {
  // Two failures use up the first request and its repeat, so the request caused by the tap on pay
  // succeeds.
  const force = { path: '/order/getCustomizeFeeCost', http: 500, times: 2 }
  app = await openCheckout({ shop: 1304, goods: [['山泉水18.9升', 1]], force })
  await app.confirm('服务器开小差了', '取消')
  await app.total().toBe('')
  await app.tap('立即支付')
  await app.total().toBe('¥23.00')
  await app.sees('送水上楼')
  await app.shown('dialog[open]').toBe('')
})

it('takes a refusal of the surcharges for none', async () => {
  // Status 0 is an answer, unlike the HTTP 500 above: its message is shown, and pricing goes on
  // without surcharges.
  const reply = { status: 0, msg: '没有附加费' }
  const force = { path: '/order/getCustomizeFeeCost', reply, times: 2 }
  app = await openCheckout({ ...noodles, force })
  await app.confirm('没有附加费')
  await app.total().toBe('¥27.00')
  await app.placed()
})

it('sends no parcel at the price of a delivery while its times are being loaded', async () => {
  app = await openCheckout(fruit)
  await app.total().toBe('¥35.00')
  const release = await app.hold('/customer2/reserveTimeList')
  await app.tab('物流配送')
  await payAtOnce()
  release()
  await app.total().toBe('¥43.00')
  // Nobody taps pay again: the question comes from the tap made before the release.
  await app.confirm('确定要提交订单吗')
  expect(await app.sent()).toMatchObject({ kind: '2' })
})

it('takes a coupon out of the price when the next way of eating has none', async () => {
  app = await openCheckout({ goods: [['重庆小面', 2]], hasCoupon: true })
  await app.total().toBe('¥22.00')
  await app.tab('到店自取')
  await app.total().toBe('¥20.00')
  // The coupon takes 5 yuan off ¥27.00 delivered and off ¥25.00 fetched. With an empty list the
  // total must rise to ¥25.00.
  const reply = { status: 1, data: { usable: [], unusable: [] } }
  await app.control({ force: { path: '/coupon/showUserOrderCoupons', reply } })
  await app.tap('打包带走')
  await app.total().toBe('¥25.00')
})

it.each([
  ['the list', '/coupon/showUserOrderCoupons'],
  ['the price', '/order/calculate_price'],
])('looks for a coupon again when %s got lost', async (_, path) => {
  app = await openCheckout({
    goods: [['重庆小面', 2]],
    hasCoupon: true,
    force: { path, http: 500, times: 2 },
  })
  await app.confirm('服务器开小差了', '取消')
  await app.top('.coupon-row').click()
  await app.press('午餐加油券')
  await app.total().toBe('¥22.00')
})

it('checks again after the confirmation, when the round has closed meanwhile', async () => {
  app = await openCheckout({ shop: 1103, goods: [['芒果千层', 1]] })
  await app.total().toMatch(/¥\d/)
  const first = (await app.lastPriced())!.promise_time
  await app.row('预计送达时间')
  await app.tap('今天 16:30-17:30')
  // The first round starts at 11:30, and five hours later is 16:30.
  await app.pricedWith({ promise_time: String(Number(first) + 5 * 3600) })
  await app.total().toMatch(/¥\d/)
  await app.tap('立即支付')
  await app.sees('确定要提交订单吗')

  const limit = Number((await app.lastPriced())!.promise_time_limit)
  const seconds = Math.ceil(limit + 60 - Date.now() / 1000)
  await app.control({ forget: true })
  await app.later(seconds)
  await app.answer()
  await app.confirm('当前班次已关闭', '自动切换')
  // The record was emptied, so there may be no priced request yet. `Number(undefined)` is NaN,
  // which is never greater, and the poll goes on.
  await expect
    .poll(async () => Number((await app.lastPriced())?.promise_time_limit))
    .toBeGreaterThan(limit)
  expect(await app.asked('/order/complex')).toEqual([])

  // The new round has taken the place of the chosen one.
  await app.total().toMatch(/¥\d/)
  await app.submit()
  await app.confirm('订单已失效')
  await app.noDialog()
  await app.shown('.time-row').toContain('今天11:30-12:30')
})
