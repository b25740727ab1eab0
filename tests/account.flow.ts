/*
 * Runs the app in a browser against the demo's records and checks how customers get signed in,
 * lose their login and sign out. The tests share the variable `app`, which each fills with an app
 * opened for it, and the helpers read it when called. Requests are held back, logins ended in the
 * demo's records and second tabs opened to bring about the moments where a late or repeated answer
 * could do harm. Outcomes are then read from the route, the stored user and the requests that the
 * demo was asked.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import type { Call } from '../demo/protocol/call'
import { signIn, signOut, users } from '../demo/users/records'
import { openApp, openHome, openScreen, openStarted, type App } from './app'
import { ordering } from './errands'
import { customer } from './ordering'

/**
 * Must be assigned before `field` or `expire` is called, since both read it at that moment.
 */
let app: App

/**
 * Takes the last match in document order, as Playwright refuses to act on a locator that matches
 * several elements.
 */
const field = (placeholder: string) => app.page.getByPlaceholder(placeholder).last()

/**
 * Ends the login in the demo's records and leaves the page's storage alone. The app thus still
 * holds its token and learns of the loss from the reply to a later request. Needs a signed-in
 * `app`.
 */
async function expire() {
  const { token } = await app.stored('userInfo')
  signOut({ operator: app.operator, token } as Call)
}

describe('a visitor signs in', () => {
  it('by messenger, and is back where the login was asked for', async () => {
    app = await openApp('/?operator=market')
    await app.sees('云澜老城')
    await app.page.getByLabel('联系客服').click()
    await app.confirm('当前未登录')
    await app.tap('立即登录')
    await app.tap('同意并继续')
    // Refusing first shows that a failed login can be followed by a successful one from the same
    // place.
    await app.answerMessenger('拒绝')
    await app.confirm('登录失败')
    await app.logIn()
    await expect.poll(app.route).toBe('/pages/index/index')
    expect(await app.stored('userInfo')).toMatchObject({ login: true, nick_name: '云小澜' })
  })

  it('by a text message, without typing anything twice', async () => {
    app = await openApp('/?operator=sms')
    await app.sees('云澜老城')
    await app.go('/pagesLogin/mobile-login/mobile-login')
    await field('请输入手机号').fill('138')
    await app.tap('获取验证码')
    await app.confirm('手机号格式不正确')
    await field('请输入手机号').fill('13800002024')
    await app.tap('获取验证码')
    // The answer stands close above what was tapped, and covers nothing that comes next.
    const said = (await app.page.getByText('发送成功').boundingBox())!
    // The countdown may have ticked already, so 60 and 50 to 59 all match.
    const tapped = (await app.page.getByText(/5\d秒|60秒/).boundingBox())!
    // The distance from the message's lower edge to the button's top. A message at y 300 with
    // height 40 above a button at y 360 gives 20, which passes; an overlap gives a negative
    // number.
    const gap = tapped.y - said.y - said.height
    expect(gap).toBeGreaterThan(0)
    expect(gap).toBeLessThan(40)
    await app.page.getByText(/5\d秒/).waitFor()

    // The phone may end the app while the customer reads the message.
    await app.page.reload()
    // Allows 40 to 59, since the reload uses up some seconds. Without a countdown that outlives
    // the reload, this text would not appear.
    await app.page.getByText(/[45]\d秒/).waitFor()
    await field('请输入验证码').fill('000000')
    await app.tap('授权手机号登录')
    await app.tap('同意并继续')
    await app.confirm('验证码不正确')
    // The number was typed before the reload and must outlast both that and the wrong code, so
    // that just the code is typed again.
    expect(await field('请输入手机号').inputValue()).toBe('13800002024')
    await app.tap('取消')
    await field('请输入验证码').fill('123456')
    await app.tap('授权手机号登录')
    await app.tap('同意并继续')
    await app.confirm('手机号验证成功')
    await app.page.getByText('隐私协议提示').waitFor({ state: 'detached' })
    await app.answerMessenger('允许')
    await expect.poll(app.route).toBe('/pages/index/index')
  })

  // Each row takes its login up to the point where the check of the phone is under way, and
  // returns the function that lets the held reply through. The shared test then turns back first
  // and releases second.
  it.each([
    [
      'sms',
      async () => {
        await app.go('/pagesLogin/mobile-login/mobile-login')
        await field('请输入手机号').fill('13800002024')
        await app.tap('获取验证码')
        await app.page.getByText(/5\d秒/).waitFor()
        await field('请输入验证码').fill('123456')
        // The hold has to be in place before the taps, or the request could be answered before the
        // test turns back.
        const release = await app.hold('/customer2/smsLogin')
        await app.tap('授权手机号登录')
        await app.tap('同意并继续')
        await app.sees('登录中...')
        // The first step back closes the agreement.
        await app.page.goBack()
        await app.page.getByText('隐私协议提示').waitFor({ state: 'detached' })
        return release
      },
    ],
    [
      'phone',
      async () => {
        await app.go('/pagesLogin/login/login')
        const release = await app.hold('/login/mini_mobile')
        await app.tap('立即登录')
        await app.tap('同意并继续')
        await app.answerMessenger('允许')
        await app.sees('登录中...')
        return release
      },
    ],
  ])('unless they turn back while their phone is checked (%s)', async (mode, begin) => {
    app = await openApp('/?operator=' + mode)
    await app.sees('云澜老城')
    const release = await begin()
    await app.page.goBack()
    await expect.poll(app.route).toBe('/pages/index/index')
    // The reply arrives when the customer is already back on the index page. It must open neither
    // a dialog nor a frame there.
    release()
    await app.noDialog()
    expect(await app.page.locator('iframe').count()).toBe(0)
  })

  it('by name and password, once for a double tap', async () => {
    app = await openHome()
    await app.go('/pagesLogin/account-login/account-login')
    await field('请输入用户的名称或电子邮件地址').fill('demo')
    await field('请输入密码').fill('wrong')
    const login = app.page.getByRole('button', { name: '登录', exact: true })
    await login.click()
    await app.confirm('账号或密码不正确')
    await field('请输入密码').fill('123456')
    await login.dblclick()
    await expect.poll(app.route).toBe('/pages/index/index')
    // One request for the wrong password and one for the double click. If both clicks were sent,
    // there would be three.
    expect(await app.asked('/login/account')).toHaveLength(2)
  })
})

it('a customer whose phone has to be bound is signed in only after that', async () => {
  app = await openHome({ signedIn: true })
  const user = await app.stored('userInfo')
  // Keeps the token but takes back the login, which leaves a customer who is known and not yet
  // signed in. The reload makes the app start from this stored state.
  await app.store({ userInfo: { ...user, login: false, nick_name: '微信用户' } })
  await app.page.reload()
  await app.go('/pagesLogin/login/login')
  await app.sees('账号登录')
  await app.go('/pagesLogin/bind-phone/bind-phone?type=goBack')
  await app.tap('授权手机号登录')
  await app.answerMessenger('不允许')
  await app.confirm('微信授权获取手机号失败')
  // Refusing the phone number must not sign the customer in by the way.
  expect((await app.stored('userInfo')).login).toBe(false)

  await app.tap('授权手机号登录')
  await app.answerMessenger('允许')
  await field('请输入昵称').fill('小新')
  await app.tap('保存')
  await app.confirm('确认修改吗？')
  await expect.poll(app.route).toBe('/pages/index/index')
  const known = async () => {
    const { login, nick_name, gender } = await app.stored('userInfo')
    // Codes come as numbers or strings, so gender is converted before the comparison: both 2 and
    // '2' pass.
    return [login, nick_name, Number(gender)]
  }
  await expect.poll(known).toEqual([true, '小新', 2])
})

it('stays signed out, whatever another tab of the browser opens', async () => {
  app = await openHome({ signedIn: true, ownClock: true })
  // A page of the same browser context shares localStorage with the first, as a second tab would.
  const other = await app.page.context().newPage()
  await other.goto(app.url + '/#/pages/user/set')
  await other.getByText('退出登录').click()
  await other.locator('dialog[open] button', { hasText: '确定' }).click()
  await expect.poll(async () => (await app.stored('userInfo')).login).toBe(false)
  // A tab opened any sooner doesn't run the start-up again.
  await app.page.clock.runFor(3000)
  await app.go('/pages/tabbar/rider-index')
  await app.settled()
  // Compares the whole record, so any leftover field of the former user, such as a name, fails the
  // test too.
  expect(await app.stored('userInfo')).toEqual({ uid: 0, login: false, token: '' })
})

it('begins anew when another tab signs in somebody else, who gets nothing that was typed here', async () => {
  app = await openScreen('/pages/user/address/new-address', { signedIn: true })
  await app.go('/pages/user/address/new-add?type=edit&id=1')
  await app.field('门牌号').fill('9栋')
  // Measured while the form is still there, because the click below goes to bare coordinates while
  // the page is being replaced.
  const save = (await app.page.getByRole('button', { name: '保存' }).boundingBox())!
  const other = await app.page.context().newPage()
  await other.goto(app.url + '/#/pages/user/set')

  // On a slow line, the customer types and taps before the page is there anew.
  await app.page.route(app.url + '/', async route => {
    // Runs while the request for the new page is held, so the typing and the click reach whatever
    // the old page still shows. The offset of 9 pixels puts the click inside the button instead of
    // on its corner.
    await app.page.keyboard.type('501')
    await app.page.mouse.click(save.x + 9, save.y + 9)
    await app.linger(500)
    await route.continue()
  })
  const newcomer = { ...signIn(app.operator, users(app.operator)[1]), login: true }
  // Writing from the other tab makes the browser fire a `storage` event in the first one, which is
  // how that learns of the new user.
  await other.evaluate(user => (localStorage['tovira.userInfo'] = JSON.stringify(user)), newcomer)
  await app.sees('云澜老城')
  await app.settled()
  // Neither the text typed late nor the tap on the save button may reach the demo, where it would
  // be saved for the newcomer.
  expect(await app.asked('/address/save')).toEqual([])
  // Index 0 means that the history starts over, with no step back to the former customer's form.
  expect(await app.page.evaluate(() => history.state)).toEqual({ index: 0 })
})

it.each([
  '/pages/orders/settlement/settlement?shop_id=1001',
  '/pages/rider/form?id=11',
  '/pages/user/address/new-add?type=edit&id=1',
])('a login that had run out brings the address, too, when it is renewed at %s', async route => {
  // `me` keeps the type with the ordering helpers, while `app` is set as well because `expire`
  // reads it.
  const me = (app = await customer())
  await me.fillCart()
  // Comes after the cart is filled and before the route is opened, so the page itself runs into
  // the lost login.
  await expire()
  await me.go(route)
  await me.confirm('登录失效')
  await me.logIn()
  await expect.poll(me.route).toBe(route)
  await me.top('').getByText('书院坊生活广场').waitFor()
})

it.each([
  ['/pagesCoupon/swell-coupon?is_share=true', '免费膨胀'],
  ['/pages/orders/viewOrder?id=870001', '订单编号'],
  ['/pages/user/history-detail-wm?id=850001', '订单编号'],
  ['/pagesCampusInfo/cashing-record', '已通过'],
])('a visitor whom a link leads to %s is there again after the login', async (route, sight) => {
  app = await openScreen(route)
  await app.confirm('当前未登录')
  await app.logIn()
  await app.sees(sight)
  // Checked after the awaited sight, when the page has had its chance to move elsewhere.
  expect(app.route()).toBe(route)
})

it('asks once at the start about a login that has run out, whichever request finds out', async () => {
  const force = { path: '/agency/getMiniInfo', reply: { status: -1, msg: '' }, times: 9 }
  app = await openApp('', { signedIn: true, stored: { auth_id: 1 }, control: { force } })
  await app.confirm('登录失效', '取消')
  await app.sees('云澜老城')
  // The question was declined above; requests that find out later must not raise it again.
  await app.noDialog()
})

describe('an order that a login has run out for', () => {
  it('can still be changed and sent', async () => {
    const me = (app = await customer())
    await me.fillCart()
    await me.toCheckout()
    // Ends the login between opening the checkout and sending, so the first submission is the one
    // refused.
    await expire()
    await me.submit()
    await me.confirm('登录失效')
    await me.logIn()
    await expect.poll(me.route).toContain('settlement')
    await me.settled()
    await me.tap('到店自取')
    await me.priced()
    await me.submit()
    await me.confirmPayment()
    // The refused order and the one sent after the login. The last must carry the pick-up chosen
    // in between, which shows that the form wasn't frozen by the first attempt.
    await expect.poll(() => me.asked('/order/complex')).toHaveLength(2)
    expect((await me.asked('/order/complex')).at(-1)).toMatchObject({ fetch_type: '1' })
  })

  it('keeps what was changed on the form of an errand', async () => {
    const me = (app = await ordering(21))
    await me.takeUsual('收货地址')
    await me.total()
    await expire()
    await me.submit()
    await me.confirm('登录失效')
    await me.logIn()
    await expect.poll(me.route).toContain('/pages/rider/form')
    await me.settled()
    await me.amountOf('小费', 2)
    await me.total()
    await me.submit()
    const sent = () => me.asked('/run/create')
    await expect.poll(sent).toHaveLength(2)
    // The second request has to join both halves: the address taken before the login ran out and
    // the tip added after it was renewed.
    expect((await sent())[1]).toMatchObject({
      tips: '2',
      'fields[ride_address]': expect.stringContaining('澜庭花园'),
    })
  })
})

// Each row gives a route, the button that asks again, and a text that shows once the customer is
// signed in.
it.each([
  ['/pagesRecharge/recharge/recharge', '重试', '得566.60元'],
  ['/pagesCoupon/coupon-list', '重试', '立即使用'],
  ['/pagesCoupon/swell-coupon', '重试', '免费膨胀'],
  ['/pagesPartner/partner-index/partner-index', '收益订单', '待结算'],
  ['/pagesExchange/exchange-shopping/exchange-shopping', '兑换记录', '兑换成功'],
  ['/pages/shop/shop-vip?shop_id=1403', '重试', '成长值'],
  ['/pagesMember/open-member/open-member', '重试', '开通'],
  ['/pages/orders/orders', '重试', '粥道'],
  ['/pages/user/address/new-address', '重试', '书院坊生活广场'],
  ['/pages/user/address/new-add?type=edit&id=1', '重试', '保存'],
  ['/pages/orders/settlement/settlement?shop_id=1001', '重试', '老城牛肉面馆'],
  ['/pagesCampusInfo/id-auth-status', '重试', '审核通过'],
])(
  'who turns back from the login at %s is asked again only by a tap on %s',
  async (route, button, sight) => {
    app = await openScreen(route)
    await app.confirm('当前未登录')
    await app.sees('立即登录')
    await app.page.goBack()
    await app.noDialog()
    // Looking away and coming back must not count as a wish to log in; just the tap below may
    // bring the question back.
    await app.lookAway()
    await app.noDialog()
    await app.tap(button)
    await app.confirm('当前未登录')
    await app.logIn()
    await app.sees(sight)
    await app.noDialog()
  },
)

it.each([
  ['/pagesLuckyWheel/prize-list/prize-list', '20001'],
  ['/pagesGroup/group-success/group-success?id=870009', '仅剩'],
])('who logs in at %s finds “%s” there', async (route, sight) => {
  app = await openScreen(route)
  await app.confirm('未登录')
  await app.logIn()
  await app.sees(sight)
})

describe('a signed-in customer', () => {
  // Gives each test its own app, so that a name or a closed account doesn't carry over through the
  // page.
  beforeEach(async () => {
    app = await openStarted({ signedIn: true })
  })

  it('gets a new name and a new picture', async () => {
    await app.go('/pages/user/edit-user-info/edit-user-info')
    const pick = async (name: string, buffer: Buffer) => {
      // Starts to wait before the click and is awaited later, as the event could be missed
      // otherwise.
      const chooser = app.page.waitForEvent('filechooser')
      await app.page.getByRole('button', { name: '点击编辑' }).click()
      // The permission is asked for while no answer is stored, so the second pick may go by
      // without the question.
      if (!(await app.stored('appChooseImage')))
        await app.confirm('是否允许APP获取你的相机以及相册')
      await (await chooser).setFiles({ name, mimeType: 'image/png', buffer })
    }
    // The name and type claim a PNG but the bytes are plain text, so the refusal must come from
    // trying to open it. The screenshot after it is a real picture.
    await pick('notes.png', Buffer.from('no picture at all'))
    await app.sees('图片打不开')
    await pick('me.png', await app.page.screenshot())
    await app.tap('确定')
    // A blob address shows the chosen picture from the browser's memory, before it has a path on
    // the server.
    await app.page.locator('button img[src^="blob:"]').waitFor()

    await field('请输入昵称').fill('')
    await app.tap('确认')
    await app.confirm('确认修改吗？')
    await app.confirm('请输入昵称')
    await field('请输入昵称').fill('澜澜')
    await app.tap('确认')
    await app.confirm('确认修改吗？')
    await expect.poll(app.route).toBe('/pages/user/set')
    await app.page.reload()
    // Read after a reload, so the values must have been kept. The path ends in .jpeg although a
    // PNG was picked.
    await expect
      .poll(() => app.stored('userInfo'))
      .toMatchObject({
        nick_name: '澜澜',
        avatar_url: expect.stringMatching(/^\/uploads\/.+\.jpeg$/),
      })
  })

  it('finds in the editor what was last saved', async () => {
    // Waits for the route after saving, so that the editor isn't opened again while the first save
    // is still running.
    const saves = async () => {
      await app.tap('确认')
      await app.confirm('确认修改吗？')
      await expect.poll(app.route).toBe('/pages/user/set')
    }
    const editor = '/pages/user/edit-user-info/edit-user-info'
    await app.go(editor)
    await field('请输入昵称').fill('澜澜')
    await saves()
    await app.go(editor)
    await app.tap('先生')
    await saves()
    // Looks in the demo's own records: the second save, which changed just the gender, must not
    // bring back the old name.
    expect(users(app.operator)[0]).toMatchObject({ nick_name: '澜澜', gender: 1 })
  })

  // Both the save and the profile are held until the editor is open for the second time. Their
  // late replies then meet a form that must go on showing the new name. In the lost case the app
  // has already given up waiting.
  it.each(['slow', 'lost'])('does not undo a name whose saving had a %s reply', async reply => {
    const editor = '/pages/user/edit-user-info/edit-user-info'
    await app.go(editor)
    await field('请输入昵称').fill('澜澜')
    if (reply === 'lost') await app.shortenWaits()
    const release = await app.hold('/my/saveProfile')
    const releaseProfile = await app.hold('/customer/getMyProfile')
    await app.tap('确认')
    await app.confirm('确认修改吗？')
    if (reply === 'lost') await app.sees('没有收到回复')
    else await expect.poll(() => app.asked('/my/saveProfile')).toHaveLength(1)
    // A link to a tab closes even a form that is being sent.
    await app.go('/pages/index/index')
    await field('请输入昵称').waitFor({ state: 'detached' })
    await app.go(editor)
    release()
    releaseProfile()
    await app.settled()
    expect(await field('请输入昵称').inputValue()).toBe('澜澜')
  })

  // Sample leftovers under three storage keys. Their order matters, since `kept` reads by the keys
  // and is compared with the values one by one.
  const left = {
    shoppingCart: [{ id: '1001', goodslist: {} }],
    wmUsedPreAddressList: [],
    fetchPhone: '13911112222',
  }
  const kept = () => Promise.all(Object.keys(left).map(app.stored))

  it('signs out, and what they left stays until somebody else signs in', async () => {
    await app.store(left)
    await app.go('/pages/user/set')
    await app.tap('退出登录')
    await app.confirm('确定要退出登录吗?')
    await expect.poll(app.route).toBe('/pages/tabbar/user-index')
    expect(await app.stored('userInfo')).toEqual({ uid: 0, login: false, token: '' })
    await app.page.reload()
    await app.sees('外卖')
    expect(await kept()).toEqual(Object.values(left))

    await app.go('/pagesLogin/login/login')
    await app.logIn('新用户')
    await expect
      .poll(() => app.stored('userInfo'))
      .toMatchObject({ login: true, nick_name: '微信用户' })
    // An empty string is what a removed key reads as here, so all three leftovers went when the
    // other user signed in.
    expect(await kept()).toEqual(['', '', ''])
  })

  it('closes the account, and leaves nothing behind', async () => {
    await app.store(left)
    await app.go('/pages/user/set')
    await app.tap('账号注销')
    // The storage as it stays if the app is closed as soon as the toast shows.
    const atToast = app.page.waitForFunction(
      () => document.body.innerText.includes('注销成功') && { ...localStorage },
    )
    // The wait above is already running, so a brief toast isn't missed, and it copies the storage
    // in the same step that sees the toast. Data cleared later than that would still be in the
    // copy and fail the test.
    await app.confirm('确定注销账户吗？')
    const storage = JSON.stringify(await (await atToast).jsonValue())
    expect(storage).not.toMatch(/云小澜|goodslist|wmUsedPreAddressList|13911112222/)
    await expect.poll(app.route).toBe('/pages/tabbar/user-index')
    expect((await app.stored('userInfo')).uid).toBe(0)
  })
})
