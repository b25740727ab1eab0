import { expect, it } from 'vitest'
import { openApp } from './app'

it.each([
  ['/?operator=market', '.finder'],
  ['/#/pages/tabbar/social-index', '.board-head'],
  ['/#/pages/tabbar/campus-index', '.board-head'],
  ['/#/pages/shop/shop?shop_id=1001', '.shop-detail-header'],
])('the head of %s does not show through the bar that fades in over it', async (address, head) => {
  const app = await openApp(address)
  await app.top(head).waitFor()
  await app.top('.page').evaluate(page => page.scrollTo(0, 40))
  await app.settled()

  const hide = (selector: string) =>
    app.page.addStyleTag({ content: `${selector} { visibility: hidden !important }` })
  const strip = () => app.page.screenshot({ clip: { x: 0, y: 0, width: 375, height: 30 } })
  await hide('.place *')
  const beneath = await strip()
  await hide(`${head}, ${head} *`)
  expect(beneath.equals(await strip())).toBe(true)
})

it('a bar that fades in never shows its two titles over each other', async () => {
  const app = await openApp('/?operator=market')
  await app.top('.finder').waitFor()
  const title = app.top('header h1').filter({ hasText: '云澜生活' })
  const search = app.top('header h1').filter({ hasText: '搜索' })
  const opacity = (part: typeof title) => part.evaluate(part => getComputedStyle(part).opacity)
  for (const [top, shown, hidden] of [
    [60, title, search],
    [120, search, title],
  ] as const) {
    await app.top('.page').evaluate((page, to) => page.scrollTo(0, to), top)
    await expect.poll(() => opacity(shown)).toBe('1')
    await expect.poll(() => opacity(hidden)).toBe('0')
  }
})
