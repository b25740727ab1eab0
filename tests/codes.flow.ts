import { expect, it } from 'vitest'
import { openApp, openHome, type App } from './app'

let app: App

it("opens the shop of a table's code with the coupons that wait there", async () => {
  app = await openApp('/rule/buyer/a1?type=shop&id=1001&table_id=3', { signedIn: true })
  await app.page.waitForURL(/shop\?shop_id=1001&table_id=3&scene=scanCode/)

  const shop = app.page.locator('.screen.top', { hasText: '点餐' })
  const popups = shop.getByAltText('立即领取')
  const ownSheet = shop.getByRole('dialog', { name: '优惠券' })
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

it('opens a code over the open home, and only once', async () => {
  app = await openHome()
  const code = 'https://share.example/rule/buyer/a1?type=offlineCodePay&shop_id=1304'
  await app.go('/pages/index/index?q=' + encodeURIComponent(code))
  await app.sees('转账给店铺')
  await app.page.reload()
  await app.sees('转账给店铺')
  await app.page.goBack()
  await app.sees('美食快餐')
  expect(app.route()).toBe('/pages/index/index')
})
