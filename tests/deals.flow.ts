import { describe, expect, it } from 'vitest'
import { customer, type Customer } from './ordering'

const goods = (at: number, more = '') => `/pages/shop/goods?good_id=${17010000 + at}${more}`

const amount = (text: string) => Number(/¥\s*([\d.]+)/.exec(text)?.[1])

/** Taps what buys the goods, and what is chosen then. Gives the price that the button names. */
async function buy(me: Customer, button: string, choices: string[] = []) {
  const half = me.top('.deal-bar button').filter({ hasText: button })
  await me.top('.deal-bar, .cart-bar').first().waitFor()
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
    expect(lines.map(line => line.price)).toEqual([Math.round(price * 100)])
  })
})
