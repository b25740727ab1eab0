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
