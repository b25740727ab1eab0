/*
 * Checks how screens first appear: the outline that bridges the wait for the home, the parts of
 * the home that are drawn only on scrolling, and the order in which styles apply.
 */
import { expect, it } from 'vitest'
import { openHome, openScreen } from './app'

it('has an outline of the home until that is drawn, and of no other screen', async () => {
  const app = await openHome()
  const outline = app.page.locator('#outline')
  await outline.waitFor({ state: 'hidden' })
  // While this answer is held back the home isn't drawn, so the outline stays long enough to be
  // seen.
  const release = await app.hold('/user/getDiyInfo')
  await app.page.reload()
  await outline.getByText('云澜生活').waitFor()
  release()
  await outline.waitFor({ state: 'hidden' })
  await app.sees('大家都在点')

  const shop = await openScreen('/pages/shop/shop?shop_id=1001')
  expect(await shop.page.locator('#outline').isVisible()).toBe(false)
})

it('draws the home as far as the customer has come, and finds it there on the way back', async () => {
  const app = await openHome()
  await app.sees('手慢无')
  await app.settled()
  const rooms = app.top('h2').filter({ hasText: '今日直播' })
  expect(await rooms.count()).toBe(0)

  await app.downTo('今日直播')
  const top = () => rooms.evaluate(title => title.getBoundingClientRect().top)
  // Parts that load late could shift the title, so its place is measured once the screen has
  // settled.
  await app.settled()
  const before = await top()
  await app.go('/pages/shop/shop?shop_id=1001')
  await app.sees('点餐')
  await app.page.goBack()
  await rooms.waitFor()
  // Without any scrolling by the test, the title must be back within half a pixel.
  expect(await top()).toBeCloseTo(before, 0)
})

it('draws a screen by its own styles, which come after those of the start', async () => {
  const app = await openScreen('/pages/shop/type_list')
  const search = app.top('.search')
  expect(await search.evaluate(field => getComputedStyle(field).paddingLeft)).toBe('12px')
})
