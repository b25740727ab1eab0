/*
 * Follows whole purchases, from filling the cart to the order and its payment, and compares the
 * amounts on the page with what the operator recorded. `me`, the customer of the running test,
 * holds the browser page and the operator, and `afterEach` closes it. Failures are made in two
 * places: `me.control` has the operator refuse or change something, while routes on the page hold
 * or spoil an answer after the operator has acted. The second kind shows whether the app finds an
 * order that already exists instead of sending another.
 */
import { afterEach, describe, expect, it } from 'vitest'
import { campusPoints } from '../demo/zones/campus-points'
import { useBrowser } from './app'
import { customer, type Customer, type Wish } from './ordering'

useBrowser()

let me: Customer
afterEach(() => me.close())

describe('money', () => {
  // Every piece then counts for the fee. The last case has 1 + 2 + 3 noodles and a set meal, seven
  // pieces at 0.50, hence its 3.50.
  const byPiece = { 'shops.1001.packfee_type': 2 }
  const setMeal: Wish = ['一人食牛肉面套餐', 1, ['酱牛肉小份', '现磨豆浆']]

  // The noodle shop packs for 1 yuan an order or 0.50 a piece, and takes 3 off 25, 8 off 45, 15 off 70.
  it.each<[string, Wish[], number, object?]>([
    [
      'specs and tastes, with a reduction',
      [['番茄牛腩面', 1, ['大份加面', '中辣', '卤蛋', '加牛肉']], ['重庆小面']],
      46, // 39.50 + 13.50 + 1 - 8
    ],
    [
      'a set meal, and goods that count for no reduction',
      [['酱牛肉'], setMeal],
      61.9, // 28 + 35.90 + 1 - 3
    ],
    [
      'a special price beyond its limit',
      [['红烧牛肉面', 3, ['大份加面', '微辣', '青菜']], ['卤蛋']],
      75.6, // 2 × 22.30 + 27.50 + 2.50 + 1
    ],
    [
      'packing by the piece, which reaches the reduction',
      [['重庆小面', 3], ['卤蛋']],
      37, // 40.50 + 2.50 + 2 - 8
      byPiece,
    ],
    [
      'all at once: a limit across two choices, a tier, a set meal',
      [
        ['红烧牛肉面', 1, ['不辣']],
        ['红烧牛肉面', 2, ['特辣', '酸豆角']],
        ['葱油拌面', 3],
        setMeal,
      ],
      125.8, // 16.80 + 17.80 + 23 + 3 × 9.60 + 35.90 + 3.50
      byPiece,
    ],
  ])('is the same from the cart to the paid order: %s', async (_, wishes, goods, set) => {
    const delivery = 2.3
    // Rounded because a sum of decimals can carry a tiny binary remainder, and `toBe` compares
    // exactly.
    const total = Number((goods + delivery).toFixed(2))
    me = await customer({ ...set, 'shops.1001.delivery_fee': delivery })
    await me.fillCart(wishes)
    // The cart counts packing and reductions but no delivery, so it equals the sum on the bill,
    // and the pay bar is 2.30 higher: 37 becomes 39.30.
    await expect.poll(() => me.amount('.cart-bar')).toBe(goods)

    await me.toCheckout()
    expect(await me.amount('.order-bill .sum .money')).toBe(goods)
    expect(await me.amount('.pay-bar')).toBe(total)

    await me.submit()
    expect(await me.payPage.locator('.amount').innerText()).toBe(`¥${total.toFixed(2)}`)
    await me.confirmPayment()
    await me.sees('支付金额')
    expect(await me.amount('.info-row:has-text("支付金额")')).toBe(total)
  })
})

describe('one tap, one order', () => {
  async function atCheckout(wishes?: Wish[]) {
    me = await customer()
    await me.fillCart(wishes)
    await me.toCheckout()
  }

  // One order at the operator, the page of that order on the screen and no cart left, which could
  // be ordered again.
  async function endsWithOneOrder() {
    await me.page.waitForURL(/viewOrder/)
    expect(me.orders()).toHaveLength(1)
    expect(await me.carts()).toBe('[]')
  }

  /** The operator takes the order, and its answer waits for the test. */
  async function holdAnswer() {
    // The promise runs its function at once, so `release` is set before it is returned; the `!`
    // tells the compiler so.
    let release!: () => void
    const released = new Promise<void>(resolve => (release = resolve))
    await me.page.route(
      '**/order/complex',
      async route => {
        // The request goes through at once and only its answer waits. The page may be gone by the
        // time it is released, so a failing `fulfill` is ignored. With `times: 1`, a second order
        // request would pass unhindered and be counted.
        const response = await route.fetch()
        await released
        await route.fulfill({ response }).catch(() => {})
      },
      { times: 1 },
    )
    return release
  }

  it('however often the customer taps, or goes back, on a slow line', async () => {
    await atCheckout()
    const release = await holdAnswer()
    await me.payButton().dblclick()
    await me.page.locator('dialog[open] button', { hasText: '确定' }).dblclick()
    await expect.poll(() => me.orders().length).toBe(1)
    // A dispatched event reaches the button even if something covers it, where an ordinary click
    // would wait.
    await me.payButton().dispatchEvent('click')
    await me.page.goBack()
    await me.sees('创建中...')
    release()
    await endsWithOneOrder()
    expect(await me.page.locator('dialog[open]').count()).toBe(0)
  })

  it('paid while the app is behind the messenger, and no way back to the checkout', async () => {
    await atCheckout()
    await me.submit()
    await expect.poll(me.status).toBe('待支付')
    await me.confirmPayment()
    await expect.poll(me.status).toBe('待骑手接单')
    await endsWithOneOrder()

    // Going back from the order must skip the checkout and end at the empty cart; going forward
    // finds the order again.
    await me.page.goBack()
    await me.sees('未选购商品')
    await me.page.goForward()
    await expect.poll(me.status).toBe('待骑手接单')
  })

  it.each([
    ['is lost', undefined],
    ['is a gateway’s page', '<!doctype html><title>502</title>'],
  ])('when the answer %s', async (_, body) => {
    await atCheckout()
    await me.page.route('**/order/complex', async route => {
      // The operator takes the order first, and then its answer is dropped or replaced by a page
      // that isn't JSON. Sending the order again would make two.
      await route.fetch()
      await (body ? route.fulfill({ body }) : route.abort())
    })
    await me.submit()
    await endsWithOneOrder()
  })

  it('when the app is killed before the answer, even if the orders can’t be read at first', async () => {
    await atCheckout()
    // The release is left unused: the answer never arrives, and the reload drops whatever the page
    // held in memory.
    await holdAnswer()
    await me.submit()
    await expect.poll(() => me.orders().length).toBe(1)
    await me.page.reload()
    await me.priced()

    // After the reload the app reads the customer's orders before it sends one. When that fails it
    // must stop with the message, since it can't know whether the first order exists; the next try
    // finds it.
    await me.control({ force: { path: '/order/all', reply: { status: 0, msg: '系统繁忙' } } })
    await me.submit()
    await me.sees('系统繁忙')
    await me.answer()
    await me.submit()
    await endsWithOneOrder()
  })

  it('when the order never arrived, and is sent again', async () => {
    await atCheckout()
    await me.control({ force: { path: '/order/complex', http: 500 } })
    await me.submit()
    await me.sees('服务器开小差了')
    await me.answer('取消')
    // The app looks for the order after the failure. It finds none, so submitting once more may
    // create it.
    await expect.poll(() => me.asked('/order/all')).toHaveLength(1)
    await me.priced()
    await me.submit()
    await endsWithOneOrder()
  })

  it('at the new price, once the customer has seen that it changed', async () => {
    await atCheckout()
    const before = await me.amount('.pay-bar')
    await me.control({ set: { 'shops.1001.goods.10010004.price': '15' } })
    await me.submit()
    await me.sees('价格有变动')
    // Nothing is ordered at a price the customer hasn't seen. Agreeing merely prices anew, and the
    // order needs a second submit.
    expect(me.orders()).toEqual([])
    await me.answer()
    await expect.poll(() => me.amount('.pay-bar')).toBe(before + 3)
    await me.priced()
    await me.submit()
    await endsWithOneOrder()
  })

  it('none for goods that have sold out, whose cart goes when the checkout is left', async () => {
    await atCheckout([['酱牛肉', 2]])
    // One is left of the two in the cart.
    await me.control({ set: { 'shops.1001.goods.10010007.good_stocks': 1 } })
    await me.submit()
    await expect.poll(me.dialog).toContain('「酱牛肉」只剩1份了')
    await me.answer()
    await me.page.goBack()
    await me.sees('未选购商品')
    expect(me.orders()).toEqual([])
  })

  it('only after a refresh where the checkout has stood for ten minutes', async () => {
    await atCheckout()
    // The time is kept in seconds, and 601 puts it just past the ten minutes.
    await me.page.evaluate(() => (localStorage['tovira.calcPriceTime'] -= 601))
    await me.submit()
    await me.sees('订单已失效')
    expect(await me.asked('/order/complex')).toEqual([])
    // Listening starts before the tap, as a quick answer could otherwise come before anyone waits
    // for it.
    const priced = me.page.waitForResponse('**/order/calculate_price')
    await me.answer('刷新')
    await priced
    await me.priced()
    await me.submit()
    await endsWithOneOrder()
  })
})

describe('what an order needs first', () => {
  it('a contact at one of the operator’s points, and then goes on as it was begun', async () => {
    me = await customer({
      'settings.order_others_pay_switch': 1,
      'settings.open_order_default_address': 1,
      'settings.wm_delivery_address': campusPoints,
    })
    await me.fillCart()
    // As it is chosen on the home, where nobody asks for a contact.
    await me.page.evaluate(() => {
      // A point without name, phone or room, so the checkout has to ask for them.
      localStorage['tovira.wmCurUsedAddressInfo'] = JSON.stringify({ 101: { pid: 2, sid: 21 } })
    })
    await me.toCheckout()
    await me.tap('他人代付')
    // Leaves out the radio buttons, so the fields come in the order name, phone, room.
    const fields = me.top('[role=dialog] input:not([type=radio])')
    for (const [at, text] of ['周同学', '13900001111', '302室'].entries())
      await fields.nth(at).fill(text)
    await me.tap('保存')
    await me.answer()
    // Paying by someone else isn't tapped again: saving the contact resumes it, as `is_others_pay`
    // shows in the order.
    await me.page.waitForURL(/viewOrder/)
    expect(me.orders()[0].sent).toMatchObject({
      name: '周同学',
      phone: '13900001111',
      is_others_pay: '1',
    })
    expect(await me.page.evaluate(() => localStorage['tovira.wmUsedPreAddressList'])).toContain(
      '"userName":"周同学"',
    )
  })

  it('a surcharge, which is charged even when its sheet is left by the back button', async () => {
    me = await customer({ 'settings.order_others_pay_switch': 1 })
    await me.fillCart([['山泉水18.9升']], 1304)
    await me.toCheckout()
    const before = await me.amount('.pay-bar')
    await me.tap('他人代付')
    await me.top('[role=dialog]').getByText('步梯4楼及以上').click()
    // Going back closes the sheet but keeps the choice, which adds 4 yuan. The payment that was
    // begun is given up, so '0' is sent for it.
    await me.page.goBack()
    await expect.poll(() => me.amount('.pay-bar')).toBe(before + 4)
    expect((await me.asked('/order/calculate_price')).at(-1)!.fields.is_others_pay).toBe('0')
    await me.priced()
    await me.submit()
    await me.page.waitForURL(/viewOrder/)
  })

  it('a table for dining in, without which the meal is taken away', async () => {
    me = await customer({ 'shops.1303.extra.open_fetch_address': 0 })
    await me.fillCart([['水晶虾饺']], 1303)
    await me.toCheckout()
    const dineIn = me.top('.settlement').getByRole('button', { name: '在店堂食' })
    const packed = await me.amount('.pay-bar')
    const lastWay = async () => (await me.asked('/order/calculate_price')).at(-1)!.fields.fetch_type

    await dineIn.click()
    await me.tap('确定')
    await me.sees('请选择桌台')
    const priced = me.page.waitForResponse('**/order/calculate_price')
    // Without a table the choice of eating in doesn't stand, and the order is priced again as
    // taken away, '1'.
    await me.page.goBack()
    await priced
    expect(await lastWay()).toBe('1')

    await dineIn.click()
    await me.tap('临江3号')
    await me.tap('确定')
    // No packing at the table, so 1 yuan less.
    await expect.poll(() => me.amount('.pay-bar')).toBe(packed - 1)
    await me.submit()
    await me.page.waitForURL(/viewOrder/)
    expect(me.orders()[0].priced.wish.table_id).toBe(130302)
    // The inner quotes belong to the value, which is stored as JSON.
    expect(await me.page.evaluate(() => localStorage['tovira.fetchPhone'])).toBe('"13800002024"')
  })

  it('a time, from the phone where the server has none for that day', async () => {
    me = await customer()
    await me.fillCart()
    await me.toCheckout()
    const none = { status: 1, data: [] }
    await me.control({ force: { path: '/customer2/shopBusinessTimeList', reply: none } })
    await me.tap('预计送达时间')
    await me.tap('后天')
    // The first tap on 后天 leads back to 今天; at the second the day offers times after all.
    await expect.poll(() => me.top('[role=dialog] .left .on').allInnerTexts()).toEqual(['今天'])
    await me.tap('后天')
    await me.tap('12:15')
    await me.page.getByText(/后天\s*12:15/).waitFor()
  })
})
