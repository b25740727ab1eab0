/*
 * Checks which delivery time the checkout shows, prices and orders for: the one chosen last, on
 * the home or in its own list, while it is still offered, and otherwise another one after a
 * message. Some tests open the checkout directly on a stored cart, at 9:30 of the next day, and
 * keep it in `app`. Others walk from the home through the shop as `me`, so that a choice has to
 * survive the screens between. Time passes by `later` or a shifted `clock`, and lists of times are
 * replaced by forced, held or rewritten replies.
 */
import { describe, expect, it } from 'vitest'
import { customer } from '../ordering'
import { noodles, openCheckout, refusal, tomorrowMorning, type Checkout } from './steps'

/**
 * Set only by the tests that call `openCheckout`. `offeredDays` and `reloadWithLaterDay` read it
 * when they run, so they may be called only after that.
 */
let app: Checkout

describe('times', () => {
  it('orders for a round, beginning with the one chosen at home', async () => {
    // 15:00 in seconds, the deadline of the round from 16:30 to 17:30. A round is known by two
    // times: `promise_time_limit` is its deadline and `promise_time` its start.
    const limitTimestamp = new Date(tomorrowMorning()).setHours(15, 0) / 1000
    const stored = { limitTimestamp }
    app = await openCheckout({ operator: 'rounds', shop: 1103, goods: [['芒果千层', 1]], stored })
    await app.pricedWith({ promise_time_limit: String(limitTimestamp) })
    await app.shown('.time-row').toContain('今天16:30-17:30')
    await app.row('预计送达时间')
    await app.tap('今天 19:00-20:00')
    // 15:00 plus 4 hours is 19:00, the start of the round just tapped.
    await app.pricedWith({ promise_time: String(limitTimestamp + 4 * 3600) })
    await app.shown('.return-coupons').toContain('支付成功后返券8元回头客券*1')
    // 15:00 plus 2.5 hours is 17:30. The deadline lies 1.5 hours before the start, as it does for
    // the round at 16:30.
    expect((await app.placed()).promise_time_limit).toBe(String(limitTimestamp + 2.5 * 3600))
  })

  it('orders for the round that was chosen last, at the checkout or on the home', async () => {
    const me = await customer({}, { operator: 'rounds' })
    // The home can list the shop more than once, hence `first()`. Waiting for the address of the
    // shop keeps the next step from acting on the home.
    const open = async () => {
      await me.top('article').filter({ hasText: '老城牛肉面馆' }).first().click()
      await me.page.waitForURL(/shop_id=1001/)
    }
    await me.go('/pages/index/index')
    await me.downTo('附近好店')
    await open()
    await me.add(['重庆小面', 2])
    await me.toCheckout()
    await me.top('.time-row').click()
    await me.tap('明天 16:30-17:30')
    await me.shown('.screen.top .time-row').toContain('明天16:30')
    await me.priced()
    // Two steps back lead from the checkout over the shop to the home. The way in is then taken
    // again, and the checkout must still show the round chosen in its own list.
    await me.page.goBack()
    await me.page.goBack()
    await open()
    await me.toCheckout()
    await me.shown('.screen.top .time-row').toContain('明天16:30')

    await me.page.goBack()
    await me.page.goBack()
    // At 15:10 the rounds still open are today 19:00, tomorrow 11:30 and tomorrow 16:30, so index
    // 1 is tomorrow 11:30. Being the later choice, it replaces the 16:30 taken at the checkout.
    await me.top('.shifts button').nth(1).click()
    await open()
    await me.toCheckout()
    await me.shown('.screen.top .time-row').toContain('明天11:30')

    // It counts for whatever the home leads to, and outlasts a reload there.
    await me.page.goBack()
    await me.page.goBack()
    await me.top('.shifts button').nth(0).click()
    // Enters the same shop from another section of the home, since the chosen round must not
    // depend on the list that was tapped.
    const popular = me.top('section').filter({ hasText: '老城人气店' })
    await popular.getByText('老城牛肉面馆').click()
    await me.toCheckout()
    await me.shown('.screen.top .time-row').toContain('今天')
    await me.page.goBack()
    await me.page.goBack()
    await me.top('.shifts button').nth(2).click()
    await me.page.reload()
    await me.downTo('附近好店')
    // The home names a round by its end: 17:30 here is the round that the checkout shows as
    // 16:30-17:30.
    await me.shown('.shifts [aria-pressed=true]').toContain('明天17:30')
  })

  it('keeps a round for each way that has it, and tells once of a way that lacks it', async () => {
    const me = await customer({}, { operator: 'rounds' })
    const shownTime = () => me.shown('.screen.top .time-row')
    const priced = async () => (await me.asked('/order/calculate_price')).at(-1)!
    await me.fillCart()
    await me.toCheckout()
    await me.top('.time-row').click()
    await me.tap('明天 19:00-20:00')
    await shownTime().toContain('明天19:00')
    await me.priced()
    // The start of the round as priced for delivery. Fetching must be priced with the very same
    // value, which shows that the choice went along to a way that offers it too.
    const { promise_time } = await priced()
    await me.page.getByRole('tab', { name: '到店自取' }).click()
    await expect.poll(priced).toMatchObject({ kind: '1', promise_time })
    await shownTime().toContain('明天19:00')

    // Passes the real reply on, but cuts the list to its first entry when the request is for
    // eating in. Tomorrow 19:00 is then lacking for that way alone, while the others still offer
    // it.
    await me.page.route('**/customer2/reserveTimeList', async route => {
      const response = await route.fetch()
      const { data, ...reply } = await response.json()
      const isHere = route.request().postData()!.includes('DINE')
      await route.fulfill({ response, json: { ...reply, data: isHere ? data.slice(0, 1) : data } })
    })
    await me.press('在店堂食')
    await me.confirm('您选择的时间不可选')
    await shownTime().toContain('今天')
    // The replacement was stored along with the message, so a reload finds a time that is offered
    // and has nothing to tell.
    await me.page.reload()
    await me.priced()
    await me.noDialog()
    await shownTime().toContain('今天')
    // Taking away still has its own round: falling back to today for eating in must not overwrite
    // it.
    await me.press('打包带走')
    await shownTime().toContain('明天19:00')
  })

  it('tells once of a round that has closed, though it stood there by itself', async () => {
    const me = await customer({}, { operator: 'rounds' })
    const shownTime = () => me.shown('.screen.top .time-row')
    await me.fillCart()
    await me.toCheckout()
    await shownTime().toContain('今天19:00')
    // 9000 seconds are 2.5 hours: from 15:10 to 17:40, past the 17:30 deadline of the round at
    // 19:00. The next one is tomorrow 11:30.
    await me.later(9000)
    await me.page.reload()
    await me.confirm('您选择的时间已过，请重新选择')
    await me.page.reload()
    await me.priced()
    await me.noDialog()
    await shownTime().toContain('明天11:30')
  })

  // The first label is tapped on one day, the second is expected on the next, when the same moment
  // is called today. A time kept as its label instead of its moment would fail here.
  it.each([
    ['rounds', '明天 19:00-20:00', '今天 19:00-20:00'],
    ['city', '12:00', '今天12:00'],
  ])('has the times of today on another day: %s', async (operator, chosen, told) => {
    const me = await customer({}, { operator })
    const list = () => me.top('[role=dialog]')
    const open = () => me.top('.time-row').click()
    await me.fillCart()
    await me.toCheckout()
    await open()
    // This operator lists days apart from times, so the day comes first. The rounds carry the day
    // in their own label.
    if (operator === 'city') await list().getByText('明天').click()
    await list().getByText(chosen).click()
    await me.priced()
    await open()
    // The line isn't there at once.
    const path = '/customer2/reserveTimeList'
    // Makes the first attempt to load the new times and its repeat fail, so the app comes back to
    // a new day without a list.
    await me.control({ force: { path, http: 500, times: 2 } })
    // 18 hours after 15:10 it is 9:10 of the next day, still before the chosen time.
    await me.lookAway(() => me.later(18 * 3600))
    await list().waitFor({ state: 'detached' })
    await me.settled()
    // With rounds the tap on pay fetches the times again and asks for another submission. In the
    // other case coming back a second time is enough.
    if (operator === 'rounds') {
      await me.payButton().click()
      await me.sees('时间有变动，请确认后重新提交')
    } else await me.lookAway()
    await me.shown('.screen.top .time-row').toContain(told.replace(' ', ''))
    await me.noDialog()
    await open()
    // The last five characters are the end of a round, 20:00, or the whole of 12:00. Both are
    // found in the list without naming the day, which has changed.
    await list().locator('[aria-pressed=true]').getByText(chosen.slice(-5)).waitFor()
    // Going back closes the list and leaves the checkout open, where the pay button is tapped
    // next.
    await me.page.goBack()
    await me.payButton().click()
    await me.confirm(`确定要提交订单吗？\n预约时间：${told}`)
    await expect.poll(() => me.orders().length).toBe(1)
  })

  it('sends an order for as soon as possible over midnight, with one tap and one question', async () => {
    // 8.8 hours after 15:10 it is 23:58, and the 180 seconds below lead to 00:01. The day changes
    // while the checkout is open, yet `submit` taps and confirms just once.
    const me = await customer({}, { clock: 8.8 * 3600 })
    await me.fillCart()
    await me.toCheckout()
    await me.later(180)
    await me.submit()
    await expect.poll(() => me.orders().length).toBe(1)
  })

  it('tells once that the round has closed which the home still offered', async () => {
    const me = await customer({}, { operator: 'rounds' })
    await me.go('/pages/index/index')
    await me.downTo('附近好店')
    await me.top('article').filter({ hasText: '老城牛肉面馆' }).first().click()
    await me.page.waitForURL(/shop_id=1001/)
    await me.add(['重庆小面', 2])
    // 8700 seconds lead from 15:10 to 17:35, five minutes past the deadline of the round at 19:00.
    // The shop is already open by then, so the checkout is the first to notice.
    await me.later(8700)
    await me.top('.cart-bar .go').click()
    await me.confirm('您选择的时间已过，请重新选择')
    await me.shown('.screen.top .time-row').toContain('明天11:30')
    await me.noDialog()
    await me.page.goBack()
    // Coming in again must be silent, as the closed round has been replaced by tomorrow 11:30.
    await me.toCheckout()
    await me.noDialog()
  })

  it('orders for the one that was chosen on the home of two rounds with the same deadline', async () => {
    // Both rounds share this deadline, so it can't tell them apart. The home knows them by their
    // end, 18:00 and 19:00, which has to be matched with the end of each `time_range`: 19:00
    // belongs to 18:00-19:00.
    const limit = Date.parse(tomorrowMorning()) / 1000
    const home = ['18:00', '19:00'].map(order => ({ cur_day: 1, order, limit_timestamp: limit }))
    const me = await customer({
      'settings.reserve_order_open': 1,
      'settings.zone_promise_is_show_near_shop': 1,
      'settings.reserve_order_time_list': home,
    })
    const data = ['17:00-18:00', '18:00-19:00'].map((time_range, hour) => ({
      value: limit + hour * 3600,
      limit,
      time_range,
    }))
    const reply = { status: 1, msg: '', data }
    // Forced nine times so that repeated loads on the way to the checkout get the same two rounds.
    await me.control({ force: { path: '/customer2/reserveTimeList', reply, times: 9 } })
    await me.go('/pages/index/index')
    await me.downTo('附近好店')
    await me.top('.shifts button').nth(1).click()
    await me.shown('.shifts [aria-pressed=true]').toContain('19:00')
    await me.fillCart()
    await me.toCheckout()
    await me.shown('.screen.top .time-row').toContain('18:00-19:00')
  })

  // At 10:10 and at 20:10 for the operator, where the phone shows 15:10.
  it.each([
    ['ahead', -5],
    ['behind', 5],
  ])('orders for a round from the home on a phone whose clock is %s', async (_, hours) => {
    // The shift applies to the operator, not to the phone. Deadlines must be judged by the
    // operator's time, or a closed round would be sent or an open one dropped.
    const me = await customer({}, { operator: 'rounds', clock: hours * 3600 })
    await me.go('/pages/index/index')
    await me.downTo('附近好店')
    await me.top('article h3').first().click()
    await expect.poll(me.route).toContain('/pages/shop/shop')
    await me.fillCart()
    await me.toCheckout()
    await me.submit()
    await expect.poll(() => me.orders().length).toBe(1)
  })

  it('leads from a resting shop to a time at which it delivers', async () => {
    // The checkout opens at 9:30, so a start at 11:00 leaves the shop resting but open to orders
    // for later.
    const set = { 'shops.1004.open_hours.0.start_at': '11:00' }
    app = await openCheckout({ shop: 1004, goods: [['韭菜鸡蛋水饺', 2]], set })
    await app.shown('dialog[open]').toContain('请选择预约送达时间')
    await app.shown('.shop-heading').toContain('休息中,可预约')
    await app.shown('.settlement').toContain('最快可预约送达时间为11:30')
    await app.tap('选择时间')
    await app.chooseSlot(1)
    await app.total().toMatch(/¥\d/)
    await app.shown('.time-row').toContain('今天11:20')
    expect(Number((await app.placed()).promise_time)).toBeGreaterThan(app.operator.now())
  })

  const SLOTS = '/customer2/shopBusinessTimeList'
  // A successful answer with an empty list, which differs from a failed request: the app has to
  // work out from the opening hours whether today can be offered at all.
  const noneToday = { path: SLOTS, reply: { status: 1, data: [] } }
  const withoutTimesToday = (start_at: string, end_at: string) => ({
    ...noodles,
    set: {
      'settings.open_today_promise_contact_order': 0,
      'shops.1001.open_hours': [{ start_at, end_at }],
    },
    force: noneToday,
  })
  // Reads the column of days as one text, so `明天后天` stands for two entries, tomorrow and the day
  // after.
  const offeredDays = () => app.shown('.screen.top [role=dialog] .left')

  /** Chooses the day after tomorrow, and reloads on a line where today's times come last. */
  async function reloadWithLaterDay() {
    await app.tap('后天')
    await app.chooseSlot(0)
    await app.shown('.time-row').toContain('后天')
    // The times of today stay unanswered over the reload, and get the empty list when `answer` is
    // called. Until then the row must show the kept day, and the late reply must not move the
    // choice to another one.
    const answer = await app.hold(SLOTS, noneToday.reply)
    await app.page.reload()
    await app.shown('.time-row').toContain('后天')
    answer()
    await app.settled()
    await app.row('预计送达时间')
    await app.shown('.screen.top [role=dialog] .left .on').toBe('后天')
  }

  it('begins with tomorrow where the shop has closed for today', async () => {
    // The hours ended at 9:00 and it is 9:30, so today drops out and the first slot is tomorrow's
    // opening at 6:00.
    app = await openCheckout(withoutTimesToday('06:00', '09:00'))
    await app.tap('选择时间')
    await offeredDays().toBe('明天后天')
    await app.chooseSlot(0)
    await app.total().toBe('¥27.00')
    await app.shown('.time-row').toContain('明天06:00')
    await app.row('预计送达时间')
    await reloadWithLaterDay()
    await offeredDays().toBe('明天后天')
  })

  it('begins with today where the shop is open until midnight or later', async () => {
    // An end of 00:00 means midnight at the close of the day. Compared as a plain number it would
    // lie before 9:30, and today would vanish.
    app = await openCheckout(withoutTimesToday('06:00', '00:00'))
    await app.total().toBe('¥27.00')
    await app.row('预计送达时间')
    await offeredDays().toBe('今天明天后天')
    await reloadWithLaterDay()
    await app.tap('今天')
    await app.shown('.screen.top [role=dialog] .right').toBe('尽快送达')
  })

  it("asks for the shop at the chosen time where the operator's hours bind it, and keeps that time", async () => {
    const hours = [{ start_at: '06:00', end_at: '23:00' }]
    app = await openCheckout({ ...noodles, set: { 'shops.1001.platform_open_hours': hours } })
    await app.total().toBe('¥27.00')
    await app.row('预计送达时间')
    await app.chooseSlot(2)
    await app.pricedWith({ promise_time: expect.stringMatching(/^\d{10}$/) })
    const { promise_time } = (await app.lastPriced())!
    // The shop has to be asked for the same moment as the price, since the operator's hours may
    // allow it now but not then.
    expect((await app.asked('/home/getShopInfo')).at(-1)).toMatchObject({ promise_time })
  })

  it('offers the times of now after a refresh, and drops one that is over', async () => {
    app = await openCheckout(noodles)
    await app.total().toBe('¥27.00')
    await app.row('预计送达时间')
    await app.chooseSlot(1)
    await app.shown('.time-row').toMatch(/今天10:\d0/)
    await app.settled()
    // Three hours on it is 12:30, so the chosen slot shortly after 10:00 is over.
    await app.control({ clock: 3 * 3600 })
    // Makes the price 601 seconds older, which leads the submission to the message that the order
    // has expired and to a refresh, not to an order.
    await app.store({ calcPriceTime: (await app.stored('calcPriceTime')) - 601 })
    await app.submit()
    await app.confirm('订单已失效')
    await app.confirm('您选择的时间已过，请重新选择')
    await app.total().toBe('¥27.00')
    await app.row('预计送达时间')
    await app.shown('.screen.top [role=dialog] .right').toMatch(/^立即送出1[23]:/)
  })

  it('offers no times at a shop that takes no orders for later', async () => {
    app = await openCheckout({ ...noodles, set: { 'shops.1001.is_contract': 0 } })
    await app.total().toBe('¥27.00')
    await app.row('预计送达时间')
    await app.shown('dialog[open]').toContain('「老城牛肉面馆（鼓楼店）」商铺不支持「预约下单」')
  })

  it('offers its own times where the server has none, and keeps the chosen one', async () => {
    app = await openCheckout({ shop: 1305, goods: [['腊味煲仔饭', 1]] })
    await app.shown('dialog[open]').toContain('配送时间加载失败')
    await app.tap('确定')
    await app.total().toMatch(/¥\d/)
    await app.row('预计送达时间')
    // A refusal with a status other than 0 is given once, so the price asked for after the dialog
    // goes through.
    await app.control({ force: refusal(-204, '请刷新') })
    await app.chooseSlot(1)
    await app.shown('dialog[open]').toContain('请刷新')
    const { promise_time } = (await app.lastPriced())!
    expect(Number(promise_time)).toBeGreaterThan(app.operator.now())
    // Without emptying the record, the refused request would satisfy the last check, as it carried
    // the same time.
    await app.control({ forget: true })
    await app.tap('确定')
    await app.pricedWith({ promise_time })
  })
})
