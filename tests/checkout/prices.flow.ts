/*
 * Drives the checkout through replies of the price request: coupons, stored value, refusals with
 * their codes, and answers that make no sense. A test usually opens the checkout at a good price,
 * forces a reply and then changes something that asks for a new price. What counts afterwards is
 * the total, the dialog and the number of requests. Where a refusal has left no price, a tap on
 * the pay button asks for one instead of sending the order.
 */
import { describe, expect, it } from 'vitest'
import { noodles, openCheckout, PRICE, refusal, type Checkout } from './steps'

let app: Checkout

describe('prices', () => {
  // A function, because app gets its value inside each test and does not exist yet when this line
  // runs.
  const coupon = () => app.shown('.coupon-row')

  it('takes the first coupon, keeps the choice through a new address and for another way', async () => {
    app = await openCheckout({ ...noodles, hasCoupon: true })
    await coupon().toContain('-¥5.00')
    // The bowls cost 27.00 with packing, reduction and delivery, and the coupon takes 5.00 off.
    await app.total().toBe('¥22.00')

    await app.control({ force: refusal(0, '优惠券不满足使用金额') })
    await app.page.locator('.settlement .address-card').click()
    await app.page.getByText('林国平').click()
    await coupon().toContain('使用优惠券')
    await app.shown('.subtotal').toContain('小计¥25.00')
    await app.shown('dialog[open]').toBe('')
    // The refused coupon is dropped without loading the list a second time.
    expect(await app.asked('/coupon/showUserOrderCoupons')).toHaveLength(1)

    // The count is taken before the sheet is opened, so that exactly one new price request can be
    // shown to follow from the choice.
    const { length } = await app.asked(PRICE)
    await app.row('使用优惠券')
    await app.tap('不使用优惠券')
    await app.tap('确定')
    await expect.poll(() => app.asked(PRICE)).toHaveLength(length + 1)

    // Who has refused a coupon gets none by another way either.
    await app.tab('到店自取')
    const scope = async () => (await app.asked('/coupon/showUserOrderCoupons')).at(-1)?.scope
    await expect.poll(scope).toBe('PACKAGE')
    await app.settled()
    // Fetching saves the 2.00 for delivery. With the coupon it would be ¥20.00.
    await app.total().toBe('¥25.00')
  })

  it('pays from stored value until that is switched off, also after a refresh', async () => {
    app = await openCheckout({ shop: 1007, goods: [['香脆鸡腿堡', 2]], operator: 'regulars' })
    // The stored 20.00 cover a part of 35.50, which leaves 15.50 to pay.
    await app.shown('.pay-bar .total').toBe('¥15.50已优惠¥7.00')
    await app.shown('.stored-value').toBe('使用账户储值卡抵扣-20.00元我的储值卡：20元')
    await app.shown('.order-gifts').toContain('1杯冰可乐差21赠送，去凑单')
    await app.top('[role=switch]').click()
    await app.shown('.pay-bar .total').toBe('¥35.50已优惠¥7.00')

    const reply = { status: -203, msg: '价格有变动' }
    await app.control({ force: { path: '/order/complex', reply } })
    await app.submit()
    await app.confirm('价格有变动')
    await app.settled()
    await app.shown('.pay-bar .total').toBe('¥35.50已优惠¥7.00')
  })

  it.each([
    [-199, '提示还差&<3元>确定去凑单', '去凑单', /shop\/shop\?shop_id=1001/],
    [-202, '提示还差&<3元>修改送达地址修改送达时间', '修改送达地址', /new-address/],
  ])('leads on from refusal %s', async (status, text, button, next) => {
    // The message comes with an escaped ampersand and a bare angle bracket. Both must appear as
    // text, and nothing of it may be taken for a tag.
    app = await openCheckout({ ...noodles, force: refusal(status, '还差&amp;<3元>') })
    await app.shown('dialog[open]').toBe(text)
    await app.tap(button)
    await app.page.waitForURL(next)
  })

  it.each([
    [0, '太远了', '提示太远了确定'],
    [-200, '已售罄', '提示已售罄确定'],
  ])('tells of refusal %s, shows no old price, and keeps the cart', async (status, msg, text) => {
    app = await openCheckout(noodles)
    await app.total().toBe('¥27.00')
    await app.control({ force: refusal(status, msg) })
    await app.tab('到店自取')
    await app.shown('dialog[open]').toBe(text)
    await app.tap('确定')
    // The ¥27.00 belonged to delivery, so it must not stay once the new way has been refused.
    await app.total().toBe('')
    await app.page.goBack()
    // The cart is read after the checkout has gone, so that whatever it does on leaving is
    // included.
    await app.page.locator('.settlement').waitFor({ state: 'detached' })
    expect(await app.stored('shoppingCart')).toHaveLength(1)
  })

  it('offers the login when that has run out, and nothing else', async () => {
    app = await openCheckout(noodles)
    await app.total().toBe('¥27.00')
    await app.control({ force: refusal(-1, '') })
    await app.tab('到店自取')
    await app.confirm('登录失效，请重新登录', '取消')
    await app.noDialog()
    // With no price to pay, the tap fetches one, and it is the price of the way chosen last.
    await app.tap('立即支付')
    await app.total().toBe('¥25.00')
  })

  it('shows no price and no dialog when refused for a coupon that is not held, and asks again only at a tap', async () => {
    app = await openCheckout({ ...noodles, hasCoupon: true })
    await app.total().toBe('¥22.00')
    await app.control({ forget: true, force: { ...refusal(0, '不满足使用金额'), times: 5 } })
    await app.row('-¥5.00')
    await app.tap('不使用优惠券')
    await app.tap('确定')
    await app.sees('不满足使用金额')
    await app.total().toBe('')
    await app.shown('dialog[open]').toBe('')
    expect(await app.asked(PRICE)).toHaveLength(2)

    // The old notice has to vanish first, or it would pass for the one that the next tap brings.
    await app.shown('.notice').toBe('')
    await app.tap('立即支付')
    await app.sees('不满足使用金额')
    await app.control({ forget: true })
    await app.tap('立即支付')
    await app.total().toBe('¥27.00')
    expect(await app.asked('/order/complex')).toEqual([])
  })

  it('takes a total that is no number for no price', async () => {
    // The status reports success, so the refusal has to come from looking at the number itself.
    const reply = { status: 1, data: { sum_order_fee: 'abc', sum_rider_fee: 2 } }
    app = await openCheckout({ ...noodles, force: { path: PRICE, reply, times: 2 } })
    await app.confirm('订单计算失败')
    await app.tap('立即支付')
    await app.total().toBe('¥27.00')
  })

  it('still prices when rounds fail to load', async () => {
    const force = { path: '/customer2/reserveTimeList', http: 500, times: 2 }
    app = await openCheckout({ ...noodles, force })
    await app.total().toBe('¥27.00')
  })
})
