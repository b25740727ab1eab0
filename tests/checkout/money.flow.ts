/*
 * Buys noodles and checks that one amount of money holds from the cart through the checkout and
 * the messenger to the paid order. The first test gets there by taps alone. The table of cases
 * then fixes a delivery fee, fills the cart from a wish list and compares each screen with a sum
 * worked out by hand. The last test changes a price under a filled cart and lets the pricing fail
 * in between.
 */
import { describe, expect, it } from 'vitest'
import { customer, type Customer, type Wish } from '../ordering'

let me: Customer

it('leads a customer all the way from the home to a paid order', async () => {
  me = await customer()
  await me.page.goto(me.url)
  await me.downTo('附近好店')
  await me.top('article h3').filter({ hasText: '老城牛肉面馆' }).first().click()
  await me.add(['重庆小面', 2])
  await me.toCheckout()
  await me.submit()
  await me.confirmPayment()
  await expect.poll(me.status).toBe('待骑手接单')
})

describe('money', () => {
  // Packing is charged by the piece. Three noodles and an egg cost 43.00, and 4 × 0.50 brings them
  // to 45.00, where 8 comes off; one yuan for the whole order would stop at 44.00, where 3 comes
  // off.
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
    // Binary fractions can leave a tail on the sum, so it is rounded to cents before the exact
    // comparisons: 46 + 2.3 gives 48.3, which the messenger shows as ¥48.30.
    const total = Number((goods + delivery).toFixed(2))
    me = await customer({ ...set, 'shops.1001.delivery_fee': delivery })
    await me.fillCart(wishes)
    await expect.poll(() => me.amount('.cart-bar')).toBe(goods)

    await me.toCheckout()
    expect(await me.amount('.order-bill .sum .money')).toBe(goods)
    expect(await me.amount('.pay-bar')).toBe(total)

    await me.submit()
    expect(await me.messenger.locator('.amount').innerText()).toBe(`¥${total.toFixed(2)}`)
    await me.confirmPayment()
    await me.sees('支付金额')
    expect(await me.amount('.info-row:has-text("支付金额")')).toBe(total)
  })

  it('adds up on the lines of a checkout that is opened after a special price has ended', async () => {
    me = await customer()
    await me.fillCart([['红烧牛肉面', 2, ['不辣']], ['重庆小面']])
    // The cart was filled at 16.80 a bowl. From here a bowl costs 22.00, so two of them rise from
    // 33.60 to 44.00.
    await me.control({ set: { 'shops.1001.goods.10010001.is_dump': 0 } })
    // The checkout opens without them, however long they take.
    const release = await me.hold('/home/getGoodInfo')
    await me.toCheckout()
    // The order waits for them, but not for ever.
    await me.payButton().click()
    await me.sees('计算中...')
    await me.confirm('确定要提交订单吗？', '取消')
    await me.control({ force: { path: '/order/calculate_price', http: 500, times: 2 } })
    release()
    await me.confirm('「红烧牛肉面」×2：¥33.60 → ¥44.00')
    await me.confirm('服务器开小差了', '取消')
    await me.tap('重试')
    await me.priced()
    await me.payButton().click()
    await me.confirm('确定要提交订单吗？', '取消')
    await me.shown('.ordered-goods').toMatch(/红烧牛肉面.*¥22.00×2/)
    const goods = 50.5 // 44 + 13.50 + 1 - 8
    expect(await me.amount('.order-bill .sum .money')).toBe(goods)
    // The shop must have taken over the new price as well, not just the checkout.
    await me.page.goBack()
    await expect.poll(() => me.amount('.cart-bar')).toBe(goods)
  })
})
