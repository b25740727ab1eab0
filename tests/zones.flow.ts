/*
 * Checks how a customer gets into a zone and what moves along: from the list, by a login, by a
 * place searched for, or by a delivery point. Most tests open an app into one shared variable,
 * steer the operator by forced or held replies, and then compare the route with the zone ids found
 * in storage. Holding a reply lets a test act while a change is still under way. The later tests
 * follow delivery points and addresses from one zone to another.
 */
import { describe, expect, it } from 'vitest'
import { campusPoints } from '../demo/zones/campus-points'
import { zones } from '../demo/zones/records'
import { openApp, openHome, openStarted, type App } from './app'
import { customer } from './ordering'

/**
 * Set anew by the tests that use it, before the first call of whereabouts, which reads whatever
 * app is in it.
 */
let app: App

/** The zone that each of the app's records belongs to, and the number of its tabs. */
const whereabouts = () =>
  app.page.evaluate(() => {
    // A key not yet stored reads as an empty object. Its id becomes NaN and its length undefined,
    // so a poll sees a mismatch and tries again instead of failing on null.
    const stored = (key: string) => JSON.parse(localStorage['tovira.' + key] ?? '{}')
    const ids = [stored('zone_id'), stored('zoneInfo').zone_id, stored('settings').zone_id]
    return [...ids.map(Number), stored('tabbarList').length]
  })
/**
 * Three ids, from zone_id, zoneInfo and settings, and then the number of tabs. All must change
 * together: [103, 101, 101, 5] would be a change left halfway.
 */
const oldTown = [101, 101, 101, 5]
const university = [102, 102, 102, 5]
const willowBay = [103, 103, 103, 3]

const at = (longitude: number, latitude: number) => ({
  geolocation: { longitude, latitude },
  permissions: ['geolocation'],
})

describe('from the list', () => {
  it('a visitor logs in on the way, and changes the zone above the tabs afterwards', async () => {
    // Coupons would come up over the home as soon as it opens.
    const force = { path: '/coupon/getUsableCoupons', reply: { status: 1, data: {} }, times: 9 }
    app = await openApp('/?operator=list', { control: { force } })
    await app.press('柳湾镇')
    await app.confirm('当前未登录')
    await app.logIn()
    await expect.poll(app.route).toBe('/pages/index/index')
    await expect.poll(whereabouts).toEqual(willowBay)

    const reply = { status: 0, msg: '维护中' }
    // Refusing the tabs makes the change fail midway. The records must then all still name the old
    // zone, and a second press must get through.
    await app.control({ force: { path: '/agency/getDiyNav', reply, times: 2 } })
    await app.press('云澜大学城')
    await app.sees('区域切换失败')
    expect(await whereabouts()).toEqual(willowBay)
    await app.press('云澜大学城')
    // This zone has delivery points to choose from, so the way leads to their list instead of
    // home, with the records changed already.
    await expect.poll(app.route).toBe('/pagesCommon/pre-address-list')
    await expect.poll(whereabouts).toEqual(university)
  })

  it.each([
    ['there', 103, willowBay, '邻里24小时便利店'],
    ['in another one', 101, oldTown, '桂子树下奶茶'],
  ])(
    'a visitor whom the operator keeps %s chooses a zone once',
    async (_, zone_id, zone, seller) => {
      // The customer's own zone is set at the operator before the visitor logs in. It wins over
      // the press: with 101 there, pressing 柳湾镇 still ends in the old town.
      const set = { 'settings.open_zone_visit_apply': 1, 'users.20001.zone_id': zone_id }
      app = await openApp('/?operator=list', { control: { set } })
      await app.press('柳湾镇')
      await app.confirm('当前未登录')
      await app.logIn()
      await app.sees(seller)
      await app.settled()
      expect(app.route()).toBe('/pages/index/index')
      expect(await whereabouts()).toEqual(zone)
    },
  )

  it('a visitor chooses one at each start, and is still at the checkout after a reload', async () => {
    app = await openApp('/?operator=list', { signedIn: true })
    await app.press('云澜老城')
    await app.sees('桂子树下奶茶')
    const checkout = '/pages/orders/settlement/settlement?shop_id=1001'
    await app.go(checkout)
    await app.sees('老城牛肉面馆')
    await app.page.reload()
    await app.sees('老城牛肉面馆')
    await app.settled()
    expect(app.route()).toBe(checkout)

    // Unlike the reload, this opens the bare address without the checkout's route, and so counts
    // as a new start at which the zone is chosen again.
    await app.page.goto(app.url)
    await app.sees('石桥新城')
    expect(app.route()).toBe('/pagesCommon/zone-list-1')
  })

  it('a login that runs out under the chips of the zones leads home', async () => {
    app = await openApp('/?operator=list', { signedIn: true })
    await app.press('云澜老城')
    await app.top('.zone-list').waitFor()
    // Status -1 is the reply that makes the app report an expired login. It is forced after the
    // zone was entered, so the login runs out on the address screen.
    await app.control({ force: { path: '/address/list', reply: { status: -1, msg: '' } } })
    await app.go('/pages/user/address/new-address')
    await app.confirm('登录失效')
    await app.logIn()
    await expect.poll(app.route).toBe('/pages/index/index')
  })

  it('a choice that is not followed by a login changes nothing', async () => {
    app = await openHome()
    await app.go('/pagesCommon/zone-list-1')
    await app.press('柳湾镇')
    await expect.poll(app.dialog).toContain('当前未登录')
    // The first button declines the login. Below, the login is accepted but left by going back, so
    // both ways of giving up are covered.
    await app.page.locator('dialog[open] button').first().click()
    await app.press('柳湾镇')
    await app.confirm('当前未登录')
    await app.page.getByRole('button', { name: '立即登录' }).waitFor()
    await app.page.goBack()
    await expect.poll(app.route).toBe('/pagesCommon/zone-list-1')
    // The mark on the list must still be on the old zone, not on the one last pressed.
    await app.top('.zone-card[aria-current=true]').getByAltText('云澜老城').waitFor()
    await expect.poll(whereabouts).toEqual(oldTown)
    await app.page.goBack()
    await expect.poll(app.route).toBe('/pages/index/index')
    await expect.poll(whereabouts).toEqual(oldTown)
  })

  /** Logs in as somebody whose own zone is the old town, from a home in another one. */
  async function logInByName() {
    app = await openHome({ signedIn: true })
    await app.go('/pagesCommon/zone-list-1')
    await app.press('柳湾镇')
    await expect.poll(app.route).toBe('/pages/index/index')
    // Changed after the app has entered 柳湾镇, so that the app and the operator disagree until the
    // login brings the customer's own zone.
    await app.control({ set: { 'users.20001.zone_id': 101 } })
    // The hold has to be in place before the login button is clicked, or the reply could slip
    // through. The caller gets the release and decides when the login may go on.
    const release = await app.hold('/user/getZoneInfo')
    await app.go('/pagesLogin/account-login/account-login')
    await app.page.getByPlaceholder('请输入用户的名称或电子邮件地址').fill('demo')
    await app.page.getByPlaceholder('请输入密码').fill('123456')
    await app.page.getByRole('button', { name: '登录', exact: true }).click()
    await app.sees('加载中')
    return release
  }

  it('a customer who logs in by name gets home, on a slow line too', async () => {
    const release = await logInByName()
    release()
    await expect.poll(app.route).toBe('/pages/index/index')
    expect(await whereabouts()).toEqual(oldTown)
  })

  const shop = '/pages/shop/shop?shop_id=1208'

  // Each row ends with a function that starts a change of zone, leaves it hanging on a held reply,
  // and returns the release. The test body can therefore treat both ways alike.
  it.each([
    [
      'chooses a zone',
      willowBay,
      '邻里24小时便利店',
      async () => {
        app = await openHome({ signedIn: true })
        await app.sees('桂子树下奶茶')
        await app.go('/pagesCommon/zone-list-1')
        const release = await app.hold('/zone/change')
        await app.press('柳湾镇')
        // Waits until the request of this press is on its way. Going back sooner could leave the
        // screen before the change has begun.
        await expect.poll(() => app.asked('/zone/change')).toHaveLength(2)
        return release
      },
    ],
    ['logs in by name', oldTown, '桂子树下奶茶', logInByName],
  ])(
    'a customer who %s and goes on is left in peace, and finds the zone at home',
    async (_, zone, seller, choose) => {
      const release = await choose()
      // The customer leaves while the reply is still held, and the release comes once the shop is
      // open. The change then finishes behind another screen.
      await app.page.goBack()
      await app.go(shop)
      await app.sees('商家')
      release()
      // The landing takes half a second.
      await expect.poll(whereabouts).toEqual(zone)
      // The route is checked after a pause, because a landing that wrongly led home would come
      // later than the records.
      await app.linger(1000)
      await app.settled()
      expect(app.route()).toBe(shop)
      await app.page.goBack()
      await app.sees(seller)
    },
  )

  it('a customer who goes on from the first zone does not wait until the operator has heard of it', async () => {
    // The icon's page gives the same origin without a running app, so that the forced reply and
    // the script are there before the first start.
    app = await openApp('/icon.svg', { signedIn: true })
    await app.control({ force: { path: '/zone/change', never: true } })
    // Nothing is given up here, however slow the machine is.
    await app.page.addInitScript(() => (AbortSignal.timeout = () => new AbortController().signal))
    await app.page.goto(app.url)
    await expect.poll(() => app.asked('/zone/change')).toHaveLength(1)
    await app.go('/pagesCommon/zone-list-1')
    await app.press('柳湾镇')
    // Home must open although the request for the zone never gets its reply.
    await expect.poll(app.route).toBe('/pages/index/index')
    expect(await whereabouts()).toEqual(willowBay)
  })

  it('a zone that another app serves asks once whether to go there, and else opens here', async () => {
    app = await openHome({ signedIn: true })
    const reply = { status: 1, msg: '', data: { mini_jump: { notice_content: '是否前往？' } } }
    await app.settled()
    // Forced often enough that a repeated request would get the same question again. The check for
    // no dialog at the end therefore shows that it was asked once.
    await app.control({ force: { path: '/zone/change', reply, times: 9 } })
    await app.go('/pagesCommon/zone-list-1')
    await app.press('石桥新城')
    await app.confirm('是否前往？', '取消')
    await expect.poll(app.route).toBe('/pages/index/index')
    await app.noDialog()
  })

  it('a zone that only another app serves opens that app, and then what there is here', async () => {
    app = await openHome({ signedIn: true })
    // Here force_jump is set and the notice is confirmed, so the other app opens in a frame. Its
    // path /a appears encoded as %2Fa in the address.
    const mini_jump = { notice_content: '请前往', force_jump: 1, target_app_id: 'wx1', path: '/a' }
    const reply = { status: 1, msg: '', data: { mini_jump } }
    await app.settled()
    await app.control({ force: { path: '/zone/change', reply, times: 9 } })
    await app.go('/pagesCommon/zone-list-1')
    await app.press('石桥新城')
    await app.confirm('请前往')
    const other = app.page.locator('iframe')
    await other.waitFor()
    expect(await other.getAttribute('src')).toMatch(/mini-program\?account=wx1&path=%2Fa/)
    // Coming back from the other app leads to the home here, not to the list or to the same
    // question.
    await app.page.goBack()
    await expect.poll(app.route).toBe('/pages/index/index')
    await app.noDialog()
  })

  it('a zone that is gone at the next start gives way to the operator’s own', async () => {
    app = await openHome({ signedIn: true })
    await app.go('/pagesCommon/zone-list-1')
    await app.press('柳湾镇')
    await expect.poll(whereabouts).toEqual(willowBay)
    await app.sees('邻里24小时便利店')
    // The zone is taken out of the operator's own array, after the app has stored it as the
    // current one.
    const all = zones(app.operator)
    all.splice(
      all.findIndex(zone => zone.zone_id === 103),
      1,
    )
    await app.page.reload()
    await app.confirm('该区域不存在')
    await app.sees('桂子树下奶茶')
    await expect.poll(whereabouts).toEqual(oldTown)
    await app.settled()
    // The second reload shows that the replacement was stored: the notice about the missing zone
    // doesn't come again.
    await app.page.reload()
    await app.sees('桂子树下奶茶')
    await app.noDialog()
  })

  it('another zone than the own one is applied for', async () => {
    app = await openApp('/?operator=visit', { signedIn: true })
    await app.sees('云澜老城')
    await app.go('/pagesCommon/zone-list-1')
    await app.press('柳湾镇')
    await app.press('提交申请')
    await app.sees('请填写申请理由')
    const reason = app.page.getByPlaceholder('请填写申请理由')
    await reason.fill('去外婆家过周末')
    // Listening begins before the press, since the chooser may open as soon as the permission is
    // given and would otherwise be missed. It is awaited only after the confirmation.
    const chooser = app.page.waitForEvent('filechooser')
    await app.press('添加图片')
    await app.confirm('是否允许APP获取你的相机以及相册')
    // A screenshot is at hand as a real PNG, so no picture has to be kept beside the tests.
    const buffer = await app.page.screenshot()
    await (await chooser).setFiles({ name: 'ticket.png', mimeType: 'image/png', buffer })

    // The first application is refused. Its reason must survive both the refusal and a reload, so
    // that the second can be sent without typing it again.
    await app.control({
      force: { path: '/zone/visit_apply', reply: { status: 0, msg: '稍后再试' } },
    })
    await app.press('提交申请')
    await app.confirm('确定要提交吗')
    await app.confirm('稍后再试')
    await app.page.reload()
    await app.press('柳湾镇')
    expect(await reason.inputValue()).toBe('去外婆家过周末')
    await app.press('提交申请')
    await app.confirm('确定要提交吗')
    await expect.poll(app.route).toBe('/pages/index/index')

    // The last request is the one that succeeded, as the refused one stands before it. The pattern
    // forbids a comma, so exactly one picture may be sent, neither lost nor doubled by the reload.
    expect((await app.asked('/zone/visit_apply')).at(-1)).toMatchObject({
      new_zone: '103',
      remarks: '去外婆家过周末',
      images: expect.stringMatching(/^\/uploads\/[^,]+$/),
    })
    // An application alone doesn't move the customer.
    expect(await whereabouts()).toEqual(oldTown)
  })
})

it('leaves its delivery point behind with the zone, and waits only for what it needs', async () => {
  const own = '118.62,29.05'
  app = await openHome({ signedIn: true, stored: { userLocation: own } })
  await app.go('/pagesCommon/zone-list-1')
  await app.press('云澜大学城')
  await app.press('图书馆正门')
  await expect.poll(app.route).toBe('/pages/index/index')
  expect(await app.stored('userLocation')).not.toBe(own)

  // Both replies are held, but only the change is released before home is expected. Home must open
  // without waiting for the adverts or, below, for the settings.
  const adverts = await app.hold('/wechat_publisher/setting')
  const change = await app.hold('/zone/change')
  // Counted beforehand, because earlier changes of zone have been asked for as well. The poll then
  // waits for exactly one more.
  const changes = (await app.asked('/zone/change')).length
  await app.go('/pagesCommon/zone-list-1')
  await app.press('云澜老城')
  await expect.poll(() => app.asked('/zone/change')).toHaveLength(changes + 1)
  // On a slow line, the settings have come so long ago that they are asked for again.
  await app.store({ changeZoneTime: 1 })
  const settings = await app.hold('/customer/getSettings')
  change()
  await expect.poll(app.route).toBe('/pages/index/index')
  adverts()
  settings()
  // With the location declined, no reading of the phone can supply the position, so what is stored
  // in the end comes from the change of zone.
  await app.tap('跑腿')
  await app.confirm('是否允许APP获取定位', '取消')
  await expect.poll(() => app.stored('userLocation')).toBe(own)
})

it('is entered at a delivery point that the operator has only just added', async () => {
  app = await openHome({ signedIn: true })
  await app.go('/pagesCommon/zone-list-1')
  await app.press('云澜大学城')
  await app.sees('图书馆正门')
  await app.settled()
  const added = { ...campusPoints[2], id: 9, name: '新校门' }
  // The setting is replaced as a whole, so the old points are listed along with the new one. The
  // app opened before this and can't know the new point until the list is pulled down.
  await app.control({
    set: { 'zones.102.plan.settings.wm_delivery_address': [...campusPoints, added] },
    force: { path: '/customer/getSettings', reply: { status: 0, msg: '维护中' }, times: 2 },
  })
  await app.pullDown()
  // The first press runs into the refused settings and must leave the customer on the list, where
  // the same point can be pressed again.
  await app.press('新校门')
  await app.confirm('维护中')
  await app.press('新校门')
  await expect.poll(app.route).toBe('/pages/index/index')
  await app.sees('新校门')
})

it('has orders of its own in the making, which go to no delivery point of another zone', async () => {
  const me = await customer()
  const forms = ['/pages/orders/settlement/settlement?shop_id=1001', '/pages/rider/form?id=11']
  // The point is optional: on the second visit to the campus none is given, and home must open
  // straight away.
  const enter = async (zone: string, point?: string) => {
    await me.go('/pagesCommon/zone-list-1')
    await me.press(zone)
    if (point) await me.press(point)
    await expect.poll(me.route).toBe('/pages/index/index')
  }
  // Both forms are opened in turn, one showing a card and the other a field, so the selector
  // accepts either. An address chosen in one has to appear in the other too.
  const areFor = async (address: string) => {
    for (const form of forms) {
      await me.go(form)
      await me.top(':is(.address-card, .address-field)').getByText(address).waitFor()
    }
  }
  await enter('云澜大学城', '图书馆正门')
  await me.fillCart()
  await me.go(forms[1])
  await me.press('常用收货地址')
  await me.tap('图书馆正门')
  await me.page.getByPlaceholder('请输入联系人').fill('欧阳小雨')
  await me.page.getByPlaceholder('请输入联系电话').fill('13800138000')
  await me.page.getByPlaceholder('请输入详细地址').fill('二楼')
  await me.tap('保存')
  await areFor('图书馆正门')

  // The old town must show an address of its own, and the return to the campus must bring back the
  // one saved there.
  await enter('云澜老城')
  await areFor('书院大道499号')
  await enter('云澜大学城')
  await areFor('图书馆正门')
})

describe('from a place', () => {
  it('that is searched for, or in spite of it', async () => {
    app = await openApp('/?operator=hand', at(118.66, 29.05))
    await app.confirm('是否允许APP获取定位')
    await app.sees('附近其他平台服务')
    const search = app.page.getByPlaceholder('搜索地址/小区名称')
    // The phone's place lies outside what this zone delivers to, so the press brings up a choice:
    // change the address, or enter all the same. The first is taken here, the second further down.
    await app.press('柳湾镇')
    await app.sees('无法配送到当前位置')
    await app.press('修改地址')
    // Changing the address must put the cursor in the search box, so that typing can start at
    // once.
    await expect.poll(() => search.evaluate(box => box === document.activeElement)).toBe(true)
    await search.fill('米市口')
    await app.press('米市口农贸市场')
    await expect.poll(app.route).toBe('/pages/index/index')
    await expect.poll(whereabouts).toEqual(oldTown)
    // The start leads home from wherever it ends.
    await app.sees('大家都在点')

    await app.go('/pagesCommon/zone-list-2')
    await app.press('柳湾镇')
    await app.press('暂不修改')
    await expect.poll(app.route).toBe('/pages/index/index')
    await expect.poll(whereabouts).toEqual(willowBay)
  })

  it('that is searched for while the browser still asks for the customer’s own', async () => {
    app = await openApp('/?operator=hand')
    // The replacement never calls back, like a browser whose question stays unanswered. The search
    // has to work without a position.
    await app.page.evaluate(() => (navigator.geolocation.getCurrentPosition = () => {}))
    await app.confirm('是否允许APP获取定位')
    await app.sees('重新定位中')
    await app.page.getByPlaceholder('搜索地址/小区名称').click()
    await app.page.keyboard.type('米市口')
    await app.press('米市口农贸市场')
    await expect.poll(whereabouts).toEqual(oldTown)
    await app.sees('大家都在点')
  })

  it('that the map service doesn’t know yet, which is told once', async () => {
    // The page's clock moves only when the test moves it, which makes the pauses between the
    // attempts exact.
    app = await openStarted({ ownClock: true, stored: { userLocation: '118.66,29.05' } })
    const reply = { status: 0, msg: '维护中' }
    // Two attempts are refused: the first is reported, the second, within the next 2500 ms, must
    // stay silent. After another 2500 ms the places appear.
    await app.control({ force: { path: '/agency/getGeoKey', reply, times: 2 } })
    await app.go('/pagesCommon/select-address-list')
    await app.confirm('维护中')
    await app.page.clock.runFor(2500)
    await app.noDialog()
    await app.page.clock.runFor(2500)
    await app.top('.places-around button').first().waitFor()
  })

  it('that no zone serves: the way to a partnership', async () => {
    app = await openApp('/?operator=hand', { ...at(118.62, 29.05), signedIn: true })
    await app.sees('云澜老城')
    await app.go('/pagesCommon/zone-list-2')
    await app.confirm('是否允许APP获取定位')
    // The place has a name: that ends the search, and the home goes on with it.
    const search = app.page.getByPlaceholder('搜索地址/小区名称')
    await search.waitFor({ state: 'detached' })
    await app.go('/pagesCommon/zone-list-2')
    await search.fill('城东客运站')
    await app.press('城东客运站')
    await app.sees('我们正在寻找独家渠道合作商')
    // The place searched for stays on the screen as a button, so another can still be chosen from
    // there.
    await app.page.getByRole('main').getByRole('button', { name: '城东客运站' }).waitFor()
    await app.press('加盟合作')
    await expect.poll(app.route).toBe('/pages/user/cooperation/cooperation-image')
  })
})
