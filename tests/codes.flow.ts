import { afterEach, expect, it } from 'vitest'
import { openApp, useBrowser, type App } from './app'

useBrowser()

let app: App
afterEach(() => app.close())

it("opens the shop of a table's code with the coupons that wait there", async () => {
  app = await openApp('/rule/buyer/a1?type=shop&id=1001&table_id=3', { signedIn: true })
  await app.page.waitForURL(/shop\?shop_id=1001&table_id=3&scene=scanCode/)

  const shop = app.page.locator('.screen.top', { hasText: '点餐' })
  // The shop's own coupons come at the same time, and may lie on top.
  await shop.getByAltText('立即领取').last().dispatchEvent('click')
  await expect
    .poll(async () => (await app.control()).received.map(({ path }) => path))
    .toContain('/coupon/batchV2')
})
