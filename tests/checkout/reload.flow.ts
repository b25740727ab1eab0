/*
 * Reloads the page in the middle of a checkout and checks that what the customer chose is still
 * there, or that they are told what has gone. Each test makes its choices by taps, waits until a
 * price request or the screen shows them, reloads, and compares the next price or the order with
 * what was chosen. The waits matter, since a reload that comes too early would test a choice that
 * was not yet made. Some tests also move the clock or hold a reply, so that the world has changed
 * by the time the page returns.
 */
import { describe, expect, it } from 'vitest'
import { shiftDate } from '../clock'
import { customer } from '../ordering'
import { atTable, noodles, openCheckout, type Checkout } from './steps'

let app: Checkout

async function remark(text: string) {
  await app.row('备注留言')
  await app.top('textarea').fill(text)
  await app.tap('完成')
  await app.shown('.screen.top .order-bill').toContain(text)
  // A reload before the browser has gone back would open the remark again.
  await expect.poll(app.route).toContain('/settlement')
}

/**
 * Returns once a price was asked for under this name, so that a later step finds the address in
 * use.
 */
async function chooseAddress(name: string) {
  await app.page.locator('.settlement .address-card').click()
  await app.page.getByText(name).click()
  await app.pricedWith({ name })
}

describe('after a reload', () => {
  it('a delivery is as the customer has chosen it', async () => {
    app = await openCheckout({ shop: 1304, goods: [['山泉水18.9升', 2]], hasCoupon: true })
    await app.total().toMatch(/¥\d/)
    await chooseAddress('林国平')
    await app.row('预计送达时间')
    await app.chooseSlot(2)
    // Ten digits are a time in whole seconds. An order without a chosen time would not match.
    await app.pricedWith({ promise_time: expect.stringMatching(/^\d{10}$/) })
    await app.row('送水上楼')
    await app.page.getByRole('button', { name: '步梯4楼及以上' }).click()
    await app.tap('确定')
    await app.pricedWith({ 'fields[customize_fee]': '13040-3,13041-1' })
    await app.total().toMatch(/¥\d/)
    await app.top('.coupon-row').click()
    await app.tap('不使用优惠券')
    await app.tap('确定')
    await remark('花生过敏')
    await app.tap('支付宝支付')
    // Remembered here, because the order must carry this very second after two reloads.
    const { promise_time } = (await app.lastPriced())!

    // Gone again before it is known whether Alipay is still offered.
    const answer = await app.hold('/apay/isSupport')
    await app.page.reload()
    await app.total().toMatch(/¥\d/)
    await app.control({ forget: true })
    // The first reload ran while the question about Alipay stood open, and this one cuts it off.
    // The choice must outlive a page that did not learn the answer.
    await app.page.reload()
    answer()
    await app.total().toMatch(/¥\d/)
    await app.noDialog()
    await app.shown('.order-bill').toContain('花生过敏')
    await app.submit()
    await expect.poll(() => app.asked('/order/complex')).toHaveLength(1)
    const [order] = await app.asked('/order/complex')
    expect(order).toMatchObject({
      ...{ kind: '0', name: '林国平', promise_time, pay_type: '1' },
      'fields[customize_fee]': '13040-3,13041-1',
    })
    // The shops travel as JSON text inside the form. A coupon number of 0 means that the
    // customer's refusal of coupons was kept as well.
    expect(JSON.parse(order.shops!)).toMatchObject([{ remarks: '花生过敏', coupon_item_id: 0 }])
    // The choices belong to one order and are cleared once it is placed.
    await expect.poll(() => app.stored('checkoutChoices')).toBe('')
  })

  it('a guest still fetches the meal, although they had scanned a table', async () => {
    app = await openCheckout(atTable())
    await app.total().toBe('¥52.00')
    await app.tap('打包带走')
    await app.total().toBe('¥53.00')
    await app.row('取餐地址')
    await app.page.getByRole('dialog').getByText('云澜大道').click()
    await app.page.getByLabel('联系手机号').fill('13911112222')
    // The number was typed but not confirmed by any button, and must be kept all the same.
    await app.page.reload()
    await app.total().toBe('¥53.00')
    const order = await app.placed()
    // Fetch type '1' is the meal packed to go; a checkout at a table begins with '0'.
    expect(order).toMatchObject({ kind: '1', fetch_type: '1', phone: '13911112222' })
    expect(order.address).toContain('云澜大道')
  })

  it('the goods of a deal are still there, also where carts last for one visit only', async () => {
    // With this setting off the cart is not kept beyond the visit, so the goods of the checkout
    // need another place to survive in.
    const me = await customer({ 'settings.open_shopping_cart': 0 })
    await me.go('/pages/shop/goods?good_id=17010008')
    await me.press('立即秒杀')
    await me.priced()
    const price = await me.amount('.pay-bar')
    await me.page.reload()
    await me.priced()
    await me.shown('.screen.top .settlement').toContain('单人炸鸡桶')
    expect(await me.amount('.pay-bar')).toBe(price)
  })

  it('tells what has gone meanwhile: the time, and the coupon', async () => {
    app = await openCheckout({ ...noodles, hasCoupon: true })
    await app.total().toBe('¥22.00')
    // The coupon was in use by itself. Refusing it and taking it again makes it the customer's own
    // choice, and losing such a choice is worth a message.
    await app.top('.coupon-row').click()
    await app.tap('不使用优惠券')
    await app.tap('确定')
    await app.total().toBe('¥27.00')
    await app.top('.coupon-row').click()
    await app.top('.coupon-card .main').first().click()
    await app.tap('确定')
    await app.total().toBe('¥22.00')
    await app.row('预计送达时间')
    await app.chooseSlot(1)
    await app.pricedWith({ promise_time: expect.anything() })
    await app.total().toBe('¥22.00')
    // One minute past the chosen time, in milliseconds: 1700000000 would become 1700000060000.
    const after = (Number((await app.lastPriced())!.promise_time) + 60) * 1000
    const reply = { status: 1, data: { usable: [], unusable: [] } }
    await app.control({
      clock: new Date(after).toISOString(),
      force: { path: '/coupon/showUserOrderCoupons', reply },
    })
    // The operator's clock was moved above, and this moves the browser's. An init script takes
    // effect at the next load, so it has to be added before the reload.
    await app.page.addInitScript(shiftDate, after - Date.now())
    await app.page.reload()
    await app.sees('您选择的优惠券已不可用')
    await app.confirm('您选择的时间已过，请重新选择')
    await app.total().toBe('¥27.00')
    await app.shown('.time-row').toContain('立即送出')
  })

  it('a time on another day has the words of the present day, and its picker opens there', async () => {
    app = await openCheckout(noodles)
    await app.total().toBe('¥27.00')
    await app.row('预计送达时间')
    await app.tap('明天')
    await app.tap('12:00')
    await app.shown('.time-row').toContain('明天12:00')
    await app.page.reload()
    await app.total().toBe('¥27.00')
    await app.row('预计送达时间')
    await app.top('[role=dialog] .right .on').getByText('12:00').waitFor()
    // The clock moves on until the chosen day has become the present one, so the same time now
    // reads 今天 where it read 明天.
    await app.control({ clock: 20 * 3600 })
    await app.page.reload()
    await app.shown('.time-row').toContain('今天12:00')
  })

  it('follows what the customer changed in the address book before they came back', async () => {
    app = await openCheckout(noodles)
    await chooseAddress('林国平')
    await app.page.locator('.settlement .address-card').click()
    await app.sees('林小满')
    // This reload happens in the address book, so the checkout is built anew on the way back and
    // can't rely on anything it had in memory.
    await app.page.reload()
    await app
      .top('article')
      .filter({ hasText: '林国平' })
      .getByText('编辑', { exact: true })
      .click()
    await app.field('联系电话').fill('13900139000')
    await app.press('保存')
    await app.top('article').getByText('13900139000').waitFor()
    await app.page.goBack()
    await app.pricedWith({ name: '林国平', phone: '13900139000' })
  })
})

it('begins as usual where the reload came before anything could be chosen', async () => {
  const path = '/home/getShopInfo'
  // The shop's data doesn't arrive, so the first page is left before it has a way or a price to
  // remember. The second must then start at the table, as if there had been no first.
  app = await openCheckout({ ...atTable(), force: { path, never: true } })
  await expect.poll(() => app.asked(path)).toHaveLength(1)
  await app.page.reload()
  await app.pricedWith({ kind: '1', fetch_type: '0' })
})
