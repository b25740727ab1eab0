import { expect, it } from 'vitest'
import { freeDrawsUsed, prizes } from '../demo/wheel/records'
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
  for (const each of prizes(app.operator)) each.weight = each.name === prize ? 1 : 0
  freeDrawsUsed(app.operator).set(20001, 3 - free)
  await app.go(draw)
  await purse().toBe(`云豆:17.00抽奖次数:${free}`)
}

it('draws for free, then for points, and puts what was won among the prizes', async () => {
  await open({ free: 1 })
  await button().click()
  await purse().toBe('云豆:17.00抽奖次数:0')
  await button().click()
  await endRun()
  await app.confirm('恭喜你中奖啦！获得5元外卖券')

  await button().click()
  await app.confirm('抽一次需消耗5云豆', '取消')
  await button().click()
  await app.confirm('抽一次需消耗5云豆')
  await purse().toBe('云豆:12.00抽奖次数:0')
  await endRun()
  await app.confirm('恭喜你中奖啦！获得5元外卖券')
  expect(await draws()).toBe(2)

  await app.tap('奖品')
  await expect.poll(() => app.top('li').count()).toBe(10)
  expect(await app.top('li').first().innerText()).toContain('5元外卖券')
})
