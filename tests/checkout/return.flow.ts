/*
 * Leaves a checkout for another page, or changes something behind it, and checks which choices
 * hold when the customer is back. What was chosen by hand stays for as long as it is offered,
 * while what was worked out is worked out again. Coupons, times and clocks are changed directly in
 * the operator's records, so the app has to find out by itself. Most expectations are read from
 * the newest price request or from the order as it was sent, which the shared helper turns into
 * one flat object.
 */
import { describe, expect, it } from 'vitest'
import { give, terms, walletOf } from '../../demo/coupons/records'
import { ofShop } from '../../demo/coupons/terms'
import type { Command } from '../../demo/protocol/control'
import { campusPoints } from '../../demo/zones/campus-points'
import { customer, type Customer } from '../ordering'

/** The order as the operator got it. */
async function placed(me: Customer) {
  await me.submit()
  await me.confirmPayment()
  await me.page.waitForURL(/viewOrder/)
  await me.page.locator('iframe').waitFor({ state: 'detached' })
  // The newest request counts, since an earlier one may have been refused. Shops and goods are
  // JSON texts and are taken out here to be unpacked.
  const { shops, goods, ...order } = (await me.asked('/order/complex')).at(-1)!
  const lines: { id: number; quantity: number }[] = JSON.parse(goods!)
  // The fields of the first shop are laid over those of the order, so that remarks and coupon can
  // be compared beside the name. Pieces has one number for each line of goods.
  return { ...order, ...JSON.parse(shops!)[0], pieces: lines.map(({ quantity }) => quantity) }
}

/**
 * Puts a coupon of 5.00 straight into the customer's wallet. The tests call it before the checkout
 * is opened, which then uses it unasked.
 */
const giveCoupon = ({ operator }: Customer) =>
  give(operator, 20001, { id: 1, shop_id: 0, ...terms('午餐券', { money: '5.00' }) })

const row = (me: Customer, label: string) => me.top('.bill-row').filter({ hasText: label }).click()
const toShop = (me: Customer) => me.top('.shop-heading button').click()

async function chooseAddress(me: Customer, name: string) {
  await me.top('.address-card').click()
  await me.top('article').filter({ hasText: name }).first().click()
  // The address list closes before the checkout is on top again. Going on earlier could read the
  // price of the old address.
  await me.shown('.screen.top .address-card').toContain(name)
  await me.priced()
}

describe('the order stays as it was chosen while goods are added', () => {
  it.each<[string, (me: Customer) => Promise<unknown>]>([
    ['the shop’s name', toShop],
    ['the back button', me => me.page.goBack()],
  ])('by %s', async (_, leave) => {
    const me = await customer()
    await me.fillCart()
    await me.toCheckout()
    await chooseAddress(me, '林国平')
    await row(me, '备注留言')
    await me.top('textarea').fill('花生过敏')
    // The remark is left by going back, without a button that confirms it, and still has to reach
    // the order.
    await me.page.goBack()

    await leave(me)
    await me.add(['重庆小面'])
    await me.toCheckout()
    // The two bowls from the start and the added one make a single line of 3.
    expect(await placed(me)).toMatchObject({ name: '林国平', remarks: '花生过敏', pieces: [3] })
    expect(await me.carts()).toEqual([])

    // The next order is another one.
    await me.fillCart()
    await me.toCheckout()
    // The chosen address ended with the order that was placed, so the customer's usual one is
    // back.
    await me.shown('.screen.top .address-card').toContain('林小满')
  })
})

it('a deal is ordered once, however often it is opened, and leaves the shop’s cart as it is', async () => {
  const me = await customer()
  await me.go('/pages/shop/shop?shop_id=1701')
  await me.tap('家常味道')
  await me.add(['阳春面'])
  const goods = '/pages/shop/goods?good_id=17010008'
  await me.go(goods)
  await me.press('立即秒杀')
  await me.priced()
  await toShop(me)
  // The deal is at its checkout but was not put into the cart, which still has just the noodles.
  expect(await me.carts()).toHaveLength(1)
  await me.top('.goods-card').getByText('单人炸鸡桶').first().click()
  await me.press('立即秒杀')
  await me.priced()
  // Opening the deal a second time must not leave the first checkout lying underneath.
  await expect.poll(() => me.page.locator('.settlement').count()).toBe(1)
  // One piece, although 立即秒杀 was pressed twice.
  expect(await placed(me)).toMatchObject({ pieces: [1] })
  await me.page.goBack()
  await me.page.waitForURL(/goods\?/)
  await me.page.locator('.settlement').waitFor({ state: 'detached' })
  expect(await me.carts()).toHaveLength(1)
})

it('an order keeps its choices when its only dish is exchanged, whatever became of the first price', async () => {
  const me = await customer()
  await me.fillCart([['重庆小面', 2]])
  // The first price fails, so the choices below are made at a checkout that has not had one yet.
  await me.control({ force: { path: '/order/calculate_price', http: 502, times: 2 } })
  await me.top('.cart-bar .go').click()
  await me.confirm('服务器开小差了', '取消')
  await chooseAddress(me, '林国平')
  await row(me, '备注留言')
  await me.top('textarea').fill('花生过敏')
  await me.page.goBack()
  // The first step back leaves the remark, this one leaves the checkout.
  await me.page.goBack()

  const less = me.top('.goods-card').filter({ hasText: '重庆小面' }).first().getByLabel('减少')
  await less.click()
  await less.click()
  // The cart is really empty for a moment. That must not be taken for the end of the order, or
  // address and remark would be lost before the eggs are added.
  await expect.poll(me.carts).toEqual([])
  await me.add(['卤蛋', 6])
  await me.toCheckout()
  expect(await placed(me)).toMatchObject({ name: '林国平', remarks: '花生过敏', pieces: [6] })
})

/**
 * The delivery point as the phone stores it, under the number of its zone. The app reads pid,
 * which returns as preinstall_address_id.
 */
const pointInUse = (pid: number) => ({
  wmCurUsedAddressInfo: { 101: { zone_id: 101, pid, sid: '' } },
})
const toPoints = {
  'settings.open_order_default_address': 1,
  'settings.wm_delivery_address': campusPoints,
}

it.each<[string, Command, object, Command, object]>([
  [
    'the delivery point',
    { set: toPoints },
    { preinstall_address_id: '3' },
    {},
    { preinstall_address_id: '4' },
  ],
  [
    'the way',
    { set: { 'shops.1001.site_send': 0 } },
    { kind: '1' },
    { set: { 'shops.1001.site_send': 1 } },
    { kind: '0', name: '林小满' },
  ],
  [
    'stored value',
    { set: { 'settings.member_store_value_config': { order_status: 1 } } },
    { use_member_store_value: '0' },
    {
      force: {
        path: '/market_member_store_value/balance',
        reply: { status: 1, data: { amount: 20 } },
      },
    },
    { use_member_store_value: '1' },
  ],
])(
  '%s is worked out anew where the customer has chosen none',
  async (_, control, first, change, then) => {
    // The case's settings go in when the customer is made, before the first price. Its change
    // comes later, between two visits to the checkout.
    const me = await customer(control.set)
    const lastPriced = async () => (await me.asked('/order/calculate_price')).at(-1)
    await me.store(pointInUse(3))
    await me.fillCart()
    await me.toCheckout()
    expect(await lastPriced()).toMatchObject(first)
    // The checkout is left first, so that it is opened afresh with the new point and the changed
    // settings.
    await me.go('/pages/user/set')
    await me.store(pointInUse(4))
    await me.control(change)
    await me.go('/pages/orders/settlement/settlement?shop_id=1001')
    await me.priced()
    // Nothing was chosen by hand, so a kept value would be wrong here. Point 3 has to become 4,
    // for example, and '0' for the stored value has to become '1' once there is a balance.
    expect(await lastPriced()).toMatchObject(then)
  },
)

it('a choice holds as long as it is offered: of a way, of Alipay, and of no coupon', async () => {
  const me = await customer()
  giveCoupon(me)
  await me.fillCart()
  await me.toCheckout()
  await me.page.getByRole('tab', { name: '到店自取' }).click()
  await me.priced()
  await me.tap('支付宝支付')
  await me.top('.coupon-row').click()
  await me.tap('不使用优惠券')
  await me.tap('确定')
  // A detour to another page and back, after which the refused coupon must not slip in again.
  await me.tap('去开通')
  await me.sees('开通省钱卡的有效天数')
  await me.page.goBack()
  await me.priced()
  await me.shown('.screen.top .coupon-row').not.toContain('-¥')

  // From now on Alipay is not offered. The way and the refusal of the coupon can still hold, but
  // the payment has to fall back from '1' to '0'.
  await me.control({ force: { path: '/apay/isSupport', reply: { status: 1, data: 0 } } })
  await me.page.reload()
  await me.priced()
  await me.settled()
  await me.submit()
  await expect.poll(() => me.asked('/order/complex')).toHaveLength(1)
  expect((await me.asked('/order/complex'))[0]).toMatchObject({ kind: '1', pay_type: '0' })
})

it('a group that is begun over an open one, and given up, leaves that as it was', async () => {
  const me = await customer()
  const sheet = me.page.locator('[role=dialog]').filter({ hasText: '拼单说明' })
  const begin = async () => {
    await me.go('/pages/shop/goods?good_id=17010003')
    // The second time, the same goods are open below.
    await me.top('button').filter({ hasText: '我要开团' }).click()
    await me.press('发起拼单')
    // Two more to add means that a group starts from one piece, also when another is open below
    // with its own count.
    await me.sees('再加购2件')
  }
  await begin()
  await sheet.getByLabel('增加').click()
  await me.sees('再加购1件')
  await me.press('发起拼单')
  await me.priced()
  await begin()
  // This step closes the sheet of the second group. The next one leaves its page and uncovers the
  // checkout of the first.
  await me.page.goBack()
  await sheet.waitFor({ state: 'detached' })
  await me.page.goBack()
  await me.priced()
  // The first group had one piece and one more was added. A count of 1 would come from the group
  // that was given up.
  expect(await placed(me)).toMatchObject({ groupon_good_quantity: '2', pieces: [2] })
})

it('the address of somebody’s group is not taken along to an order outside it', async () => {
  const me = await customer()
  await me.go('/pages/shop/goods?good_id=17010004')
  await me.press('去参团')
  // The group has an address of its own, which the customer did not choose. It must be gone again
  // when the same goods are bought alone.
  await me.shown('.screen.top .address-card').not.toContain('林小满')
  await me.priced()
  await me.page.goBack()
  await me.press('单独购买')
  await me.shown('.screen.top .address-card').toContain('林小满')
  // Nor does a way that a group refuses.
  await me.page.getByRole('tab', { name: '到店自取' }).click()
  await me.priced()
  await me.page.goBack()
  await me.press('我要开团')
  await me.shown('.screen.top .address-card').toContain('林小满')
})

it('a time holds for each way, and a refused coupon is not spent after all', async () => {
  const me = await customer()
  giveCoupon(me)
  await me.fillCart()
  await me.toCheckout()
  await me.top('.coupon-row').click()
  await me.tap('不使用优惠券')
  await me.tap('确定')
  await me.top('.time-row').click()
  await me.top('[role=dialog] .right button').nth(3).click()
  await me.priced()
  // Takes the first time of day out of the row's text, such as 12:15, because the slots on offer
  // depend on when the test runs.
  const [time] = /\d+:\d+/.exec(await me.top('.time-row').innerText())!
  // Goes to the other way and back again, so the time has to survive both changes.
  for (const way of ['到店自取', '云澜专送']) {
    await me.page.getByRole('tab', { name: way }).click()
    await me.priced()
    await me.shown('.screen.top .time-row').toContain(time)
  }
  expect(await placed(me)).toMatchObject({
    promise_time: expect.stringMatching(/^\d{10}$/),
    coupon_item_id: 0,
  })
})

it('a coupon that has expired meanwhile gives way to the next price', async () => {
  const me = await customer()
  giveCoupon(me)
  await me.fillCart()
  await me.toCheckout()
  await me.shown('.screen.top .coupon-row').toContain('-¥5.00')
  // One second before the operator's present time, written into its records. The app still shows
  // the coupon and learns of its end when it sends the order.
  for (const coupon of walletOf(me.operator, 20001)) coupon.expired_at = me.operator.now() - 1
  await me.submit()
  await me.confirm('优惠券已失效')
  await me.shown('.screen.top .coupon-row').not.toContain('-¥5.00')
  await me.priced()
  // The refused request still named the coupon. The order is sent again, and this later one is
  // what is compared.
  expect(await placed(me)).toMatchObject({ coupon_item_id: 0 })
})

it.each([
  ['the next one', ['5.00', '3.00'], '-¥3', 2],
  ['none', ['5.00'], '无可用优惠券', 5],
])('a coupon that has expired gives way to %s in its own list', async (_, held, shown, more) => {
  const me = await customer()
  // The first coupon made is the one of 5.00, which the checkout takes by itself. It is kept to
  // let it expire later.
  const [best] = held.map(money =>
    give(me.operator, 20001, {
      id: Number(money),
      shop_id: 0,
      ...terms(`${money}元券`, { money }),
    }),
  )
  await me.fillCart()
  await me.toCheckout()
  await me.shown('.screen.top .coupon-row').toContain('-¥5.00')
  const before = await me.amount('.pay-bar .money')
  best.expired_at = me.operator.now() - 1
  await me.top('.coupon-row').click()
  // Opening the list loads it anew, and the expired coupon leaves it. Confirming before that could
  // take it along.
  await me.top('[role=dialog]').getByText('5.00元券').waitFor({ state: 'detached' })
  await me.priced()
  await me.tap('确定')
  await me.shown('.screen.top .coupon-row').toContain(shown)
  await me.priced()
  // Losing 5.00 and gaining 3.00 adds 2 to the price, and losing 5.00 with nothing in its place
  // adds 5. The comparison allows for the tail of binary fractions.
  expect(await me.amount('.pay-bar .money')).toBeCloseTo(before + more)
  expect(Number((await placed(me)).coupon_item_id) > 0).toBe(held.length > 1)
})

it('a coupon that was chosen is used whenever it fits, and those claimed meanwhile are offered', async () => {
  const me = await customer()
  const coupon = (id: number, money: string, more = {}) => ({
    id,
    shop_id: 0,
    ...terms(`${money}元券`, { money, ...more }),
  })
  const used = () => me.shown('.screen.top .coupon-row')
  give(me.operator, 20001, coupon(1, '5.00'))
  // This coupon does not fit an order that is fetched, which is what the change of way below
  // depends on.
  give(me.operator, 20001, coupon(2, '3.00', { use_scope: ['PLATFORM'] }))
  await me.fillCart()
  await me.toCheckout()
  await used().toContain('-¥5')
  await me.top('.coupon-row').click()
  await me.tap('3.00元券')
  await me.tap('确定')
  await used().toContain('-¥3')
  await me.page.getByRole('tab', { name: '到店自取' }).click()
  await me.sees('您选择的优惠券已不可用')
  // The better coupon steps in, but the choice is only set aside: back at delivery, the one of
  // 3.00 is used again without a tap.
  await used().toContain('-¥5')
  await me.page.getByRole('tab', { name: '云澜专送' }).click()
  await used().toContain('-¥3')

  // Given while the checkout is open, so the list must be loaded again when it is opened for this
  // coupon to appear.
  give(me.operator, 20001, coupon(3, '7.00'))
  await me.top('.coupon-row').click()
  await me.tap('7.00元券')
  await me.tap('确定')
  await used().toContain('-¥7')
})

it('a coupon that the shop gives away is used by the order that lies open below', async () => {
  const me = await customer()
  await me.fillCart()
  await me.toCheckout()
  // Shows that there was no coupon before, so the one used at the end must be the one claimed in
  // between.
  await me.shown('.screen.top .coupon-row').toContain('无可用优惠券')
  const coupon = { id: 22, ...ofShop(me.operator, 1001), ...terms('老主顾券', { money: '3.00' }) }
  await me.control({ set: { 'offers.shop': [coupon] } })
  await toShop(me)
  await me.press('领取')
  await me.sees('领取成功')
  await me.page.goBack()
  // The first step back closes the sheet in the shop. Its end is awaited so that the second step
  // leaves the shop and not the sheet.
  await me.top('[role=dialog]').waitFor({ state: 'detached' })
  await me.page.goBack()
  await me.shown('.screen.top .coupon-row').toContain('-¥3')
})
