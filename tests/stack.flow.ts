/*
 * Checks how screens pile up and go away as the customer moves forward, back and between tabs.
 * `screens` counts those in the document, covered ones included, and `scrolled` reads the position
 * of the top one. The tests poll the count after each step, because a screen stays in the document
 * until its transition is over. The browser's own history is used for going back, so its address
 * and the stack must agree.
 */
import { expect, it } from 'vitest'
import { openApp, openStarted, type App } from './app'

let app: App

const screens = () => app.page.locator('.screen').count()
const scrolled = () => app.page.evaluate(() => document.querySelector('.top .page')!.scrollTop)

it('goes back through screens as a phone does, and finds each as it was left', async () => {
  app = await openApp()
  const { page } = app
  await page.getByRole('img', { name: '公告' }).waitFor()
  // The added height makes the page scroll however little it contains.
  await page.addStyleTag({
    content: '.page::after { content: ""; display: block; height: 2000px }',
  })
  await page.evaluate(() => (document.querySelector('.top .page')!.scrollTop = 60))

  await page.getByRole('img', { name: '公告' }).click()
  await expect.poll(app.route).toBe('/pagesCommon/announce-list?type=0')
  await page.goBack()
  await expect.poll(app.route).toBe('/pages/index/index')
  // One screen left means that the list is gone, so the position read next is that of the home.
  await expect.poll(screens).toBe(1)
  expect(await scrolled()).toBe(60)

  await page.goForward()
  await expect.poll(screens).toBe(2)
  // The reload happens on the second screen, so going back has to build the home from nothing.
  await page.reload()
  await app.sees('公告列表')
  expect(app.route()).toBe('/pagesCommon/announce-list?type=0')
  await page.goBack()
  await page.getByRole('img', { name: '公告' }).waitFor()
})

it('switches between tabs, which stay as they are and are never piled up', async () => {
  app = await openApp('', { stored: { appGetLocation: true } })
  const { page } = app
  for (const tab of ['跑腿', '我的', '外卖', '跑腿']) await app.tap(tab)
  await expect.poll(app.route).toBe('/pages/tabbar/rider-index')
  // Four taps reach three different tabs, and each has one screen. The history index of 0 shows
  // that switching adds no step back.
  expect(await screens()).toBe(3)
  expect(await page.evaluate(() => history.state.index)).toBe(0)
})

it('opens a shared link in its zone, with the way to the home in place of the way back', async () => {
  app = await openApp('/#/pagesCommon/announce-list?is_share=true&zone_id=103')
  await app.sees('公告列表')
  await app.page.getByRole('button', { name: '首页' }).click()
  await expect.poll(app.route).toBe('/pages/index/index')
})

it('takes the indicator of a slow request away with its screen', async () => {
  app = await openStarted()
  const mask = app.page.locator('.notice.mask')
  // Never released here, so the indicator can only vanish together with its screen.
  await app.hold('/agency/getOrderPreinstallAddresses')
  await app.go('/pagesCommon/pre-address-list?type=select')
  await mask.waitFor()
  await app.page.goBack()
  // Well before the request gives up by itself.
  await mask.waitFor({ state: 'detached', timeout: 10_000 })
  expect(await app.page.locator('dialog[open]').count()).toBe(0)
})

it('leaves nothing behind after fifty screens', async () => {
  app = await openApp()
  const { page } = app
  const bar = page.getByRole('img', { name: '公告' })
  const debug = await page.context().newCDPSession(page)
  const measure = async () => {
    // Garbage is collected first, so that only nodes and listeners still in use are counted. The
    // session speaks the DevTools protocol, which needs a Chromium browser.
    await debug.send('HeapProfiler.collectGarbage')
    const { nodes, jsEventListeners } = await debug.send('Memory.getDOMCounters')
    return nodes + jsEventListeners
  }
  const visit = async () => {
    await bar.click()
    await expect.poll(screens).toBe(2)
    await page.goBack()
    await expect.poll(screens).toBe(1)
  }
  // The first visits may fill caches that rightly stay, so they come before the first measurement.
  for (let i = 0; i < 5; i++) await visit()
  await app.settled()
  const before = await measure()
  for (let i = 0; i < 50; i++) await visit()
  await app.settled()
  // With 1000 counted before, two nodes left by each of the fifty visits would make 1100, above
  // the limit of 1050.
  expect(await measure()).toBeLessThan(before * 1.05)
})

it('closes what is open on the first screen before it leaves the app', async () => {
  app = await openApp()
  const { page } = app
  await page.getByRole('button', { name: '分享' }).first().click()
  await app.sees('发送给朋友')
  // The first step back only closes the sheet; the second leaves the app for the blank page it was
  // opened from.
  await page.goBack()
  await page.getByText('发送给朋友').waitFor({ state: 'hidden' })
  // The browser was a step below meanwhile.
  await expect.poll(app.route).toBe('/pages/index/index')
  await page.goBack()
  await expect.poll(() => page.url()).toBe('about:blank')
})

it('goes back through more screens than a browser remembers', async () => {
  app = await openStarted({ signedIn: true })
  const { page } = app
  // More than the fifty entries that Chromium keeps for a tab.
  const most = 55
  const openMany = async () => {
    for (let open = 1; open <= most; open++) {
      await app.go(`/pages/user/set?number=${open}`)
      // The first screen counts as well, so after the 55th there are 56.
      await expect.poll(screens).toBe(open + 1)
    }
  }
  await openMany()
  for (let left = most; left > 0; left--) {
    await page.goBack()
    await expect.poll(screens).toBe(left)
  }
  // Logging out from this depth must drop the whole pile: one new screen makes two, and going back
  // from it leads to the tab.
  await openMany()
  await app.tap('退出登录')
  await app.confirm('确定要退出登录吗')
  await expect.poll(app.route).toBe('/pages/tabbar/user-index')
  await app.go('/pages/user/set')
  await expect.poll(screens).toBe(2)
  await page.goBack()
  await expect.poll(app.route).toBe('/pages/tabbar/user-index')
})
