/*
 * Repeats past orders in a browser against the demo operator, then compares the route, the
 * requests that were sent and the carts with what they should be. A repeat begins with the button
 * on the page of an order or with `againOrders=1` in its address, and a successful one ends at the
 * checkout. Several tests read the carts first and compare them again at the end, because a repeat
 * that is refused, declined, failed or abandoned must leave them untouched. Prices come from the
 * server, so `priced` has to come before an amount is read.
 */
import { expect, it } from 'vitest'
import { pastOrders } from '../demo/orders/past'
import { listedOrder } from '../demo/orders/shown'
import { customer, type Customer } from './ordering'

/**
 * The tests also compare this with the current route, so it stands for the page of an order
 * without `againOrders`.
 */
const detail = (id: number) => `/pages/orders/viewOrder?id=${id}`
const checkout = '/pages/orders/settlement/settlement?shop_id=1001'
const copy = '/order/tempGetWithShops'

/** A customer who has something to lose: a cart in another shop. */
async function withCart() {
  // Shop 1402 is not shop 1001, to which order 870401 belongs, so a repeat of that order must add
  // a cart and leave this one alone.
  const app = await customer()
  await app.fillCart([['葡式蛋挞']], 1402)
  return { app, before: await app.carts() }
}

/**
 * Passes at once if there is no such notice, so it means something only after the step that brings
 * one up.
 */
const isIdle = (app: Customer) => app.page.locator('.notice.mask').waitFor({ state: 'detached' })

it('orders the same again, once for a double tap, and leaves the carts of other shops', async () => {
  const { app, before } = await withCart()
  await app.go(detail(870401))
  // Both clicks happen inside one call in the page, so no reply can arrive between them. Two
  // separate taps from the test would leave time for the first to finish.
  await app.top('.againOrder').evaluate((button: HTMLElement) => (button.click(), button.click()))
  await app.priced()
  expect(app.route()).toBe(checkout)
  // Matching an array also compares its length, so a second request for a copy would fail here.
  expect(await app.asked(copy)).toMatchObject([{ _id: '870401', hasRoads: '0' }])
  expect(await app.carts()).toMatchObject([...before, { id: '1001' }])

  await app.submit()
  await expect.poll(() => app.orders().length).toBe(1)
  // Nobody types a remark in this test, so the wish and the quantities can only have come along
  // from the past order.
  const { lines, wish } = app.orders()[0].priced
  expect(wish.remarks).toBe('面和汤分开装')
  expect(lines.map(line => [line.good.title, line.quantity, line.specs[0]?.name])).toEqual([
    ['葱油拌面', 2, undefined],
    ['卤蛋', 3, undefined],
    ['红烧牛肉面', 2, '大份加面'],
  ])
})

it('says so before an order costs more, as without its flash sale', async () => {
  const me = await customer()
  await me.go('/pages/shop/goods?good_id=17010008')
  await me.press('立即秒杀')
  await me.priced()
  await me.submit()
  await me.confirmPayment()
  await expect.poll(me.status).toBe('待骑手接单')
  await me.tap('再来一单')
  // Checked before the wait for the checkout: the customer has to learn of the higher price while
  // the repeat is still on its way.
  await me.sees('「单人炸鸡桶」再来一单不享受限时秒杀，按原价¥29.90购买')
  await me.page.waitForURL(/settlement/)
  await me.priced()
  await me.shown('.ordered-goods').toContain('¥29.90×1')
})

it('repeats a member’s order at the prices that members have', async () => {
  const app = await customer()
  await app.fillCart([['手切鲜羊肉', 2], ['自热锅具'], ['蘸料', 1, []]], 1403)
  await app.toCheckout()
  const total = await app.amount('.pay-bar')
  await app.submit()
  // Waiting for the status makes sure that the order exists before its id is read below.
  await expect.poll(app.status).toBe('支付确认中')
  await app.go(`/pages/orders/viewOrder?id=${app.orders()[0].id}&againOrders=1`)
  await app.page.waitForURL(/settlement/)
  await app.priced()
  await app.noDialog()
  // The first checkout serves as the yardstick. The same total without a dialog shows that the
  // member's prices were not taken for a change of price.
  expect(await app.amount('.pay-bar')).toBe(total)
})

it('asks before it replaces what lies in the cart of the same shop, but not for the same goods', async () => {
  const app = await customer()
  await app.fillCart([['重庆小面']])
  const before = await app.carts()
  const question = '「老城牛肉面馆（鼓楼店）」的购物车里还有别的商品'
  await app.go(detail(870401))
  await app.tap('再来一单')
  await app.confirm(question, '取消')
  await app.settled()
  // Declining leaves the customer on the page of the order, with the noodles still in the cart.
  expect([app.route(), await app.carts()]).toEqual([detail(870401), before])

  await app.tap('再来一单')
  await app.confirm(question)
  await app.priced()
  await app.shown('.ordered-goods').not.toContain('重庆小面')
  // Choosing to fetch the meal marks this checkout, so that the last price request can show
  // whether the choice outlives the second repeat.
  await app.page.getByRole('tab', { name: '到店自取' }).click()
  await app.priced()
  await app.go(detail(870401))
  // The cart now holds just what the order holds, so the question about other goods must not come
  // up.
  await app.tap('再来一单')
  await expect.poll(app.route).toBe(checkout)
  await app.noDialog()
  expect((await app.asked('/order/calculate_price')).at(-1)).toMatchObject({ kind: '1' })
})

it('repeats a plain order in a shop that has pockets now, and the shop takes the cart over', async () => {
  const app = await customer()
  await app.go('/pages/shop/shop?shop_id=1404')
  await app.top('.cart-bar').waitFor()
  await app.go(detail(870406) + '&againOrders=1')
  await app.priced()
  // The pattern allows no comma after the first pocket, so goods spread over two pockets would
  // fail.
  await app.shown('.order-goods').toMatch(/^口袋1[^,]*$/)
  // 22, two pieces at 5.9 and one at 8, and 1.5 for the pocket. Delivery costs 3.
  expect(await app.amount('.pay-bar .money')).toBe(43.3 + 3)

  await app.page.goBack()
  // The cart bar of the shop counts the goods and the pocket, but not the delivery that the
  // checkout added.
  await app.shown('.cart-bar .total').toBe('¥43.30')
  await app.add(['照烧鸡腿便当'])
  const [{ goodslist }] = await app.carts()
  // The repeat brought four pieces in three lines. One more of the same lunch must join its line,
  // giving 2 + 1 + 2 = 5 pieces in the first pocket, and not open a fourth line.
  expect(Object.values(goodslist)).toMatchObject(
    [2, 1, 2].map(count => ({ count, pocketIndex: 0 })),
  )
})

it('says why an order cannot be repeated, and keeps the carts', async () => {
  const { app, before } = await withCart()
  // This is the operator's own record, so the change below reaches the server's replies: the order
  // now has two shops, which the first case needs.
  const past = pastOrders(app.operator).find(({ id }) => id === 870401)!
  const [part] = listedOrder(app.operator, past).shops
  past.more = { shops: [part, { ...part, shop_id: 1002 }] }
  for (const [id, text] of [
    [870401, '含有多店铺商品无法再来一单'],
    [870403, '店铺有必选商品，无法再来一单'],
    [870404, '店铺开启促销商品购买限制，无法再来一单'],
    [870405, '有限新用户商品，无法再来一单'],
    [870001, '有套餐或团购商品，无法再来一单'],
    [870402, '蒜香烤黑鱼已下架，无法再来一单'],
  ] as const) {
    // The carts are compared after each refusal, so a case that damages them fails by itself and
    // not at the end.
    await app.go(detail(id) + '&againOrders=1')
    await app.sees(text)
    expect(await app.carts()).toEqual(before)
  }
  await app.answer()

  // The loop above ended on order 870402. The forced copies below are asked for from that page,
  // which is why its route is expected each time.
  const line = { good_id: 1, quantity: 1, good_info: { id: 1, status: 0 } }
  for (const [shop, text] of [
    [{ shop_info: { id: 1501 }, goods: [] }, '没有可购买的商品，无法再来一单'],
    [
      { shop_info: { id: 1501 }, goods: [{ ...line, quantity: 1e9 }] },
      '订单信息有误，无法再来一单',
    ],
    [{ shop_info: {}, goods: [line] }, '初始化购物车失败，商铺信息有误'],
    [{ shop_info: { id: 1501, tags: '1,2' }, goods: [line] }, '订单信息有误，无法再来一单'],
  ] as const) {
    await app.control({ force: { path: copy, reply: { status: 1, data: { shops: [shop] } } } })
    await app.tap('再来一单')
    await app.sees(text)
    expect([app.route(), await app.carts()]).toEqual([detail(870402), before])
  }
})

// Runs the same story for three requests that a repeat depends on, as a failure in any of them
// must stop it before the carts change.
it.each([copy, '/home/getShopInfo', '/home/getGoodDump'])(
  'keeps the carts when %s fails, or the customer goes back while it is slow',
  async path => {
    const { app, before } = await withCart()
    // Gives the step back further down a screen to return to.
    await app.go('/pages/user/set')
    await app.go(detail(870401))
    await app.control({ force: { path, http: 500, times: 2 } })
    await app.tap('再来一单')
    await app.answer()
    await isIdle(app)
    expect([app.route(), await app.carts()]).toEqual([detail(870401), before])

    await app.control({ forget: true })
    const release = await app.hold(path)
    await app.tap('再来一单')
    // The request must be under way before the customer leaves, or the test would not cover a late
    // reply.
    await expect.poll(() => app.asked(path)).toHaveLength(1)
    await app.page.goBack()
    await isIdle(app)
    // Released after the customer has left, so the reply arrives with nobody waiting for it. It
    // must neither open the checkout nor touch a cart.
    release()
    await app.settled()
    await app.page.goForward()
    // The screen that was left may still be sliding out.
    await expect.poll(() => app.top('.againOrder').count()).toBe(1)
    expect([app.route(), await app.carts()]).toEqual([detail(870401), before])
  },
)

it('follows the address only once: not after a reload, nor on coming back', async () => {
  const { app, before } = await withCart()
  await app.control({ force: { path: copy, reply: { status: 0, msg: '请稍后再试' }, times: 2 } })
  await app.go(detail(870401) + '&againOrders=1')
  await app.confirm('请稍后再试')

  await app.page.goBack()
  await app.top('.cart-bar').waitFor()
  await app.page.goForward()
  await app.top('.againOrder').waitFor()
  await app.page.reload()
  await app.top('.againOrder').waitFor()
  // The route is expected without `againOrders=1`: with the mark gone from the address, a reload
  // has nothing left to follow.
  expect([app.route(), await app.carts()]).toEqual([detail(870401), before])
  // As many requests as there were forced refusals, so coming back and reloading have added none.
  expect(await app.asked(copy)).toHaveLength(2)

  // A shop that the server won't show counts as one without conditions.
  await app.control({
    force: { path: '/home/getShopInfo', reply: { status: 0, msg: '忙' }, times: 2 },
  })
  await app.tap('再来一单')
  await expect.poll(app.route).toBe(checkout)
})
