/*
 * Buys goods under each kind of deal and compares the price on their screen with the checkout and
 * the paid order. `buy` notes the price shown and stops in the checkout, from where `pay` places
 * and pays the order and returns its priced lines. Between the two, some tests change the
 * operator's data directly, so that a deal ends while the customer is already on the way to
 * paying.
 */
import { describe, expect, it } from 'vitest'
import { openGroups } from '../demo/groups/neighbours'
import { shops } from '../demo/shops/catalogue'
import { customer, type Customer } from './ordering'

/**
 * The number is added to a common base: goods(25) asks for good_id 17010025, and `more` is
 * appended to the query as it stands.
 */
const goods = (at: number, more = '') => `/pages/shop/goods?good_id=${17010000 + at}${more}`

/**
 * Reads the first amount after a ¥ sign, so "¥ 12.9" gives 12.9. A text without one gives NaN,
 * which no price equals.
 */
const amount = (text: string) => Number(/¥\s*([\d.]+)/.exec(text)?.[1])

/** Taps what buys the goods, and what is chosen then. Gives the price that the button names. */
async function buy(me: Customer, button: string, choices: string[] = []) {
  const half = me.top('.deal-bar button').filter({ hasText: button })
  // Counting doesn't wait in Playwright. Without this line, a bar that is still loading would
  // count as none, and the price would be read from the wrong place.
  await me.top('.deal-bar, .cart-bar').first().waitFor()
  // A button in the deal bar names its own price, as buying alone and in a group cost differently.
  // Elsewhere the price of the goods applies.
  const shown = (await half.count()) ? half : me.top('.goods-price').first()
  const price = amount(await shown.innerText())
  await me.press(button)
  for (const choice of choices) await me.press(choice)
  await me.page.waitForURL(/settlement/)
  await me.priced()
  return price
}

async function pay(me: Customer) {
  await me.submit()
  await me.confirmPayment()
  // The payment is recorded some time after its confirmation, hence the poll. The optional
  // chaining covers a list that has no order yet.
  await expect.poll(() => me.orders()[0]?.paid_at).toBeTruthy()
  return me.orders()[0].priced
}

describe('goods cost what their screen says, in the checkout and on the paid order', () => {
  it.each<[string, string, string, string[]?]>([
    ['a new group', goods(1), '我要开团'],
    ['a group meal alone', goods(1), '单独购买'],
    ['a group to join', goods(1), '去参团'],
    ['a group of a chosen size', goods(2), '我要开团', ['去开团']],
    ['a flash sale', goods(8), '立即秒杀'],
    ['a flash sale before its hour', goods(9), '直接购买'],
    ['a gather discount', goods(11, '&is_gether=1'), '加入购物车'],
    ['a bargain that nobody has begun', goods(13), '当前活动价'],
    ['a local deal', goods(25), '加入购物车'],
  ])('%s', async (_, route, button, choices) => {
    const me = await customer()
    await me.go(route)
    const price = await buy(me, button, choices)
    expect(amount(await me.top('.ordered-goods').innerText())).toBe(price)
    const { lines } = await pay(me)
    // Orders count in hundredths: 12.9 on the screen is 1290 on the line. Rounding removes what
    // the multiplication of a decimal fraction can leave behind.
    expect(lines.map(line => line.price)).toEqual([Math.round(price * 100)])
  })
})

it('sells a voucher while its shop rests, as that is for another day', async () => {
  const hours = [{ start_at: '17:00', end_at: '22:00' }]
  const me = await customer({ 'shops.1701.open_hours': hours }, { operator: 'rounds' })
  await me.go(goods(25))
  await buy(me, '加入购物车')
  expect(await pay(me)).toMatchObject({ deal: { kind: 'local_group' } })
})

it('shows goods at the price of their deal once more, from the checkout', async () => {
  const me = await customer()
  await me.go(goods(11, '&is_gether=1'))
  const price = await buy(me, '加入购物车')
  await me.top('.ordered-goods img').click()
  await me.shown('.screen.top .goods-price .money').toBe('¥' + price)
})

describe('a deal that can’t be had any more leads on', () => {
  // Finds the operator's own record of the goods. The tests below write to it to end or limit a
  // deal, with no request from the app involved.
  const sold = ({ operator }: Customer, at: number) =>
    shops(operator)
      .flatMap(shop => shop.goods)
      .find(({ id }) => id === 17010000 + at)!

  /** Has the order refused, and is then back where the goods are sold. */
  async function refusedFor(me: Customer, reason: string, at: number) {
    // The checkout has to be at rest first, so that it is the submit that meets the changed deal.
    await me.settled()
    await me.submit()
    await me.confirm(reason)
    await expect.poll(me.route).toBe(goods(at))
    await me.settled()
  }

  it('to other groups, when the one to join has ended', async () => {
    const me = await customer()
    await me.go(goods(1))
    await buy(me, '去参团')
    // Ends all groups open at this moment, including the one being joined. The order is refused,
    // and the next 去参团 has to lead to a group that still runs.
    for (const group of openGroups(me.operator, sold(me, 1))) group.ended_at = 0
    await refusedFor(me, '该团已结束', 1)
    const price = await buy(me, '去参团')
    expect((await pay(me)).lines.map(line => line.price)).toEqual([Math.round(price * 100)])
  })

  it('to the ordinary price, when it has sold out', async () => {
    const me = await customer()
    await me.go(goods(1))
    await buy(me, '我要开团')
    // Changed while the customer is already in the checkout, which still counts on the deal.
    // Afterwards the goods sell at their ordinary ¥58.00, or 5800.
    sold(me, 1).groupon!.status = 3
    await refusedFor(me, '的活动价已抢光', 1)
    await me.press('加入购物车')
    await me.toCheckout()
    expect((await pay(me)).lines.map(line => line.price)).toEqual([5800])
  })

  it('to the customer’s own unpaid order, which counts for their limit', async () => {
    const me = await customer()
    // With a limit of one, the order left unpaid below already uses it up, so a second attempt is
    // refused and leads to that order.
    sold(me, 8).seckill!.limit_buys = 1
    await me.go(goods(8))
    await buy(me, '立即秒杀')
    await me.submit()
    await me.messenger.locator('[type=submit]').waitFor()
    await me.page.goBack()
    await me.page.waitForURL(/viewOrder/)
    await me.page.goBack()

    await me.press('立即秒杀')
    await me.confirm('您有一笔支付确认中的订单', '查看订单')
    await expect.poll(me.route).toBe(`/pages/orders/viewOrder?id=${me.orders()[0].id}`)
    await me.tap('取消订单')
    await me.answer()
    await expect.poll(me.status).toContain('取消')
    await me.page.goBack()
    // Cancelling the order frees the limit again, and the goods are back at their flash price.
    expect(await buy(me, '立即秒杀')).toBe(12.9)
  })
})
