/*
 * Checks the bar that fades in over a page when it is scrolled. The first test compares two
 * pictures of the bar, one with the page behind it and one with that page hidden. The second reads
 * the opacity of its two titles at two scroll positions.
 */
import { expect, it } from 'vitest'
import { openApp } from './app'

/** No dialog comes up over the screen. */
const quiet = { 'greeting.due': 0, 'offers.normal': [], 'offers.shop': [] }

it.each([
  ['/', '.finder'],
  ['/#/pages/tabbar/social-index', '.board-head'],
  ['/#/pages/tabbar/campus-index', '.board-head'],
  ['/#/pagesSeckill/seckill-list/seckill-list', '.list-picture'],
  ['/#/pages/shop/shop?shop_id=1001', '.shop-detail-header'],
])('nothing of %s shows through the bar that comes in over it', async (address, head) => {
  const app = await openApp(address, { signedIn: true, control: { set: quiet } })
  await app.top(head).waitFor()
  await app.settled()
  // A scroll of 40 pixels is enough for the bar's ground to become fully opaque, which is awaited
  // before any picture is taken.
  await app.top('.page').evaluate(page => page.scrollTo(0, 40))

  const opacity = () =>
    app
      .top('.place .ground')
      .last()
      .evaluate(part => getComputedStyle(part).opacity)
  await expect.poll(opacity).toBe('1')
  // The strip is the topmost 44 pixels across a width of 375.
  const strip = () => app.page.screenshot({ clip: { x: 0, y: 0, width: 375, height: 44 } })
  const bar = await strip()
  // Everything on the page except the bar's own parts is hidden without moving anything. If the
  // bar covers the page completely, the second picture equals the first byte for byte.
  await app.page.addStyleTag({
    content:
      '.page * { visibility: hidden !important } .page .place * { visibility: visible !important }',
  })
  expect(bar.equals(await strip())).toBe(true)
})

it('a bar that fades in never shows its two titles over each other', async () => {
  const app = await openApp('/?operator=market')
  await app.top('.finder').waitFor()
  const title = app.top('header h1').filter({ hasText: '云澜生活' })
  const search = app.top('header h1').filter({ hasText: '搜索' })
  const opacity = (part: typeof title) => part.evaluate(part => getComputedStyle(part).opacity)
  // At 60 pixels the bar still has the page's title, and at 120 the search has replaced it. In
  // both places one title has to be fully visible and the other fully gone.
  for (const [top, shown, hidden] of [
    [60, title, search],
    [120, search, title],
  ] as const) {
    await app.top('.page').evaluate((page, to) => page.scrollTo(0, to), top)
    await expect.poll(() => opacity(shown)).toBe('1')
    await expect.poll(() => opacity(hidden)).toBe('0')
  }
})
