/*
 * Walks through the shop list of errand type 12: scrolling for a second page, searching, clearing
 * the search and opening a shop, then a refused load with a retry and a banner that wants a login.
 * The requests of the first flow are compared as one ordered list, so an added scroll or search
 * there changes what has to be expected.
 */
import { expect, it } from 'vitest'
import { openStarted } from './app'

const LIST = '/customer2/getProxyPurchaseShopList'
const route = '/pages/rider/proxy-shop-list?type_id=12'

it('finds the shops near the customer where a runner buys, and opens one', async () => {
  const app = await openStarted({ stored: { userLocation: '118.621,29.051' } })
  const shops = app.top('.shops button')
  await app.go(route)
  await app.sees('订单完成')
  await expect.poll(() => shops.count()).toBe(10)
  await shops.last().scrollIntoViewIfNeeded()
  // The wheel turns whatever lies under the pointer, so the pointer has to be over the list first.
  await app.page.mouse.move(180, 400)
  await app.page.mouse.wheel(0, 2000)
  await expect.poll(() => shops.count()).toBeGreaterThan(10)

  const search = app.top('input[type=search]')
  await search.fill('老药铺')
  await search.press('Enter')
  await expect.poll(() => shops.count()).toBe(1)
  await app.sees('没有更多了')
  await search.fill('没有这家')
  await search.press('Enter')
  await app.sees('暂无数据')
  await app.press('清空')
  await expect.poll(() => shops.count()).toBe(10)
  const common = { type_id: '12', tag_id: '', limit: '10', position: '118.621,29.051' }
  // Each search and the clearing start again at page 1, and one request too many fails as well.
  expect(await app.asked(LIST)).toEqual(
    [
      ['1', ''],
      ['2', ''],
      ['1', '老药铺'],
      ['1', '没有这家'],
      ['1', ''],
    ].map(([page, keyword]) => ({ ...common, page, keyword })),
  )

  await shops.first().click()
  await expect.poll(app.route).toMatch(/^\/pages\/shop\/shop-proxy\?shop_id=\d+&type_id=12$/)
})

it('asks a visitor to log in for a banner, and can be asked again after a failure', async () => {
  const app = await openStarted({ stored: { userLocation: '很近' } })
  await app.control({ force: { path: LIST, reply: { status: 0, msg: '稍后再试' }, times: 2 } })
  await app.go(route)
  await app.confirm('稍后再试')
  await app.tap('重试')
  await app.top('.shops button').first().waitFor()
  // Both refusals are used up before the retry succeeds. The stored '很近' has no comma, so the last
  // position can't be that text.
  expect(await app.asked(LIST)).toMatchObject([{}, {}, { position: expect.stringContaining(',') }])
  await app.top('.van-swipe-item').first().click()
  await app.confirm('登录', '取消')
})
