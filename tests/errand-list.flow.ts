/*
 * Drives the list of errands with its tabs, and checks that it stays true to the operator after
 * payments, reviews, cancellings and trips to other screens. Each test calls `open`, which fills
 * the shared `app` and stops the operator's time; the card helpers and `pages` depend on it. State
 * is read from the header of a card found by its errand's number. What the list asked for is read
 * from the recorded calls, so the tests can tell a fresh reading from an old picture.
 */
import { describe, expect, it } from 'vitest'
import { pastErrands } from '../demo/errands/past'
import { openScreen, type App, type Visit } from './app'

let app: App

const list = '/pages/rider/order/index'
const cards = () => app.top('.order-card')
const unpaid = () => cards().filter({ hasText: '890002' })
const lists = ['getRunOrders', 'getPendingRunOrders', 'getRefundRunOrders']
/**
 * Gives one string for each of `lists`, made of the page numbers in the order they were asked for.
 * '1121' means page 1 twice, then page 2, then page 1 again; an empty string means that the tab
 * was never read.
 */
const pages = async () =>
  (await Promise.all(lists.map(path => app.asked('/customer2/' + path)))).map(calls =>
    calls.map(({ page }) => page).join(''),
  )
const scrolled = () =>
  app
    .top('.page')
    .first()
    .evaluate(page => page.scrollTop)
const scrollTo = (top: number) =>
  app
    .top('.page')
    .first()
    .evaluate((page, top) => page.scrollTo({ top }), top)

async function open(visit?: Visit) {
  app = await openScreen(list, { signedIn: true, ...visit })
  // The operator's time stands still, so that no errand moves on.
  const start = app.operator.now()
  // A constant, so a change of state in these tests comes from what the test or the customer does.
  app.operator.now = () => start
  await cards().first().waitFor()
}

it('comes back to the same place of the same tab, with what has changed meanwhile', async () => {
  await open()
  await app.tap('退款')
  await app.sees('没有更多了')
  await app.tap('全部')
  await app.sees('帮我送#代送物品')
  // Far beyond the end, which the browser cuts to the lowest position; reaching it makes the list
  // fetch its second page.
  await scrollTo(100_000)
  await app.sees('没有更多了')
  const count = await cards().count()
  const birthday = cards().filter({ hasText: '890017' })
  await birthday.scrollIntoViewIfNeeded()
  const place = await scrolled()
  expect(await birthday.locator('header').innerText()).toContain('派送中')

  await birthday.locator('dl').click()
  await expect.poll(app.route).toBe('/pages/rider/order/view?id=890017&from=')
  await app.sees('帮我送#')
  // Changed behind the phone's back while the errand's own screen is open, so the list can learn
  // of it only by asking again.
  pastErrands(app.operator).find(({ id }) => id === 890017)!.completed_at = app.operator.now()
  await app.page.goBack()
  await expect.poll(() => birthday.locator('header').innerText()).toContain('已完成')
  // The same place and the same number of cards: the fresh page was merged into the list, which
  // was neither cut back to one page nor lengthened.
  expect([await scrolled(), await cards().count()]).toEqual([place, count])
  // Only its own page is read again.
  expect(await pages()).toEqual(['1121', '', '1'])
})

it('is paid once through the messenger, and seen to be paid while the titles are slow', async () => {
  await open()
  await unpaid().getByText('立即支付').dblclick()
  // Holds the titles back across the payment, so the new state must reach the card without waiting
  // for them.
  const release = await app.hold('/home/getRunTypesName')
  await app.answerMessenger('立即支付')
  // Well before the titles are given up.
  const state = () => unpaid().locator('header').innerText()
  await expect.poll(state, { timeout: 10_000 }).toContain('待骑手接单')
  release()
  expect(app.route()).toBe(list)
})

describe('hears after the way back what was done on another screen', () => {
  const state = (id: string) => cards().filter({ hasText: id }).locator('header').innerText()
  /** Well before the list's next turn, which is 20 seconds away. */
  const becomes = (id: string, now: string) =>
    expect.poll(() => state(id), { timeout: 10_000 }).toContain(now)

  it('of an errand that is cancelled', async () => {
    await open()
    const cancel = await app.hold('/run/cancel')
    await unpaid().locator('dl').click()
    await app.tap('取消订单')
    await app.confirm('确定要取消订单吗')
    await app.sees('取消中')
    await app.page.goBack()
    // Back on the list while the cancelling is still held: the card shows the old state first. The
    // release then has to reach the list, although the screen that sent the request has been left.
    await becomes('890002', '待支付')
    cancel()
    await becomes('890002', '未付款取消')
  })

  it('of an errand whose runner is reviewed', async () => {
    await open()
    await cards().filter({ hasText: '890006' }).getByText('评价晒单').click()
    await app.top('[type=submit]').waitFor()
    const publish = await app.hold('/evaluate/rider')
    await app.top('[type=submit]').click()
    await app.confirm('确定要发布对骑手的评价吗？')
    await app.sees('发布中')
    // Nobody leaves before the outcome is known.
    await app.page.goBack()
    publish()
    await app.confirm('评价发布成功！')
    // No further step back is needed, since confirming the success leads to the list by itself.
    await becomes('890006', '已评价')
  })
})

it('shows the code of Alipay, and reads the errands again once it is closed', async () => {
  await open({ control: { set: { 'pastErrands.890002.pay_type': 5 } } })
  await unpaid().getByText('立即支付').click()
  await expect.poll(app.route).toContain('/pagesCommon/web')
  expect((await app.asked('/wxpay/create'))[0]).toMatchObject({ kind: 'run', run_id: '890002' })
  await app.page.goBack()
  await app.sees('支付宝扫码支付')
  // Page 1 was read on opening and again on the way back from the payment screen. Closing the code
  // adds the third reading, as the errand may have been paid meanwhile.
  await expect.poll(pages).toEqual(['11', '', ''])
  await app.top('[role=dialog]').getByLabel('关闭').click()
  await app.sees('我还没付款')
  await expect.poll(pages).toEqual(['111', '', ''])
})

it('repeats an errand, unless it is no longer offered or can’t be read', async () => {
  await open()
  const again = () => unpaid().getByText('再来一单').click()
  await app.control({ force: { path: '/home/getRunTypesV2', reply: { status: 1, data: [] } } })
  await again()
  await app.sees('该跑腿栏目已被删除')
  const detail = '/customer2/getRunOrderDetail'
  // Both failures go into the one attempt below, which tries twice before it tells the customer.
  await app.control({ force: { path: detail, reply: { status: 0, msg: '系统繁忙' }, times: 2 } })
  await again()
  await app.confirm('系统繁忙')
  expect(app.route()).toBe(list)

  await unpaid().getByText('再来一单').dblclick()
  await expect.poll(app.route).toContain('/pages/rider/form?id=21&of=')
  await expect.poll(() => app.top('textarea').inputValue()).toContain('六寸草莓蛋糕')
  // Two failed questions and one for the double click make three. The attempt at a kind no longer
  // offered got as far as its message without asking for the errand.
  expect(await app.asked(detail)).toHaveLength(3)
})

it('draws what it doesn’t know, and says where older errands are', async () => {
  const name = '帮我跑一趟很远很远的地方再把东西原样带回来'
  // The first has an unknown status and kind, and its header shows the name alone. The second has
  // numbers as text and no name, so its title comes from the kind, 'buy'.
  const odd = [
    { id: 1, long_id: 'A1', status: 77, kind: 'walk', type_name: name, actual: '1234567.89' },
    {
      id: 2,
      long_id: 'A2',
      status: '10',
      remain_takeout: '0',
      kind: 'buy',
      type_name: null,
      fields: null,
    },
  ]
  const reply = { status: 1, data: odd, per: 10 }
  await open({ control: { force: { path: '/customer2/getRunOrders', reply } } })
  const heads = await cards().locator('header').allInnerTexts()
  // White space is dropped because the line breaks in `innerText` depend on the layout.
  expect(heads.map(head => head.replace(/\s/g, ''))).toEqual([name, '帮我买#超时失效(退款中)'])
  // The forced answer is spent by now, so pulling down brings the operator's own errands.
  await app.pullDown()
  await app.sees('帮我送#代送物品')

  const none = { status: 1, data: [], per: 10 }
  await app.control({ force: { path: '/customer2/getPendingRunOrders', reply: none } })
  await app.tap('进行中')
  await app.sees('仅展示近10天及进行中的订单')
})
