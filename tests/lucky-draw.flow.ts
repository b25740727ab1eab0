/*
 * Plays the lucky draw against an operator whose weights and used draws are set by hand, so that
 * the prize and the number of free draws are known in advance. The helpers read the shared `app`,
 * which each test sets first. A reply settles the prize, but the screen tells it only after the
 * run, and several tests disturb the time in between by leaving, reloading or losing the reply.
 * Where the visit has its own clock, a run ends when endRun moves that clock on.
 */
import { expect, it } from 'vitest'
import { freeDrawsUsed, prizes } from '../demo/wheel/records'
import { onAnyServer } from './any-server'
import { openScreen, type App, type Visit } from './app'

let app: App

const draw = '/pagesLuckyWheel/lucky-wheel/lucky-wheel'
const button = () => app.top('.lucky-grid button')
const purse = () => app.shown('.screen.top .purse')
const draws = async () => (await app.asked('/turntable/draw')).length
/** No run takes longer. */
const endRun = () => app.page.clock.runFor(14_000)

/** Opens the draw when luck can only give one prize. */
async function open({
  prize = '5元外卖券',
  free = 3,
  ...visit
}: Visit & { prize?: string; free?: number } = {}) {
  app = await openScreen('/pages/user/set', { signedIn: true, ownClock: true, ...visit })
  // Only the named prize keeps any weight, which leaves chance no choice.
  for (const each of prizes(app.operator)) each.weight = each.name === prize ? 1 : 0
  // Three draws are free in all, so `free: 1` is entered as 2 already used.
  freeDrawsUsed(app.operator).set(20001, 3 - free)
  await app.go(draw)
  await purse().toBe(`云豆:39.00抽奖次数:${free}`)
}

onAnyServer('draws for free, then for points, and puts what was won among the prizes', async () => {
  await open({ free: 1 })
  await button().click()
  await purse().toBe('云豆:39.00抽奖次数:0')
  await button().click()
  await endRun()
  await app.confirm('恭喜你中奖啦！获得5元外卖券')

  await button().click()
  await app.confirm('抽一次需消耗5云豆', '取消')
  await button().click()
  await app.confirm('抽一次需消耗5云豆')
  // The 5 points are gone once the price is accepted, before the run ends: 39 - 5 = 34.
  await purse().toBe('云豆:34.00抽奖次数:0')
  await endRun()
  await app.confirm('恭喜你中奖啦！获得5元外卖券')
  expect(await draws()).toBe(2)

  await app.tap('奖品')
  await expect.poll(() => app.top('li').count()).toBe(10)
  expect(await app.top('li').first().innerText()).toContain('5元外卖券')
})

const told = '恭喜你中奖啦！获得5元外卖券'

// Each entry breaks into a run in its own way and comes back to the draw, where the prize is still
// to be told. The first two also let the run's full time pass elsewhere, to show that no dialog
// opens over another screen.
it.each([
  [
    'covered',
    async () => {
      await app.tap('规则')
      await expect.poll(app.route).toContain('common-rule')
      await endRun()
      await app.noDialog()
      await app.page.goBack()
    },
  ],
  [
    'left',
    async () => {
      await app.page.goBack()
      await expect.poll(app.route).toBe('/pages/user/set')
      await endRun()
      await app.noDialog()
      await app.go(draw)
    },
  ],
  ['reloaded', () => app.page.reload()],
])('tells a prize once whose run was %s, when the customer looks again', async (_, interrupt) => {
  await open()
  await button().click()
  await purse().toBe('云豆:39.00抽奖次数:2')
  await app.page.clock.runFor(1000)
  await interrupt()
  await app.confirm(told)

  await button().click()
  await purse().toBe('云豆:39.00抽奖次数:1')
  await endRun()
  await app.confirm(told)
  // Both draws were made by taps; coming back told the first prize without asking the operator for
  // another.
  expect(await draws()).toBe(2)
})

it('tells nothing of a prize before its run has ended, and lets nobody leave before it begins', async () => {
  await open({ prize: '88云豆' })
  // Holds the reply, so that the way back is tried while the draw is under way but its run hasn't
  // begun.
  const release = await app.hold('/turntable/draw')
  await button().click()
  await expect.poll(draws).toBe(1)
  await app.page.goBack()
  release()
  await purse().toBe('云豆:39.00抽奖次数:2')
  await app.settled()
  // The purse is read again once all is settled: the prize of 88 must not show before the run
  // ends, when 39 becomes 127.
  await purse().toBe('云豆:39.00抽奖次数:2')
  await endRun()
  await app.confirm('恭喜你中奖啦！获得88云豆')
  await purse().toBe('云豆:127.00抽奖次数:2')
})

const drawn = (data: object) => ({ status: 1, msg: '', data })

it.each([
  ['tells nothing', { status: 1, msg: '', data: null }, '结果请在「奖品」中查看'],
  ['tells nothing in another hand', drawn([]), '结果请在「奖品」中查看'],
  ['is refused', { status: 0, msg: '活动太火爆了' }, '活动太火爆了'],
  [
    'gives a prize that the grid lacks',
    drawn({ id: 99, name: '神秘大礼', is_win: 1, result: { status: 1 } }),
    '恭喜你中奖啦！获得神秘大礼',
  ],
  [
    'went wrong at the operator',
    drawn({ id: 5, is_win: 0, result: { status: 0, msg: '奖品刚刚发完' } }),
    '奖品刚刚发完',
  ],
])('can draw again after a draw that %s', async (_, reply, message) => {
  await open()
  await app.control({ force: { path: '/turntable/draw', reply } })
  await button().click()
  await expect.poll(draws).toBe(1)
  // The run begins with the reply.
  await app.settled()
  await endRun()
  await app.confirm(message)
  // The forced reply stands in for the operator's draw, so no free one is used up and all 3
  // remain.
  await purse().toBe('云豆:39.00抽奖次数:3')
  await button().click()
  await expect.poll(draws).toBe(2)
})

it('asks for the price after a draw whose reply was lost, if that was the last free one', async () => {
  await open({ free: 1 })
  // The operator makes the draw and only its reply is lost. The last free one is then gone, so
  // drawing again would cost points, which is why the next tap has to ask.
  await app.loseReply('/turntable/draw')
  await button().click()
  await app.confirm('请求错误啦', '取消')
  await button().click()
  await app.confirm('上一次抽奖可能已完成', '用5云豆再抽一次')
  await expect.poll(draws).toBe(2)
})

it('leads to a prize whose reply a reload has cut off', async () => {
  await open()
  await app.hold('/turntable/draw')
  await button().click()
  await expect.poll(draws).toBe(1)
  await app.page.reload()
  await purse().toBe('云豆:39.00抽奖次数:2')
  await button().click()
  await app.confirm('上一次抽奖可能已完成', '查看奖品')
  await app.shown('.screen.top li >> nth=0').toContain('5元外卖券')
  // Still one request: the tap led to the prizes instead of drawing again.
  expect(await draws()).toBe(1)
})

it('asks for the price after the last free draw was used on another screen', async () => {
  await open({ free: 1 })
  await app.tap('奖品')
  await expect.poll(app.route).toContain('prize-list')
  // Uses up the last free draw while another screen is open; the purse must have caught up on
  // return.
  freeDrawsUsed(app.operator).set(20001, 3)
  await app.page.goBack()
  await purse().toBe('云豆:39.00抽奖次数:0')
  await button().click()
  await app.confirm('抽一次需消耗5云豆')
})

it('shows that it waits for the free draws before it asks for the price', async () => {
  app = await openScreen('/pages/user/set', { signedIn: true })
  freeDrawsUsed(app.operator).set(20001, 3)
  const releases = [await app.hold('/turntable/qualifies'), await app.hold('/turntable/qualifies')]
  await app.go(draw)
  await button().click()
  await app.sees('加载中...')
  for (const release of releases) release()
  await app.confirm('抽一次需消耗5云豆')
})

it('leaves it to the operator whether a draw is allowed, unless it can cost points', async () => {
  const force = { path: '/turntable/qualifies', reply: { status: 0, msg: '稍后再试' }, times: 9 }
  const control = { set: { 'wheel.qualifies_type': 'ORDER' }, force }
  app = await openScreen(draw, { signedIn: true, control })
  await app.confirm('稍后再试')
  await button().click()
  await expect.poll(draws).toBe(1)
})

it('leads a visitor to the login and then shows the draw, or home if they decline', async () => {
  app = await openScreen(draw, { stored: {} })
  await app.confirm('当前未登录，请点击登录')
  await app.logIn()
  await purse().toBe('云豆:39.00抽奖次数:3')

  app = await openScreen(draw, { stored: {} })
  await app.confirm('当前未登录，请点击登录', '取消')
  await expect.poll(app.route).toBe('/pages/index/index')
})

it('lists the prizes page by page, with the way to each', async () => {
  app = await openScreen('/pagesLuckyWheel/prize-list/prize-list', { signedIn: true })
  await app.top('li').first().waitFor()
  await app.top('.page').evaluate(page => page.scrollTo({ top: 100_000 }))
  await app.sees('没有更多了')
  expect(await app.top('li').count()).toBe(12)
  // The 12 prizes come in two pages, and the second is asked for just once, on reaching the end.
  expect((await app.asked('/turntable/myPrizes')).map(({ page }) => page)).toEqual(['1', '2'])

  await expect.poll(() => app.top('li .colour-tag').allInnerTexts()).toContain('已取消')
  expect(await app.top('li button:enabled').count()).toBe(4)
  await app.press('3元跑腿券')
  await expect.poll(app.route).toBe('/pagesCoupon/coupon-list')
})
