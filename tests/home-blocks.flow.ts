/*
 * Checks two blocks of the configurable home: the savings card, before and after it has been
 * bought, and the weather for a visitor whose place is known.
 */
import { expect, it } from 'vitest'
import { openApp, openScreen } from './app'

it('offers the savings card to those without one, and its coupons to the others', async () => {
  const app = await openScreen('/pagesCommon/index-2?custom_page_id=1')
  await app.sees('已抵扣12.10元')
  await app.tap('午餐满减券')
  await app.confirm('当前未登录', '取消')
  expect(await app.page.locator('.card-button button').innerText()).toBe('2.90元开通(原价15.00元)')

  const coupon_config = [{ name: '夜宵券', kind: 2, discount: '8.5', min_money: '40.00' }]
  // is_vip switches the block from the offer to the coupons. The coupon's 40.00 and 8.5 should
  // come out as 满40.00打8.5折, and the limited offer should be gone.
  const data = { is_vip: 1, buy_count: 1, pay_fee: 9900, origin_fee: 15_000, coupon_config }
  const path = '/market_month_card/getConfigOrigin'
  await app.control({ force: { path, reply: { status: 1, msg: '', data } } })
  await app.page.reload()
  await app.sees('已开通，查看优惠券')
  await app.sees('满40.00打8.5折')
  expect(await app.page.getByText('限时优惠').count()).toBe(0)
})

it('shows the weather on the home of a visitor whose place is known', async () => {
  // Position, permission and the stored flag are all given on opening, before the home is first
  // drawn.
  const app = await openApp('/?operator=located', {
    geolocation: { latitude: 29.05, longitude: 118.61 },
    permissions: ['geolocation'],
    stored: { appGetLocation: true },
  })
  await app.sees('澜江区')
  await app.sees('湿度')
})
