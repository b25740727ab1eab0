/*
 * Places orders over lines that are slow, broken or cut off, and checks that a purchase becomes
 * one order and that the cart is emptied at the right moment. Replies are held, lost or replaced
 * after the request has reached the operator, so the app and the operator disagree for a while.
 * The tests then count the operator's orders and look at the carts and at what the phone has
 * stored. Prices, stock and the age of a price are changed in the same gap between opening the
 * checkout and sending the order.
 */
import { describe, expect, it } from 'vitest'
import { customer, type Customer, type Wish } from '../ordering'

let me: Customer

describe('one tap, one order', () => {
  // Without wishes the cart gets its usual goods, two bowls of 重庆小面 at 13.50.
  async function atCheckout(wishes?: Wish[]) {
    me = await customer()
    await me.fillCart(wishes)
    await me.toCheckout()
  }

  // The order page is awaited first. Counted any earlier, a second order might still be on its way
  // and the cart might not be emptied yet.
  async function endsWithOneOrder() {
    await me.page.waitForURL(/viewOrder/)
    expect(me.orders()).toHaveLength(1)
    expect(await me.carts()).toEqual([])
  }

  it('however often the customer taps, or goes back, on a slow line', async () => {
    await atCheckout()
    const release = await me.hold('/order/complex')
    await me.payButton().dblclick()
    await me.page.locator('dialog[open] button', { hasText: '确定' }).dblclick()
    // The order is counted although its answer is held: a hold keeps back the reply, not the
    // request.
    await expect.poll(() => me.orders().length).toBe(1)
    // A dispatched event skips Playwright's check that the button can be reached, so the tap
    // arrives even if something covers the button.
    await me.payButton().dispatchEvent('click')
    await me.page.goBack()
    await me.sees('创建中...')
    release()
    await endsWithOneOrder()
    await me.noDialog()
  })

  it('paid while the app is behind the messenger, and no way back to the checkout', async () => {
    await atCheckout()
    await me.submit()
    await expect.poll(me.status).toBe('支付确认中')
    await me.confirmPayment()
    await expect.poll(me.status).toBe('待骑手接单')
    await endsWithOneOrder()

    await me.page.goBack()
    await me.sees('未选购商品')
    await me.page.goForward()
    await expect.poll(me.status).toBe('待骑手接单')
  })

  // The first text appears right after an answer was lost, the second at the next tap on the pay
  // button of the same shop.
  const MAY_HAVE_ARRIVED = '订单可能已经提交'
  const EARLIER = '上一笔订单可能已提交'

  it.each([
    ['is lost', undefined],
    ['is a gateway’s page', '<!doctype html><title>502</title>'],
    ['names no order', '{"status":1,"data":null}'],
  ])('when the answer %s: the cart stays, and the list shows the order', async (_, body) => {
    await atCheckout()
    // The request is really sent on, so the operator has the order. After that the answer is
    // exchanged for the given body, or the line is cut where there is none.
    await me.page.route('**/order/complex', async route => {
      await route.fetch()
      await (body ? route.fulfill({ body }) : route.abort())
    })
    // A body that begins with a brace is readable JSON and brings no report of a failed line. The
    // other two cases have one more dialog to dismiss.
    await me.submit()
    // The request layer reports a failed line first.
    if (!body?.startsWith('{')) await me.answer('取消')
    await me.confirm(MAY_HAVE_ARRIVED, '查看订单列表')
    await me.sees('待支付')
    expect(await me.carts()).toHaveLength(1)

    await me.page.goBack()
    await me.payButton().click()
    await me.confirm(EARLIER, '取消')
    // Declining the question sends nothing: the one request is still the lost one.
    expect(await me.asked('/order/complex')).toHaveLength(1)
  })

  it('once the customer knows of it: its goods are gone, but not those of the next one', async () => {
    const know = async () => {
      await me.payButton().click()
      await me.confirm(EARLIER, '已经成功')
      await expect.poll(me.route).toBe('/pages/orders/orders')
    }
    const loseOne = async () => {
      await me.toCheckout()
      await me.loseReply('/order/complex')
      await me.submit()
      await me.answer('取消')
      await me.confirm(MAY_HAVE_ARRIVED, '知道了')
    }
    me = await customer()
    await me.fillCart()
    await loseOne()
    // The price rises after the order was sent. The cart must still be recognised as the one that
    // was ordered, or its goods would stay behind.
    await me.control({ set: { 'shops.1001.goods.10010004.price': '15' } })
    await me.revisit()
    await me.confirm('价格有变动')
    await me.priced()
    await know()
    expect(await me.carts()).toEqual([])

    await me.fillCart()
    await loseOne()
    await me.page.goBack()
    // The lost order had two bowls and the cart now has three. Acknowledging the order must not
    // take the added bowl along.
    await me.add(['重庆小面'])
    await me.toCheckout()
    await know()
    expect(await me.carts()).toHaveLength(1)

    // The next order is still at its checkout.
    await me.page.goBack()
    await me.submit()
    await me.page.waitForURL(/viewOrder/)
    expect(me.orders()).toHaveLength(3)
  })

  it('when the app is killed before the answer: only that shop asks, and only until an order is placed', async () => {
    await atCheckout()
    // The release is not kept, as the reload ends the page that waits for the answer.
    await me.hold('/order/complex')
    await me.submit()
    await expect.poll(() => me.orders().length).toBe(1)
    await me.page.reload()
    await me.priced()
    await me.payButton().click()
    await me.confirm(EARLIER, '查看订单列表')
    await me.sees('待支付')

    // Another shop has no unanswered order and goes straight to the usual question.
    await me.fillCart([['阳光玫瑰葡萄']], 1201)
    await me.toCheckout()
    await me.payButton().click()
    await me.confirm('确定要提交订单吗？', '取消')

    await me.go('/pages/orders/settlement/settlement?shop_id=1001')
    await me.priced()
    await me.payButton().click()
    // A plain refusal settles nothing about the earlier order, so the next tap asks again. The
    // order that succeeds afterwards clears the record, and the refused one is not counted among
    // the two.
    await me.control({ force: { path: '/order/complex', reply: { status: 0, msg: '系统繁忙' } } })
    await me.confirm(EARLIER, '仍要下单')
    await me.confirm('系统繁忙')
    await me.payButton().click()
    await me.confirm(EARLIER, '仍要下单')
    await me.page.waitForURL(/viewOrder/)
    expect(me.orders()).toHaveLength(2)
    expect(await me.stored('unansweredRequests')).toEqual({})
  })

  it('at the new price, once the customer has seen that it changed', async () => {
    await atCheckout()
    await me.settled()
    const before = await me.amount('.pay-bar')
    await me.control({ set: { 'shops.1001.goods.10010004.price': '15' } })
    await me.submit()
    await me.sees('价格有变动')
    expect(me.orders()).toEqual([])
    await me.answer()
    await me.confirm('「重庆小面」×2：¥27.00 → ¥30.00')
    // Two bowls go from 27.00 to 30.00. Both sums lie between 25 and 45, so the reduction stays at
    // 3 and the whole difference reaches the total.
    await expect.poll(() => me.amount('.pay-bar')).toBe(before + 3)
    await me.priced()
    await me.submit()
    await endsWithOneOrder()
  })

  it('at the price at which it was sent, though the present one comes before its answer', async () => {
    let answer = () => {}
    // The executor runs at once, so answer already resolves this promise when the next line is
    // reached.
    const answered = new Promise<void>(resolve => (answer = resolve))
    me = await customer()
    await me.page.route('**/home/getGoodInfo', route => answered.then(() => route.continue()))
    await me.fillCart()
    await me.toCheckout()
    const release = await me.hold('/order/complex')
    await me.submit()
    await expect.poll(() => me.orders().length).toBe(1)
    await me.control({ set: { 'shops.1001.goods.10010004.price': '15' } })
    // The wait is set up before the request is let go, as a quick response would otherwise be
    // missed. That request reaches the operator after the price change and so brings 15, while the
    // order went out at 13.50.
    const present = me.page.waitForResponse('**/home/getGoodInfo')
    answer()
    await present
    release()
    await endsWithOneOrder()
    await me.noDialog()
  })

  it('none for goods that have sold out, which stay in the cart', async () => {
    await atCheckout([['酱牛肉', 2]])
    await me.control({ set: { 'shops.1001.goods.10010007.good_stocks': 1 } })
    await me.submit()
    await me.confirm('「酱牛肉」只剩1份了')
    await me.page.goBack()
    await me.top('.cart-bar').getByText('¥').first().waitFor()
    expect(await me.carts()).toHaveLength(1)
    expect(me.orders()).toEqual([])
  })

  it('only after a refresh where the checkout has stood for ten minutes', async () => {
    await atCheckout()
    // The stored time is in seconds: 601 makes the price one second older than ten minutes.
    await me.store({ calcPriceTime: (await me.stored('calcPriceTime')) - 601 })
    await me.submit()
    await me.sees('订单已失效')
    expect(await me.asked('/order/complex')).toEqual([])
    const priced = me.page.waitForResponse('**/order/calculate_price')
    const release = await me.hold('/home/getGoodInfo')
    await me.answer('刷新')
    await priced
    await me.priced()
    // The present prices of the goods are still on their way.
    await me.payButton().click()
    await me.sees('计算中...')
    release()
    await me.confirm('确定要提交订单吗？')
    await endsWithOneOrder()
  })
})
