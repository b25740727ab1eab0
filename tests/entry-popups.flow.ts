/*
 * Checks what the home lays over itself on entry: coupons for guests and customers, the red packet
 * at the edge, and a notice from the operator. Much of it is about time and place, so the tests
 * measure opacity and boxes in the page or drive its clock by hand. The buttons in the corner of
 * other screens are measured as well, since nothing may cut them off.
 */
import { expect, it } from 'vitest'
import { openApp, openHome, openScreen } from './app'

const guests = '/agency/getCouponsV2'

it('offers guests their coupons, until they sign in', async () => {
  const app = await openHome({ control: { set: { 'greeting.due': 0 } } })
  await app.sees('无门槛券')
  await app.page.getByText('立即使用').first().click()
  await app.confirm('当前未登录', '取消')
  // Cancelling the login must leave the coupons on offer. They go only once the guest has signed
  // in.
  await app.page.getByText('立即使用').first().click()
  await app.confirm('当前未登录')
  await app.logIn()
  await expect.poll(app.route).toBe('/pages/index/index')
  await expect.poll(() => app.page.getByText('立即使用').count()).toBe(0)
})

it('offers one kind of coupons after the other', async () => {
  const app = await openApp('', { signedIn: true })
  const next = async (text: string) => {
    await app.page.locator('.sheet:not(.waits)').getByText(text).waitFor()
    await expect.poll(() => app.page.locator('.popup').count()).toBe(1)
  }
  await next('免费膨胀')
  /** How much of both was seen at the same time. */
  const crossed = app.page.evaluate(async () => {
    let most = 0
    const begun = performance.now()
    while (performance.now() - begun < 3000) {
      await new Promise(requestAnimationFrame)
      const panels = [...document.querySelectorAll('.panel:has(.popup)')]
      const seen = panels.map(panel => Number(getComputedStyle(panel).opacity))
      if (seen.length > 1) most = Math.max(most, Math.min(...seen))
    }
    return most
  })
  await app.press('关闭')
  await next('桂子树下奶茶')
  expect(await crossed).toBeLessThan(0.3)
})

it('lays no coupons over a home that is covered, but offers them on the way back', async () => {
  const control = { set: { 'greeting.due': 0 } }
  const app = await openApp('/icon.svg', { control, ownClock: true })
  // A second after it is drawn, the home would ask for them.
  const draw = await app.hold('/user/getZoneInfo')
  // Waits only for the first bytes, since the page can't settle while that reply is held.
  await app.page.goto(app.url, { waitUntil: 'commit' })
  await app.top('.page').waitFor()
  await app.go('/pages/user/set')
  draw()
  await app.settled()
  await app.page.clock.runFor(1500)
  await app.settled()
  expect(await app.asked(guests)).toEqual([])
  await app.page.goBack()
  await app.sees('无门槛券')
})

it('has the red packet wait in its place, half outside the edge, until it is touched', async () => {
  const width = 375
  const app = await openHome({ signedIn: true, viewport: { width, height: 667 } })
  const packet = app.page.getByRole('button', { name: '拆红包' })
  await packet.waitFor()
  const place = async () => (await packet.boundingBox())!
  const before = await place()
  // The packet's middle lies at the right edge or beyond it, with one pixel of tolerance.
  expect(before.x + before.width / 2).toBeGreaterThan(width - 1)
  const carts = (await app.page.getByRole('button', { name: '购物车' }).boundingBox())!
  expect(carts.y).toBeGreaterThanOrEqual(before.y + before.height)
  await app.downTo('更多优惠')
  await app.settled()
  expect(await place()).toEqual(before)

  // Five pixels from its left side, where the packet is still inside the screen. Pressing draws it
  // in completely, and only letting go opens its screen.
  await app.page.mouse.move(before.x + 5, before.y + 30)
  await app.page.mouse.down()
  await expect.poll(async () => (await place()).x).toBeCloseTo(width - before.width, 0)
  await app.page.mouse.up()
  await expect.poll(app.route).toBe('/pagesRedPacket/red-packet-index/red-packet-index')
})

it.each([
  ['/pages/index/index', '购物车'],
  ['/pages/tabbar/social-index', '发布'],
  ['/pages/tabbar/campus-index', '发布'],
  ['/pagesClub/club-index', '创建社团'],
])('has what customers look for stand whole in its corner: %s, %s', async (screen, name) => {
  const app = await openScreen(screen, { signedIn: true })
  const { x, width } = (await app.page.getByRole('button', { name, exact: true }).boundingBox())!
  // The right side ends 12 pixels before the edge of a screen 375 wide, at 363, give or take half
  // a pixel.
  expect(x + width).toBeCloseTo(375 - 12, 0)
})

it('keeps a notice that is shown once for those who come to the home, though ordering is closed', async () => {
  const set = { 'settings.enter_title': '台风停送', 'settings.enter_show': 0 }
  const app = await openApp('/?operator=closed', { control: { set } })
  // The screen that says ordering is closed comes first. The notice must not be used up there, but
  // appear on the home behind it.
  await app.tap('进入首页')
  await app.sees('台风停送')
})
