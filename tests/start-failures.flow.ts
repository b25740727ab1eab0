/*
 * Makes the server refuse, break or vanish while the app starts, and checks that the customer
 * still gets somewhere. Most tests open a working app, set the failure and reload, so that it
 * meets a whole start; the first visits at the end fail from the beginning. Dialogs are answered
 * as a customer would, and then a tab, a text or the route shows that the app goes on.
 */
import { describe, expect, it } from 'vitest'
import type { ForcedReply } from '../demo/protocol/control'
import { openApp, openHome, openScreen, type App } from './app'

let app: App

describe('whatever the server answers, the customer can go on', () => {
  // The third entry is a part of the dialog's text. It is empty where no dialog is expected, and
  // the test then goes straight to the tab.
  const cases: [name: string, reply: Omit<ForcedReply, 'path'>, dialog: string][] = [
    // The first failure is made good by asking again.
    ['refused', { reply: { status: 0, msg: '系统维护' }, times: 2 }, '系统维护'],
    ['login missing', { reply: { status: -1, msg: '' } }, '当前未登录'],
    ['unknown code', { reply: { status: -9, msg: '?' } }, '"?"'],
    ['a web page', { reply: '<!DOCTYPE html>', times: 2 }, '请求错误啦'],
    ['broken JSON', { reply: '{"status":', times: 2 }, 'getDiyInfo'],
    ['missing fields', { reply: { status: 1 } }, ''],
    ['HTTP 500', { reply: '', http: 500, times: 2 }, '服务器开小差了'],
  ]

  it.each(cases)('%s', async (_, reply, dialog) => {
    app = await openHome()
    await app.control({ force: { path: '/user/getDiyInfo', ...reply } })
    await app.page.reload()
    if (dialog) {
      await expect.poll(app.dialog).toContain(dialog)
      await app.page.locator('dialog[open] button').first().click()
    }
    await app.tap('我的')
    await expect.poll(app.route).toBe('/pages/tabbar/user-index')
  })

  it('no connection, of which one dialog tells', async () => {
    app = await openHome()
    await app.page.route('**/api/**', request => request.abort())
    await app.page.reload()
    await expect.poll(app.dialog).toContain('当前网络已断开')
    // The connection has to be back before the dialog is answered, as the answer leads to a new
    // attempt.
    await app.page.unroute('**/api/**')
    await app.answer()
    await app.sees('云澜老城')
    await app.noDialog()
  })

  it('nothing to a tab that is opened later, and the home stays as it was', async () => {
    app = await openHome()
    await app.sees('老城人气店')
    await app.linger(3200)
    await app.page.route('**/api/**', request => request.fulfill({ status: 500 }))
    await app.tap('便民')
    await app.settled()
    // More than one request may fail with a dialog of its own, so each is declined until none is
    // open.
    while (await app.page.locator('dialog[open]').count()) await app.answer('取消')
    await app.sees('没有加载出来')
    await expect.poll(app.route).toBe('/pages/tabbar/social-index')
    // Requests still fail at this point, so the shops must be those that the home had already
    // loaded.
    await app.tap('外卖')
    await app.sees('老城人气店')
  })

  it('nothing to what nobody has asked for, and the shop is whole', async () => {
    const paths = ['/agency/getAuditVersion', '/update/latestV2', '/home/getSpecialSetting']
    const control = { force: { path: '/wechat_publisher/setting', http: 500, reply: '', times: 9 } }
    app = await openScreen('/pages/shop/shop?shop_id=1001', { control })
    // Reuses the failure given at the opening for the other paths; nine times is more than a
    // single repeat could use up.
    for (const path of paths) await app.control({ force: { ...control.force, path } })
    await app.page.reload()
    await app.sees('点餐')
    await app.noDialog()
  })

  it.each([
    ['the home', '/pages/index/index', '云澜老城'],
    ['a shared card', '/pages/shop/shop?shop_id=1001&is_share=true&zone_id=101', '点餐'],
  ])('%s, on a first visit that the operator refused at first', async (_, route, sight) => {
    const force = { path: '/agency/getMiniInfo', reply: { status: 0, msg: '维护中' }, times: 2 }
    app = await openApp('/#' + route, { control: { force } })
    // The dialog has a general text, not the 维护中 that was sent. Both refusals are used up by then,
    // so 重试 succeeds.
    await app.confirm('服务器开小差了', '重试')
    await app.sees(sight)
    await app.noDialog()
    // The query must survive too, as it names the shop and the zone of the shared card.
    expect(app.route()).toBe(route)
  })
})
