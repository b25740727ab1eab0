/*
 * Goes through what an order's own screen offers besides the order: the locker code, tips for the
 * runner, the answer to a complaint, the login and shared links. `open` fills the shared `app` and
 * waits for the status box, after which the helpers find the dialog and its buttons. Most results
 * are checked on the screen and in the requests noted by `app.asked`; a tip is also looked up in
 * the operator's records.
 */
import { expect, it } from 'vitest'
import { pastOrders } from '../demo/orders/past'
import { openScreen, type App, type Visit } from './app'

let app: App

/**
 * `query` starts with the id and may bring more parameters, as in `870301&from=pickCode`. A visit
 * that ends at the login can't use this, since the status box would not come. What `visit` holds
 * wins over the defaults.
 */
async function open(query: string, visit: Visit = {}) {
  const permissions = ['clipboard-read', 'clipboard-write']
  const route = `/pages/orders/viewOrder?id=${query}`
  app = await openScreen(route, { signedIn: true, permissions, ...visit })
  await app.top('.status-box').waitFor()
}

/**
 * Reads the operator's record and not the screen. An id without an order throws here, since `!`
 * checks nothing at run time.
 */
const tips = (id: number) => pastOrders(app.operator).find(order => order.id === id)!.tips!
const sheet = () => app.top('[role=dialog]')
const sheetCloses = () => sheet().waitFor({ state: 'detached' })
const openTips = () => app.top('.status-box').getByText('打赏骑手').click()
const payTip = () => sheet().getByRole('button', { name: '打赏骑手' })

/** Both taps land before the screen can react to the first. */
const doubleTap = (name: string) =>
  sheet()
    .getByRole('button', { name })
    .evaluate(async (button: HTMLElement) => {
      // Both clicks go to the same element inside the page, without Playwright waiting for an
      // enabled button before the second. The empty timeout makes them separate tasks, as two real
      // taps are.
      button.click()
      await new Promise(resolve => setTimeout(resolve))
      button.click()
    })

it('opens a locker once, with the code that it shows on arrival from the list', async () => {
  await open('870301&from=pickCode')
  const code = await sheet().locator('b').innerText()
  await app.press('复制取餐码')
  await expect.poll(() => app.page.evaluate(() => navigator.clipboard.readText())).toBe(code)

  // While the answer is held, the second tap meets a request under way. The single entry checked
  // below shows that it sent nothing.
  const release = await app.hold('/diningbox/takeMeal')
  await doubleTap('开柜取餐')
  release()
  await app.sees('号柜门已打开')
  await sheetCloses()
  expect(await app.asked('/diningbox/takeMeal')).toEqual([{ order_type: 'wm', order_id: '870301' }])
  await app.sees('订单已完成')
  expect(await app.top('.status-box').getByText('取餐').count()).toBe(0)
  expect(await app.asked('/diningbox/getPickcode')).toHaveLength(1)
})

it('keeps the code on show when the door stays shut, and leaves no address that would show it again', async () => {
  const force = { path: '/diningbox/takeMeal', reply: { status: 0, msg: '柜门故障' } }
  await open('870301&from=pickCode', { control: { force } })
  await app.tap('开柜取餐')
  await app.sees('柜门故障')
  await app.tap('暂不取餐')
  await sheetCloses()
  expect(app.route()).toBe('/pages/orders/viewOrder?id=870301')
})

it('says so while the locker has no code yet', async () => {
  await open('870301', { control: { set: { 'pastOrders.870301.heldAt': 15 } } })
  await app.tap('取餐')
  await app.sees('暂无取餐码')
  expect(await sheet().count()).toBe(0)
})

it('tips the runner once, and shows the tip on the order', async () => {
  await open('870001')
  await openTips()
  await app.tap('自定义')
  await app.field('打赏金额').fill('51')
  await app.field('捎句话').fill('雨天慢点骑')
  await payTip().click()
  await app.sees('最大打赏金额不得超过50元')
  await app.press('关闭')
  await sheetCloses()

  // Closing the sheet has dropped the 51, so paying now asks for an amount. The remark typed
  // before is kept, and arrives with the tip at the end.
  await openTips()
  await payTip().click()
  await app.sees('请添加打赏金额')
  await app.tap('自定义')
  await app.field('打赏金额').fill('6.6')
  // `forget` clears the requests noted so far, so the counts below take in only what the tip
  // causes.
  await app.control({ forget: true, set: { 'paymentPace.hearing': 3 } })
  await doubleTap('打赏骑手')
  await app.messenger.getByText('6.60').waitFor()
  await sheetCloses()
  // Each hand-over is followed by one read of the order.
  await expect.poll(() => app.asked('/complaint/detail')).toHaveLength(1)
  expect(await app.asked('/customer2/getOrderDetail')).toHaveLength(1)
  await app.answerMessenger()
  await app.sees('¥8.60')
  // The record keeps the amount in hundredths: 6.6 becomes 660.
  expect(tips(870001).at(-1)).toEqual({ amount: 660, remark: '雨天慢点骑' })
})

it('takes no tip for an order that is too old', async () => {
  await open('870004')
  await openTips()
  await app.sees('订单已超时3天，无法打赏')
  expect(await sheet().locator('.body button:enabled:has(img), footer :enabled').count()).toBe(0)
})

it('shows the answer to a complaint, keeps it when a later read fails, and enters the chat', async () => {
  await open('870004')
  await app.sees('已与门店核实')
  // The answer is on the screen before the refusals are set, so they hit only the read on the way
  // back from the chat.
  await app.control({
    force: { path: '/complaint/detail', reply: { status: 0, msg: '不行' }, times: 2 },
  })
  await app.tap('联系TA们')
  await app.page.waitForURL(/online-chat\?group_id=\d+/)
  expect(await app.asked('/contact/enterChat')).toEqual([
    { order_id: '870004', kind: 'order', use_h5: '0' },
  ])
  // The listener comes before the step back, and `finished` waits for the whole reply. Otherwise
  // the check could pass before the failed read had a chance to clear the answer.
  const failed = app.page.waitForResponse('**/complaint/detail')
  await app.page.goBack()
  await (await failed).finished()
  await app.sees('已与门店核实')
})

it.each([
  '/pages/orders/viewOrder?id=870001',
  '/pages/orders/viewOrder?id=870001&is_share=1',
  '/pages/user/history-detail-run?id=890007',
])('asks for the login once at %s, and again only when told to', async route => {
  app = await openScreen(route)
  await app.confirm('登录')
  await expect.poll(app.route).toContain('/pagesLogin/')
  // Back without a login, the screen offers a retry and does not ask by itself a second time.
  await app.page.goBack()
  await app.tap('重试')
  await app.confirm('登录')
  await expect.poll(app.route).toContain('/pagesLogin/')
  // Nobody has logged in, so the order must not even be requested, shared or not.
  expect(await app.asked('/customer2/getOrderDetail')).toEqual([])
})

it('opens a shared order in the last zone, even where the operator asks for a zone first', async () => {
  await open('870002')
  // The zone has to be stored before the operator starts to ask for one, since the shared link
  // relies on it.
  await expect.poll(() => app.stored('zoneInfo')).toHaveProperty('zone_id')
  await app.control({ mode: 'list' })
  // A change behind the `#` alone would not load the page anew; the added `?link` does.
  await app.page.goto(`${app.url}/?link#/pages/orders/viewOrder?id=870002&is_share=1`)
  await app.sees('欢迎使用云澜')
  expect(app.route()).toContain('viewOrder')
})
