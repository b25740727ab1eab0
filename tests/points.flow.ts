/*
 * Checks the screen of tasks that earn points and the ledger that lists the changes, against a
 * demo operator whose records the tests also read and write directly. Replies are held or refused
 * at chosen moments, so that loads overlap or fail while older data is on the screen.
 */
import { expect, it } from 'vitest'
import { addPoints, pointsOf } from '../demo/points/records'
import { openScreen, openStarted } from './app'

const tasks = '/pagesExchange/exchange-index/exchange-index'
const ledger = '/pagesExchange/exchange-balance-detail-list/exchange-balance-detail-list'
const CONFIG = '/home/getMarketConfig'
const SIGN_IN = '/market_sign_in/userDetail'

it('a task that was done is ticked off, and its points are there, on the way back', async () => {
  const app = await openScreen(tasks, { signedIn: true })
  const balance = () => app.shown('.screen.top .points-head p')
  await balance().toBe('我的云豆39.00')
  await app.press('去签到')
  await app.press('立即签到')
  await app.sees('已签到')
  await app.page.goBack()
  // The sign-in is worth 7.00, so 39.00 becomes 46.00 without a reload by hand.
  await balance().toBe('我的云豆46.00')
  await app.shown('.screen.top section:last-child .task-row button').toBe('去邀请,去抽奖,已签到')

  await app.press('云豆明细')
  await app.shown('.screen.top li:first-child p').toBe('每日签到+7.00')
})

it('signing in is listed once, though a reload has overtaken the first load', async () => {
  const app = await openStarted({ signedIn: true })
  // Held before the screen opens, or the first reply could arrive before the two returns. Let go
  // last, it must not add a second row for signing in.
  const release = await app.hold(SIGN_IN)
  await app.go(tasks)
  await app.press('去抽奖')
  await app.page.goBack()
  await app.press('去签到')
  await app.page.goBack()
  await expect.poll(app.route).toBe(tasks)
  release()
  await app.settled()
  expect(await app.top('.task-row').filter({ hasText: '签到活动' }).count()).toBe(1)
})

it('a reload that fails leaves the tasks and the points as they were', async () => {
  const app = await openScreen(tasks, { signedIn: true })
  await app.sees('去签到')
  const reply = { status: 0, msg: '稍后再来', data: null }
  await app.control({
    force: [CONFIG, '/market_exchange_store/userDetail'].map(path => ({ path, reply, times: 2 })),
  })
  await app.pullDown()
  await app.confirm('稍后再来')
  await app.shown('.screen.top .points-head b').toBe('39.00')
  expect(await app.top('.task-row').count()).toBe(8)
})

it('who turns back from the login is not asked again until they want to', async () => {
  const app = await openStarted()
  await app.go(tasks)
  await app.confirm('当前未登录')
  await app.sees('立即登录')
  await app.page.goBack()
  await app.press('重试')
  await app.confirm('当前未登录')
  await app.logIn()
  await app.sees('去签到')
  // The request went out once, after the login: neither attempt before it had sent one.
  expect(await app.asked(CONFIG)).toHaveLength(1)
})

it('the ledger loads on while its end is in sight', async () => {
  const app = await openScreen(ledger, { signedIn: true })
  await expect.poll(() => app.top('li').count()).toBe(20)
})

it('the ledger tells what came and what went, page by page', async () => {
  const app = await openStarted({ signedIn: true })
  // Amounts are kept in thousandths: -1,234,567,890 shows as -1234567.89. The 0 added after it is
  // listed first, as the newest change leads.
  addPoints(app.operator, 20001, -1_234_567_890, '兑换' + '很长的商品名'.repeat(8))
  addPoints(app.operator, 20001, 0, '没有中奖')
  await app.go(ledger)
  await app.shown('.screen.top li b').toContain('+0,-1234567.89,')
  // The second page follows by itself, as the end of the first is in sight.
  await expect.poll(() => app.top('li').count()).toBe(20)

  await app.control({
    force: {
      path: '/market_invite/userBalanceChange',
      reply: { status: 0, msg: '稍后再来' },
      times: 2,
    },
  })
  await app.toEnd()
  await app.confirm('稍后再来')
  await app.press('点击重试')
  await expect.poll(() => app.top('li').count()).toBe(30)
  // Scrolls again on each poll, since reaching the end brings ten more rows at a time, until the
  // rows match the operator's own count.
  await expect
    .poll(async () => {
      await app.toEnd()
      return app.top('li').count()
    })
    .toBe(pointsOf(app.operator, 20001).changes.length)
  await app.sees('没有更多了')
})
