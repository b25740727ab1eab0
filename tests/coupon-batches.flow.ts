/*
 * Claims coupon batches on their own screen and on the home, and checks the captions and colours
 * of their buttons as batches are claimed, sold out, opened or closed. Most tests run on a clock
 * of their own: a list that was loaded less than a second ago is not loaded again, so they pass a
 * second wherever a fresh list matters. Each claim is counted through app.asked, as a wrong
 * caption could hide a second one.
 */
import { expect, it } from 'vitest'
import { onAnyServer } from './any-server'
import { openHome, openScreen, openStarted, type App } from './app'

const screen = '/pagesCoupon/sky-coupon'
const [batches, claim] = ['/home/gods', '/coupon/godBatch']

const row = (app: App, name: string) => app.top('li.batch').filter({ hasText: name })
const button = (app: App, name: string) => row(app, name).locator('.claim')
/** Loads that follow each other within a second are dropped. */
const passSecond = (app: App) => app.page.clock.runFor(1000)
const close = (app: App) => app.page.getByRole('button', { name: '关闭' }).click()

onAnyServer('claims a batch once, however slow the news of it, and records it', async () => {
  const app = await openScreen(screen, { signedIn: true, ownClock: true })
  // The double click must lead to a single claim, which the count of claim requests below
  // confirms.
  await button(app, '奶茶手气券').dblclick()
  await app.sees('共领取2张，请在3天内使用')
  await passSecond(app)
  // Held from here, the list that is loaded after the claim stays out. The button must say 今日已领
  // from what the screen knows itself, and a further click must not claim again.
  const release = await app.hold(batches)
  await close(app)
  await button(app, '奶茶手气券').click()
  expect(await button(app, '奶茶手气券').innerText()).toBe('今日已领')
  release()
  expect(await app.asked(claim)).toEqual([{ _id: '32' }])

  await app.tap('领取记录')
  const records = app.page.locator('.records li')
  await expect.poll(() => records.count()).toBe(10)
  expect(await records.first().innerText()).toMatch(
    /奶茶手气券\s+\d\.\d\d元\s+\d\d-\d\d [\d:]+\s+未使用/,
  )
  // The records come in pages: 10 at first, and the remaining 6 when the last one scrolls into
  // view.
  await records.last().scrollIntoViewIfNeeded()
  await expect.poll(() => records.count()).toBe(16)
})

it('asks a visitor to sign in, and tells one who comes too late', async () => {
  const app = await openScreen(screen, { ownClock: true })
  await button(app, '周末大餐券').click()
  await app.confirm('当前未登录', '取消')
  await button(app, '今日外卖神券').click()
  await app.confirm('当前未登录')
  await app.logIn()
  await app.sees('优惠券列表')
  // The login does not carry out the click that led to it; the customer has to claim again.
  expect(await app.asked(claim)).toEqual([])

  await passSecond(app)
  // Empties the batch after the list was loaded, so the button still offers it. The refusal then
  // has to bring the caption up to date.
  await app.control({ set: { 'batches.31.unused': 0 } })
  await button(app, '今日外卖神券').click()
  await app.confirm('来晚了，已经领完')
  await expect.poll(() => button(app, '今日外卖神券').innerText()).toBe('已领完')
  await button(app, '周末大餐券').click()
  await row(app, '周末大餐券').getByText('查看领取时间').click()
  await app.sees('周五、六、日可领')
  // The one claim is that for the empty batch. Pressing the button of a batch that is not open on
  // this day sends none.
  expect(await app.asked(claim)).toHaveLength(1)
})

it('keeps its list when a pull-down fails, and offers a retry where there is none yet', async () => {
  const refusal = { path: batches, reply: { status: 0, msg: '系统繁忙' }, times: 2 }
  const app = await openScreen(screen + '?is_share=true', {
    ownClock: true,
    control: { force: refusal },
  })
  await app.confirm('系统繁忙')
  await app.press('重试')
  await button(app, '早餐券').waitFor()

  await passSecond(app)
  await app.control({ force: refusal })
  await app.pullDown()
  await app.confirm('系统繁忙')
  // The caption comes from the list loaded before the pull-down, which the refusal must leave in
  // place.
  expect(await button(app, '早餐券').innerText()).toBe('已领完')
})

it('opens a batch when its hour has come, and closes it again', async () => {
  const app = await openStarted({ signedIn: true, ownClock: true })
  await app.control({
    set: {
      'batches.31.open_hours': [{ start_at: '15:40', end_at: '16:00' }],
      'batches.36.unused': 0,
    },
  })
  await app.go(screen)
  const caption = () => button(app, '今日外卖神券').innerText()
  const look = (name: string) =>
    button(app, name).evaluate(node => getComputedStyle(node).background)
  await expect.poll(caption).toBe('待开放')
  // A batch that is yet to open has the same background as one that can be claimed, while one that
  // is sold out differs.
  expect(await look('今日外卖神券')).toBe(await look('奶茶手气券'))
  expect(await look('早餐券')).not.toBe(await look('奶茶手气券'))
  // The batch is open for the 20 minutes from 15:40. After 31 minutes it must be open and after 61
  // closed, so the test has to start between 15:09 and 15:29.
  for (const [minutes, state] of [
    [31, '立即领'],
    [30, '待开放'],
  ] as const) {
    // Two clocks have to move together: the operator's, counted in seconds, and the page's,
    // counted in milliseconds. 31 minutes are 1,860 and 1,860,000.
    await app.control({ clock: minutes * 60, forget: true })
    await app.page.clock.fastForward(minutes * 60_000)
    await expect.poll(caption).toBe(state)
    expect(await app.asked(batches)).toHaveLength(1)
  }
})

it('hands out the first batches on the home, too, where one that opens later is paler', async () => {
  const set = { 'batches.32.open_hours': [{ start_at: '18:00', end_at: '20:00' }] }
  const app = await openHome({ signedIn: true, ownClock: true, control: { set } })
  const look = (name: string) =>
    button(app, name).evaluate(node => getComputedStyle(node).backgroundImage)
  await expect.poll(() => look('今日外卖神券')).toContain('gradient')
  expect(await look('奶茶手气券')).toBe('none')
  await button(app, '今日外卖神券').click()
  await app.sees('领取成功')
  // Without this second the list asked for on the way back would be dropped, and the remaining
  // number would stay out of date.
  await passSecond(app)
  await app.tap('查看优惠券')
  await expect.poll(app.route).toBe('/pagesCoupon/coupon-list')
  await app.page.goBack()
  await app.page.getByText('领取成功').waitFor({ state: 'detached' })
  await expect.poll(() => row(app, '今日外卖神券').innerText()).toContain('剩余85张')
  expect(await app.top('li.batch').count()).toBe(2)
  await app.page.getByRole('button', { name: '查看更多' }).click()
  await expect.poll(app.route).toBe(screen)
})
