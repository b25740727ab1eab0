/*
 * Tests how an order or a bill gets paid and what the customer is told when something goes wrong
 * on the way. Most tests take a customer from the cart to the checkout, then leave, reload, or
 * delay and spoil single replies, and compare the screen with the operator's orders. Others open
 * the payment page directly with a bill that another app has handed over. Two rules run through
 * them: a payment counts only once the operator knows of it, and no mishap may produce a second
 * order.
 */
import type { Route } from 'playwright-core'
import { describe, expect, it } from 'vitest'
import { give, offers } from '../demo/coupons/records'
import { openApp, openStarted, type App } from './app'
import { customer, type Customer } from './ordering'

let app: App

/**
 * Builds the address of the payment page. The bill travels as encoded JSON in a single parameter.
 */
const handOver = (payInfo: object) =>
  '/#/pagesPay/app-wxpay?payInfo=' + encodeURIComponent(JSON.stringify(payInfo))

describe('by Alipay', () => {
  let me: Customer

  // Leaves a new customer at the checkout with three bowls in the cart and Alipay chosen. The
  // operator hears of a payment only after some delay, so a test has to move its clock on by 30 to
  // have the payment confirmed.
  async function atCheckout() {
    app = me = await customer({
      'shops.1001.extra.open_agency_pay_return_coupon': 1,
      'paymentPace.hearing': 30,
    })
    await me.fillCart([['重庆小面', 3]])
    await me.toCheckout()
    await me.tap('支付宝支付')
  }

  const closeCode = () => me.top('[role=dialog]').getByLabel('关闭').click()

  it('leads from the code to the receipt, and on to the paid order', async () => {
    await atCheckout()
    const total = await me.amount('.pay-bar')
    await me.submit()
    await me.confirmPayment()
    await me.messenger.getByText('支付成功').waitFor()
    await me.page.goBack()
    // Holding the lottery's settings shows that the receipt does not wait for them.
    const release = await me.hold('/turntable/config')
    await me.tap('已完成支付')
    await me.control({ clock: 30 })

    await me.page.waitForURL(/pay-success/)
    expect(await me.amount('.pay-success header')).toBe(total)
    release()
    await me.sees('参与抽奖')
    // `[^]*` also runs across line breaks, so shop, time and way of payment must merely appear in
    // this order.
    expect(await me.top('dl').innerText()).toMatch(/老城牛肉面馆[^]*支付时间[^]*支付宝支付/)
    await me.sees('查看优惠券')
    await me.tap('查看订单')
    await expect.poll(me.status).toBe('待骑手接单')
    await me.page.goBack()
    // Going back from the order leads to the shop with an empty cart, not to the checkout or to a
    // code that is already paid.
    await me.sees('未选购商品')
    expect(me.orders()).toHaveLength(1)
  })

  it('takes nobody’s word for a payment, and lets it be made from the order', async () => {
    await atCheckout()
    await me.submit()
    await me.messenger.getByText('确认付款').waitFor()
    await me.page.goBack()
    // Nothing has been paid here. The customer's word only makes the phone ask, and the operator
    // does not confirm it.
    await me.tap('已完成支付')
    await me.sees('支付确认中')
    await closeCode()
    await me.tap('我还没付款')
    await expect.poll(me.status).toBe('待支付')

    await me.tap('立即支付')
    await me.confirmPayment()
    await me.messenger.getByText('支付成功').waitFor()
    await me.page.goBack()
    await me.control({ clock: 30 })
    // The code closes once the order beneath it is known to be paid.
    await expect.poll(me.status).toBe('待骑手接单')
    await me.top('[role=dialog]').waitFor({ state: 'detached' })
  })

  it('is waited for by whoever has chosen it before a reload', async () => {
    await atCheckout()
    const release = await me.hold('/apay/isSupport')
    await me.page.reload()
    await me.priced()
    await me.payButton().click()
    // Whether Alipay can be used is still unknown after the reload. The press on the button is
    // kept until the answer comes, and then goes on with the earlier choice.
    await me.sees('计算中...')
    release()
    await me.confirm('确定要提交订单吗？')
    await me.messenger.getByText('确认付款').waitFor()
    // '1' stands for Alipay. A payment by WeChat is sent as '0', as the next test shows.
    expect((await me.asked('/order/complex')).map(({ pay_type }) => pay_type)).toEqual(['1'])
  })

  it('is asked for again by whoever orders after that has failed', async () => {
    await atCheckout()
    // Four failures last through the reload and the first press of the button. The second press
    // then gets a real answer.
    const fail = () => me.control({ force: { path: '/apay/isSupport', http: 500, times: 4 } })
    await fail()
    await me.page.reload()
    await me.confirm('服务器开小差了', '取消')
    await me.priced()
    await me.payButton().click()
    await me.confirm('服务器开小差了', '取消')
    await me.payButton().click()
    await me.confirm('确定要提交订单吗？', '取消')
    await me.shown('.pay-type [aria-pressed=true]').toBe('支付宝支付')

    // Nobody is stuck with a choice of which nothing is known.
    await fail()
    await me.page.reload()
    await me.confirm('服务器开小差了', '取消')
    await me.priced()
    await me.tap('微信支付')
    await me.submit()
    await expect.poll(() => me.asked('/order/complex')).toMatchObject([{ pay_type: '0' }])
  })

  // Expects the message about an order that the customer has not seen arrive, and follows it to
  // the order. The reload at the end makes sure that the message comes once and not on every
  // start.
  async function isToldOfOrder(state = '待支付') {
    await me.confirm('订单已提交', '查看订单')
    await expect.poll(me.status).toBe(state)
    expect(me.orders()).toHaveLength(1)
    await me.page.reload()
    await expect.poll(me.status).toBe(state)
    await me.shown('dialog[open]').toBe('')
  }

  it('tells of the order when the customer goes back while its link is on its way, and asks for another', async () => {
    await atCheckout()
    // Only the first request for a link is caught, and it is never let go. The one made later from
    // the order itself gets through.
    await me.hold('/wxpay/create')
    await me.submit()
    await me.sees('正在发起支付')
    await me.page.goBack()
    await me.sees('未选购商品')
    await me.confirm('订单已提交', '查看订单')
    await expect.poll(me.status).toBe('待支付')
    await me.tap('立即支付')
    await me.messenger.getByText('确认付款').waitFor()
    expect(me.orders()).toHaveLength(1)
  })

  it('tells of the order after a reload of its payment page', async () => {
    await atCheckout()
    await me.submit()
    await me.messenger.getByText('确认付款').waitFor()
    await me.page.reload()
    await isToldOfOrder('支付确认中')
  })

  it('keeps the form shut without its mask, and tells of an order that arrives after leaving', async () => {
    app = me = await customer()
    await me.fillCart()
    // Collects the requests for opening hours without answering them, so the test decides when
    // each of them fails.
    const times: Route[] = []
    await me.page.route('**/customer2/shopBusinessTimeList', route => void times.push(route))
    await me.toCheckout()
    await me.tap('支付宝支付')
    const release = await me.hold('/order/complex')
    await me.submit()
    await me.sees('创建中...')
    // The phone tries a second time before it shows the error, so both attempts have to be failed
    // in turn.
    for (const attempt of [0, 1]) {
      await expect.poll(() => times.length).toBeGreaterThan(attempt)
      await times[attempt].fulfill({ status: 500 })
    }
    await me.confirm('服务器开小差了', '取消')
    await me.page.locator('dialog[open], .notice.mask').first().waitFor({ state: 'detached' })

    // `force` skips the check whether the tab can be clicked at all. The click has to arrive at a
    // form that is shut, and then change nothing.
    await me.page.getByRole('tab', { name: '到店自取' }).click({ force: true })
    expect(await me.top('.fetch-card').count()).toBe(0)
    await me.press('返回')
    await me.page.waitForURL(/shop\/shop/)
    release()
    await isToldOfOrder()
    // The order did get through, so its goods must not stay in the cart, where they could be
    // ordered twice.
    expect(await me.carts()).toEqual([])
  })

  it('leads to the order whose link has failed', async () => {
    await atCheckout()
    // The order itself is accepted and only its link is refused. The customer is therefore led to
    // that order instead of back to the checkout.
    await me.control({ force: { path: '/wxpay/create', reply: { status: 0, msg: '通道维护中' } } })
    await me.submit()
    await me.confirm('通道维护中')
    await expect.poll(me.status).toBe('待支付')
    expect(me.orders()).toHaveLength(1)
  })
})

it('asks for no payment where a coupon pays for all, and knows that without reading the order', async () => {
  const me = (app = await customer({ 'shops.1001.delivery_fee': 0 }))
  // The coupon is worth more than the goods, and with no delivery fee the total falls to 0. It has
  // to be given before the checkout opens, which offers what the customer then owns.
  give(me.operator, 20001, { ...offers(me.operator).new[0], money: '30.00' })
  await me.fillCart()
  await me.toCheckout()
  await expect.poll(() => me.amount('.pay-bar')).toBe(0)
  // With every reading of the order failing at first, the success on the screen can come only from
  // the reply that created it.
  await me.control({ force: { path: '/customer2/getOrderDetail', http: 500, times: 2 } })
  await me.submit()
  await me.page.waitForURL(/pay-success/)
  await me.confirm('服务器开小差了', '取消')
  await me.shown('.pay-success header').toBe('支付成功')
  expect(await me.page.locator('iframe').count()).toBe(0)
  await me.tap('返回首页')
  await me.page.waitForURL(/pages\/index/)
})

it('does not take an order without a readable total for a free one', async () => {
  const me = (app = await customer())
  await me.fillCart()
  await me.toCheckout()
  // The request still reaches the operator, so the order exists. Only the total in its reply is
  // blanked, which must count as unknown and not as 0.
  await me.page.route('**/order/complex', async route => {
    const reply = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, data: { ...reply.data, total_price: '' } } })
  })
  await me.submit()
  // Waits for either screen, so that a wrong turn fails at the next line with a clear message and
  // not by running out of time.
  await me.page.waitForURL(/viewOrder|pay-success/)
  expect(me.page.url()).toContain('viewOrder')
  await expect.poll(me.status).toBe('支付确认中')
})

it('pays what an app has handed over, in the zone of that app', async () => {
  // The total of a bill is in yuan: '12.5' is shown as 12.50.
  const bill = { kind: 'info-service', zone_id: 103, orderInfo: { id: 7, total: '12.5' } }
  app = await openApp(handOver(bill), { signedIn: true })
  await app.sees('12.50')
  await app.settled()

  await app.tap('取消订单')
  await app.sees('确定取消支付吗？')
  await app.tap('取消')
  await app.tap('立即支付')
  const messenger = app.page.frameLocator('iframe[title=微信]')
  await messenger.getByText('¥12.50').waitFor()
  const opened = await app.page.locator('iframe[title=微信]').getAttribute('src')
  // The gap in the pattern leaves room for the signs between name and value, which are encoded
  // when the address is nested in another one.
  expect(opened).toMatch(/zone_id.{0,12}103/)
  await messenger.locator('[type=submit]').press('Enter')
  await app.confirm('支付完成了吗', '已完成支付')
  await app.sees('云澜老城')
})

it('tells of an order’s payment as soon as the operator has heard of it', async () => {
  const me = (app = await customer({ 'paymentPace.hearing': 3 }))
  await me.fillCart()
  await me.toCheckout()
  await me.submit()
  await me.answerMessenger('取消')
  await me.tap('我还没付款')
  const [{ id, pay_id }] = me.orders()
  // `slice(2)` cuts off the leading '/#', since `go` takes the address of a screen alone.
  await me.go(handOver({ kind: 'order', orderInfo: { id, pay_id, total: 25 } }).slice(2))
  await me.sees('待支付金额')
  await me.top('.pay-panel .main-button').click()
  await me.confirmPayment()
  await me.sees('支付成功')
  // The payment was noticed without the customer's help, so the question whether it was completed
  // must not come up any more.
  await me.noDialog()

  await me.page.goBack()
  await expect.poll(me.status).toBe('待骑手接单')
})

it('does not take the payment of another order for this one’s', async () => {
  const bill = { kind: 'order', orderInfo: { id: 870005, pay_id: 1, total: 25 } }
  app = await openApp(handOver(bill), { signedIn: true, ownClock: true })
  await app.sees('待支付金额')
  // The time is taken from the page, which runs on a clock of its own here. The time of the test
  // itself might make the stored payment look too old or not yet made.
  const at = await app.page.evaluate(() => Date.now())
  // The awaited payment belongs to order 870001, while the bill on the screen is for 870005.
  await app.store({ awaitedPayments: [{ kind: 'order', of: '870001', before: '0', at }] })
  await app.page.clock.runFor(3000)
  await app.settled()
  expect(await app.page.getByText('支付成功').count()).toBe(0)
})

it('has nothing to pay where nothing readable was handed over', async () => {
  // The parameter decodes to '{kind', which is no valid JSON.
  app = await openApp('/#/pagesPay/app-wxpay?payInfo=%7Bkind')
  await app.sees('没有待支付的内容')
})

it('shows each web page once, also after a reload, and runs no script as a part of the app', async () => {
  app = await openStarted()
  async function open(openUrl: string, title: string) {
    // The address of the web page is handed over in the store and only the title in the link, so
    // it has to be stored before the screen opens.
    await app.store({ openUrl })
    await app.go('/pagesCommon/web?title=' + encodeURIComponent(title))
  }
  const frame = app.page.locator('.top iframe[title=网页]')

  await open(app.url + '/messenger/live?title=湖边', '直播')
  await expect.poll(() => frame.getAttribute('src')).toContain('湖边')
  expect(await app.page.locator('.top header h1').innerText()).toBe('直播')
  await app.page.reload()
  await expect.poll(() => frame.getAttribute('src')).toContain('湖边')
  await app.page.goBack()
  // A reload may show the page again, but coming forward to it after leaving may not.
  await app.page.goForward()
  await app.sees('页面已失效')

  // The screen opens with its title, but an address that would run as a script gets no frame.
  await open('javascript://%0aparent.document.title="bad"', '别的')
  await expect.poll(() => app.page.locator('.top header h1').innerText()).toBe('别的')
  expect(await frame.count()).toBe(0)
})
