import { describe, expect, it } from 'vitest'
import { give, terms, walletOf } from '../../demo/coupons/records'
import { customer, type Customer } from '../ordering'

/** The order as the operator got it. */
async function placed(me: Customer) {
  await me.submit()
  await me.confirmPayment()
  await me.page.waitForURL(/viewOrder/)
  const { shops, goods, ...order } = (await me.asked('/order/complex')).at(-1)!
  const lines: { id: number; quantity: number }[] = JSON.parse(goods!)
  return { ...order, ...JSON.parse(shops!)[0], pieces: lines.map(({ quantity }) => quantity) }
}

const giveCoupon = ({ operator }: Customer) =>
  give(operator, 20001, { id: 1, shop_id: 0, ...terms('午餐券', { money: '5.00' }) })

const row = (me: Customer, label: string) => me.top('.bill-row').filter({ hasText: label }).click()
const toShop = (me: Customer) => me.top('.shop-heading button').click()

async function chooseAddress(me: Customer, name: string) {
  await me.top('.address-card').click()
  await me.top('article').filter({ hasText: name }).first().click()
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
    await me.page.goBack()

    await leave(me)
    await me.add(['重庆小面'])
    await me.toCheckout()
    expect(await placed(me)).toMatchObject({ name: '林国平', remarks: '花生过敏', pieces: [3] })
    expect(await me.carts()).toEqual([])

    // The next order is another one.
    await me.fillCart()
    await me.toCheckout()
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
  expect(await me.carts()).toHaveLength(1)
  await me.top('.goods-card').getByText('单人炸鸡桶').first().click()
  await me.press('立即秒杀')
  await me.priced()
  expect(await me.page.locator('.settlement').count()).toBe(1)
  expect(await placed(me)).toMatchObject({ pieces: [1] })
  await me.page.goBack()
  await me.page.waitForURL(/goods\?/)
  expect(await me.page.locator('.settlement').count()).toBe(0)
  expect(await me.carts()).toHaveLength(1)
})

it('an open order keeps its choices when its only dish is exchanged for another', async () => {
  const me = await customer()
  await me.fillCart([['卤蛋']])
  await me.add(['重庆小面'])
  await me.toCheckout()
  await chooseAddress(me, '林国平')
  await toShop(me)
  for (const dish of ['卤蛋', '重庆小面'])
    await me.top('.goods-card').filter({ hasText: dish }).first().getByLabel('减少').click()
  await expect.poll(me.carts).toEqual([])
  await me.add(['重庆小面', 2])
  await me.toCheckout()
  expect(await placed(me)).toMatchObject({ name: '林国平', pieces: [2] })
})

it('a group that is begun over an open one, and given up, leaves that as it was', async () => {
  const me = await customer()
  const sheet = me.page.locator('[role=dialog]').filter({ hasText: '拼单说明' })
  const begin = async () => {
    await me.go('/pages/shop/goods?good_id=17010003')
    await me.press('我要开团')
    await me.press('发起拼单')
    await me.sees('再加购2件')
  }
  await begin()
  await sheet.getByLabel('增加').click()
  await me.sees('再加购1件')
  await me.press('发起拼单')
  await me.priced()
  await begin()
  await me.page.goBack()
  await sheet.waitFor({ state: 'detached' })
  await me.page.goBack()
  await me.priced()
  expect(await placed(me)).toMatchObject({ groupon_good_quantity: '2', pieces: [2] })
})

it('the address of somebody’s group is not taken along to an order outside it', async () => {
  const me = await customer()
  await me.go('/pages/shop/goods?good_id=17010004')
  await me.press('去参团')
  await me.shown('.screen.top .address-card').not.toContain('林小满')
  await me.priced()
  await me.page.goBack()
  await me.press('单独购买')
  await me.shown('.screen.top .address-card').toContain('林小满')
})

it('each way keeps its own time, and a refused coupon is not spent after all', async () => {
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
  const time = await me.top('.time-row').innerText()
  await me.page.getByRole('tab', { name: '到店自取' }).click()
  await me.shown('.screen.top .time-row').not.toBe(time.replace(/\s/g, ''))
  await me.page.getByRole('tab', { name: '云澜专送' }).click()
  await me.shown('.screen.top .time-row').toBe(time.replace(/\s/g, ''))
  await me.priced()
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
  for (const coupon of walletOf(me.operator, 20001)) coupon.expired_at = me.operator.now() - 1
  await me.submit()
  await me.confirm('优惠券已失效')
  await me.shown('.screen.top .coupon-row').not.toContain('-¥5.00')
  await me.priced()
  expect(await placed(me)).toMatchObject({ coupon_item_id: 0 })
})
