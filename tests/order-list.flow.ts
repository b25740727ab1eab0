/*
 * Exercises the list of orders: its tabs and paging, the buttons on its cards, and payments that
 * are made, cancelled or in doubt. `open` first loads an address without the list, lets the test
 * arrange the operator's records and only then shows the orders. The operator lives in the test's
 * own process, so tests also change its records later to play another phone or a late payment.
 * Results are read from the cards and from the requests to `/order/all`. All helpers work on the
 * shared `app`, so `open` has to come first.
 */
import { expect, it } from 'vitest'
import { pastOrders } from '../demo/orders/past'
import { orders, type Order } from '../demo/orders/records'
import { payables } from '../demo/payment/records'
import { openApp, type App, type Visit } from './app'
import { reviewShop } from './ordering'

let app: App

const list = '/pages/orders/orders'
const cards = () => app.top('.order-card')
const card = (shop: string) => cards().filter({ hasText: shop }).first()
const firstState = () => app.shown('.order-card:first-child strong')
const pages = async () => (await app.asked('/order/all')).map(({ page }) => page)

/** Places the barbecue of last night again, without paying. */
function leaveUnpaid(pay_type = 0) {
  const { operator } = app
  const past = pastOrders(operator).find(({ id }) => id === 860001)!
  // Ids count up from the orders already placed: the first call in a fresh app gives 880001, the
  // id that tests later hand to `payables` as text, and the second gives 880002.
  const id = 880_001 + orders(operator).length
  // The new fields follow the spread, so they win over those of the past order; `paid_at: 0` makes
  // it unpaid.
  const order: Order = { ...past, id, pay_id: id, pay_type, created_at: operator.now(), paid_at: 0 }
  orders(operator).push(order)
  return order
}

async function open(prepare?: () => unknown, visit?: Visit) {
  // The icon brings an operator to work with, but no list. What `prepare` changes is therefore in
  // place at the first read of the orders.
  app = await openApp('/icon.svg', { signedIn: true, ...visit })
  // The operator's time stands still, so that no order moves on.
  const start = app.operator.now()
  app.operator.now = () => start
  // Fourteen orders, all from yesterday or before, make a full page and a short one.
  for (const order of pastOrders(app.operator)) order.isDeleted = order.id > 870009
  // Runs after the cut to fourteen, so a test can set `isDeleted` anew for the orders it wants.
  await prepare?.()
  await app.page.goto(`${app.url}/#${list}`)
  await cards().first().waitFor()
}

/**
 * The browser clamps the value, so tests pass 100,000 to get to the end of any list here.
 */
const scrollTo = (top: number) =>
  app
    .top('.page')
    .first()
    .evaluate((page, top) => page.scrollTo({ top }), top)

it('asks each tab by its own filter, once, and says where older orders are', async () => {
  await open()
  await app.sees('外卖订单')
  await app.tap('待评价')
  await cards().first().waitFor()
  await app.tap('退款')
  await app.sees('已退款')
  // A tap on the tab that is already open asks nothing: the opening and three other tabs make the
  // four requests below.
  await app.tap('退款')

  await app.control({ force: { path: '/order/all', reply: { status: 1, data: [], per: 10 } } })
  await app.page.getByRole('tab', { name: '进行中' }).click()
  await app.sees('仅展示近10天及进行中的订单')
  const common = { page: '1', limit: '10', _order_by: 'id desc' }
  expect(await app.asked('/order/all')).toEqual([
    { ...common, status: '-1', has_refund: '' },
    { ...common, status: '30', has_refund: '' },
    { ...common, status: '', has_refund: '1' },
    { ...common, status: '20,25,26,27,28', has_refund: '' },
  ])
})

it('keeps its cards when page 2 fails, and shows no order twice when a new one has come', async () => {
  await open()
  // The two refusals use up the first two requests for page 2. The third, after the tap on retry,
  // succeeds.
  await app.control({
    force: { path: '/order/all', reply: { status: 0, msg: '系统繁忙' }, times: 2 },
  })
  await scrollTo(100_000)
  await app.confirm('系统繁忙')
  expect(await cards().count()).toBe(10)

  // The new order comes first and pushes the others down by one. The tenth card of page 1 is now
  // the first of page 2, so the next answer repeats an order that is already shown.
  leaveUnpaid()
  await app.tap('没有加载出来，点击重试')
  await app.sees('没有更多了')
  expect(await pages()).toEqual(['1', '2', '2', '2'])
  const heads = await cards().locator('header').allTextContents()
  expect(heads.length).toBeGreaterThan(10)
  // A set drops repeats, so the lists are equal only when each header occurs once.
  expect(heads).toEqual([...new Set(heads)])
})

it('leads from each part of a card to one screen, and comes back to the first page', async () => {
  await open()
  const barbecue = card('灯市夜烤')
  const ways = [
    [barbecue.getByText('羊肉串'), '/pages/orders/viewOrder?id=860001'],
    [barbecue.getByText('灯市夜烤'), '/pages/shop/shop?shop_id=1006'],
    [barbecue.getByText('评价晒单'), '/pages/orders/evaluate/shopList?id=860001&status=30'],
    [cards().getByText('联系客服').first(), '/pages/user/about/contact'],
    [app.top('.lucky-wheel'), '/pagesLuckyWheel/lucky-wheel/lucky-wheel'],
  ] as const
  for (const [part, route] of ways) {
    await part.click({ position: { x: 5, y: 5 } })
    await expect.poll(app.route).toBe(route)
    await app.page.goBack()
    await expect.poll(app.route).toBe(list)
  }
  // Each way back may read the list again, but no more than its first page.
  expect(new Set(await pages())).toEqual(new Set(['1']))
})

it('opens the locker, calls the shop, invites to a group and orders again from its cards', async () => {
  await open(() => {
    // `open` had hidden 870301 and 870401. Setting the flag both ways brings them back and hides
    // all others but these four.
    const kept = [870001, 870009, 870301, 870401]
    for (const order of pastOrders(app.operator)) order.isDeleted = !kept.includes(order.id)
  })
  await app.tap('取餐')
  await app.tap('暂不取餐')
  // The locker's sheet belongs to the order's own screen, so closing it is not yet the way back to
  // the list.
  await app.page.goBack()

  await app.tap('邀请好友拼团')
  expect(await app.messenger.locator('.share').innerText()).toContain('groupon_open_id=870009')
  await app.page.goBack()

  await card('葱油拌面').getByText('再来一单').click()
  await expect.poll(app.route).toBe('/pages/orders/settlement/settlement?shop_id=1001')
  await app.page.goBack()
  await expect.poll(app.route).toBe(list)

  // The listener must be there before the click. A `tel:` address opens no screen, so the list has
  // to be still in place afterwards.
  const call = app.page.waitForRequest(/^tel:/)
  await card('番茄牛腩面').getByText('致电商家').click()
  expect([(await call).url(), app.route()]).toEqual(['tel:17000001001', list])
})

it('keeps up with an order that is reviewed and then deleted', async () => {
  await open()
  const barbecue = card('灯市夜烤')
  await reviewShop(app, barbecue)
  await barbecue.getByText('查看评价').waitFor()

  await barbecue.getByText('羊肉串').click()
  await app.tap('删除订单')
  await app.answer('确认删除')
  await expect.poll(app.route).toBe(list)
  await barbecue.waitFor({ state: 'detached' })
})

it('has an order that was placed meanwhile, and lets it be paid', async () => {
  await open(() => {
    // With one past order left, the list has two cards once its copy is placed.
    for (const order of pastOrders(app.operator)) order.isDeleted = order.id !== 870401
  })
  await card('葱油拌面').getByText('再来一单').click()
  await app.top('.pay-bar .money').first().waitFor()
  await app.top('.pay-bar').getByText('立即支付').click()
  await app.confirm('确定要提交订单吗？')
  await app.answerMessenger('取消')
  await expect.poll(app.route).toMatch(/viewOrder/)
  await app.page.goBack()
  await expect.poll(app.route).toBe(list)
  // Cancelling in the messenger doesn't settle the matter for the app. The card reads 待支付 only
  // after the customer has said so.
  await app.tap('我还没付款')
  await firstState().toBe('待支付')
  expect(await cards().count()).toBe(2)
  await cards().first().getByText('立即支付').click()
  await app.answerMessenger('立即支付')
  await firstState().toBe('待骑手接单')
})

it('knows on the way back what an order’s own screen has shown', async () => {
  let noodles!: Order
  await open(() => {
    noodles = leaveUnpaid()
    payables.order!.paid(app.operator, '880001', 'messenger')
    // What is still under way would be read on each way back.
    const underWay = [870007, 870009]
    // `||=` hides two more orders without bringing back those that `open` has hidden.
    for (const order of pastOrders(app.operator)) order.isDeleted ||= underWay.includes(order.id)
  })
  await firstState().toBe('待骑手接单')
  await cards().first().locator('.goods-strip').click()
  await app.sees('待骑手接单')
  // The operator's clock stands still, so the payment is moved into the past instead. The next
  // read then finds the order completed.
  noodles.paid_at -= 600
  await app.pullDown()
  await app.sees('订单已完成')
  await app.page.goBack()
  await firstState().toBe('已完成')

  // One that is over for days can still change: here on another phone.
  await expect.poll(app.route).toBe(list)
  await scrollTo(100_000)
  await app.sees('没有更多了')
  const groceries = card('采菱生鲜菜场')
  await groceries.getByText('评价晒单').waitFor()
  await groceries.locator('.goods-strip').click()
  await app.top('.status-box').waitFor()
  // The path has no digits before the id, so the first run of them is the id. A match such as
  // ['870004'] converts to the number 870004.
  const id = Number(/\d+/.exec(app.route()))
  // Changed behind the app's back: only a new read of this order can bring the other button to its
  // card.
  pastOrders(app.operator).find(order => order.id === id)!.isReviewed = true
  await app.page.goBack()
  await groceries.getByText('查看评价').waitFor()

  // Only what was opened since then is read the next time.
  await app.control({ forget: true })
  await app.top('.lucky-wheel').click({ position: { x: 5, y: 5 } })
  await expect.poll(app.route).toContain('lucky-wheel')
  await app.page.goBack()
  await expect.poll(app.route).toBe(list)
  // A check that something did not happen would pass too early while requests are still on their
  // way.
  await app.settled()
  expect(await pages()).not.toContain('2')
})

it('invites nobody to a group that the order does not name', async () => {
  // The card still offers the invitation, but there is no group whose id could be shared.
  await open(() => app.control({ set: { 'pastOrders.870009.more': { groupon_open: null } } }))
  await scrollTo(100_000)
  await app.tap('邀请好友拼团')
  await app.sees('暂时无法邀请')
})

it('loads without the lucky wheel when the question for it fails', async () => {
  await open(() => app.control({ force: { path: '/turntable/config', http: 500, times: 2 } }))
  await app.confirm('服务器开小差了', '取消')
  // `open` has already seen the first card, so the failed question cost the wheel and not the
  // list.
  expect(await app.top('.lucky-wheel').count()).toBe(0)
})

it('shows a payment through the messenger on return, without moving the list', async () => {
  await open(leaveUnpaid)
  await scrollTo(100_000)
  await app.sees('没有更多了')
  // Counted with all pages loaded, so a return that fell back to the first page would show as
  // fewer cards.
  const count = await cards().count()
  await scrollTo(60)
  await app.tap('立即支付')
  await app.answerMessenger('立即支付')
  await firstState().toBe('待骑手接单')
  expect(await cards().count()).toBe(count)
  expect(await app.top('.page').evaluate(page => page.scrollTop)).toBe(60)
})

it('takes an order for awaited on the way back from its own screen, until it is read again', async () => {
  await open(leaveUnpaid)
  const question = app.top('.question')
  await cards().first().locator('.goods-strip').click()
  await app.top('.status-box').getByText('立即支付').click()
  await app.answerMessenger('立即支付')
  await app.shown('.status-box h2').toBe('待骑手接单')
  expect(await question.count()).toBe(0)

  // Two seconds after the way back, the payment is known and the list is read once more.
  const late = [await app.hold('/order/all'), await app.hold('/order/all')]
  await app.page.goBack()
  // No read has been answered yet, so this state comes from what the app remembers of the payment.
  // Only the released answers replace it.
  await firstState().toBe('支付确认中')
  await cards().first().getByText('取消订单').click()
  await app.confirm('如果已经付款，请不要取消', '取消')
  for (const release of late) release()
  await firstState().toBe('待骑手接单')
  expect(await question.count()).toBe(0)
})

it('asks about one payment after the other, and on an order’s own screen about that one', async () => {
  const twoUnpaid = () => [leaveUnpaid(), leaveUnpaid()]
  // With so long a pace, the operator doesn't hear of the payment during the test, and its state
  // stays in doubt.
  await open(twoUnpaid, { control: { set: { 'paymentPace.hearing': 3600 } } })
  const states = async () => (await app.top('.order-card strong').allInnerTexts()).slice(0, 2)
  async function begin(index: number, end: string) {
    await cards().nth(index).getByText('立即支付').click()
    await app.answerMessenger(end)
    // The messenger's frame has to be gone before the next card is tapped.
    await app.page.locator('iframe').waitFor({ state: 'detached' })
  }
  for (const index of [0, 1]) await begin(index, '取消')
  // A double tap doesn't answer for the other one.
  await app.page.getByText('我还没付款').dblclick()
  await expect.poll(states).toEqual(['支付确认中', '待支付'])
  // The pause sets the next tap apart from the double tap, so that it counts as an answer for the
  // other order.
  await app.linger(700)
  await app.tap('我还没付款')
  await expect.poll(states).toEqual(['待支付', '待支付'])

  await begin(0, '立即支付')
  await begin(1, '取消')
  await expect.poll(states).toEqual(['支付确认中', '支付确认中'])
  await cards().nth(1).locator('.goods-strip').click()
  await app.shown('.status-box h2').toBe('支付确认中')
  // This screen belongs to the second order. The first was begun earlier and remains in doubt on
  // the list, as the last check shows.
  await app.top('.question button').click()
  await app.shown('.status-box h2').toBe('待支付')
  await app.page.goBack()
  await expect.poll(states).toEqual(['支付确认中', '待支付'])
})

it('learns of a payment that lands late, and then stops asking', async () => {
  await open(leaveUnpaid, { ownClock: true })
  await firstState().toBe('待支付')
  payables.order!.paid(app.operator, '880001', 'messenger')
  // Jumps the page's clock, so that the app's timers fall due; the operator's own clock still
  // stands.
  await app.page.clock.fastForward(20_000)
  await firstState().toBe('待骑手接单')

  await app.page.clock.fastForward(20_000)
  await app.tap('退款')
  await app.sees('没有更多了')
  // The three reads are the opening, the one that found the payment, and the refund tab. Had the
  // asking gone on, the second jump would have added a fourth.
  expect(await pages()).toHaveLength(3)
})

it('loads on as soon as its foot is in sight', async () => {
  await open()
  // The unscrolled list gives the foot's distance from the top, and the scroll stops 750 pixels
  // short of it: a foot at 2000 means a scroll to 1250.
  await scrollTo((await app.top('.state-line').boundingBox())!.y - 750)
  await expect.poll(() => cards().count()).toBe(14)
})

it('has its wheel leave the buttons of the cards free, also on a small phone', async () => {
  await open(undefined, { viewport: { width: 320, height: 568 } })
  const { x: edge } = (await app.top('.lucky-wheel').boundingBox())!
  for (const name of ['致电商家', '再来一单']) {
    const { x, width } = (await cards().getByText(name).first().boundingBox())!
    // The right edge of each button may touch the wheel's left edge but not pass it. The name
    // tells in a failure which button it was.
    expect(x + width, name).toBeLessThanOrEqual(edge)
  }
})

it('drops an unpaid order that was deleted meanwhile', async () => {
  await open(leaveUnpaid)
  await app.top('.lucky-wheel').click({ position: { x: 5, y: 5 } })
  await expect.poll(app.route).toContain('lucky-wheel')
  // This is the order that `leaveUnpaid` placed. Once it is gone, the completed one below moves up
  // to first place.
  orders(app.operator)[0].isDeleted = true
  await app.page.goBack()
  await firstState().toBe('已完成')
})

it('closes the code of an order that is paid from another phone', async () => {
  await open(() => leaveUnpaid(1))
  await app.tap('立即支付')
  await app.messenger.getByText('确认付款').waitFor()
  await app.page.goBack()
  const code = app.top('[role=dialog]').filter({ hasText: '支付宝扫码支付' })
  await code.waitFor()
  // Nobody touches the screen from here on, so the app has to find out by itself that the code is
  // no longer needed.
  payables.order!.paid(app.operator, '880001', 'alipay')
  await code.waitFor({ state: 'detached' })
  await firstState().toBe('待骑手接单')
})

it('reads its orders again after the Alipay code is closed and after a cancel, also a refused one', async () => {
  await open(() => leaveUnpaid(1))
  /** It may also ask what became of the payment. */
  const readAgain = async (step: () => Promise<unknown>) => {
    // Counted before the step, so that a read that happens during the step is noticed too.
    const { length } = await pages()
    await step()
    await expect.poll(async () => (await pages()).length).toBeGreaterThan(length)
  }
  const cancel = async () => {
    await app.tap('取消订单')
    await app.confirm('确定要取消订单吗？')
  }
  await app.tap('立即支付')
  await expect.poll(app.route).toContain('/pagesCommon/web')
  await readAgain(() => app.page.goBack())
  await app.sees('支付宝扫码支付')
  await readAgain(() => app.top('[role=dialog]').getByLabel('关闭').click())

  // Only the first cancel is refused. The second goes through with the same id, which is why the
  // request is noted twice.
  await app.control({ force: { path: '/order/cancel', reply: { status: 0, msg: '不行' } } })
  await readAgain(async () => {
    await cancel()
    await app.confirm('不行')
  })
  await readAgain(cancel)
  await firstState().toBe('已取消')
  expect(await app.asked('/order/cancel')).toEqual([{ _id: '880001' }, { _id: '880001' }])
})
