/*
 * Tests the coupon wallet and the expansion that raises a coupon's value, including the effect on
 * an order or errand at the checkout. Most expansion tests start from one checkout with a total of
 * ¥22.00, leave it for the expansion screen, and expect ¥17.00 after a successful one. That total
 * is the real proof, as it must be right even when the reply is late, incomplete or lost.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, openStarted } from './app'
import { noodles, openCheckout, PRICE } from './checkout/steps'
import { ordering } from './errands'

const EXPANSION = '/coupon/expansion'
const EXPANDABLE = '/coupon/getExpansionCoupons'

describe('the wallet', () => {
  // The last column names a shop only for a coupon that several shops take. That one opens a
  // dialog to choose from; the others lead straight to their route.
  it.each([
    ['跑腿立减券', '/pages/tabbar/rider-index'],
    ['串串自由', '/pages/shop/shop?shop_id=1006&vfrom=my-coupon'],
    ['寿司尝鲜券', '/pages/shop/shop?shop_id=1010&vfrom=my-coupon'],
    ['深夜食堂券', '/pages/shop/shop?shop_id=1503&vfrom=my-coupon', '炭小二烤肉'],
    ['全城通用券', '/pages/index/index'],
  ])('leads from %s to %s', async (name, route, shop = '') => {
    const app = await openScreen('/pagesCoupon/coupon-list', { signedIn: true })
    await app.sees('老朋友永久券')
    // 9999 is beyond the end of the list, so the browser scrolls to its bottom, where further
    // coupons can load.
    await app.top('.scroll-list').evaluate(list => list.scrollTo({ top: 9999 }))
    const card = app.top('.wallet-card').filter({ hasText: name })
    await card.getByText('立即使用').click()
    if (shop)
      await app.top('[role=dialog] li').filter({ hasText: shop }).getByText('前往使用').click()
    await expect.poll(app.route).toBe(route)
  })

  it('keeps its tab and its type, and looks again when the customer comes back', async () => {
    const app = await openScreen('/pagesCoupon/coupon-list', { signedIn: true })
    await app.tap('已过期')
    await app.tap('全部优惠券')
    await app.tap('店铺优惠券')
    await app.shown('.wallet-card h3').toBe('第一杯奶茶券')
    await app.go('/pagesCoupon/swell-coupon')
    await app.sees('免费膨胀')
    // The clock moves 16 days, or 1,382,400 seconds, while another screen is on top. 串串自由 expires
    // meanwhile and must join the expired coupons on return.
    await app.control({ clock: 16 * 86_400 })
    await app.page.goBack()
    await app.shown('.wallet-card h3').toMatch(/^第一杯奶茶券,串串自由/)
    // The latest request shows that both choices outlasted the visit to the other screen: status 2
    // for the expired tab, coupon_type 2 for shop coupons.
    expect((await app.asked('/coupon/all')).at(-1)).toEqual({
      page: '1',
      status: '2',
      uses: '-1',
      limit: '10',
      coupon_type: '2',
    })
  })
})

it('goes back from an open drop-down to its screen', async () => {
  const app = await openStarted({ signedIn: true })
  for (const [route, name] of [
    ['/pagesCoupon/coupon-list', '全部优惠券'],
    ['/pagesSeckill/seckill-list/seckill-list', '全部分类'],
  ]) {
    await app.go(route)
    await app.press(name)
    const open = app.top('[aria-expanded=true]')
    await open.waitFor()
    // The open drop-down takes up the step back, so the route stays the same and the screen isn't
    // left.
    await app.page.goBack()
    await open.waitFor({ state: 'detached' })
    await expect.poll(app.route).toBe(route)
  }
})

describe('an expansion', () => {
  it('is offered once the start-up knows the zone of a shared link', async () => {
    const link = '/pagesCoupon/swell-coupon?is_share=true&zone_id=103'
    const app = await openScreen(link, { signedIn: true })
    await app.sees('免费膨胀')
    const asked = (await app.control()).received.map(({ path }) => path)
    // Compares where each path first occurs among the requests. Coupons asked for before the zone
    // is known could belong to another zone than the link's.
    expect(asked.indexOf('/coupon/getExpansionCoupons')).toBeGreaterThan(
      asked.indexOf('/user/getZoneInfo'),
    )
  })

  // Returns the app together with two steps bound to it, so the tests below can go to the
  // expansion sheet and close it repeatedly from the same checkout.
  const openFromCheckout = async () => {
    const app = await openCheckout({ ...noodles, hasCoupon: true })
    const toExpansion = async () => {
      await app.top('.coupon-row').click()
      await app.press('最高膨胀至10元')
      // The address with from=take shows that the expansion screen was opened from the checkout,
      // before a row is looked for on it.
      await app.page.waitForURL(/from=take/)
      const row = app.top('.expandable-row').filter({ hasText: '满25.00使用' })
      await row.getByText('免费膨胀').click()
    }
    const closeSheet = async () => {
      await app.press('关闭')
      await expect.poll(() => app.top('.expansion-sheet').count()).toBe(0)
    }
    await app.total().toBe('¥22.00')
    return { ...app, toExpansion, closeSheet }
  }

  it('makes an order cheaper, also after a visit without one, and is then used up', async () => {
    const app = await openFromCheckout()
    await app.toExpansion()
    await app.closeSheet()
    await app.page.goBack()
    await app.total().toBe('¥22.00')
    // Counted after the visit without an expansion. The comparison below then allows exactly one
    // new price request for the visit that did expand the coupon.
    const { length } = await app.asked(PRICE)

    await app.toExpansion()
    await app.tap('立即膨胀')
    await app.sees('神券已膨胀至')
    await app.closeSheet()
    await app.page.goBack()
    await app.total().toBe('¥17.00')
    expect(await app.asked(PRICE)).toHaveLength(length + 1)

    await app.placed()
    await app.answerMessenger('立即支付')
    await app.page.locator('iframe').waitFor({ state: 'detached' })
    await app.go('/pagesCoupon/coupon-list')
    await app.tap('已使用')
    // The coupon ends in the used ones at its expanded value of ¥10.00, with the number of the
    // order that it was spent on.
    await app.shown('.wallet-card:first-child').toMatch(/¥10\.00.*午餐加油券订单号：\d+880001/)
  })

  it('counts after the forward button, and after another such screen on top', async () => {
    const app = await openFromCheckout()
    await app.toExpansion()
    await app.closeSheet()
    await app.page.goBack()
    await app.total().toBe('¥22.00')
    // The forward button opens the expansion screen afresh, hence a second request for the
    // coupons. A further such screen on top makes it three.
    await app.page.goForward()
    await expect.poll(() => app.asked(EXPANDABLE)).toHaveLength(2)
    await app.go('/pagesCoupon/swell-coupon')
    await expect.poll(() => app.asked(EXPANDABLE)).toHaveLength(3)
    await app.tap('已膨胀')
    await app.sees('没有已膨胀的优惠券')
    await app.page.goBack()
    const row = app.top('.expandable-row').filter({ hasText: '满25.00使用' })
    await expect.poll(() => row.count()).toBe(1)
    await row.getByText('免费膨胀').click()
    await app.tap('立即膨胀')
    // Going on from here has to find the way back to the checkout, though its expansion screen was
    // left and reopened in between.
    await app.tap('去使用')
    await app.total().toBe('¥17.00')
  })

  it('is not left while it is under way', async () => {
    const app = await openFromCheckout()
    await app.toExpansion()
    const release = await app.hold(EXPANSION)
    await app.tap('立即膨胀')
    await expect.poll(() => app.asked(EXPANSION)).toHaveLength(1)
    // While the reply is held, the step back must have no effect. Otherwise the button pressed
    // after the release would be gone.
    await app.page.goBack()
    release()
    await app.tap('去使用')
    await app.total().toBe('¥17.00')
  })

  it('counts though its reply does not tell the new value', async () => {
    const app = await openFromCheckout()
    await app.toExpansion()
    // The request does reach the operator, so the coupon is expanded; only `data` is emptied in
    // what the app gets to read. The new total then has to come from the checkout's own price
    // request.
    await app.intercept(EXPANSION, async route => {
      const response = await route.fetch()
      await route.fulfill({ response, json: { ...(await response.json()), data: null } })
    })
    await app.tap('立即膨胀')
    await app.sees('膨胀成功')
    await app.noDialog()
    await app.page.goBack()
    await app.total().toBe('¥17.00')
  })

  it('counts though its reply was lost', async () => {
    const app = await openFromCheckout()
    await app.toExpansion()
    await app.loseReply(EXPANSION)
    await app.tap('立即膨胀')
    await app.answer('取消')
    // The expansion took place although its reply never came. The row must therefore disappear, as
    // the coupon can't be expanded a second time.
    await app
      .top('.expandable-row')
      .filter({ hasText: '满25.00使用' })
      .waitFor({ state: 'detached' })
    await app.page.goBack()
    await app.total().toBe('¥17.00')
  })

  it('is not given up without a word when no reply comes', async () => {
    const app = await openScreen('/pagesCoupon/swell-coupon', { signedIn: true })
    await app.top('.expandable-row').first().getByText('免费膨胀').click()
    // Shortened before the request is sent, so the test needn't sit through the full wait for a
    // reply that never comes.
    await app.shortenWaits()
    await app.control({ force: { path: EXPANSION, never: true } })
    await app.tap('立即膨胀')
    await app.sees('没有收到回复，可能已经提交')
  })

  it('can be tried again after a refusal, and makes an errand cheaper', async () => {
    const me = await ordering(11)
    const before = await me.total()
    await me.row('优惠券')
    await me.press('最高膨胀至5元')
    await me.top('.expandable-row').filter({ hasText: '跑腿券' }).getByText('免费膨胀').click()
    await me.control({ force: { path: EXPANSION, reply: { status: 0, msg: '人太多了' } } })
    await me.tap('立即膨胀')
    await me.confirm('人太多了')
    // After the refusal the same button is still there and works, without the coupon being picked
    // again.
    await me.tap('立即膨胀')
    await me.tap('去使用')
    // Compared with the total from before the expansion and not with a fixed sum: what counts is
    // that the errand got cheaper.
    await expect.poll(me.total).toBeLessThan(before)
  })
})
