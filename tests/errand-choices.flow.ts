/*
 * Checks what an order form remembers, what it works out afresh, and when it has to say that a
 * choice no longer holds. `ordering` opens a form beside a demo operator whose settings, catalogue
 * and clock the tests change while the customer is busy. Results are read on both sides: on the
 * form, and in what `sentBy` and `priced` find at the operator's. `me.total()` usually comes
 * before either, since a price request has to be made before it can be read. Changes of settings
 * or time come after a choice, as they are meant to overtake it.
 */
import { describe, expect, it } from 'vitest'
import { kinds } from '../demo/errands/catalogue'
import { campusPoints } from '../demo/zones/campus-points'
import { type App } from './app'
import { ordering, type Ordering } from './errands'

const form = (type: number) => `/pages/rider/form?id=${type}`
const text = (me: App) => me.top('textarea').inputValue()
/** The last price that was asked for an errand of this type. */
const priced = async (me: App, type: number) =>
  (await me.asked('/run/calculate_price')).findLast(({ type_id }) => type_id === String(type))

/** What the operator gets, once the customer has confirmed. */
async function sentBy(me: Ordering) {
  // Counted first because a test may send several: with two errands there already, it waits for a
  // third and reads index 2.
  const before = me.errands().length
  await me.submit()
  await expect.poll(() => me.errands().length).toBe(before + 1)
  return me.errands()[before].sent
}

/** The messenger's page lies over the app until then. */
async function pays(me: App) {
  await expect.poll(me.route).toBe('/pages/rider/order/index')
  await me.answerMessenger('立即支付')
  await me.page.locator('iframe').waitFor({ state: 'detached' })
}

describe('what nobody has chosen is worked out anew each time', () => {
  const set = {
    'settings.open_run_default_address': 1,
    'settings.run_delivery_address': campusPoints,
  }

  const goesTo = (me: App, point: string) => me.top('.address-field').getByText(point).waitFor()

  // One name is a point by itself, two are a group and a point within it, which needs 确定 as well.
  // The form then shows them joined, as in 北区宿舍-1栋楼下.
  async function choosePoint(me: Ordering, ...names: string[]) {
    await me.top('[aria-label=常用收货地址]').click()
    for (const name of names) await me.tap(name)
    if (names.length > 1) await me.tap('确定')
    await me.page.getByPlaceholder('请输入联系人').fill('欧阳小雨')
    await me.page.getByPlaceholder('请输入联系电话').fill('13800138000')
    await me.page.getByPlaceholder('请输入详细地址').fill('101')
    await me.tap('保存')
    await goesTo(me, names.join('-'))
    await me.back()
  }

  it('the last delivery point, which is never one that has closed', async () => {
    const me = await ordering(11, { control: { set } })
    await choosePoint(me, '北区宿舍', '1栋楼下')
    await me.go(form(33))
    await goesTo(me, '北区宿舍-1栋楼下')
    await me.page.goBack()
    // The screen that is left slides out.
    await me.page.locator('.screen.top').nth(1).waitFor({ state: 'detached' })
    await me.go(form(31))
    await choosePoint(me, '图书馆正门')

    // The same form showed 北区宿舍-1栋楼下 a moment ago. Nobody chose that here, so it now follows the
    // newer choice made on form 31.
    await me.go(form(33))
    await goesTo(me, '图书馆正门')
    await me.total()
    expect(await priced(me, 33)).toMatchObject({ preinstall_address_id: '3' })
    // This form doesn't ask where the runner should go.
    await me.go(form(46))
    await me.total()
    expect(await priced(me, 46)).toMatchObject({ preinstall_address_id: '0' })
    // Here it was chosen by hand.
    await me.go(form(11))
    await goesTo(me, '北区宿舍-1栋楼下')

    // Leaves a single point open, which is neither of the two used so far. Form 33 had only worked
    // its point out and drops it in silence. Form 11 had it chosen by hand and must say that it is
    // gone.
    await me.control({ set: { 'settings.run_delivery_address': campusPoints.slice(1, 2) } })
    await me.go('/pages/user/set')
    await me.go(form(33))
    await goesTo(me, '请选择收货地址')
    await me.noDialog()
    expect(await priced(me, 33)).toMatchObject({
      preinstall_address_id: '0',
      'fields[position]': '',
    })
    await me.go(form(11))
    await me.confirm('您选择的地址已失效')
    await goesTo(me, '请选择收货地址')
  })

  it('the vehicle and the surcharges, as the operator has them now', async () => {
    const me = await ordering(21)
    await me.sees('电动车')
    await me.go('/pages/user/set')
    // These are the operator's live records, so changing them changes what the next form is
    // offered. The vehicle is switched off and the first surcharge removed, which moves the
    // default on to `1-2`.
    const offered = kinds(me.operator).flatMap(({ types }) => types)
    const { tools, charges } = offered.find(({ id }) => id === 21)!
    tools!.find(({ n }) => n === '电动车')!.c = 0
    charges![0].subs.shift()
    await me.go(form(21))
    await me.takeUsual('收货地址')
    await me.total()
    await me.noDialog()
    expect(await sentBy(me)).toMatchObject({
      'fields[ride_device]': '小轿车',
      'fields[customize_fee]': '1-2',
    })
  })

  it('the way of paying, once the chosen one is no longer offered', async () => {
    const me = await ordering(46)
    await me.tap('支付宝支付')
    await me.control({ force: { path: '/apay/isSupport', reply: { status: 1, data: 0 } } })
    await me.page.reload()
    await me.total()
    await me.settled()
    // 支付宝支付 is sent as `1`, as the next test shows. No longer offered, it gives way to `0`.
    expect((await sentBy(me)).pay_type).toBe('0')
  })

  it('the way of paying, when it wasn’t known yet what is offered', async () => {
    const me = await ordering(46)
    await me.tap('支付宝支付')
    // The promise hands out its resolver at once, so `fail` is ready before the route is set up.
    // Until it is called the request hangs, and the customer submits without knowing how they can
    // pay.
    let fail = () => {}
    const isLate = new Promise<void>(resolve => (fail = resolve))
    const path = '**/apay/isSupport'
    await me.page.route(path, route => isLate.then(() => route.fulfill({ status: 500 })))
    await me.page.reload()
    await me.tapSubmit()
    fail()
    await me.confirm('服务器开小差了', '取消')
    // Nobody is asked to order what would be paid otherwise.
    await me.noDialog()
    // The question is asked again at each attempt and fails again. Only after `unroute` does an
    // answer come, and the way of paying chosen before the reload is still the one sent.
    await me.tapSubmit()
    await me.confirm('服务器开小差了', '取消')
    await me.page.unroute(path)
    await me.submit()
    await expect.poll(me.errands).toHaveLength(1)
    expect(me.errands()[0].sent.pay_type).toBe('1')
  })

  it('the stored value, which pays after a top-up', async () => {
    const path = '/market_member_store_value/balance'
    // Only the first look at the balance finds it empty, so the errand costs 9. After the reload
    // the operator's own balance covers it: 9 - 9 = 0.
    const force = { path, reply: { status: 1, data: { amount: '0.00' } } }
    const me = await ordering(46, { control: { mode: 'regulars', force } })
    expect(await me.total()).toBe(9)
    await me.page.reload()
    await me.sees('-9.00元')
    expect(await me.total()).toBe(0)
  })
})

describe('an errand of its own', () => {
  const again = async (me: App, id: number) => {
    await me.go(`/pages/rider/order/view?id=${id}`)
    await me.top('.page').getByText('再来一单').click()
    // A total marked `old` belongs to a price that is being replaced, so it doesn't count as
    // ready.
    await me.top('.errand-bar .total:not(.old)').waitFor()
  }

  it('is one that is ordered again: it leaves the next one of its type as it is', async () => {
    const me = await ordering(21)
    await me.takeUsual('收货地址')
    await me.top('textarea').fill('一张书桌')
    await again(me, 890009)
    expect(await text(me)).toBe('一串钥匙，装在信封里')
    await me.top('textarea').fill('两串钥匙')

    // The plain form of type 21 still holds its own draft, untouched by the repeated errand and
    // without a trace of its id.
    await me.go(form(21))
    await me.total()
    const next = await sentBy(me)
    expect(next).toMatchObject({ content: '一张书桌', 'fields[ride_name]': '林国平' })
    expect(next).not.toHaveProperty('again_order_id')
    await pays(me)

    // Repeating the same errand again resumes the copy as it was left: the text is 两串钥匙 as edited,
    // not the one from the old order.
    await again(me, 890009)
    await me.page.reload()
    await me.total()
    expect(await sentBy(me)).toMatchObject({ content: '两串钥匙', again_order_id: '890009' })
    await pays(me)

    // This copy was opened but not edited. When the contact of the errand itself changes
    // afterwards, repeating it has to show the new one.
    await again(me, 890003)
    await me.go('/pages/rider/order/view?id=890003')
    await me.tap('修改配送信息')
    await me.page.getByLabel('联系人').fill('欧阳小雨')
    await me.tap('保存')
    await me.sees('欧阳小雨')
    await again(me, 890003)
    await me.top('.address-field').getByText('欧阳小雨').waitFor()

    // This form has no field for a description.
    await again(me, 890012)
    expect(await sentBy(me)).toMatchObject({ content: '', again_order_id: '890012' })
  })

  it('has a contact of its own, also while that is being typed', async () => {
    const me = await ordering(21)
    const addAddress = async (label: string) => {
      await me.press(label)
      return me.field('联系人')
    }
    // The name is typed but never saved. It must come back on form 21 and stay out of form 11.
    await (await addAddress('请选择收货地址')).fill('老街糕团')
    await me.page.goBack()
    await me.go(form(11))
    await me.tap('指定地址')
    expect(await (await addAddress('请选择购买地址')).inputValue()).toBe('')
    await me.go(form(21))
    expect(await (await addAddress('请选择收货地址')).inputValue()).toBe('老街糕团')
  })

  it('begins at each merchant’s code', async () => {
    const me = await ordering(46, {
      stored: {
        riderLocationInfo: {
          addressTitle: '云澜老城文创园',
          formattedAddress: '长桥路346号',
          location: '118.6143,29.0521',
        },
        lastFix: { location: '118.6143,29.0521', at: Date.now() },
      },
    })
    const scan = async (shop_name: string) => {
      // Id, place and phone are the same for both merchants, so the name alone has to keep their
      // drafts apart.
      const place = 'coordinate=118.6166,29.0503&formattedAddress=鼓楼街407号&phone=0571-88888888'
      const code = `type=runPerfectAddress&id=31&shop_name=${shop_name}&${place}`
      await me.go('/pages/rider/perfect-address?' + code)
      await me.top('.head').getByText(shop_name).waitFor()
      await me.top('[autocomplete=name]').fill('云小澜')
      await me.press('确定')
      await me.top('.address-field').getByText(shop_name).waitFor()
    }
    await scan('文庙桂花糕')
    await me.top('textarea').fill('桂花糕两盒')
    await scan('老街糕团')
    expect(await text(me)).toBe('')
    await scan('文庙桂花糕')
    expect(await text(me)).toBe('桂花糕两盒')
  })
})

describe('a time that passes while the form is open', () => {
  // Two clocks have to move together: the page's in milliseconds, the operator's in seconds. Three
  // hours are 10,800,000 and 10,800. Moving just one would leave the form and the operator in
  // different hours.
  const passes = async (me: App, hours: number) => {
    await me.page.clock.fastForward(hours * 3_600_000)
    await me.control({ clock: hours * 3600 })
  }
  const looksAway = async (me: App) => {
    await me.go('/pages/user/set')
    // Waits until the other screen is really there, or going back might come before the form was
    // left.
    await me.sees('退出登录')
    await me.page.goBack()
  }

  // The last column is how the customer meets the form again after three hours. `mode` is cast to
  // `'city'` merely to satisfy the type; at run time it may be `rounds` too.
  it.each<[string, number, string, (me: Ordering) => Promise<unknown>]>([
    ['is named to whoever comes back', 21, 'city', looksAway],
    ['is not sent', 21, 'city', me => me.tapSubmit()],
    ['nor is a round that has closed', 21, 'rounds', me => me.tapSubmit()],
    ['nor does a round that the form has shown move in silence', 21, 'rounds', looksAway],
    ['not even with a reload', 21, 'rounds', me => me.page.reload()],
  ])('%s', async (_, type, mode, comesBack) => {
    const me = await ordering(type, { ownClock: true, control: { mode: mode as 'city' } })
    await me.takeUsual('收货地址')
    // In this mode a time is picked by hand. With `rounds` the form has shown one by itself, and
    // that must not be swapped silently either.
    if (mode === 'city') {
      await me.row('送达时间')
      await me.top('[role=dialog] .right button').nth(1).click()
    }
    await me.total()
    const before = await priced(me, type)
    await passes(me, 3)
    await comesBack(me)
    await me.confirm('您选择的时间已失效')
    expect(await me.total()).toBeGreaterThan(0)
    await me.noDialog()
    // The rows that tap submit have been stopped as well: nothing has arrived until `sentBy`
    // submits the corrected errand.
    expect(me.errands()).toEqual([])
    const sent = await sentBy(me)
    expect(sent.delivery_time).not.toBe(before?.delivery_time)
    // Without a limit there is nothing to miss, hence `Infinity`. Otherwise the limit must still
    // lie ahead of the operator's clock.
    expect(Number(sent.delivery_time_limit ?? Infinity)).toBeGreaterThan(me.operator.now())
  })

  it('is today once it is past midnight', async () => {
    const me = await ordering(21, { ownClock: true, control: { mode: 'rounds' } })
    await me.row('送达时间')
    await me.tap('明天 16:30-17:30')
    await me.sees('明天 16:30-17:30')
    // The round stays the same and only its name changes from 明天 to 今天, so there is no warning.
    await passes(me, 10)
    await looksAway(me)
    await me.sees('今天 16:30-17:30')
    await me.noDialog()
  })

  it.each([
    [21, 'rounds', '送达时间', ['明天 16:30-17:30'], '明天 16:30-17:30', '今天 16:30-17:30'],
    [41, 'errands', '到场时间', ['明天', '确定'], '明天上午 8:00 ~ 11:30', '今天上午 8:00 ~ 11:30'],
  ])(
    'is named in the last question, which is asked anew on another day: %i',
    async (type, mode, row, taps, told, toldLater) => {
      const me = await ordering(type, {
        geolocation: { longitude: 118.63, latitude: 29.05 },
        permissions: ['geolocation'],
        stored: { appGetLocation: true },
        control: { mode: mode as 'city', clock: 8.8 * 3600 },
      })
      if (type === 21) await me.takeUsual('收货地址')
      await me.row(row)
      for (const tap of taps) await me.tap(tap)
      await me.total()
      await me.tapSubmit()
      await expect.poll(me.dialog).toContain(`确定要提交订单吗？\n预约时间：${told}`)
      // Midnight passes while the question is open. Agreeing to 明天 would now mean another day, so
      // that answer sends nothing, and a new question names 今天.
      await me.later(180)
      await me.confirm(told)
      await me.sees('时间有变动，请确认后重新提交')
      await me.total()
      await me.tapSubmit()
      await me.confirm(`预约时间：${toldLater}`)
      await expect.poll(me.errands).toHaveLength(1)
    },
  )

  it('stops whoever has sent an errand at once before its rounds were there', async () => {
    const me = await ordering(46, { control: { mode: 'rounds' } })
    // The hold has to be in place before form 45 opens. That form then shows 立即送达 without knowing
    // of any rounds, and the tap waits for them. When they arrive the time is a different one, so
    // the errand must not go out unseen.
    const release = await me.hold('/customer2/reserveTimeListRun')
    await me.go(form(45))
    await me.sees('立即送达')
    await me.tapSubmit()
    await me.sees('计算中')
    release()
    await me.sees('时间有变动，请确认后重新提交')
    await me.noDialog()
  })

  it.each([
    ['leaves all as it was, if it is short', 3, false],
    ['ends what was given up, but not what is open', 6, false],
    ['does so with a reload, too', 6, true],
  ])('%s', async (_, hours, reloads) => {
    const me = await ordering(11, { ownClock: true })
    const runner = () => me.top('.cost-box .rider').allInnerTexts()
    await me.top('textarea').fill('桂花糕')
    await me.go(form(21))
    await me.top('textarea').fill('一张书桌')
    await me.go('/pagesRider/rider-detail?id=30012')
    await me.tap('选择服务')
    await me.page.goBack()
    const chosen = ['何立夏']
    await expect.poll(runner).toEqual(chosen)
    await expect.poll(me.route).toBe(form(21))
    // Form 21 is given up by this step, and form 11 lies open again. Both now hold a text and the
    // chosen runner.
    await me.page.goBack()
    await expect.poll(runner).toEqual(chosen)

    await me.lookAway(async () => {
      await passes(me, hours)
      if (reloads) await me.page.reload()
    })
    await me.total()
    expect(await text(me)).toBe('桂花糕')
    expect(await runner()).toEqual(chosen)
    await me.go(form(21))
    await me.total()
    // Three hours away spare both forms. Six empty form 21, text and runner alike, while form 11,
    // which stayed open, keeps everything, even through a reload.
    const isOver = hours > 5
    expect(await text(me)).toBe(isOver ? '' : '一张书桌')
    expect(await runner()).toEqual(isOver ? [] : chosen)
  })

  it('is the present minute, where nobody has chosen one', async () => {
    const me = await ordering(22, { ownClock: true })
    await me.takeUsual('收件地址')
    await me.total()
    await passes(me, 2)
    // A time taken when the form opened would lie 7,200 seconds back. The 120 leave room for what
    // the test itself takes.
    expect(Number((await sentBy(me)).delivery_time)).toBeGreaterThan(me.operator.now() - 120)
  })
})
