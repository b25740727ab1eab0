/*
 * Follows a customer's growth points in a shop's membership, from the first 30 to the member's
 * price, and checks what a favourite, an order and a review add to them. Other tests load the
 * growth log page by page, and let the membership answer late or fail at first, to see that the
 * customer still ends up on the right screen.
 */
import { expect, it } from 'vitest'
import { openScreen, openStarted } from './app'
import { customer, reviewShop } from './ordering'

const BAKERY = 1402
const vip = `/pages/shop/shop-vip?shop_id=${BAKERY}`

it('a favourite and an order make a member, who pays less', async () => {
  const me = await customer()
  await me.go(`/pages/shop/shop?shop_id=${BAKERY}`)
  await me.tap('立即加入')
  await me.sees('当前：30成长值，再有70成长值即可成为会员')
  await me.tap('待领取')
  await me.sees('满20元使用')
  await me.page.goBack()

  await me.tap('立即收藏')
  await me.top('[aria-label=收藏]').locator('visible=true').click()
  await me.sees('收藏店铺成功')
  await me.add(['海盐可颂', 4])
  await me.toCheckout()
  await me.submit()
  await me.confirmPayment()
  await expect.poll(() => me.orders()[0].paid_at).toBeTruthy()
  await me.control({ clock: 300 })

  await me.go(`/pages/shop/shop?shop_id=${BAKERY}`)
  await me.sees('您已成为会员，超多会员福利')
  await me.add(['海盐可颂', 3])
  // Three pieces at the member's price of 7.9 each.
  expect(await me.amount('.cart-bar')).toBe(23.7)
  await me.tap('立即查看')
  // The favourite and the order have brought 75 on top of the first 30, past the 100 that
  // membership takes.
  await me.sees('当前：105成长值，你已经是店铺会员啦！')
  await me.sees('已收藏')
  await me.tap('成长值明细')
  await me.sees('首次收藏店铺')
  await me.page.goBack()
  await me.tap('前往查看')
  await me.page.waitForURL(/coupon-list/)
})

it('the growth log fills a tall phone, and loads on as the customer reads', async () => {
  const visit = { signedIn: true, viewport: { width: 412, height: 915 } }
  const app = await openScreen('/pages/shop/shop-vip-growth-list?shop_id=1403', visit)
  const rows = app.top('li')
  // The first page is 20 rows and the log has 21, so the last row proves that scrolling loads on.
  await expect.poll(() => rows.count()).toBe(20)
  await app.top('.page').evaluate(page => page.scrollTo({ top: 9999 }))
  await expect.poll(() => rows.count()).toBe(21)
  await app.sees('-50')
})

it('a membership that answers late does not open over another screen', async () => {
  const path = '/customer2/getShopVipLimitUser'
  const app = await openStarted({ signedIn: true })
  const start = app.route()
  await app.go(`/pages/shop/shop?shop_id=${BAKERY}`)
  const release = await app.hold(path)
  await app.tap('立即加入')
  await expect.poll(() => app.asked(path)).toHaveLength(1)
  await app.page.goBack()
  // Releases the reply only when the shop is gone from the page, so that it finds another screen
  // in front.
  await app.top('.shop-tabs').waitFor({ state: 'detached' })
  release()
  await app.settled()
  await app.go('/pages/user/address/new-address')
  await app.sees('新增地址')
  await app.page.goBack()
  // One step back must end where the visit began; a membership opened late would have left an
  // extra step in between.
  await expect.poll(app.route).toBe(start)
})

it('a membership that did not load can be tried again, and leads to the orders to review', async () => {
  const control = { force: { path: '/customer2/getShopVipConfig', http: 500, times: 2 } }
  const app = await openScreen(vip, { signedIn: true, control })
  await app.answer('取消')
  await app.tap('重试')
  await app.tap('前往评价')
  await app.page.waitForURL(/orders\/orders/)
})

it('a review is worth its points on the way back to the membership', async () => {
  const app = await openScreen(vip, { signedIn: true })
  await app.sees('当前：30成长值')
  await app.tap('前往评价')
  const order = app.top('.order-card').filter({ hasText: '麦田面包房' })
  // Scrolls on within the poll, as the order may be on a page not loaded yet.
  await expect
    .poll(async () => (await app.toEnd(), order.count()), { message: 'the order is listed' })
    .toBe(1)
  await reviewShop(app, order)
  await expect.poll(app.route).toBe('/pages/orders/orders')
  await app.page.goBack()
  // The review is worth 15: 30 + 15 = 45.
  await app.sees('当前：45成长值')
})
