/*
 * Opens the app through scanned codes and shared cards, and checks where they lead and what lies
 * beneath on the way back. Most links are opened in a fresh app; some are sent to one that is
 * already running, wrapped in the q parameter of the home page. Routes and place names on the
 * screen tell which zone was chosen. The tests share one variable for the app, which each of them
 * sets before using it.
 */
import { expect, it } from 'vitest'
import { openApp, openHome, type App } from './app'

let app: App

it("opens the shop of a table's code with the coupons that wait there", async () => {
  app = await openApp('/rule/buyer/a1?type=shop&id=1001&table_id=3', { signedIn: true })
  // The code's id arrives as shop_id, and the scene is added on the way, as the link has none.
  await app.page.waitForURL(/shop\?shop_id=1001&table_id=3&scene=scanCode/)

  const shop = app.page.locator('.screen.top', { hasText: '点餐' })
  const popups = shop.getByAltText('立即领取')
  const ownSheet = shop.getByRole('dialog', { name: '优惠券' })
  // Before the coupons have been asked for, a missing sheet would prove nothing.
  await expect
    .poll(async () => (await app.control()).received.map(({ path }) => path))
    .toContain('/coupon/listByShopV2')
  await expect.poll(() => popups.count()).toBe(2)
  await expect.poll(() => ownSheet.count()).toBe(0)

  // The upper popup holds the shop's own coupon, which its sheet then no longer offers.
  await popups.last().click()
  await app.sees('领取成功，券已放')
  await expect.poll(() => popups.count()).toBe(1)
  await shop.getByLabel('关闭').click()
  await ownSheet.getByText('已领取').waitFor()
})

it('opens codes and cards of other zones over the open home, and each only once', async () => {
  app = await openHome({ ownClock: true })
  const { page } = app
  /** The app starts up at most every three seconds. */
  const open = async (address: string) => {
    // Moves the page's clock past the pause between two starts without waiting for it, which is
    // what ownClock is needed for.
    await page.clock.fastForward(3000)
    await app.go(address)
  }
  const code = 'https://share.example/rule/buyer/a1?type=offlineCodePay&shop_id=1304&zone_id=103'
  // Encoded, because the code has a query of its own whose & would otherwise end the q parameter.
  await open('/pages/index/index?q=' + encodeURIComponent(code))
  await app.sees('转账给店铺')
  await page.goBack()
  await app.sees('柳湾镇')
  await app.sees('柳湾渔家')

  await open('/pagesCommon/announce-list?is_share=true&zone_id=101')
  await app.top('li').first().waitFor()
  await page.goBack()
  await app.sees('云澜老城')
  await app.sees('鲜花绿植')

  // A reload must stay at the home and not open the last link again.
  await page.reload()
  await app.sees('云澜老城')
  expect(app.route()).toBe('/pages/index/index')
})

it.each([
  ['errands', ['run', 'user'], '/pages/tabbar/rider-index'],
  ['driving', ['valet', 'user'], '/pages/tabbar/drive-index'],
])(
  'leads by codes, and back from them, to the first tab where there is only %s',
  async (...zone) => {
    // The first entry only fills in the title of the test, so it is skipped here.
    const [, tabs, first] = zone
    const open = (query: string) =>
      openApp('/rule/buyer/a5201?zone_id=101&' + query, {
        control: { set: { 'zones.101.plan.tabs': tabs } },
      })
    app = await open('market_invite_uid=20001&is_share=true')
    await expect.poll(app.route).toBe(first)
    app = await open('type=luckyWheel')
    await expect.poll(app.route).toBe('/pagesLuckyWheel/lucky-wheel/lucky-wheel')
    await app.page.goBack()
    await expect.poll(app.route).toBe(first)
    // The same for an app that is open already.
    const code = 'https://share.example/rule/buyer/a5201?zone_id=101&market_invite_uid=20001'
    // Leaves the first tab beforehand, or the check below would pass without the code having done
    // anything.
    await app.go('/pages/user/set')
    await app.go('/pages/index/index?q=' + encodeURIComponent(code))
    await expect.poll(app.route).toBe(first)
  },
)

it.each([
  ['a card', '/#/pages/shop/shop?shop_id=1001&is_share=true'],
  ["a table's code", '/rule/buyer/a1?type=shop&id=1001&table_id=3'],
])('leads newcomers by %s to the shop once they have chosen a delivery point', async (_, link) => {
  app = await openApp(link + '&zone_id=102')
  await app.page.waitForURL(/pre-address-list/)
  // The shop has to be remembered across the reload, as choosing the delivery point still leads
  // there.
  await app.page.reload()
  await app.press('图书馆正门')
  await app.page.waitForURL(/#\/pages\/shop\/shop\?shop_id=1001/)
  await app.sees('点餐')
})

it('asks for no delivery point after a reload in a zone that needs none', async () => {
  // The target does not exist, so a page that followed it instead of going home would show up in
  // the route.
  app = await openApp('/#/pagesCommon/pre-address-list?then=' + encodeURIComponent('/gone?a=1'))
  await expect.poll(app.route).toBe('/pages/index/index')
})

it('shows the home of another zone to a newcomer whose own fails to load', async () => {
  // The link names zone 102, but its information fails to load. The home that appears instead is
  // that of 云澜老城, and the shop is dropped.
  app = await openApp('/#/pages/shop/shop?shop_id=1001&is_share=true&zone_id=102', {
    control: { force: { path: '/user/getZoneInfo', http: 500, times: 2 } },
  })
  await expect.poll(app.route).toBe('/pages/index/index')
  await app.sees('云澜老城')
})

it('asks for a delivery point only those who turn down that of the code', async () => {
  app = await openApp('/rule/buyer/a1?type=preAddress&pid=3&zone_id=102')
  // The code brings its own delivery point and offers it first. The list of all points follows
  // only after 暂不选择.
  await app.sees('当前扫码的地址')
  await app.press('暂不选择')
  await expect.poll(app.route).toBe('/pagesCommon/pre-address-list')
})
