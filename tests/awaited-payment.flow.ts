/*
 * Follows payments from the moment the messenger closes until the operator has heard of them, and
 * checks what the screens say, ask and refuse to repeat in between. The openers bring a meal,
 * errand, post or group order to the point of payment and leave its driver in the shared `app`;
 * `pay` then answers the messenger. How late the news comes is set by `paymentPace.hearing`, and
 * tests bring it about by moving the operator's `clock`. That is apart from the page's own clock,
 * which `runFor` moves, so a test often has to move both.
 */
import { expect, it } from 'vitest'
import { openGroups } from '../demo/groups/neighbours'
import { handOver } from '../demo/savings-card/records'
import { shops } from '../demo/shops/catalogue'
import { openScreen, openStarted, type App, type Visit } from './app'
import { customer } from './ordering'
import { detailOf, publish } from './posts'

let app: App

/**
 * Waits until the frame is gone as well, so that the next tap lands on the screen and not on the
 * messenger above it.
 */
async function pay() {
  await app.answerMessenger()
  await app.page.locator('iframe').waitFor({ state: 'detached' })
}

/**
 * Goes through the checkout and turns the payment down, so the order exists but is unpaid and the
 * app already has a question about it.
 */
async function meal() {
  const me = (app = await customer())
  await me.fillCart()
  await me.toCheckout()
  await me.submit()
  await app.answerMessenger('取消')
}
async function errand() {
  app = await openScreen('/pages/rider/order/view?id=890002', { signedIn: true })
}
/**
 * Publishes straight into the operator's records, with no payment tried yet. The operator must
 * have started before that, hence `openStarted` and then `go`.
 */
async function post() {
  app = await openStarted({ signedIn: true })
  await app.go(detailOf(publish(app.operator, 12, 20_001, { status: 0, fee: 200 })))
}

it.each([
  ['a meal', meal, '.status-box', '立即支付', '取消订单', '待支付', '待骑手接单'],
  ['an errand', errand, '.errand-document', '现在支付', '取消订单', '订单未支付', '待骑手接单'],
  ['a post', post, '.publisher-bar', '去支付', '取消', '待支付', '待审核'],
])('%s is being confirmed until the operator has heard', async (...given) => {
  const [, open, part, again, cancel, unpaid, paid] = given
  await open()
  const reads = (text: string) => expect.poll(() => app.top(part).innerText()).toContain(text)
  const tap = (text: string) => app.top(part).getByText(text, { exact: true }).click()
  // The meal has already been through a cancelled payment in its opener. The others catch up here,
  // so all three go on from the same state.
  if (open !== meal) {
    await tap(again)
    await app.answerMessenger('取消')
  }
  await reads('支付确认中')
  // Even a payment that was turned down counts as being confirmed until the customer denies it.
  // After that the cancel dialog must no longer mention a payment that may have been made.
  await app.tap('我还没付款')
  await reads(unpaid)
  await tap(cancel)
  await expect.poll(app.dialog).toContain('取消')
  expect(await app.dialog()).not.toContain('已经付款')
  await app.answer('取消')

  // The pace has to be set before paying. With 3600 the news stays out through the reload and both
  // warnings, until the clock is moved by the same 3600 below.
  await app.control({ set: { 'paymentPace.hearing': 3600 } })
  await tap(again)
  await pay()
  await reads('支付确认中')
  // The reload shows that the awaited payment outlives the page's memory.
  await app.page.reload()
  await reads('支付确认中')
  await tap(cancel)
  await app.confirm('如果已经付款，请不要取消', '取消')
  await tap(again)
  await app.confirm('再次支付可能会重复', '取消')
  await app.control({ clock: 3600 })
  await app.sees(paid)
  await app.page.getByText('我还没付款').waitFor({ state: 'detached' })
})

/**
 * Joins the first open group for one known dish. The price has to be there before the order is
 * submitted, and the payment is turned down as in `meal`.
 */
async function group() {
  const me = (app = await customer())
  const lunch = shops(me.operator)
    .flatMap(({ goods }) => goods)
    .find(({ title }) => title === '写字楼拼单便当')!
  const { id } = openGroups(me.operator, lunch)[0]
  await me.go(`/pages/shop/goods?good_id=${lunch.id}&groupon_open_id=${id}`)
  await me.tap('参与拼团')
  await me.priced()
  await me.submit()
  await me.answerMessenger('取消')
}

it.each([
  ['a meal', meal, '.status-box', '立即支付', '自动取消', '待骑手接单'],
  ['a place in a group', group, '.status-box', '立即支付', '自动取消', '待骑手接单'],
  ['an errand', errand, '.errand-document', '现在支付', '未付款取消', '待骑手接单'],
])('%s that was paid in the last seconds isn’t called off', async (...given) => {
  const [, open, part, again, cancelled, paid] = given
  await open()
  const reads = (text: string) => expect.poll(() => app.top(part).innerText()).toContain(text)
  // An errand is opened without any payment tried, so it has no question to dismiss. The other two
  // openers end with a cancelled one.
  if (open !== errand) await app.tap('我还没付款')
  await app.control({ set: { 'paymentPace.hearing': 1000 } })
  await app.top(part).getByText(again, { exact: true }).click()
  await pay()
  // Errands of the past don't run out of time by themselves.
  await app.control({ clock: 950, set: { 'pastErrands.890002.outcome': 99 } })
  await app.page.reload()
  await reads('支付确认中')
  // Requests have to come to rest before the absence of a text means anything; checked earlier, it
  // would pass merely because nothing had arrived.
  await app.settled()
  expect(await app.top(part).innerText()).not.toContain(cancelled)
  await app.tap('删除订单')
  await app.confirm('如果已经付款，请不要删除', '取消')
  await app.control({ clock: 60 })
  await reads(paid)
})

/**
 * Shared by the tests that move the page's time themselves. Its late news keeps a payment open
 * until a test moves the operator's clock.
 */
const visit: Visit = {
  ...{ signedIn: true, ownClock: true },
  control: { set: { 'paymentPace.hearing': 3600 } },
}

async function topUp() {
  await app.press('充20元')
  await app.tap('立即充值')
}
const buyCard = () => app.top('.card-button button').click()
async function tip() {
  await app.top('.status-box').getByText('打赏骑手').click()
  await app.tap('自定义')
  await app.field('打赏金额').fill('6.6')
  await app.top('[role=dialog]').getByRole('button', { name: '打赏骑手' }).click()
}

it.each([
  ['top-up', '/pagesRecharge/recharge/recharge', topUp, '我的储值卡：20.00'],
  ['savings card', '/pagesMember/open-member/open-member', buyCard, '已开通'],
  ['tip', '/pages/orders/viewOrder?id=870001', tip, '¥8.60'],
])('a second %s is not paid unasked, however late the first is heard of', async (...given) => {
  const [name, screen, begin, paid] = given
  app = await openScreen(screen, visit)
  await begin()
  if (name === 'savings card') await app.confirm('确定开通省钱卡吗？')
  await pay()
  // Sixteen turns of 2000 ms make 32 seconds of page time on the line and another 32 off it.
  // Neither the wait nor failing requests may make the app forget the payment, so the next attempt
  // still has to ask.
  for (const isOffline of [false, true]) {
    await app.page.context().setOffline(isOffline)
    for (let turn = 0; turn < 16; turn++) {
      await app.page.clock.runFor(2000)
      await app.settled()
    }
  }
  await app.page.context().setOffline(false)
  await begin()
  await app.confirm('再次支付可能会重复', '取消')

  await app.control({ clock: 3600 })
  await app.page.clock.runFor(20_000)
  // The second attempt was declined, so the outcome is that of one payment: a top-up of 20 shows
  // 20.00, not 40.00.
  await app.sees(paid)
})

const buyPack = (name: string) =>
  app.top('.card-packs li').filter({ hasText: name }).getByText('购买').click()
const add = (title: string, field: string) => async () => {
  await app.tap(title)
  await app.field(field).fill('2')
  await app.top('form').getByText('确定').click()
}
const running = '/pages/rider/order/view?id=890003'

/** What is bought twice, and what the screen shows once the first is known, and then the second. */
it.each([
  {
    what: 'packs of the card',
    screen: '/pagesMember/open-member/open-member',
    begin: [() => buyPack('工作日午餐包'), () => buyPack('跑腿加量包')],
    shown: ['.card-packs', /已购买.*购买.*购买/, /已购买.*已购买/],
  },
  {
    what: 'a tip and more budget',
    screen: running,
    begin: [add('增加小费', '小费'), add('增加预算费用', '预算')],
    shown: ['.errand-document', /预算费用¥0.00小费¥2.00/, /预算费用¥2.00小费¥2.00/],
  },
  {
    what: 'tips',
    screen: running,
    begin: [add('增加小费', '小费'), add('增加小费', '小费')],
    shown: ['.errand-document', /小费¥2.00/, /小费¥4.00/],
  },
  {
    what: 'top-ups',
    screen: '/pagesRecharge/recharge/recharge',
    begin: [topUp, topUp],
    shown: ['header', /：20.00/, /：40.00/],
  },
] as const)('of two payments, the first news ends only one: $what', async given => {
  const { what, screen, begin, shown } = given
  app = await openStarted({
    ...visit,
    control: { set: { 'paymentPace.hearing': 100, 'errandPace.taking': 3600 } },
  })
  handOver(app.operator, 20_001)
  await app.go(screen)
  for (const [turn, buy] of begin.entries()) {
    await buy()
    const isSame = what === 'tips' || what === 'top-ups'
    // Only a second payment of the same kind brings the warning. `turn` is 0 in the first round,
    // so nothing is expected then, and different packs or a tip and a budget pass without it.
    if (turn && isSame) await app.confirm('再次支付可能会重复', '仍要支付')
    if (what === 'packs of the card') await app.confirm('确定购买该加量包吗？')
    await pay()
    // News takes 100. After the second round's 50 the first payment is 100 old and heard of, while
    // the second is only 50 old. The later 60 bring the second to 110, so each check sees exactly
    // one more payment arrive.
    await app.control({ clock: 50 })
  }
  const [part, first, both] = shown
  const reads = async (text: RegExp) => {
    await app.page.clock.runFor(2500)
    await app.shown('.screen.top ' + part).toMatch(text)
    await app.settled()
  }
  await reads(first)
  // Tries the second purchase again while its own news is still out. The warning proves that the
  // first payment's news did not end the waiting for both.
  await begin[1]()
  await app.confirm('再次支付可能会重复', '取消')
  await app.control({ clock: 60 })
  await reads(both)
  await app.top('.question').waitFor({ state: 'detached' })
})

it.each([
  ['top-up', '/pagesRecharge/recharge/recharge', topUp, '/market_member_store_value/balance', 0],
  [
    'errand',
    '/pages/rider/order/view?id=890002',
    () => app.tap('现在支付'),
    '/customer2/getRunOrderDetail',
    1,
  ],
])('a paid %s is awaited until the screen shows it', async (name, screen, begin, path, news) => {
  app = await openScreen(screen, visit)
  await begin()
  await pay()
  await app.settled()
  // The operator tells of the payment, and then the line drops.
  let questions = 0
  // `news` is how many requests get through before the line drops. With 0 the balance is never
  // read; with 1 the first reading of the errand passes and the second is aborted.
  await app.page.route('**' + path, route =>
    questions++ < news ? route.continue() : route.abort(),
  )
  await app.control({ clock: 3600 })
  await app.page.clock.runFor(2000)
  // More than one request means that the app went on asking after a failure, and it has to do so
  // without a dialog.
  await expect.poll(() => questions).toBeGreaterThan(1)
  await app.noDialog()
  await begin()
  await app.confirm('再次支付可能会重复', '取消')

  await app.page.unroute('**' + path)
  await app.page.clock.runFor(2000)
  await app.sees(name === 'errand' ? '待骑手接单' : '我的储值卡：20.00')
  await app.page.getByText('我还没付款').waitFor({ state: 'detached' })
})

it('what is bought from the balance is no news of a top-up', async () => {
  app = await openStarted({ ...visit, control: { ...visit.control, mode: 'regulars' } })
  await app.go('/pagesRecharge/recharge/recharge')
  await app.sees('我的储值卡：20.00')
  await topUp()
  await pay()
  await app.go('/pages/rider/form?id=46')
  await app.sees('-9.00元')
  await app.press('提交订单')
  await app.confirm('确定要提交订单吗')
  await expect.poll(app.route).toContain('pay-success')
  // The balance falls from 20.00 to 11.00 by the errand's 9.00. A balance that merely differs from
  // the one before must not settle the top-up, so another attempt still gets the warning.
  await app.page.goBack()
  await app.sees('我的储值卡：11.00')
  await app.page.clock.runFor(5000)
  await app.settled()
  await topUp()
  await app.confirm('再次支付可能会重复')
})

it('a new balance on the screen is the outcome of its payment', async () => {
  app = await openScreen('/pagesRecharge/recharge/recharge', { signedIn: true })
  await topUp()
  await pay()
  await app.sees('我的储值卡：20.00')
  // Held only once 20.00 is on show, so the second top-up has to go by what the screen already
  // knows. It must reach the messenger without a question.
  await app.hold('/market_member_store_value/balance')
  await topUp()
  await app.messenger.getByText('¥20.00').waitFor()
})

it('a second top-up is not paid unasked, although the balance was slow at the first', async () => {
  app = await openStarted({ signedIn: true })
  await app.go('/pagesRecharge/recharge/recharge')
  await topUp()
  await pay()
  await app.sees('我的储值卡：20.00')
  await app.page.getByText('我还没付款').waitFor({ state: 'detached' })
  await app.page.goBack()
  // While it slides out, its packages could be tapped in place of the next screen's.
  await app.page.getByText('我的储值卡').waitFor({ state: 'detached' })
  await app.control({ set: { 'paymentPace.hearing': 3600 } })
  // The hold comes before the screen opens, and the release after the payment has begun. The 20.00
  // that then arrives belongs to the first top-up and must not pass for the outcome of the second.
  const release = await app.hold('/market_member_store_value/balance')
  await app.go('/pagesRecharge/recharge/recharge')
  await topUp()
  release()
  await pay()
  await topUp()
  await app.confirm('再次支付可能会重复')
})

it('a list of posts asks about a payment only where it shows the post', async () => {
  await post()
  await app.tap('去支付')
  await app.answerMessenger('取消')
  await app.go('/pagesSocialInfo/service-order-list/service-order-list?id=12')
  const question = app.top('.question')
  await question.waitFor()
  // The unpaid post is not under this tab, so its question has to leave with it and return under
  // the tab for all.
  await app.tap('展示中')
  await question.waitFor({ state: 'detached' })
  await app.tap('全部')
  await question.waitFor()
})

it('a post whose payment is known is called off with the usual question', async () => {
  app = await openStarted({ signedIn: true })
  await app.go(detailOf(publish(app.operator, 33, 20_001, { status: 0, fee: 200 })))
  await app.tap('去支付')
  await pay()
  // The paid state must be on show before cancelling; until then the dialog would warn of a
  // payment.
  await app.sees('待审核')
  await app.top('.publisher-bar').getByText('取消').click()
  await expect.poll(app.dialog).toContain('是否取消该订单')
  expect(await app.dialog()).not.toContain('已经付款')
})

it('the question about a payment goes at once, and the next one comes a moment later', async () => {
  app = await openScreen('/pagesRecharge/recharge/recharge', visit)
  const now = await app.page.evaluate(() => Date.now())
  const payments = [1, 2].map(minute => ({
    ...{ kind: 'market-member_recharge', of: '', before: '', total: `${minute}0.00` },
    at: now - 60_000 * minute,
  }))
  // Stored with the older payment first: ¥20.00 from two minutes ago, then ¥10.00 from one minute
  // ago. The later one is asked about first.
  await app.store({ awaitedPayments: payments.toReversed() })
  await app.sees('¥10.00')
  // From here page time moves only through `runFor`, so the next question can't slip in under the
  // second click of the double click and be answered by it.
  await app.page.clock.pauseAt(now + 60_000)
  const question = app.top('.question')
  await question.getByText('我还没付款').dblclick()
  await question.waitFor({ state: 'detached' })
  await app.page.clock.runFor(1000)
  await expect.poll(() => question.innerText()).toContain('¥20.00')
  await app.tap('我还没付款')
  // Nobody asks a visitor about it.
  await app.store({ awaitedPayments: payments })
  await app.page.clock.runFor(1000)
  await question.waitFor()
  // Only the login changes while the payments stay stored, so the question must go because of the
  // visitor.
  await app.store({ userInfo: { uid: 20_001, login: false, token: '' } })
  await app.page.clock.runFor(1000)
  await question.waitFor({ state: 'detached' })
})

it('the question about a payment goes once its time is over', async () => {
  app = await openScreen('/pagesRecharge/recharge/recharge', visit)
  // The payment is 29 minutes old at the start and 30.5 after the 90 seconds below, so its time
  // has to run out between the two.
  const at = (await app.page.evaluate(() => Date.now())) - 29 * 60_000
  const payment = { kind: 'market-member_recharge', of: '1', before: '0', at }
  await app.store({ awaitedPayments: [payment] })
  await app.sees('我还没付款')
  await app.page.clock.runFor(90_000)
  await app.page.getByText('我还没付款').waitFor({ state: 'detached' })
})

it('an order that nobody has paid has no receipt', async () => {
  await meal()
  await app.sees('我还没付款')
  const id = new URLSearchParams(app.route().split('?')[1]).get('id')
  // The receipt's address is opened by hand with the id of the unpaid order; the app must lead on
  // to the order instead.
  await app.go(`/pagesPay/pay-success?id=${id}&from=take`)
  await app.settled()
  expect(await app.top('.pay-success header').count()).toBe(0)
  await expect.poll(app.route).toContain('/pages/orders/viewOrder')
})
