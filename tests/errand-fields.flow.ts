/*
 * Fills in order forms field by field and compares what the customer sees with what the operator
 * receives. Most tests open a form with `ordering`, wait for a price with `me.total()` and finish
 * with `sentBy`, while `prices` gives the requests made on the way. Between those steps they
 * reload the page, open screens above the form, hold replies back or change the operator's offer.
 * A draft has to survive all of this, except for choices that can no longer be taken, and those
 * the form has to name. Replies are forced or held before the step that asks for them, or they
 * would come too late.
 */
import { describe, expect, it } from 'vitest'
import { kinds } from '../demo/errands/catalogue'
import { menu } from '../demo/errands/fields'
import { uploads } from '../demo/uploads/records'
import { campusPoints } from '../demo/zones/campus-points'
import { presetLists } from '../demo/zones/preset-lists'
import { openScreen, openStarted, type App } from './app'
import { ordering, type Ordering } from './errands'

/**
 * Every request for a price so far, oldest first, so `at(-1)` is the latest and undefined if there
 * is none.
 */
const prices = (me: Ordering) => me.asked('/run/calculate_price')

async function choosePlace(me: Ordering, label: string, word: string) {
  await me.row(label)
  await me.choosePlace(word)
}

/** Reloads the form, not a screen above it that the browser has yet to leave. */
async function reload(me: Ordering) {
  await me.back()
  await me.page.reload()
}

/** What the operator gets, once the customer has confirmed. */
async function sentBy(me: Ordering) {
  await me.submit()
  await expect.poll(() => me.errands().length).toBe(1)
  return me.errands()[0].sent
}

const places = {
  position: '118.6143,29.0521',
  address: '云澜花园「3幢」',
  ...{ name: '云小澜', phone: '13800002024' },
  ride_type: '1',
  ride_position: '118.6166,29.0503',
  ride_address: '花店',
}

it('shows the form with the usual address in it, and offers nothing to send before', async () => {
  const slow = { path: '/home/getRunTypeOne', delay: 1000 }
  // The address book comes after 300 ms and the form after 1000. By then the usual address is
  // known, so the form has no reason to appear without it.
  const force = [slow, { path: '/address/all', delay: 300 }]
  const form = '/pages/rider/form?id=21'
  const me = await openScreen(form, { signedIn: true, control: { force } })
  // Both taps fall into the first second, before there is a form. The route and the missing dialog
  // below show that they had no effect.
  await me.tap('提交订单')
  await me.tap('费用明细')
  // Returns the first text that the field ever has. A placeholder shown for only a moment would be
  // caught here.
  const first = await me.page.waitForFunction(
    () => document.querySelector('.address-field')?.textContent,
  )
  expect(await first.jsonValue()).toContain('书院坊生活广场')
  expect(me.route()).toBe(form)
  await me.noDialog()
})

it('says nothing of an end of the wait that the operator hasn’t set', async () => {
  const me = await ordering(21, { control: { set: { 'settings.cancel_round_run_accept': 0 } } })
  expect(await me.top('.errand-bar').innerText()).not.toContain('无人接')
})

it.each([
  ['its own vehicle', '小轿车', '2'],
  ['the usual one in place of a vehicle that is no longer offered', '自行车', '1'],
])('repeats an errand with %s', async (_, ride_device, index) => {
  // The old errand's index is `0` in both rows and must not be trusted. The name is looked up in
  // today's list: 小轿车 gives 2, and 自行车, which isn't found, falls back to the usual vehicle at 1.
  const fields = { ...places, ride_device, ride_device_index: '0' }
  const again_order = { id: 7, images: ['errands/a.png'], content: '一束花', fields }
  const me = await ordering(21, { handed: { again_order } })
  // The operator has to know the picture already, since the repeated errand refers to it by its
  // path.
  uploads(me.operator).set('errands/a.png', new File([''], 'a.png'))
  await me.total()
  expect(await sentBy(me)).toMatchObject({
    again_order_id: '7',
    content: '一束花',
    'images[0]': 'errands/a.png',
    'fields[address]': places.address,
    'fields[ride_address]': places.ride_address,
    'indexes[ride_device]': index,
  })
})

it.each([
  ['the budget of an errand', 11, '35'],
  ['no budget that its form doesn’t show', 31, '0'],
])('repeats %s', async (_, type, price) => {
  // The old price goes along in both rows. Form 11 has a field for it and sends `35`, form 31 has
  // none and sends `0`.
  const again_order = { id: 7, content: '一束花', price: '35.00', fields: places }
  const me = await ordering(type, { handed: { again_order } })
  await me.total()
  expect((await sentBy(me)).price).toBe(price)
})

it('keeps every letter while prices come, also on a form with gaps in its record', async () => {
  const forms = [
    { id: 1, type: 'textarea', form_name: 'remark', label_name: null, tips_text: null },
    { id: 2, type: 'menu', form_name: 'gender', label_name: '用药人', field: null },
    { id: 3, type: 'checkbox', form_name: 'service_exclusive', label_name: '专人直送' },
    { id: 4, type: 'address', form_name: 'receive', label_name: '收货地址', tips_text: '' },
  ]
  const costs = { tool_cars: null, customize_fee: null }
  const record = { id: 44, type_id: 4, kind: 'help', name: '帮办', service_exclusive: 1, forms }
  const data = { ...record, costs, fields_parsed: null, quick_remarks: null, fee_rules: null }
  // Prices take 100 ms and a key comes every 30, so several letters are typed during each wait. A
  // form that redrew its text from an older state would lose them.
  const force = [
    { path: '/home/getRunTypeOne', reply: { status: 1, data } },
    { path: '/run/calculate_price', delay: 100, times: 20 },
  ]
  const me = await ordering(44, { control: { force } })
  await me.row('用药人')
  await me.tap('取消')

  const words = '桂花糕两盒，要现做的；没有就换成定胜糕'
  // Not awaited yet, so that the switch is flipped while the typing goes on. It is awaited before
  // the text is read.
  const typing = me.top('textarea').pressSequentially(words, { delay: 30 })
  for (let taps = 0; taps < 4; taps++) {
    // A click from within the page leaves the focus in the text, where the remaining keys have to
    // arrive.
    await me.top('[role=switch]').evaluate((input: HTMLElement) => input.click())
    await me.linger(120)
  }
  await typing
  expect(await me.top('textarea').inputValue()).toBe(words)
  expect((await sentBy(me)).content).toBe(words)
})

it('takes places from the map, with a detail that is typed beside them', async () => {
  const me = await ordering(42)
  await choosePlace(me, '搬出地址', '北门')
  const from = me.page.getByRole('group', { name: '搬出地址' })
  await from.getByPlaceholder('详细地址').fill('3幢501')
  await from.getByPlaceholder('手机号').fill('13800138000')
  await choosePlace(me, '搬入地址', '花园')
  await me.total()
  // The count is compared after two changes, a new place and a new detail. It may rise by one
  // only: the place needs a new price, the door doesn't.
  const asked = (await prices(me)).length
  await choosePlace(me, '搬出地址', '书院名邸')
  await me.total()
  // Another place has another door.
  expect(await from.getByPlaceholder('详细地址').inputValue()).toBe('')
  await from.getByPlaceholder('详细地址').fill('3幢502')
  expect((await prices(me)).length).toBe(asked + 1)
  const sent = await sentBy(me)
  expect(sent['fields[ride_address]']).toMatch(/书院名邸「3幢502」$/)
  // The detail went with the old place, but the phone number belongs to the person and stays.
  expect(sent['fields[ride_phone]']).toBe('13800138000')
})

it('opens a long list of surcharges in a sheet, which changes nothing unless it is confirmed', async () => {
  const me = await ordering(43)
  const sent = async () => (await prices(me)).at(-1)?.['fields[customize_fee]']
  await me.total()
  await me.row('寄往')
  await me.press('东北')
  // 东北 was tapped but not confirmed, so leaving the sheet restores 本市.
  await me.page.goBack()
  await me.sees('本市 +0')
  await me.row('寄往')
  await me.press('西北')
  await me.tap('确定')
  await me.sees('西北 +10')
  await expect.poll(sent).toBe('1-9')

  // One that isn't always due can be taken off.
  const offered = kinds(me.operator).flatMap(({ types }) => types)
  // Changes the operator's live record, which the page sees only after the reload. From then on
  // the surcharge can be cleared, and an empty text is sent for it.
  offered.find(({ id }) => id === 43)!.charges![0].default_first = 0
  await me.page.reload()
  await me.row('寄往')
  await me.tap('确定')
  await me.settled()
  await me.sees('西北 +10')
  await me.top('.cost-box').getByLabel('清空').click()
  await expect.poll(sent).toBe('')
})

it('keeps what was filled in while a screen above the form reloads, and what is chosen there', async () => {
  const me = await ordering(21)
  await me.takeUsual('发货地址')
  await me.top('textarea').fill('一张书桌')
  await me.top('.address-field').filter({ hasText: '收货地址' }).getByText('常用').click()
  await me.sees('林国平')
  // At this point the address book lies over the form, so the form itself isn't on the screen. Its
  // draft must be found again when the address is tapped.
  await me.page.reload()
  await me.tap('林小满')
  await me.total()
  // On this form the plain fields belong to 发货地址 and those with `ride_` to 收货地址, which was chosen
  // after the reload.
  expect(await sentBy(me)).toMatchObject({
    content: '一张书桌',
    'fields[name]': '林国平',
    'fields[ride_name]': '林小满',
  })
})

const shop = '/pages/shop/shop-proxy?shop_id=1207&type_id=12'

async function buyInShop(me: Ordering) {
  await me.go(shop)
  const plus = me.top('.goods-card').filter({ hasText: '臭豆腐' }).getByLabel('增加')
  // Each piece costs 10, and the packing adds 1 once: 10 + 1 = 11, then 20 + 1 = 21. Waiting for
  // each sum makes sure that the first tap has counted before the second.
  for (const sum of [11, 21]) {
    await plus.click()
    await me.shown('.top .cart-bar').toContain(`¥${sum}`)
  }
  await me.top('.cart-bar .go').click()
  await me.sees('打包费 ¥1')
}

it('keeps what was filled in before its goods are chosen in a shop, also when they are chosen anew', async () => {
  const me = await ordering(12)
  await me.top('textarea').fill('不要香菜')
  await me.amountOf('小费', 4)
  await me.takeUsual('收货地址')
  await me.tap('选择店铺')
  await me.page.waitForURL(/proxy-shop-list/)
  await buyInShop(me)
  await me.tap('更换店铺')
  await me.page.waitForURL(/proxy-shop-list/)
  // The cart of this shop is still full from the first visit, so the button leads on without
  // another piece being added.
  await me.go(shop)
  await me.top('.cart-bar .go').click()
  await me.sees('打包费 ¥1')
  await me.total()
  const kept = { content: '不要香菜', tips: '4', 'fields[name]': '林国平' }
  expect(await sentBy(me)).toMatchObject(kept)
})

describe('a reload', () => {
  /** All that the last price depends on. */
  async function priced(me: Ordering) {
    // The total has to come first; it tells that the last request is the one for the present
    // state.
    const total = await me.total()
    // These three differ from request to request even if the errand is the same. Spread last, they
    // blank the real values, so that two states can be compared as a whole.
    const ofRequest = { sign: '', timestamp: '', _dnu: '' }
    return { total, ...(await prices(me)).at(-1), ...ofRequest }
  }

  const plusOf = (me: Ordering) => me.top('.stepper').getByLabel('增加')
  const charge = (me: Ordering, name: string) =>
    me.top('.charge-group').getByRole('radio', { name }).click()

  it.each<[string, number, (me: Ordering) => Promise<unknown>]>([
    [
      'sent by car tomorrow, without the first coupon',
      21,
      async me => {
        await me.takeUsual('收货地址')
        await me.row('物品重量')
        await me.tap('3-8 公斤')
        await me.tap('确定')
        await me.row('配送工具')
        await me.press('小轿车')
        await charge(me, '蛋糕')
        await charge(me, '500元内')
        await me.top('.switch-field').filter({ hasText: '专人直送' }).click()
        await me.row('送达时间')
        await me.tap('明天')
        await me.top('[role=dialog] .right button').last().click()
        await me.amountOf('小费', 6)
        // The coupon comes last, once a price is there. Turning it down is a choice as well, and
        // the reload must not bring it back.
        await me.total()
        await me.row('优惠券')
        await me.tap('不使用优惠券')
        await me.tap('确定')
      },
    ],
    [
      'of two parcels',
      33,
      async me => {
        for (const code of ['8-2-3011', '8-2-3012']) await me.addParcel(code)
      },
    ],
    [
      'of three copies',
      51,
      async me => {
        await me.chooseFile('简历.pdf')
        await plusOf(me).click()
        await plusOf(me).click()
        await me.top('.switch-field').filter({ hasText: '彩色打印' }).click()
      },
    ],
    ['bought in a shop', 12, buyInShop],
  ])('leaves an errand %s as it is, and so does the next one', async (_, type, fill) => {
    const me = await ordering(type)
    await fill(me)
    const before = await priced(me)
    // The second reload starts from what the first one restored, so anything lost or altered while
    // restoring would show up here.
    for (const _ of ['once', 'again']) {
      await reload(me)
      await expect.poll(() => priced(me)).toEqual(before)
      await me.noDialog()
    }
  })

  const start = { area: places.ride_address, position: places.ride_position, phone: '0571888' }
  // A draft of which only the text can still be used: the vehicle, surcharge 9 and the time are
  // not on offer. The key ends in the type of the errand, 21.
  const choices = {
    values: { content: '一张书桌', ride_device: '自行车' },
    ends: { rider: { place: start } },
    surcharges: { 9: { name: '保险', i: 1 } },
    ...{ print: {}, parcels: [], time: 1000 },
  }
  const errandDrafts = { '101:21': choices }

  it('names what can’t be taken back', async () => {
    const me = await ordering(21)
    // The draft is stored once the page has come to rest, and the reload then finds it.
    await me.settled()
    await me.store({ errandDrafts })
    await me.page.reload()
    await me.confirm('您选择的时间、保险、配送工具已失效，请重新选择')
    // The text stays, and what was lost falls back to what the form offers by itself: no time, the
    // usual vehicle and the first surcharge.
    expect(await sentBy(me)).toMatchObject({
      content: '一张书桌',
      delivery_time: '',
      'fields[ride_device]': '电动车',
      'fields[customize_fee]': '1-1',
    })
  })

  it.each<[string, (app: App) => Promise<unknown>, (app: App) => Promise<unknown>, string[]]>([
    [
      'left',
      app => app.page.goBack(),
      app => app.go('/pages/rider/form?id=21'),
      ['时间、保险、配送工具', '物品重量'],
    ],
    [
      'gone elsewhere',
      app => app.go('/pages/user/address/new-add'),
      app => app.page.goBack(),
      ['物品重量、时间、保险、配送工具'],
    ],
  ])(
    'names it once, on the form, to whoever has %s meanwhile',
    async (_, leave, comeBack, gone) => {
      // Adds a weight that isn't offered either, so there are four losses to name. Opened anew,
      // the form tells them in two messages; returned to from another screen, it tells them in
      // one.
      const values = { ...choices.values, weight: '99 公斤', weight_index: 9 }
      const handed = { errandDrafts: { '101:21': { ...choices, values } } }
      const app = await openStarted({ signedIn: true, handed })
      // Without the address book the form can't finish taking the draft back, so the customer
      // leaves in the middle of it. The reply then arrives while another screen is open, where no
      // message may appear.
      const book = await app.hold('/address/all')
      await app.go('/pages/rider/form?id=21')
      await app.sees('物品描述')
      await leave(app)
      await expect.poll(app.route).not.toContain('form')
      book()
      await app.noDialog()
      await comeBack(app)
      for (const names of gone) await app.confirm(`您选择的${names}已失效`)
      await app.noDialog()
    },
  )
})

it.each([
  ['会用电钻', ['会用电钻']],
  ['', ['会用电钻', '不限']],
])('sends "%s" after a choice of %j from a list', async (sent, skills) => {
  const me = await ordering(44)
  // Choices follow one another in the same row. After 会用电钻, 不限 has to take it back and is sent as
  // an empty text.
  for (const skill of skills) {
    await me.row('技能要求')
    await me.press(skill)
    await me.shown('.top .field-row:has-text("技能要求")').toBe('技能要求' + skill)
  }
  await me.top('textarea').fill('装一根窗帘杆')
  // The form sends the skill under the name `gender`.
  expect(await sentBy(me)).toMatchObject({ 'fields[gender]': sent })
})

it('takes off an insurance with a second tap, but never the kind of goods', async () => {
  const me = await ordering(21)
  await me.takeUsual('收货地址')
  const total = await me.total()
  const tap = (name: string) => me.top('.charge-group').getByRole('radio', { name }).click()
  // The insurance adds 3, and the second tap takes the 3 off again. 蛋糕 stays chosen after two
  // taps, as one kind of goods is always needed.
  await tap('500元内')
  await expect.poll(me.total).toBe(total + 3)
  await tap('500元内')
  await expect.poll(me.total).toBe(total)
  await tap('蛋糕')
  await tap('蛋糕')
  expect(await sentBy(me)).toMatchObject({ 'fields[customize_fee]': '1-2' })
})

it('shows a switch that the operator has fixed as it is sent', async () => {
  const me = await ordering(22)
  await me.takeUsual('收件地址')
  const code = me.top('.switch-field').filter({ hasText: '收货码' }).getByRole('switch')
  // Clicked from within the page, which skips Playwright's own check that the element can be
  // clicked. The switch must stay on all the same.
  await code.evaluate((input: HTMLElement) => input.click())
  expect(await code.isChecked()).toBe(true)
  expect(await sentBy(me)).toMatchObject({ 'fields[goodcode]': '1' })
})

it('keeps a station that was chosen while the address book was slow', async () => {
  const me = await ordering(32)
  const start = me.top('.address-field').filter({ hasText: '取件地址' })
  await start.getByText('常用').click()
  await me.press('没有对应的快递站点')
  await me.tap('林国平')
  await start.getByText('林国平').waitFor()
  // Holds the address book back after 林国平 had been chosen, so that a station can be picked before
  // the book arrives. When it does, it must not put the earlier address back.
  const release = await me.hold('/address/all')
  await reload(me)
  await start.getByText('常用').click()
  await me.press('鼓楼快递驿站')
  await me.tap('确定')
  await start.getByText('鼓楼快递驿站').waitFor()
  release()
  await me.noDialog()
  expect(await start.innerText()).toContain('鼓楼快递驿站')
})

/** The operator wants to know something of their own about each address. */
const staffNumber = {
  'addition.address_customize_addition': 1,
  'addition.address_customize_addition_must': 1,
  'addition.address_customize_addition_label': '工号',
}

it('goes to the delivery point of the last errand, with the contact there', async () => {
  const set = {
    'settings.open_run_default_address': 1,
    'settings.run_delivery_address': campusPoints,
  }
  const me = await ordering(11, { control: { set } })
  const choosePoint = async () => {
    await me.press('常用收货地址')
    // A group, a point within it and the confirmation. It is used twice: first the contact is
    // typed in, later only the missing field is added.
    for (const name of ['北区宿舍', '1栋楼下', '确定']) await me.tap(name)
  }
  await choosePoint()
  await me.page.getByPlaceholder('请输入联系人').fill('欧阳小雨')
  await me.page.getByPlaceholder('请输入联系电话').fill('13800138000')
  await me.page.getByPlaceholder('请输入详细地址').fill('101')
  await me.tap('保存')
  await me.sees('北区宿舍-1栋楼下「101」')

  await reload(me)
  await me.sees('北区宿舍-1栋楼下「101」')
  await me.sees('欧阳小雨 13800138000')
  // The reloaded form must send the point's id as well as show its name, since the price is worked
  // out from it.
  await expect.poll(async () => (await prices(me)).at(-1)?.preinstall_address_id).toBe('11')

  // The contact is older than the operator's own field.
  await me.control({ set: staffNumber })
  await me.top('textarea').fill('桂花糕')
  await me.amountOf('商品预算', 12)
  await me.total()
  // The budget and the total are there already, so the missing 工号 is the only thing left to stop
  // the errand.
  await me.tapSubmit()
  await me.sees('地址缺少工号，请前往补全地址')
  await choosePoint()
  await me.field('工号').fill('0815')
  await me.tap('保存')
  await me.sees('北区宿舍-1栋楼下「101」0815')
})

it('goes to no fixed address that lacks the operator’s own field, also after a reload', async () => {
  const { run_default_address_name: names, run_default_address_pos: positions } = presetLists
  const contact = { name: '周同学', phone: '13900001111', content: '前台', addition_text: '' }
  // The two lists of the operator run in parallel, index 0 being the name and the position of the
  // same place. The empty `addition_text` is what makes this usual address incomplete.
  const usual = { ...contact, area: names[0], position: positions[0], is_default: true }
  const me = await ordering(21, {
    stored: { runPresetList: [usual] },
    control: { mode: 'presets', set: staffNumber },
  })
  await me.takeUsual('收货地址')
  const openList = () => me.press('常用发货地址')
  await openList()
  await me.page.getByLabel('关闭').last().click()
  // Tries to submit twice, before and after a reload, and is refused both times. The second round
  // ends by opening the list, which is where the first 确定 below is tapped.
  for (const next of [() => reload(me), openList]) {
    await me.total()
    await me.tapSubmit()
    await me.sees('地址缺少工号，请前往补全地址')
    await next()
  }
  await me.tap('确定')
  await me.field('工号').fill('0815')
  await me.tap('确定')
  await me.tap('确定')
  await me.total()
  // The full address is put together from the place, the detail in brackets, a tab and the
  // operator's own field.
  expect((await sentBy(me))['fields[address]']).toBe(`${names[0]}「前台」\t0815`)
})

it('sends no driver the runner who was wanted for the next order, and forgets them then', async () => {
  const selectRiderInfo = { uid: 7, name: '小王', skillList: [{ name: '会开车', fee: 4 }] }
  const handed = { again_order: { id: 7, fields: places } }
  const chosenIn = async (me: Ordering) => {
    // The runner is stored while another screen is open, so the form finds the choice when the
    // customer returns to it.
    await me.go('/pages/user/set')
    await me.store({ selectRiderInfo })
    await me.page.goBack()
    return me
  }
  const runner = await chosenIn(await ordering(31, { handed }))
  await runner.row('选择骑手技能')
  await runner.press('会开车')
  await runner.tap('确定')
  await runner.total()
  // The fee of the chosen skill, 4, goes out as the tip.
  expect(await sentBy(runner)).toMatchObject({ appoint_rider_id: '7', tips: '4' })

  const driver = await chosenIn(await ordering(61, { handed }))
  await driver.total()
  // Form 61 has the same runner waiting but sends none. The choice is used up even so, and nothing
  // is left for the order after that.
  expect((await sentBy(driver)).appoint_rider_id).toBe('')
  await expect.poll(() => driver.stored('selectRiderInfo')).toEqual({})
})

it('prints as many copies as are typed, and takes only pictures as pictures', async () => {
  const printing = await ordering(51)
  const copies = printing.top('.stepper input')
  await printing.chooseFile('论文.pdf')
  for (const [typed, shown] of [
    ['30', '30'],
    ['0', '30'],
    ['x', '30'],
  ]) {
    await copies.fill(typed)
    // The number is checked after the field has been left. `0` and `x` are no counts, so the last
    // valid one, 30, comes back.
    await copies.blur()
    expect(await copies.inputValue()).toBe(shown)
  }
  expect((await sentBy(printing))['print[page_counts]']).toBe('30')

  const fetching = await ordering(31, { stored: { appChooseImage: true } })
  // Starts listening before the press, or the file chooser could open unnoticed.
  const pictures = fetching.page.waitForEvent('filechooser')
  await fetching.press('添加图片')
  const file = { name: '论文.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') }
  const picture = { name: 'a.png', mimeType: 'image/png', buffer: await fetching.page.screenshot() }
  // Offers two files at once, and the counter shows 1/9: the PDF was left out and the picture
  // taken.
  await (await pictures).setFiles([file, picture])
  await fetching.sees('1/9')
})

it('prints in colour, whatever else the form calls a colour', async () => {
  const me = await ordering(51)
  const offered = kinds(me.operator).flatMap(({ types }) => types)
  const print = offered.find(({ id }) => id === 51)!
  // Gives the form a menu that is also called `color`. Its answer 红色 must not get in the way of
  // the switch for colour printing, which is sent as `1`.
  print.forms.push(menu('color', '封面颜色', '请选择封面颜色', ['红色', '蓝色']))
  await me.page.reload()
  await me.chooseFile('论文.pdf')
  await me.top('.switch-field').filter({ hasText: '彩色打印' }).click()
  await me.row('封面颜色')
  await me.press('红色')
  expect(await sentBy(me)).toMatchObject({ 'print[color]': '1' })
})

it('opens stations, coupons and fees only once they have come', async () => {
  const me = await ordering(11)
  await me.total()
  const price = await me.hold('/run/calculate_price')
  // The tip makes a new price necessary, which is held. The details opened meanwhile have to wait
  // for it and not show fees without the tip.
  await me.amountOf('小费', 4)
  await me.tap('费用明细')
  await me.sees('计算中')
  price()
  await me.sees('服务小费')
  await me.page.goBack()

  const coupons = await me.hold('/coupon/showUserRunCoupons')
  await me.page.reload()
  // One request stems from before the reload, and the second is the one held. Only when both are
  // made is the list certain to be opened while its coupons are under way.
  await expect.poll(() => me.asked('/coupon/showUserRunCoupons')).toHaveLength(2)
  await me.row('优惠券')
  await me.sees('计算中')
  coupons()
  await me.top('[role=dialog] li').nth(1).waitFor()
  await me.tap('确定')
  await me.total()
  // The confirmed coupon is taken off the price, as the minus sign tells.
  expect(await me.top('.field-row').filter({ hasText: '优惠券' }).innerText()).toContain('- ¥')

  const stations = await me.hold('/home/runExpressSitesList')
  await me.go('/pages/rider/form?id=32')
  await me.row('快递站点')
  await me.sees('加载中')
  stations()
  await me.sees('没有对应的快递站点')
})

it('opens no address for whoever has left while the stations were looked for', async () => {
  const app = await openStarted({ signedIn: true })
  // The held reply is an empty list, which leaves only the way to an address of one's own.
  const stations = await app.hold('/home/runExpressSitesList', { status: 1, data: [] })
  await app.go('/pages/rider/form?id=32')
  await app.top('.address-field').getByText('取件地址').click()
  await app.leaveAt('加载中')
  await expect.poll(app.route).toBe('/pages/user/set')
  stations()
  await app.settled()
  // Looked at again once the late reply has been dealt with: it must not pull the customer away
  // from the screen they are on.
  expect(app.route()).toBe('/pages/user/set')
})
