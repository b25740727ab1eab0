/*
 * Drives the checkout in a browser against a demo operator, and checks both what the page shows
 * and which requests the operator received. `visit` sets the operator's clock and records, writes
 * a cart straight into localStorage and jumps to the checkout, so no test has to shop first. The
 * helpers after it poll page texts or the received requests until they match, since a price
 * arrives some time after a tap. They work on one shared `app`, which `visit` assigns and
 * `afterEach` closes, so a test must call `visit` before using them. In the requests, kind '0' is
 * a delivery, '1' an order fetched at the shop and '2' a parcel.
 */
import { afterEach, describe, expect, it } from 'vitest'
import { give, offers } from '../demo/coupons/records'
import type { Command } from '../demo/protocol/control'
import { shops } from '../demo/shops/catalogue'
import { campusPoints } from '../demo/zones/campus-points'
import { openApp, useBrowser, type App } from './app'

useBrowser()

let app: App
afterEach(() => app.close())

const PRICE = '/order/calculate_price'
const NOODLES = 1001
const patience = { timeout: 15_000 }

/**
 * What `visit` doesn't take out by name, such as `set`, `force` or `clock`, goes on to the
 * operator as a command.
 */
interface Visit extends Command {
  /** Goods by their title: how many, and what else the cart knows of them. */
  goods: [title: string, count: number, more?: object][]
  shop?: number
  query?: string
  operator?: string
  /**
   * Written to localStorage after the cart, each key under the app's `tovira.` prefix, so a
   * `shoppingCart` given here would replace the one built from `goods`.
   */
  stored?: Record<string, unknown>
  /** The customer holds 5 yuan off from 25. */
  hasCoupon?: boolean
}

const noodles: Visit = { goods: [['重庆小面', 2]] }
const fruit: Visit = { shop: 1201, goods: [['阳光玫瑰葡萄', 1]] }

/**
 * Hour 33 rolls over into the next day, which gives 09:30 local time tomorrow. With the operator's
 * clock put there, opening hours and slots don't depend on when the tests run, and the page calls
 * that day 今天.
 */
const tomorrowMorning = () => new Date(new Date().setHours(24 + 9, 30, 0, 0)).toISOString()

/** Opens the checkout with a cart that was filled before. */
async function visit({ goods, shop = NOODLES, query = '', operator, ...more }: Visit) {
  const { stored, hasCoupon, ...command } = more
  app = await openApp(operator ? `/?operator=${operator}` : '', { signedIn: true })
  // The home has to have started before the clock moves and storage is written; the stored tab bar
  // and the operator's name on the page are the signs of that.
  await app.page.waitForFunction(() => localStorage['tovira.tabbarList'])
  await app.sees('云澜')
  // The command is spread last, so a test's own `clock` replaces tomorrow morning.
  await app.control({ clock: tomorrowMorning(), forget: true, ...command })
  if (hasCoupon) give(app.operator, 20001, offers(app.operator).normal[0])

  // Looked up after the command, so that what `set` changed, for instance `is_contract`, reaches
  // the cart too. An unknown shop id throws here.
  const { name, is_contract, goods: menu } = shops(app.operator).find(({ id }) => id === shop)!
  // `known` is spread last and may override any field of the line, its price included. A title
  // that isn't on the menu throws when its price is read.
  const lines = goods.map(([title, count, known], uuid) => {
    const good = menu.find(row => row.title === title)!
    const prices = { cuPrice: good.price, original_total_price: good.price }
    return { ...good, ...prices, uuid, count, specs: [], tastes: {}, dump: 0, ...known }
  })
  // Spreading the array makes an object with the keys '0', '1' and so on, which is the form
  // `goodslist` has in the stored cart.
  const shoppingCart = [{ id: shop, name, is_contract, goodslist: { ...lines } }]
  // The function runs inside the page and sees nothing of this scope, hence the values passed as
  // an argument. Storage is filled before the hash changes, because the checkout opens on that
  // change and reads the cart. A new hash doesn't reload the page.
  await app.page.evaluate(
    ({ values, path }) => {
      for (const [key, value] of Object.entries(values)) {
        localStorage['tovira.' + key] = JSON.stringify(value)
      }
      location.hash = path
    },
    {
      values: { shoppingCart, ...stored },
      path: `/pages/orders/settlement/settlement?shop_id=${shop}${query}`,
    },
  )
}

/**
 * Gives the form fields of the requests to one path, in the order they were received; without any,
 * an empty list.
 */
const asked = async (path: string) =>
  (await app.control()).received.filter(call => call.path === path).map(({ fields }) => fields)
const lastPriced = async () => (await asked(PRICE)).at(-1)
/**
 * Looks at the latest price request alone and ignores fields that aren't named. It passes at once
 * if that request already matches, so it proves a new request only where the expected fields
 * differ from the last ones.
 */
const priced = (fields: object) => expect.poll(lastPriced, patience).toMatchObject(fields)
/**
 * Texts of several matches are joined by commas and lose all white space, so expected strings are
 * written without spaces. Where nothing matches the text is '', so `toBe('')` also holds for an
 * element that isn't there.
 */
const shown = (selector: string) =>
  expect.poll(
    async () => (await app.page.locator(selector).allInnerTexts()).join().replace(/\s/g, ''),
    patience,
  )
const total = () => shown('.pay-bar .money')
const dialog = () => shown('dialog[open]')
const tab = (name: string) => app.page.getByRole('tab', { name }).click()
const row = (label: string) => app.page.locator('.bill-row', { hasText: label }).click()
/**
 * Reads back what the app or `visit` stored as JSON; a missing key gives null.
 */
const stored = (key: string) =>
  app.page.evaluate(name => JSON.parse(localStorage['tovira.' + name] ?? 'null'), key)
const refusal = (status: number, msg: string) => ({ path: PRICE, reply: { status, msg } })

/**
 * `index` counts from 0 in the right column of the picker. Waiting until the sheet has gone keeps
 * the next step from meeting it while it closes.
 */
async function chooseSlot(index: number) {
  await app.page.locator('.screen.top [role=dialog] .right button').nth(index).click()
  await app.page.locator('.screen.top [role=dialog]').waitFor({ state: 'detached' })
}

/**
 * Paying takes two taps: the button, then the question whether to submit.
 */
async function submit() {
  await app.tap('立即支付')
  await dialog().toContain('确定要提交订单吗')
  await app.tap('确定')
}

/** Places the order; the operator takes it only at the price that was shown. */
async function placed() {
  await submit()
  await app.page.waitForURL(/viewOrder/)
  // The address changes once the order has been taken, so by now its request is among those
  // received.
  return (await asked('/order/complex')).at(-1)!
}

describe('ways', () => {
  it('prices each way of a shop that has all three, and ships', async () => {
    await visit(fruit)
    await total().toBe('¥35.00')
    await shown('.delivery-fees').toContain('已减¥2配送费')

    await tab('到店自取')
    // Fetching sends a phone but neither name nor address.
    await priced({ kind: '1', fetch_type: '1', name: '', address: '', phone: '13800138000' })
    await app.page.locator('.fetch-card .marker').getByText('店铺位置').waitFor()
    await shown('.order-bill').not.toContain('配送费')

    await tab('物流配送')
    // 35 for the goods and 8 for the parcel make 43.
    await total().toBe('¥43.00')
    await shown('.subtotal').toContain('小计¥35.00')
    await shown('.delivery-fees').toBe('快递费¥8')
    expect(await placed()).toMatchObject({ kind: '2', fetch_type: '', name: '林小满' })
  })

  it('tells on the map how far away the shop is, where it knows the place of the customer', async () => {
    await visit(noodles)
    await total().toBe('¥27.00')
    const { coordinate } = shops(app.operator).find(({ id }) => id === NOODLES)!
    // The coordinate is written with the longitude first. Moving the customer 0.01 degrees along
    // the meridian gives 1.11 km wherever the shop lies, as a degree of latitude measures about
    // 111 km; along a parallel the distance would depend on the latitude.
    const [longitude, latitude] = coordinate.split(',').map(Number)
    await app.page.evaluate(
      place => (localStorage['tovira.userLocation'] = JSON.stringify(place)),
      `${longitude},${latitude + 0.01}`,
    )
    await tab('到店自取')
    await shown('.fetch-card .marker').toBe('距我1.11km')
  })

  it('shows no price for a parcel that does not arrive, until another address passes', async () => {
    // Two refusals: one is met on changing to the parcel, the other on trying to pay all the same.
    // The check for the next address then passes.
    const force = {
      path: '/order/canDelivery',
      reply: { status: 0, msg: '该地区不发货' },
      times: 2,
    }
    await visit({ ...fruit, force })
    await total().toBe('¥35.00')
    await tab('物流配送')
    await dialog().toContain('该地区不发货')
    await app.tap('确定')
    await app.tap('立即支付')
    await dialog().toContain('该地区不发货')
    await app.tap('确定')
    await total().toBe('')
    // The latest price request is still the one for the delivery: a refused parcel isn't priced at
    // all, and the old total is taken away.
    expect(await lastPriced()).toMatchObject({ kind: '0' })

    await app.page.locator('.settlement .address-card').click()
    await app.page.getByText('林国平').click()
    await priced({ kind: '2', name: '林国平' })
    await total().toBe('¥43.00')
  })

  it('seats a guest at the scanned table, and lets them change it', async () => {
    // The table stored beforehand stands for a scanned code. Eating in costs 52, and taking the
    // same meal away 1 yuan more.
    await visit({ shop: 1303, goods: [['水晶虾饺', 2]], stored: { table_id: '130301' } })
    await total().toBe('¥52.00')
    await shown('.mode-tabs').toBe('到店自取')
    await app.tap('打包带走')
    await total().toBe('¥53.00')

    // The button for eating in carries the name of the table, and tapping it opens the choice of
    // another one.
    await app.tap('在店堂食- 大堂2号')
    await app.tap('包间听澜')
    await app.tap('确定')
    await total().toBe('¥52.00')
    await row('取餐地址')
    await app.page.getByRole('dialog').getByText('云澜大道').click()
    await app.page.getByLabel('联系手机号').fill('13911112222')
    const order = await placed()
    expect(order).toMatchObject({ kind: '1', fetch_type: '0', phone: '13911112222' })
    expect(order.address).toContain('云澜大道')
    // `shops` travels as a JSON string inside the form, so it is parsed before the table is
    // compared. In `fetch_type`, '0' means eating in and '1' taking away.
    expect(JSON.parse(order.shops)).toMatchObject([{ table_id: 130304 }])
  })

  it('prices a fetched order anew after a refresh, although there is no address', async () => {
    // The default address is refused up to nine times, so that later refreshes find none either.
    const reply = { status: 0, msg: '未设置默认地址' }
    await visit({ ...noodles, force: { path: '/address/getDefault', reply, times: 9 } })
    await app.sees('选择您的收货地址')
    await tab('到店自取')
    await total().toBe('¥25.00')
    // The packing fee rises from 1 to 2 yuan behind the open checkout. Submitting uncovers it: the
    // dialog comes instead of an order, and agreeing turns 25 into 26.
    await app.control({ set: { 'shops.1001.packfee': '2' } })
    await submit()
    await dialog().toContain('价格有变动')
    await app.tap('确定')
    await total().toBe('¥26.00')

    await tab('云澜专送')
    // A delivery can't be priced without an address, so the total of the fetched order must not
    // stay.
    await total().toBe('')
  })

  it('delivers to the chosen point, and parcels elsewhere', async () => {
    await visit({
      ...fruit,
      set: {
        'settings.open_order_default_address': 1,
        'settings.wm_delivery_address': campusPoints,
      },
      stored: { wmCurUsedAddressInfo: { 101: { zone_id: 101, pid: 1, sid: 13 } } },
    })
    // The id sent is the `sid` of the stored point, here 13.
    await priced({ address: '北区宿舍-3栋楼下', preinstall_address_id: '13' })
    await shown('.delivery-fees').toContain('3栋楼下¥1.5')

    // A parcel can't go to one of the operator's points, so this way wants an address of its own
    // and sends the point as '0'. Each way then keeps its address when the tabs change back and
    // forth.
    await tab('物流配送')
    await shown('.settlement .address-card').toBe('请选择收货地址')
    await total().toBe('')
    await app.page.locator('.settlement .address-card').click()
    await app.page.getByText('林国平').click()
    await priced({ kind: '2', name: '林国平', preinstall_address_id: '0' })

    await tab('云澜专送')
    await priced({ kind: '0', preinstall_address_id: '13' })
    await tab('物流配送')
    await priced({ kind: '2', name: '林国平' })
  })

  it('asks for surcharges of deliveries only', async () => {
    await visit({ shop: 1304, goods: [['山泉水18.9升', 1]] })
    await total().toBe('¥23.00')
    await row('送水上楼')
    await app.page.getByRole('button', { name: '步梯4楼及以上' }).click()
    await app.tap('确定')
    // The choice adds 4 yuan, 23 to 27. For a fetched order both the surcharge and the delivery
    // go, which leaves 19.
    await priced({ 'fields[customize_fee]': '13040-3,13041-1' })
    await total().toBe('¥27.00')
    await tab('到店自取')
    await total().toBe('¥19.00')
    await shown('.order-bill').not.toContain('送水上楼')
  })
})

describe('a shop of another zone', () => {
  const fish: Visit = {
    shop: 1012,
    goods: [['酸菜鱼', 1]],
    set: { 'shops.1012.open_hours.0.start_at': '08:00' },
  }
  const zones = async () => (await asked('/zone/change')).map(({ zone_id }) => zone_id)

  // The customer stays in zone 101, sent as `client_zone_id`, while the server is moved to the
  // shop's zone 103. The way back goes two steps at once, over the page of delivery fees and the
  // checkout, and has to restore 101 without losing the cart.
  it('has the server in its zone for as long as the checkout is open', async () => {
    await visit(fish)
    await priced({ self_send: '1', client_zone_id: '101' })
    expect((await zones()).at(-1)).toBe('103')
    await row('总配送费')
    await app.page.waitForURL(/deliveryPrice\?self_send=1.*shop_id=1012/)
    expect(await stored('sumRiderFee')).toBeGreaterThan(0)
    await app.page.evaluate(() => history.go(-2))
    await expect.poll(async () => (await zones()).at(-1), patience).toBe('101')
    expect(await stored('shoppingCart')).toHaveLength(1)
  })

  it('leaves neither mask nor zone behind when it is left while it loads', async () => {
    const path = '/home/getShopInfo'
    // The shop's answer never comes. Waiting for its request makes sure that the checkout was
    // loading when it is left; 103 must not be asked for afterwards.
    await visit({ ...fish, force: { path, never: true } })
    await expect.poll(() => asked(path), patience).toHaveLength(1)
    await app.page.goBack()
    await app.page.locator('.notice.mask').waitFor({ state: 'detached', timeout: 5000 })
    expect(await zones()).not.toContain('103')
  })
})

describe('times', () => {
  it('orders for a round, beginning with the one chosen at home', async () => {
    // 15:00 on the operator's day, in seconds. It is the closing time of the first round, whose
    // goods arrive from 16:30 to 17:30.
    const limitTimestamp = new Date(tomorrowMorning()).setHours(15, 0) / 1000
    await visit({ shop: 1103, goods: [['芒果千层', 1]], stored: { limitTimestamp } })
    await priced({ promise_time_limit: String(limitTimestamp) })
    await shown('.time-row').toContain('今天16:30-17:30')
    await row('预计送达时间')
    await app.tap('今天 19:00-20:00')
    // `promise_time` is the beginning of the chosen window, 15:00 + 4 h = 19:00. The limit sent
    // with the order is the closing time of that round, 15:00 + 2.5 h = 17:30.
    await priced({ promise_time: String(limitTimestamp + 4 * 3600) })
    await shown('.return-coupons').toContain('支付成功后返券8元回头客券*1')
    expect((await placed()).promise_time_limit).toBe(String(limitTimestamp + 2.5 * 3600))
  })

  it('leads from a resting shop to a time at which it delivers', async () => {
    // Opening at 11:00 makes the shop rest at 09:30, the time of the clock. The checkout then asks
    // for a time before there is a price.
    const set = { 'shops.1004.open_hours.0.start_at': '11:00' }
    await visit({ shop: 1004, goods: [['韭菜鸡蛋水饺', 2]], set })
    await dialog().toContain('请选择预约送达时间')
    await shown('.shop-heading').toContain('休息中,可预约')
    await shown('.settlement').toContain('最快可预约送达时间为11:30')
    await app.tap('选择时间')
    await chooseSlot(1)
    await total().toMatch(/¥\d/)
    await shown('.time-row').toContain('今天11:20')
    expect(Number((await placed()).promise_time)).toBeGreaterThan(app.operator.now())
  })

  it('begins with tomorrow where the shop has closed for today', async () => {
    await visit({
      ...noodles,
      set: {
        'settings.open_today_promise_contact_order': 0,
        'shops.1001.open_hours': [{ start_at: '06:00', end_at: '00:00' }],
      },
      force: { path: '/customer2/shopBusinessTimeList', reply: { status: 1, data: [] } },
    })
    await total().toBe('¥27.00')
    await row('预计送达时间')
    // 今天 is missing from the days, so slot 0 is the first of tomorrow, at opening time. The
    // server's list is forced to be empty, so the slot can't come from there.
    await shown('.screen.top [role=dialog] .left').toBe('明天后天')
    await chooseSlot(0)
    await shown('.time-row').toContain('明天06:00')
  })

  it("asks for the shop at the chosen time where the operator's hours bind it, and keeps that time", async () => {
    const hours = [{ start_at: '06:00', end_at: '23:00' }]
    await visit({ ...noodles, set: { 'shops.1001.platform_open_hours': hours } })
    await total().toBe('¥27.00')
    await row('预计送达时间')
    await chooseSlot(2)
    // Ten digits are seconds; milliseconds would have thirteen. The shop is asked for with the
    // same time that was priced.
    await priced({ promise_time: expect.stringMatching(/^\d{10}$/) })
    const { promise_time } = (await lastPriced())!
    expect((await asked('/home/getShopInfo')).at(-1)).toMatchObject({ promise_time })
  })

  it('offers no times at a shop that takes no orders for later', async () => {
    await visit({ ...noodles, set: { 'shops.1001.is_contract': 0 } })
    await total().toBe('¥27.00')
    await row('预计送达时间')
    await dialog().toContain('「老城牛肉面馆（鼓楼店）」商铺不支持「预约下单」')
  })

  it('offers its own times where the server has none, and keeps the chosen one', async () => {
    await visit({ shop: 1305, goods: [['腊味煲仔饭', 1]], clock: 0 })
    await dialog().toContain('配送时间加载失败')
    await app.tap('确定')
    await total().toMatch(/¥\d/)
    await row('预计送达时间')
    // The refusal is set before the slot is chosen, so it meets the very price request that
    // carries the new time.
    await app.control({ force: refusal(-204, '请刷新') })
    await chooseSlot(1)
    await dialog().toContain('请刷新')
    const { promise_time } = (await lastPriced())!
    expect(Number(promise_time)).toBeGreaterThan(0)
    // Forgetting the received requests first makes `priced` wait for the one after the refresh;
    // otherwise the refused one, with the same time, would match.
    await app.control({ forget: true })
    await app.tap('确定')
    await priced({ promise_time })
  })
})

describe('prices', () => {
  const coupon = () => shown('.coupon-row')

  it('takes the first coupon, keeps the choice through a new address, and looks anew for another way', async () => {
    await visit({ ...noodles, hasCoupon: true })
    await coupon().toContain('-¥5.00')
    await total().toBe('¥22.00')

    // The refusal meets the price with the coupon. The checkout then goes on without it and
    // without a dialog, and doesn't ask for the coupons a second time.
    await app.control({ force: refusal(0, '优惠券不满足使用金额') })
    await app.page.locator('.settlement .address-card').click()
    await app.page.getByText('林国平').click()
    await coupon().toContain('使用优惠券')
    await shown('.subtotal').toContain('小计¥25.00')
    await dialog().toBe('')
    expect(await asked('/coupon/showUserOrderCoupons')).toHaveLength(1)

    // Counted beforehand, since the choice of no coupon has to lead to exactly one more price
    // request.
    const { length } = await asked(PRICE)
    await row('使用优惠券')
    await app.tap('不使用优惠券')
    await app.tap('确定')
    await expect.poll(() => asked(PRICE), patience).toHaveLength(length + 1)

    await tab('到店自取')
    // Fetched, the noodles cost 25; the coupon found anew for this way takes off 5.
    await total().toBe('¥20.00')
    expect((await asked('/coupon/showUserOrderCoupons'))[1].scope).toBe('PACKAGE')
  })

  it('pays from stored value until that is switched off', async () => {
    await visit({ shop: 1007, goods: [['香脆鸡腿堡', 2]], operator: 'regulars' })
    // 35.50 less the 20 on the card leaves 15.50. The 7 yuan saved stay the same with the switch
    // off, so the card isn't counted as a discount.
    await shown('.pay-bar .total').toBe('¥15.50已优惠¥7.00')
    await shown('.stored-value').toBe('使用账户储值卡抵扣-20.00元我的储值卡：20元')
    await shown('.order-gifts').toContain('1杯冰可乐差21赠送，去凑单')
    await app.page.getByRole('switch').click()
    await shown('.pay-bar .total').toBe('¥35.50已优惠¥7.00')
  })

  it.each([
    [-199, '提示还差&<3元>确定去凑单', '去凑单', /shop\/shop\?shop_id=1001/],
    [-202, '提示还差&<3元>修改送达地址修改送达时间', '修改送达地址', /new-address/],
  ])('leads on from refusal %s', async (status, text, button, next) => {
    // The entity in the message must be shown as a plain &, while <3元> has to appear as text and
    // not vanish as a tag.
    await visit({ ...noodles, force: refusal(status, '还差&amp;<3元>') })
    await dialog().toBe(text)
    await app.tap(button)
    await app.page.waitForURL(next)
  })

  // The last column is the number of carts left after going back: sold-out goods take their cart
  // with them, the other refusals leave it. Status -1 comes without a message, so the app supplies
  // its own.
  it.each([
    [0, '太远了', '提示太远了确定', 1],
    [-1, '', '提示登录失效，请重新登录确定', 1],
    [-200, '已售罄', '提示已售罄确定', 0],
  ])('tells of refusal %s and shows no old price', async (status, msg, text, carts) => {
    await visit(noodles)
    await total().toBe('¥27.00')
    await app.control({ force: refusal(status, msg) })
    await tab('到店自取')
    await dialog().toBe(text)
    await app.tap('确定')
    await total().toBe('¥0')
    await app.page.goBack()
    // Storage is read once and not polled, so the checkout has to be gone first.
    await app.page.locator('.settlement').waitFor({ state: 'detached' })
    expect(await stored('shoppingCart')).toHaveLength(carts)
  })

  it('still prices when rounds and surcharges fail to load', async () => {
    const paths = ['/customer2/reserveTimeList', '/order/getCustomizeFeeCost']
    await visit({ ...noodles, force: paths.map(path => ({ path, http: 500 })) })
    await total().toBe('¥27.00')
  })
})

// Pockets are numbered by their order, not by their index: 1 and 4 become 口袋1 and 口袋2, although
// the cart holds them the other way round.
it('lists pockets in their order, and notices a cart that was changed behind it', async () => {
  await visit({
    goods: [
      ['重庆小面', 2, { pocketIndex: 4 }],
      ['卤蛋', 1, { pocketIndex: 1 }],
    ],
    set: { 'shops.1001.open_car_pocket': 1 },
  })
  await shown('.order-goods').toMatch(/^口袋1卤蛋.*口袋2重庆小面/)
  await total().toMatch(/¥\d/)
  await app.tap('去开通')
  await app.page.waitForURL(/open-member\?from=order/)
  await app.page.evaluate(() => localStorage.removeItem('tovira.shoppingCart'))
  await app.page.goBack()
  await app.sees('购物车里没有商品了')
  await total().toBe('')
})

describe('deals', () => {
  const meal = (more: object): Visit => ({
    shop: 1002,
    query: '&from=groupon',
    goods: [['小炒肉双人餐', 1, { is_open_groupon: true, ...more }]],
  })

  it('completes a new group at once for a fee, and drops its goods when left', async () => {
    await visit(meal({}))
    await total().toBe('¥27.80')
    await app.page.getByRole('switch', { name: '拼单宝' }).click()
    // The fee of 2 yuan is sent on its own and raises 27.80 to 29.80.
    await priced({ use_groupon_pdb: '1', before_pdb_amount: '2', groupon_good_quantity: '1' })
    await total().toBe('¥29.80')
    await app.page.goBack()
    await expect.poll(() => stored('shoppingCart'), patience).toEqual([])
  })

  it("holds who joins a group to its leader's address and time", async () => {
    // Two hours after the clock's 09:30, in seconds as the app sends it.
    const promise_time = Date.parse(tomorrowMorning()) / 1000 + 7200
    const leader = { name: '团长', phone: '139', address: '长桥路1号', position: '120,30' }
    const groupon = { id: 1, is_common_address: 1 }
    await visit(
      meal({ groupon, groupon_open_id: 7, leader_address_info: { ...leader, promise_time } }),
    )
    await priced({ ...leader, promise_time: String(promise_time), groupon_open_id: '7' })
    await tab('到店自取')
    await app.sees('共用团长地址只允许配送上门')
    await app.page.locator('.settlement .address-card').click()
    await app.sees('共用团长地址不允许自行修改地址')
    await row('预计送达时间')
    await app.sees('共用团长地址不允许自行预约时间')
  })

  it('keeps a voucher at the shop', async () => {
    const deal = { is_open_local_group: true, local_group_fetch_type: ['0'] }
    await visit({ query: '&common_from=localGroup', goods: [['重庆小面', 1, deal]] })
    await priced({ kind: '1', fetch_type: '0', from_local_group: '1' })
    await shown('.fetch-card').toContain('仅限自取/堂食')
    // The line shows no count.
    await shown('.order-line').not.toContain('×')
    await tab('云澜专送')
    await dialog().toContain('本地团购商品仅限在店堂食自取')
  })
})
