/*
 * Checks what screens do when a load goes wrong: the line is lost, a reply has the wrong shape,
 * the server refuses, or fields are empty. Most faults are forced by path through control, before
 * the screen that meets them asks. The customer should not be told twice of one failure, should
 * find a retry where the content belongs, and should get the content once the reply is good. A
 * forced reply holds for a number of times, and that number decides which ask succeeds.
 */
import { describe, expect, it } from 'vitest'
import { silentEndpoints } from '../src/api/path-lists'
import { openHome, openScreen, openStarted } from './app'
import { customer } from './ordering'

/** A question of which the answer makes no sense is asked once more. */
const yes = (path: string, data: unknown) => ({
  force: { path, reply: { status: 1, data }, times: 2 },
})

const shop = '/pages/shop/shop?shop_id=1002'
const goods = '/pages/shop/goods?good_id=17010001'
const proxyShop = '/pages/shop/shop-proxy?shop_id=1207&type_id=12'
const proxyGoods = '/pages/shop/goods-proxy?good_id=12070001&type_id=12'
const further = '/pagesCommon/index-2?custom_page_id=2'
const archived = '/pages/user/history-detail-wm?id=850001'
const editor = '/pages/user/address/new-add?type=edit'
const me = '/pages/tabbar/user-index'
const exchange =
  '/pagesExchange/exchange-order-detail/exchange-order-detail?third_exchange_id=2&quantity=1'
const points = '/pagesCommon/pre-address-list?type=select'
const orderPoints = '/pages/user/address/pre-address?from=deliveryOrder'

/**
 * Empty offers keep coupons from coming up over a screen, and the one address gives the delivery
 * points something to list.
 */
const set = {
  'offers.shop': [],
  'offers.normal': [],
  'settings.wm_delivery_address': [{ id: 1, name: '北门', address_pos: '118.6,29.1' }],
}

it('tells once of a lost line, whatever a screen asks for', async () => {
  // The home would go on asking by itself.
  const app = await openStarted({ signedIn: true })
  // The requests are cut off after the start, so the app itself is up and just the screens opened
  // below lose their data.
  await app.page.route(/\/api\//, request => request.abort())
  const told: Record<string, string[]> = {}
  for (const route of [
    '/pagesCoupon/coupon-list',
    '/pagesCoupon/swell-coupon',
    '/pages/user/favorites/index',
    '/pagesGather/list/list',
    '/pagesBargain/bargain-goods-list',
    '/pagesLocalGroup/goods-list/goods-list',
    '/pagesBargain/my-bargain-list',
    '/pagesLuckyWheel/prize-list/prize-list',
    '/pagesCollectZan/collect-zan-index/collect-zan-index',
    '/pagesPullNew/index/index',
    '/pagesPartner/partner-withdraw-record/partner-withdraw-record',
    '/pagesClub/club-detail?club_id=301',
  ]) {
    await app.go(route)
    // One dialog is expected and closed. Whatever is open once the screen has settled was a second
    // one, and is kept under its route.
    await app.confirm('请求错误啦', '取消')
    await app.settled()
    told[route] = await app.page.locator('dialog[open]').allInnerTexts()
    // A dialog left open would lie over the next screen and spoil its result too.
    if (told[route].length) await app.answer('取消')
  }
  // The record serves as the message of the assertion, so a failure names the routes that told
  // twice.
  expect(Object.values(told).flat(), JSON.stringify(told)).toEqual([])
})

// Each row gives a screen, the presses that prepare it, the button that sends and, where the app
// asks back first, words from that question.
it.each<[what: string, route: string, prepare: string[], act: string, asked?: string]>([
  ['a top-up', '/pagesRecharge/recharge/recharge', ['充20元'], '立即充值'],
  ['the savings card', '/pagesMember/open-member/open-member', [], '元开通', '确定开通省钱卡吗'],
  ['a transfer', '/pagesPay/offline-code-pay?shop_id=1001', ['5'], '转账'],
  ['a payment by Alipay', '/pages/rider/order/view?id=890002', ['现在支付'], '已完成支付'],
  ['a tip', '/pages/orders/viewOrder?id=870001', ['打赏骑手', '加个鸡腿'], '打赏骑手'],
  ['a review', '/pages/orders/evaluate/evaluate_rider?id=870001', [], '发布评价', '确定要发布'],
])('says one sentence about a missing line: %s', async (...given) => {
  const [what, route, prepare, act, asked] = given
  const app = await openScreen(route, {
    signedIn: true,
    control: { set: { 'pastErrands.890002.pay_type': 5 } },
  })
  for (const name of prepare) await app.press(name)
  // This payment goes on in the messenger. Once its button has shown, going back leads to the
  // screen where the customer says that it is paid.
  if (what === 'a payment by Alipay') {
    await app.messenger.getByText('确认付款').waitFor()
    await app.page.goBack()
  }
  // More than one button can hold the words of act: with the tip, 打赏骑手 is pressed to open the
  // choice and again to pay. The last one is waited for.
  await app.top('button').filter({ hasText: act }).last().waitFor()
  await app.settled()
  // The line goes only after everything has loaded, so what fails is the press on act and not the
  // screen.
  await app.page.context().setOffline(true)
  await app.press(act)
  if (asked) await app.confirm(asked)
  const told = () => app.page.locator('dialog[open], .notice').allInnerTexts()
  // Fits a dialog with its title and button as well as a bare notice. The list must have exactly
  // one entry, so a notice beside a dialog fails.
  const sentence = /^(提示\s+)?当前网络已断开，请检查网络设置(\s+确定)?$/
  await expect.poll(told).toEqual([expect.stringMatching(sentence)])
  // A payment that can't begin is told in passing.
  if (what === 'a tip') return
  await app.answer()
  // Closing the dialog must not bring up another, as a second failed request would.
  await app.settled()
  expect(await told()).toEqual([])
})

describe('a yes with data of another shape', () => {
  // The flag tells says whether a dialog comes in addition to the failure shown on the screen. The
  // selector in content has matches only after a good load.
  it.each<[route: string, path: string, data: unknown, tells: boolean, content: string]>([
    [shop, '/home/getShopInfo', null, true, '.goods-card'],
    [shop, '/home/getShopCateList', {}, true, '.goods-card'],
    [shop, '/home/getCateWithGoods', [null], true, '.goods-card'],
    [goods, '/home/getGoodInfo', [], true, '.goods-price'],
    [goods, '/home/getShopInfo', null, true, '.deal-bar'],
    [proxyShop, '/customer2/getCatesByShop', {}, true, '.goods-card'],
    [proxyGoods, '/customer2/getGoodsDetail', [], true, '.goods-price'],
    ['/pages/orders/viewOrder?id=870001', '/customer2/getOrderDetail', [], false, '.status-box'],
    [archived, '/customer2/getHistoryOrderDetails', [], true, '.status-box'],
    ['/pages/orders/orders', '/order/all', [{ goods: 'x' }], true, '.order-card'],
    ['/pages/rider/order/index', '/customer2/getRunOrders', [{ id: 1 }], true, '.order-card'],
    ['/pages/user/history-list', '/customer2/getHistoryOrderList', 'x', true, '.order-card'],
    ['/pagesPay/pay-success?id=870001&from=take', '/customer2/getOrderDetail', 'x', false, 'dl'],
    [points, '/agency/getOrderPreinstallAddresses', 'x', true, '.points li'],
    [orderPoints, '/customer/getSettings', null, false, '.points li'],
    ['/pagesCommon/zone-list-1', '/user/getZoneList', {}, false, '.zone-card'],
    ['/pagesCommon/select-address-list', '/address/list', 'x', true, '.saved-addresses .address'],
    ['/pages/user/address/new-address', '/address/list', [null], true, 'article'],
    ['/pages/user/help/help', '/home/getHelps', [{ items: 'x' }], true, '.help-category'],
    ['/pages/user/help/view?id=101', '/home/getHelpItem', 'x', true, '.sub-user-rtext'],
    ['/pagesCommon/common-rule?type=user', '/common/protocolUser', 'x', true, '.rules'],
    [further, '/user/getCustomSecondPageConfig', null, false, '.shops article'],
    [`${editor}&kind=1`, '/address/all', {}, true, 'form'],
  ])('fails %s by %s (%j), which a retry mends', async (route, path, data, tells, content) => {
    const app = await openStarted({ signedIn: true, control: { set } })
    // Two bad replies use up the first ask and its automatic repeat, so the press on 重试 gets the
    // real data.
    await app.control(yes(path, data))
    await app.go(route)
    if (tells) await app.confirm('请求错误啦', '取消')
    await app.sees('没有加载出来')
    // No half-drawn content may stand beside the failure, for instance a price taken from an empty
    // array.
    expect(await app.top(content).count()).toBe(0)
    await app.press('重试')
    await app.top(content).first().waitFor()
  })

  it('fails the checkout’s shop and then its price, and each can be asked again', async () => {
    const app = await customer()
    await app.fillCart()
    // The bad replies belong to different paths and wait side by side. The shop fails first; its
    // retry leads on to the price, which then fails in turn.
    await app.control(yes('/home/getShopInfo', []))
    await app.control(yes('/order/calculate_price', null))
    await app.top('.cart-bar .go').click()
    await app.confirm('请求错误啦', '取消')
    await app.press('重试')
    await app.confirm('订单计算失败，请稍后重试')
    // After a failed calculation the pay button asks for the price again, and an amount above zero
    // shows that it came.
    await app.payButton().click()
    await app.priced()
    expect(await app.amount('.pay-bar')).toBeGreaterThan(0)
  })

  it('holds up neither the start nor the home, where the app can do without it', async () => {
    const paths = ['/customer/getMyProfile', '/contact/info', '/home/getShopTags']
    paths.push('/coupon/getUsableCoupons', '/user/getShoppingLogs', '/home/getSpecialSetting')
    paths.push('/customer/getBroadcast', '/redPacket/config')
    // Nine bad replies outlast the automatic repeat, so the home has to be drawn without these
    // answers. As times stands after the spread, it replaces the 2 that yes sets.
    const force = [
      { path: '/zone/change', http: 502, reply: '', times: 9 },
      ...paths.map(path => ({ ...yes(path, 'x').force, times: 9 })),
    ]
    const app = await openHome({ signedIn: true, control: { force } })
    // Waits until one of the forced paths has really been asked for; otherwise the checks below
    // could pass before anything had failed.
    await expect.poll(() => app.asked('/coupon/getUsableCoupons')).not.toEqual([])
    await app.downTo('附近好店')
    await app.sees('销量优先')
    await app.noDialog()
  })
})

describe('a part that is refused says so in its place', () => {
  const reply = { status: 0, msg: '稍后再来' }

  async function openWithout(path: string, route: string, content: string) {
    // Refused 99 times, the path stays closed however often the screen asks, until forget lifts
    // this below.
    const force = { path, reply, times: 99 }
    const app = await openScreen(route, { signedIn: true, control: { set, force } })
    // A refusal on one of the silent endpoints brings no dialog, so waiting for one here would
    // fail the test.
    if (!silentEndpoints.has(path)) await app.confirm(reply.msg)
    await app.sees('重试')
    await app.settled()
    expect(await app.top('.page').innerText()).not.toContain(content)
    // A refusal is not an empty list: 暂无 would tell the customer that there is nothing, when the
    // app doesn't know.
    expect(await app.top('.page').innerText()).not.toMatch(/暂无/)
    // From here on the server answers as usual, which the callers need to see the part come back.
    await app.control({ forget: true })
    return app
  }

  // The rows give the refused path, the screen that asks for it and a text that must stay away
  // until the reply is good.
  it.each([
    ['/home/getSpecialSetting', me, '兑换商城'],
    ['/turntable/config', me, '幸运转盘'],
    ['/vip/levelList', me, '青铜会员'],
    ['/gatherDiscount/cates', '/pagesGather/list/list', '奶茶咖啡'],
    ['/localGroup/cates', '/pagesLocalGroup/goods-list/goods-list', '火锅烤肉'],
    ['/bargain/cates', '/pagesBargain/bargain-goods-list', '美味正餐'],
    ['/groupon/recommendShops', '/pagesGroup/group-list/group-list', '进入店铺'],
    ['/market_sign_in/getConfig', '/pagesSign/sign/sign', '连续签到奖励'],
    ['/market_sign_in/userDetail', '/pagesExchange/exchange-index/exchange-index', '去签到'],
    ['/collectZan/config', '/pagesCollectZan/collect-zan-index/collect-zan-index', '集满18个赞'],
    ['/home/getShopTags', '/pages/shop/type_list', '奶茶咖啡'],
    ['/apay/isSupport', '/pages/rider/form?id=46', '支付宝支付'],
    ['/localGroup/goods', '/pages/shop/goods?good_id=17010025', '四人火锅套餐'],
  ])('and comes with a tap (%s on %s)', async (path, route, content) => {
    const app = await openWithout(path, route, content)
    await app.press('点击重试')
    await app.sees(content)
    await app.settled()
    // The one tap must leave no other retry on the page.
    expect(await app.page.getByText('点击重试').count()).toBe(0)
  })

  it.each([
    ['/home/getShopInfo', '/pages/shop/search-goods?shop_id=1001', '未选购商品'],
    ['/home/getCateWithGoods', '/pages/shop/shop?shop_id=1001', '番茄牛腩面'],
    ['/home/getSpecialSetting', me, '兑换商城'],
    ['/seckill/processing', '/pagesSeckill/seckill-list/seckill-list', '芝士热狗'],
  ])('and comes by itself on the way back (%s on %s)', async (path, route, content) => {
    const app = await openWithout(path, route, content)
    // No retry is tapped in this test: showing the screen again has to be enough to load the
    // refused part.
    await app.go('/pages/user/set')
    await app.sees('退出登录')
    await app.page.goBack()
    await app.sees(content)
  })

  it.each([
    ['/home/getShopInfo', '/pages/orders/settlement/settlement?shop_id=1001'],
    ['/home/getShopInfo', '/pages/shop/shop?shop_id=1001'],
    ['/home/getGoodInfo', goods],
    ['/market_exchange_store/exchangeInfoDetail', exchange],
    ['/vip/levelList', me],
    ['/address/list', '/pagesCommon/select-address-list'],
    ['/user/getZoneList', '/pagesCommon/zone-list-1'],
  ])('and is told once, not again at every way back (%s on %s)', async (path, route) => {
    // The refusal stays in force, so whatever is loaded on the way back fails again, and has to do
    // so without a dialog.
    const force = { path, reply, times: 99 }
    const app = await openScreen(route, { signedIn: true, control: { set, force } })
    await app.confirm(reply.msg)
    await app.lookAway()
    await app.noDialog()
  })
})

// These replies have the right outer shape, but some of their fields are null, empty or left out.
// The screen has to show them rather than fail: an address without an area, for example, must not
// keep 钟楼 from the list.
it.each<[route: string, path: string, data: unknown, content: string]>([
  [orderPoints, '/customer/getSettings', { wm_delivery_address: null }, '暂无'],
  [
    '/pages/user/address/pre-address?from=run',
    '/customer/getSettings',
    { run_delivery_address: '' },
    '暂无',
  ],
  [
    '/pages/orders/viewOrder?id=870001',
    '/customer2/getOrderDetail',
    { status: 30, order_shop: { goods: [{}] }, shop_info: null },
    '订单已完成',
  ],
  [
    archived,
    '/customer2/getHistoryOrderDetails',
    { status: 40, order_shop: { goods: [{}] }, shop_info: null },
    '订单已评价',
  ],
  [
    '/pagesCommon/select-address-list',
    '/address/list',
    [
      { kind: 1, area: null },
      { id: 2, area: '钟楼', position: '118.6,29.1' },
    ],
    '钟楼',
  ],
  [
    goods,
    '/home/getGoodInfo',
    {
      ...{ id: 17010001, shop_id: 1701, title: '红茶', price: 5, type: 'LOCAL_GROUP' },
      ...{ local_group_fetch_type: null, local_group_good: null, combined_images: null },
      ...{ is_sale_time: 1, sale_time_goods: [{ sale_times: { type: 0, day: null } }] },
    },
    '红茶',
  ],
  [shop, '/coupon/listByShopV2', [{ id: 1, money: null, lifetime: null }], '立即领取'],
])('shows %s although %s leaves fields empty', async (route, path, data, content) => {
  const force = { ...yes(path, data).force, times: 9 }
  const app = await openScreen(route, { signedIn: true, control: { set, force } })
  await app.sees(content)
  await app.settled()
  // A field put into the text unchecked would show up as one of these words.
  expect(await app.page.locator('.screen.top').innerText()).not.toMatch(/undefined|null|NaN/)
})

it('has no form for an address to edit until that address is there, and saves it under its id', async () => {
  const app = await openStarted({ signedIn: true })
  const path = '/address/all'
  // The reply is a proper list but lacks id 2, and it comes late enough to look at the screen
  // while it waits.
  await app.control({ force: { path, reply: { status: 1, data: [{ kind: 1 }] }, delay: 1500 } })
  await app.go(`${editor}&id=2&kind=10`)
  await expect.poll(() => app.asked(path)).toHaveLength(1)
  // A form shown now would be empty, and saving it could overwrite the address with nothing.
  expect(await app.top('form').count()).toBe(0)
  await app.sees('没有找到这个地址')
  expect(await app.top('form').count()).toBe(0)

  await app.press('重试')
  // The forced reply is used up, so the retry finds the address. Saving without typing shows that
  // the form was filled from it: the name goes out together with _id 2.
  await app.press('保存')
  await expect
    .poll(() => app.asked('/address/save'))
    .toEqual([expect.objectContaining({ _id: '2', name: '林国平' })])
})
