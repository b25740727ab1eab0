/*
 * Checks how the app copes when its code files vanish after a deploy, load slowly or can't be
 * fetched without a network. `hosting` puts two routes in front of the server that share one
 * `host` record: one changes the start page with each build, the other answers 404 for the files
 * that are gone. A test calls `deploy` to alter that record, opens a screen that needs the lost
 * file, and reads `reloads`. The count begins after the app is open, so the first load is not in
 * it.
 */
import { expect, it } from 'vitest'
import { openHome, type App } from './app'
import { noodles, openCheckout } from './checkout/steps'
import { customer } from './ordering'

const SETTINGS = '/pages/user/set'
const FAILED = '页面没有打开'

/** Stands between the app and its server, and counts how often the app is loaded anew. */
async function hosting({ page, url }: App) {
  // This pattern matches only an empty string, so no asset is refused before the first deploy.
  const host = { build: 0, reloads: 0, gone: /^$/, staysGone: false }
  await page.route(
    ({ origin, pathname }) => origin === url && pathname === '/',
    async route => {
      // The app also fetches this page without navigating, which `withoutWidget` waits for. Only a
      // navigation counts as a reload and may bring the files back.
      if (route.request().isNavigationRequest()) {
        host.reloads++
        if (!host.staysGone) host.gone = /^$/
      }
      const response = await route.fetch()
      // The script does nothing when it runs; its address is what makes one build's page differ
      // from the next. Build 0 leaves the page as it is, and the first deploy adds
      // `data:text/javascript,1`.
      const script = `<script type="module" src="data:text/javascript,${host.build}"></script>`
      await route.fulfill({ response, body: (await response.text()) + (host.build ? script : '') })
    },
  )
  await page.route('**/assets/*', route =>
    host.gone.test(route.request().url()) ? route.fulfill({ status: 404 }) : route.continue(),
  )
  return {
    reloads: () => host.reloads,
    /** Files of the running build go. They are back after a reload, unless the new build is broken. */
    deploy: (gone: RegExp, staysGone = false) =>
      Object.assign(host, { build: host.build + 1, gone, staysGone }),
  }
}

it('loads itself anew after each deploy, at the wanted screen and with a way back', async () => {
  const app = await openHome()
  const { deploy, reloads } = await hosting(app)
  deploy(/\/set-/)
  await app.go(SETTINGS)
  await app.sees('检查更新')
  expect(reloads()).toBe(1)

  // The app has already reloaded once for build 1. Build 2 must earn it another reload, and the
  // way back must survive that.
  deploy(/\/web-/)
  await app.go('/pagesCommon/web')
  await expect.poll(reloads).toBe(2)
  await app.press('返回')
  await app.sees('检查更新')
})

it('does so once by itself where that does not help, and again when asked', async () => {
  const app = await openHome()
  const { deploy, reloads } = await hosting(app)
  deploy(/\/set-/, true)
  await app.go(SETTINGS)
  await app.sees(FAILED)
  // With `staysGone` the file is still missing after the reload, so an app that reloaded at each
  // failure would never stop.
  expect(reloads()).toBe(1)
  await app.tap('重试')
  await expect.poll(reloads).toBe(2)
  await app.sees(FAILED)
  expect(reloads()).toBe(2)
})

it('stays as it is without a network, and opens the screen when that is back', async () => {
  const app = await openHome({ ownClock: true })
  // A second after the start, the app looks for a network once.
  await app.page.clock.runFor(1000)
  await app.settled()
  // Going offline before the fetch ahead makes that fail, so the code of the settings is not at
  // hand when they are opened.
  await app.page.context().setOffline(true)
  // Soon after, it fetches ahead what the home leads to.
  await app.page.clock.runFor(2000)
  await app.go(SETTINGS)
  await app.tap('重试')
  await app.shown('.failed').toBe('当前网络已断开，请检查网络设置重试')
  await app.page.context().setOffline(false)
  await app.tap('重试')
  await app.sees('检查更新')
})

it('leads back from a screen with a bar of its own that is slow or has failed', async () => {
  const app = await openHome()
  const { deploy } = await hosting(app)
  // A handler that neither answers nor passes the request on leaves it pending, which makes the
  // screen slow without end.
  await app.page.route('**/assets/zone-list-1-*', () => {})
  await app.go('/pagesCommon/zone-list-1')
  await app.press('返回')
  await expect.poll(app.route).toBe('/pages/index/index')

  deploy(/\/viewOrder-/, true)
  await app.go('/pages/orders/viewOrder?order_id=1')
  await app.sees(FAILED)
  await app.press('返回')
  await app.sees('云澜老城')
})

it('lets the customer go on when code fetched ahead is gone, and keeps their cart', async () => {
  const app = await customer({ 'settings.open_shopping_cart': 0 })
  const { deploy, reloads } = await hosting(app)
  deploy(/\/settlement-/)
  // Filling the cart makes the app fetch the checkout's code, so both the deploy and this listener
  // have to be in place before.
  const fetchedAhead = app.page.waitForResponse(/settlement-/)
  await app.fillCart([['重庆小面', 1]])
  await fetchedAhead
  await app.top('.goods-card').filter({ hasText: '重庆小面' }).first().getByLabel('增加').click()
  await app.shown('.cart-bar').toContain('去结算')
  // A lost fetch ahead costs no reload; only the move to the checkout below does.
  expect(reloads()).toBe(0)

  await app.toCheckout()
  expect(reloads()).toBe(1)
  await app.shown('.settlement').toContain('重庆小面')
})

/**
 * Leaves the app at a checkout for pick-up whose map file is gone. It returns only after the app
 * has fetched the start page again, so its callers can count on the new build having been looked
 * for, with no reload so far.
 */
async function withoutWidget() {
  const app = await openCheckout({ ...noodles, overHome: true })
  const { deploy, reloads } = await hosting(app)
  deploy(/\/shop-map-/)
  const lookedForBuild = app.page.waitForEvent(
    'requestfinished',
    sent => sent.url() === app.url + '/',
  )
  await app.tab('到店自取')
  await lookedForBuild
  await app.total().toBe('¥25.00')
  // `splice(0)` empties the list as it reads it, so the expected fault doesn't stay in
  // `app.faults`.
  expect(app.faults.splice(0).join()).toContain('shop-map')
  expect(reloads()).toBe(0)
  return { ...app, reloads }
}

it('takes up the new build with the next screen when a widget is gone', async () => {
  const app = await withoutWidget()
  await app.go(SETTINGS)
  await app.sees('检查更新')
  expect(app.reloads()).toBe(1)
})

it('still gets a remark to the order when its screen takes up the new build', async () => {
  const app = await withoutWidget()
  await app.row('备注留言')
  // The reload happens on the way to the remark, so the checkout's state is lost from memory. The
  // remark, the sum of ¥25.00 and the pick-up, kind '1', must all outlast it.
  await expect.poll(app.reloads).toBe(1)
  await app.top('textarea').fill('花生过敏')
  await app.tap('完成')
  await app.shown('.order-bill').toContain('花生过敏')
  await app.total().toBe('¥25.00')
  const { kind, shops } = await app.placed()
  expect(kind).toBe('1')
  expect(shops).toContain('花生过敏')
})
