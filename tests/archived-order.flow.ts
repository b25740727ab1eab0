/*
 * Drives the history order screen in a browser and checks its refunds, its behaviour when a second
 * reading fails, a deleted gift and its complaint link. `open` signs in, loads the screen for one
 * id and leaves its driver in the shared `app`, which `records` and the tests then use, so it has
 * to run first.
 */
import { expect, it } from 'vitest'
import type { Command } from '../demo/protocol/control'
import { openScreen, type App } from './app'

let app: App

async function open(id: number, control?: Command) {
  app = await openScreen(`/pages/user/history-detail-wm?id=${id}`, { signedIn: true, control })
  await app.top('.status-box').waitFor()
}

const records = () => app.shown('.screen.top .refund-card')

it('tells of an order in pockets, and leads to both kinds of its refunds, time and again', async () => {
  await open(850006)
  await app.shown('.screen.top .shop-block').toMatch(/1号口袋鲜肉大包.*2号口袋蟹黄汤包.*总配送费用/)
  // The second round shows that coming back from either refund list leaves the order usable. The
  // reload inside it drops what the page held in memory, so the records have to be fetched again.
  for (const _ of ['first', 'second']) {
    await app.press('退款被拒绝')
    await records().toMatch(/商家主动退款.*整单退.*汤包洒了一半/)
    await app.page.reload()
    await records().toMatch(/商家主动退款.*整单退.*汤包洒了一半/)
    await app.page.goBack()
    await app.press('部分退款成功')
    await records().toMatch(/1号口袋现磨豆浆/)
    await app.page.goBack()
  }
  // Both lists must come from the history's own path; a single request to the other one fails the
  // test.
  expect(await app.asked('/refund/getManyByOrder')).toEqual([])
  expect((await app.asked('/customer2/getHistoryOrderRefund'))[0]).toEqual({
    order_id: '850006',
    shop_id: '1003',
  })
})

it('keeps an order on show when it can’t be read again, and takes the next pull', async () => {
  await open(850001)
  const path = '/customer2/getHistoryOrderDetails'
  // The name changes in the same command that forces the failure. The old name after the first
  // pull therefore proves that the shown order was kept, and the new one after the second pull
  // that it was really read again.
  await app.control({
    set: { 'pastOrders.850001.sent.name': '云小波' },
    force: { path, reply: { status: 0, msg: '稍后再试' }, times: 2 },
  })
  await app.pullDown()
  await app.confirm('稍后再试')
  await app.sees('林小满')
  await app.pullDown()
  await app.sees('云小波')
})

it('shows the whole order when a gift has been deleted since, and still opens it', async () => {
  await open(850001, { set: { 'pastOrders.850001.more.shop_gift_goods.0.good': null } })
  await app.sees('订单信息')
  await app.top('.gifts button').click()
  await expect.poll(app.route).toBe('/pages/shop/goods?good_id=10010001')
})

it('offers nothing but a look at the complaint, even for an order that still runs', async () => {
  await open(870302)
  const buttons = app.top('.status-box button, .shop-block footer button')
  expect(await buttons.allInnerTexts()).toEqual([expect.stringContaining('致电商家')])

  await app.go('/pages/user/history-detail-wm?id=870004')
  await app.sees('已与门店核实')
  await app.tap('投诉详情')
  await expect
    .poll(app.route)
    .toBe('/pages/user/complaint/complaint-status?from=history&id=870004&kind=ORDER')
})
