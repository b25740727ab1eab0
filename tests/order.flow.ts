/*
 * Drives the screen of an order in a browser, while the tests move the operator's clock, records
 * and replies underneath it. A test first calls `order`, which makes a fresh order on a frozen
 * operator clock, or `earlier`, which opens a recorded one. Both put the app they open into the
 * shared `app`, which the other helpers read. What the operator learns, such as a payment, reaches
 * the screen only when the phone asks again, so tests change the operator first and then let the
 * phone's time pass.
 */
import { expect, it } from 'vitest'
import { priceOrder } from '../demo/orders/pricing'
import { orders } from '../demo/orders/records'
import routes from '../demo/orders/routes'
import { payables } from '../demo/payment/records'
import type { Call } from '../demo/protocol/call'
import { shops } from '../demo/shops/catalogue'
import { signIn, users } from '../demo/users/records'
import { onAnyServer } from './any-server'
import { openApp, openScreen, type App } from './app'

/**
 * Undefined until `order` or `earlier` has run, so `reads`, `later` and `paymentArrives` must come
 * after one of them.
 */
let app: App

const noodles = 1001

/** Orders beef noodles for the phone's owner, and opens the order. The operator's time stands still. */
async function order({ isPaid = false } = {}) {
  // The app opens only once the order is there.
  app = await openApp('/icon.svg', { signedIn: true, ownClock: true })
  const { operator, page } = app
  // The start is read before `now` is replaced, since the new function would otherwise call
  // itself. From here on the operator's time changes only with `ahead`, so slow steps in the
  // browser cannot push an order into its next state.
  const start = operator.now()
  operator.now = () => start + operator.ahead

  const shop = shops(operator).find(({ id }) => id === noodles)!
  const good = shop.goods.find(({ title }) => title === '番茄牛腩面')!
  const line = { id: good.id, quantity: 1, spec_id: 0, taste_ids: [], dump: 0 }
  const fields: Record<string, string> = {
    kind: '0',
    name: '云小澜',
    phone: '13800001111',
    address: '澜湖小区「3幢201」',
    position: shop.coordinate,
    shops: JSON.stringify([{ id: noodles }]),
    goods: JSON.stringify([line]),
  }
  // The order is made in the name of the first user on record, which has to be the one whom
  // `signedIn` puts on the phone, or the screen would open somebody else's order.
  const { token } = signIn(operator, users(operator)[0])
  // `fields` and `form` are one and the same object. The fees written into it below are therefore
  // part of the call by the time the route reads it.
  const call = { operator, fields, token, form: fields, mode: operator.mode } as Call
  const { orderFee, riderFee } = priceOrder(call)
  // The fees come from the pricing in hundredths and are sent as plain decimals: 450 becomes
  // '4.5'.
  fields['client_order_fees[0]'] = String(orderFee / 100)
  fields['client_rider_fees[0]'] = String(riderFee / 100)
  const { ids } = routes['/order/complex'](call)
  // Paying before the page opens means that the first reading of the order already finds it paid.
  if (isPaid) paymentArrives()
  await page.goto(`${app.url}/#/pages/orders/viewOrder?id=${ids[0]}`)
  await page.locator('.status-box').waitFor()
}

/**
 * Opens an order that the demo's records already hold. The clipboard permissions matter only to
 * the test that copies numbers, because reading the clipboard back needs them.
 */
async function earlier(id: number) {
  const permissions = ['clipboard-read', 'clipboard-write']
  app = await openScreen(`/pages/orders/viewOrder?id=${id}`, { signedIn: true, permissions })
  await app.page.locator('.status-box').waitFor()
}

/**
 * Pays the first order in the operator's list, which has to be the one `order` has just made. It
 * changes the operator alone, and the phone has to ask before its screen shows anything.
 */
const paymentArrives = () =>
  payables.order!.paid(app.operator, String(orders(app.operator)[0].pay_id), 'messenger')

/**
 * The match is exact because a heading would otherwise be found by any part of its text.
 */
const reads = (title: string) =>
  app.page.getByRole('heading', { name: title, exact: true }).waitFor()

/** The operator moves on, and the phone asks again. */
async function later(seconds: number) {
  // The operator's clock goes first. The other way round, the phone would ask while the operator
  // still gave the old state.
  await app.control({ clock: seconds })
  // Fast-forwarding fires a due timer at most once, however often it would have run in these 20
  // seconds. So `later(0)` is a way to make the phone ask again without adding time at the
  // operator.
  await app.page.clock.fastForward(20_000)
  // The phone listens to its latest question only.
  await app.settled()
}

onAnyServer('follows an order from its payment to the door', async () => {
  await order()
  await reads('待支付')
  await app.tap('立即支付')
  await app.answerMessenger('立即支付')
  await reads('待骑手接单')

  await later(26)
  await reads('骑手正赶往商家')
  // A turn that fails says nothing, and is not the last.
  await app.control({ force: { path: '/customer2/getOrderDetail', http: 500, times: 2 } })
  await later(0)
  await later(20)
  // Each attempt of the poll makes the phone ask again before the heading is read. Polling the
  // heading alone would not hurry the phone on to its next question.
  const turn = () => later(0).then(() => app.top('h2').innerText())
  await expect.poll(turn).toBe('骑手正在派送')
  await app.sees('骑手位置')
  await later(80)
  await reads('订单已完成')
  // The count is taken once and does not wait, so the heading of the finished order has to be
  // there first.
  expect(await app.page.locator('#run-order-map').count()).toBe(0)
})

it('learns of a payment that reaches the operator late, even after its own countdown', async () => {
  await order()
  await app.tap('立即支付')
  // An order can be paid for 15 minutes. Ten of them are gone now, which leaves 05:00 or a little
  // less and explains the 04 or 05 in the pattern below.
  await app.control({ clock: 10 * 60 })
  await app.answerMessenger('取消')
  await app.page.getByText(/^0[45]:\d\d$/).waitFor()
  // The reply claims success but carries no order. The screen must neither break on it nor take it
  // for news, and 99 times is enough to outlast the rest of the countdown.
  const reply = { status: 1, data: 'nothing' }
  await app.control({ force: { path: '/customer2/getOrderDetail', reply, times: 99 } })
  await app.page.clock.fastForward('05:01')
  await app.sees('剩余时间00:00')
  await app.settled()
  await reads('支付确认中')

  // The useless replies have to end before the payment can be learnt of, since the new heading can
  // come only from a real reading of the order.
  await app.control({ forget: true })
  paymentArrives()
  await expect.poll(() => later(0).then(() => app.top('h2').innerText())).toBe('待骑手接单')
})

it('learns of a payment that lands after the page was reloaded', async () => {
  await order()
  await app.page.reload()
  // Seeing the unpaid state first proves that the reloaded page has read the order before the
  // payment lands. Otherwise the first reading could find it paid, and nothing would show that the
  // page asks again.
  await reads('待支付')
  paymentArrives()
  await later(0)
  await reads('待骑手接单')
})

it('asks once when the countdown ends, even if the operator keeps sending a last second', async () => {
  await order()
  const asked = async () => (await app.asked('/customer2/getOrderDetail')).length
  // One second is left of the 15 minutes, and the operator's clock stands there. Every further
  // reading would again be told of one second, which could start the countdown anew without end.
  await app.control({ clock: 15 * 60 - 1 })
  await app.page.reload()
  // One question comes from opening the order, one from the reload and one from the end of the
  // countdown.
  await expect.poll(asked).toBe(3)
  // Unlike a fast-forward, `runFor` fires every timer that falls due, so a countdown that had
  // started again would be caught asking.
  for (let second = 0; second < 5; second++) await app.page.clock.runFor(1000)
  await app.settled()
  await app.sees('剩余时间00:00')
  expect(await asked()).toBe(3)
})

it('reads a finished order again when the customer comes back to it', async () => {
  await earlier(870003)
  await app.go('/pages/user/set')
  await app.sees('退出登录')
  // The record changes only after the order's screen has been left, so the new name can come from
  // nothing but a second reading.
  await app.control({ set: { 'pastOrders.870003.sent.name': '云小波' } })
  await app.page.goBack()
  await app.sees('云小波')
})

it('cancels an order, and deletes it for good', async () => {
  await order()
  await app.tap('取消订单')
  expect(await app.dialog()).toContain('确定要取消订单吗？')
  await app.answer('确定')
  await reads('订单已取消')
  await app.tap('删除订单')
  await expect.poll(app.dialog).toContain('删除后将无法恢复')
  // The warning about money already paid has no place here, as this order was never paid.
  expect(await app.dialog()).not.toContain('已经付款')
  await app.answer('确认删除')
  await app.page.waitForURL(url => !url.hash.includes('viewOrder'))
  expect(await app.asked('/order/delete')).toHaveLength(1)
})

it('says so when no reply tells whether the shop was urged', async () => {
  await order({ isPaid: true })
  await app.shortenWaits()
  // The function that would let the reply go is dropped, so none comes during the test. The waits
  // are shortened beforehand to keep the phone from sitting out its full time limit.
  await app.hold('/customer2/orderUrge')
  await app.tap('催单')
  await app.answer('催单')
  await app.sees('没有收到回复，可能已经提交')
})

it('sends an order to another door, and keeps what was typed until that is agreed', async () => {
  await order({ isPaid: true })
  const field = (label: string) => app.page.getByPlaceholder('请输入' + label)
  await app.control({
    set: {
      'addition.address_customize_addition': 1,
      'addition.address_customize_addition_must': 1,
      'addition.address_customize_addition_label': '门禁',
    },
    force: { path: '/order/changeAddress', reply: { status: 0, msg: '超出配送范围' } },
  })
  await app.tap('修改配送信息')
  await field('门禁').waitFor()
  // The form shows only what stands between the brackets of the address: '澜湖小区「3幢201」' gives
  // '3幢201'.
  expect(await field('详细地址').inputValue()).toBe('3幢201')
  await field('详细地址').fill('5幢702')
  await app.tap('保存')
  await app.sees('门禁不能为空')
  // Only the extra field is filled in again after the reload. The new door has to come back by
  // itself, and the saved address further down shows that it did.
  await app.page.reload()
  await field('门禁').fill('1234#')
  const release = await app.hold('/order/changeAddress')
  await app.tap('保存')
  // Exactly one request also proves that the earlier attempt with the empty field was stopped on
  // the phone.
  await expect.poll(() => app.asked('/order/changeAddress')).toHaveLength(1)
  // The customer goes back while the request is still under way. The refusal must be shown all the
  // same, and the form must be there for a second attempt.
  await app.page.goBack()
  release()
  await app.sees('超出配送范围')
  await app.answer('确定')

  await app.tap('保存')
  await app.sees('澜湖小区「5幢702」')
  // The parts are joined again for sending: the place, the door in its brackets, then a tab and
  // the extra field.
  expect((await app.asked('/order/changeAddress')).at(-1)).toMatchObject({
    name: '云小澜',
    phone: '13800001111',
    address: '澜湖小区「5幢702」\t1234#',
  })
})

it('keeps the new door through a login and a reload, and says whom to call once the runner has left', async () => {
  await order({ isPaid: true })
  await app.tap('修改配送信息')
  const door = app.field('详细地址')
  await door.fill('5幢702')
  // A status of -1 stands for a lost login here, unlike the 0 of a plain refusal.
  await app.control({ force: { path: '/order/changeAddress', reply: { status: -1, msg: '' } } })
  await app.tap('保存')
  await app.confirm('登录失效')
  await app.logIn()
  await expect.poll(app.route).toContain('viewOrder')
  expect(await door.inputValue()).toBe('5幢702')
  await app.page.reload()
  await later(45)
  await app.sees('来不及修改了')
  expect(await door.inputValue()).toBe('5幢702')
  await app.tap('联系骑手')
  // The wait starts before the answer is given, because the request for the call could otherwise
  // be gone before anyone listened.
  const call = app.page.waitForRequest(/^tel:/)
  await app.answer('继续')
  await call

  await app.press('关闭')
  await app.page.reload()
  await reads('骑手正在派送')
  // Absence proves something only once the screen has come to rest. A form that was still about to
  // open would be missed.
  await app.settled()
  expect(await door.count()).toBe(0)
})

it('hands an order that was refunded in part to its records', async () => {
  await earlier(870005)
  await app.tap('部分退款成功')
  await app.page.waitForURL(/rebates\?order_id=870005&isPocketOrder=true/)
  expect(await app.stored('refundListParams')).toMatchObject({
    id: '870005',
    shopId: '1003',
    orderStatus: 30,
  })
})

it('offers another try when an order does not come', async () => {
  await earlier(870002)
  // The failures are limited to two, so that a later attempt gets the real order.
  await app.control({ force: { path: '/customer2/getOrderDetail', http: 500, times: 2 } })
  await app.page.reload()
  await app.answer('取消')
  await app.tap('重试')
  await app.sees('农家小炒肉盖饭')
})

it('invites a friend to the group that an order waits for', async () => {
  await earlier(870009)
  await app.sees('还差1人拼团成功')
  await app.tap('邀请好友拼团')
  const card = await app.messenger.locator('.share').innerText()
  expect(card).toContain('我正在拼单小炒肉双人餐，多人拼，超便宜')
  // The link leads to the goods of the shop and carries the order's own number as that of the open
  // group, so the friend joins this group and starts no other.
  expect(card).toMatch(/\/pages\/shop\/goods\?.*&good_id=1002\d+&groupon_open_id=870009/)
})

it.each([
  ['致电商家', '17000001001'],
  ['何立夏', '17000002012'],
])('calls %s by the private number', async (who, number) => {
  await earlier(870001)
  await app.tap(who)
  const call = app.page.waitForRequest(/^tel:/)
  await app.answer('继续')
  expect((await call).url()).toBe('tel:' + number)
})

it('copies the numbers of an order and of its parcel', async () => {
  await earlier(870006)
  const copied = () => app.page.evaluate(() => navigator.clipboard.readText())
  // The anchors make sure that nothing else is copied along. No number fits the pattern of the
  // next label, so the poll cannot pass on what the label before has left in the clipboard.
  const numbers = { 订单ID: /^870006$/, 订单编号: /^\d{10}870006$/, 物流单号: /^YL\d+$/ }
  for (const [label, number] of Object.entries(numbers)) {
    await app.tap(label)
    await expect.poll(copied).toMatch(number)
  }
})
