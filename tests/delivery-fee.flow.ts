/*
 * Opens the screen that itemises a delivery fee and compares its rows with figures that follow
 * from the cart, clock and settings each test sets up. openDetail is the common way in: it opens
 * the checkout, taps the row with the total and adds a fees() reader to what the checkout
 * returned. The tests then reload, go back and go forward, because the figures are handed over in
 * storage under feeDetail.
 */
import { expect, it } from 'vitest'
import { campusPoints } from '../demo/zones/campus-points'
import { noodles, openCheckout, type Cart } from './checkout/steps'

async function openDetail(cart: Cart) {
  const app = await openCheckout(cart)
  await app.row('总配送费')
  return { ...app, fees: () => app.shown('.screen.top .fee-row') }
}

it('explains a large order at night to a far point, also after a reload', async () => {
  const app = await openDetail({
    goods: [['重庆小面', 16]],
    clock: new Date(new Date().setHours(23, 0)).toISOString(),
    set: {
      'shops.1001.sub_deliver_min': 1,
      'settings.open_order_default_address': 1,
      'settings.wm_delivery_address': campusPoints,
    },
    stored: { wmCurUsedAddressInfo: { 101: { zone_id: 101, pid: 1, sid: 13 } } },
  })
  // The parts add up to the total: 1 + 2 + 2 + 3 - 1 + 1.5 = 8.5. join() puts commas between the
  // rows.
  const lines = [
    '店铺距离你所在位置：3.52km',
    '里程费：¥1',
    '基础配送费：¥2',
    '时段加价：¥2（22:00-06:00）',
    '商品价格加价：¥3',
    '满减配送费：-¥1',
    '3栋楼下：¥1.5',
    '总配送费：¥8.5',
  ].join()
  await app.fees().toBe(lines)
  await app.shown('.rule-card').toMatch(/^平台收取配送费用计算规则13公里内.*4商品满200元[^,]*$/)

  await app.page.reload()
  await app.fees().toBe(lines)
  await app.page.goBack()
  await app.shown('.delivery-fees').toContain('总配送费¥8.5')
  // Leaving the screen empties the figures, though a reload has to keep them.
  await expect.poll(() => app.stored('feeDetail')).toBe('')
})

it('shows the shop’s rules and the operator’s for a shop that delivers by itself', async () => {
  const app = await openDetail({ shop: 1009, goods: [['玛格丽特披萨', 1]] })
  await app.fees().toContain('基础配送费：¥2,平台服务费：¥1,总配送费：¥3')
  await app.shown('.rule-card').toMatch(/^商家收取.*3公里内3元.*,平台收取.*1元服务费$/)
})

it('names no total when it is opened without figures', async () => {
  const app = await openDetail(noodles)
  await app.fees().toContain('总配送费：¥2')
  await app.page.goBack()
  await app.top('.delivery-fees').waitFor()
  // Going back has cleared the figures, so the screen has to ask for a return to the order instead
  // of showing a stale total.
  await app.page.goForward()
  await app.fees().toBe('总配送费：请返回订单重新查看')
})
