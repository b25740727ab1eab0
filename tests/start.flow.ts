/*
 * Starts the app under different operators, addresses and clocks, and checks which screen the
 * customer reaches. The operator's kind is chosen in the address or changed on the server before a
 * reload, and the route or a visible text gives the result. The last test opens no app: it reads
 * the built files, so a build has to exist.
 */
import { readdir, readFile } from 'node:fs/promises'
import { expect, it } from 'vitest'
import type { Mode } from '../demo/modes'
import { built } from '../demo/start'
import { openApp, openHome, type App } from './app'

let app: App

it('draws the home of the zone, signed as the operator wants it', async () => {
  app = await openHome()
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
  await expect.poll(app.route).toBe(path)
  // An empty text means that the route alone is checked.
  if (text) await app.sees(text)
})

it('leaves customers where they have gone while the tabs were on their way', async () => {
  app = await openHome()
  // The tabs are held across the reload and released after the customer has moved on; the late
  // reply must not pull them away from the settings.
  const release = await app.hold('/agency/getDiyNav')
  await app.page.reload()
  await app.sees('我的')
  await app.go('/pages/user/set')
  await app.sees('帮助中心')
  release()
  await app.settled()
  expect(app.route()).toBe('/pages/user/set')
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
  // The hour shown has to stay that of the shop, not one converted to the visitor's zone.
  app = await openApp('', { timezoneId: 'Europe/Helsinki' })
  await app.tap('甜品蛋糕')
  await app.sees('21:30 打烊')
})

it('starts on any tab that is opened by its address', async () => {
  app = await openApp('/#/pages/tabbar/user-index')
  await app.tap('外卖')
  await app.sees('云澜老城')
})

it('leads home from addresses that name no screen', async () => {
  app = await openApp('/#/pages/nothing/here?id=1')
  await app.sees('云澜老城')
  await app.go('/pages/user/set')
  await expect.poll(app.route).toBe('/pages/user/set')
  // The same must hold inside the running app as for the address it started with.
  await app.go('/pages/nothing/either')
  await app.sees('云澜老城')
})

it('leaves the whole page’s styles as they are once it has started, whatever loads later', async () => {
  const read = (name: string) => readFile(new URL(name, built), 'utf8')
  const page = await read('index.html')
  const sheets = (await readdir(new URL('assets/', built))).filter(name => name.endsWith('.css'))
  // Sheets that the page does not name are the ones that load later.
  const late = sheets.filter(name => !page.includes(name))
  // Without a late sheet the loop below would check nothing and still pass.
  expect(late).not.toEqual([])
  // Rules for `:root` or `:host` would reach beyond the screen that brought them. The file name is
  // given as the message of a failure.
  for (const name of late) expect(await read('assets/' + name), name).not.toMatch(/:root|:host/)
})
