import { afterEach, describe, expect, it } from 'vitest'
import type { Mode } from '../demo/modes'
import type { ForcedReply } from '../demo/protocol/control'
import { openApp, useBrowser, type App } from './app'

useBrowser()

let app: App
afterEach(() => app.close())

const route = () => new URL(app.page.url()).hash.slice(1)

it('draws the home of the zone, signed as the operator wants it', async () => {
  app = await openApp()
  await app.sees('云澜老城')
  const { received } = await app.control()
  expect(received.map(request => request.path)).toContain('/user/getDiyInfo')
})

it.each([
  ['absent', '/pagesCommon/attract-investment', '区域未开通服务'],
  ['list', '/pagesCommon/zone-list-1', ''],
  ['hand', '/pagesCommon/zone-list-2', ''],
  ['closed', '/pagesCommon/close-order', '台风天气'],
])('meets an operator of the kind "%s"', async (mode, path, text) => {
  app = await openApp('/?operator=' + mode)
  await expect.poll(route, { timeout: 8000 }).toBe(path)
  if (text) await app.sees(text)
})

it('shows a home also to those who come by a link that names no zone', async () => {
  app = await openApp('/#/pages/index/index?is_share=true')
  await app.sees('云澜老城')
})

it.each([
  ['absent', '区域未开通服务'],
  ['closed', '台风天气'],
])('finds the home on a reload once the "%s" operator has opened', async (mode, text) => {
  app = await openApp()
  await app.control({ mode: mode as Mode })
  await app.page.reload()
  await app.sees(text)
  await app.control({ mode: 'city' })
  await app.page.reload()
  await app.sees('云澜老城')
})

it('meets shops that keep their hours by the clock of a visitor from elsewhere', async () => {
  app = await openApp('', { timezoneId: 'Europe/Helsinki' })
  await app.page.locator('article h3').first().waitFor()
  await app.tap('甜品蛋糕')
  await app.sees('21:30 打烊')
})

it('starts on any tab that is opened by its address', async () => {
  app = await openApp('/#/pages/tabbar/user-index')
  await app.tap('外卖')
  await app.sees('云澜老城')
})

describe('whatever the server answers, the customer can go on', () => {
  const cases: [name: string, reply: Omit<ForcedReply, 'path'>, dialog: string][] = [
    ['refused', { reply: { status: 0, msg: '系统维护' } }, '系统维护'],
    ['login expired', { reply: { status: -1, msg: '' } }, '登录失效，请重新登录'],
    ['unknown code', { reply: { status: -9, msg: '?' } }, '"?"'],
    ['a web page', { reply: '<!DOCTYPE html>' }, '请求错误啦'],
    ['broken JSON', { reply: '{"status":' }, 'getDiyInfo'],
    ['missing fields', { reply: { status: 1 } }, ''],
    // The first failure is made good by asking again.
    ['HTTP 500', { reply: '', http: 500, times: 2 }, '服务器开小差了'],
  ]

  it.each(cases)('%s', async (_, reply, dialog) => {
    app = await openApp()
    await app.sees('云澜老城')
    await app.control({ force: { path: '/user/getDiyInfo', ...reply } })
    await app.page.reload()
    if (dialog) {
      await expect.poll(app.dialog).toContain(dialog)
      await app.page.locator('dialog[open] button').first().click()
    }
    await app.tap('我的')
    await expect.poll(route).toBe('/pages/tabbar/user-index')
  })

  it('no connection', async () => {
    app = await openApp()
    await app.sees('云澜老城')
    await app.page.route('**/api/**', request => request.abort())
    await app.page.reload()
    await expect.poll(app.dialog).toContain('请求错误啦')
    await app.page.unroute('**/api/**')
    while (await app.page.locator('dialog[open]').count()) {
      await app.page.locator('dialog[open] button').last().click()
      await app.page.waitForTimeout(300)
    }
    await app.sees('云澜老城')
  })
})
