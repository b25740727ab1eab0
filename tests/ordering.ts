import type { Locator } from 'playwright-core'
import { expect } from 'vitest'
import { orders } from '../demo/orders/records'
import { openStarted, type App } from './app'

/** Goods by their title, how many, and what is chosen with them. */
export type Wish = [title: string, pieces?: number, choices?: string[]]

export type Customer = Awaited<ReturnType<typeof customer>>

/**
 * A signed-in customer, and the steps from a shop to its order. `set` changes the operator's records, and
 * `clock` puts the operator so many seconds ahead of the phone.
 */
export async function customer(
  set: Record<string, unknown> = {},
  { operator = 'city', clock = 0 } = {},
) {
  const control = { clock, set: { 'offers.shop': [], 'offers.normal': [], ...set } }
  const app = await openStarted({ signedIn: true, control }, `/?operator=${operator}`)
  const { page, top } = app

  const carts = async () => (await app.stored('shoppingCart')) || []
  async function pieces() {
    const stored: { goodslist: Record<string, { count: number }> }[] = await carts()
    const lines = stored.flatMap(({ goodslist }) => Object.values(goodslist))
    return lines.reduce((sum, { count }) => sum + count, 0)
  }

  /** The first amount that a part of the screen shows. */
  const amount = async (selector: string) => {
    const text = await top(selector).first().innerText()
    return Number(/¥([\d.]+)/.exec(text.replace(/\s/g, ''))?.[1])
  }

  async function add([title, count = 1, choices]: Wish) {
    const card = top('.goods-card').filter({ has: page.getByText(title, { exact: true }) })
    const picker = top('[role=dialog]')
    if (choices) {
      await card.first().getByText(/^选/).click()
      for (const choice of choices) await picker.getByRole('button', { name: choice }).click()
    }
    const plus = choices ? picker.getByText('加入购物车') : card.first().getByLabel('增加')
    for (let piece = 0; piece < count; piece++) {
      const before = await pieces()
      await plus.click()
      await expect.poll(pieces).toBe(before + 1)
    }
    if (!choices) return
    await page.goBack()
    await picker.waitFor({ state: 'detached' })
  }

  async function fillCart(wishes: Wish[] = [['重庆小面', 2]], shop = 1001) {
    await app.go(`/pages/shop/shop?shop_id=${shop}`)
    for (const wish of wishes) await add(wish)
  }

  /** Until the checkout shows a price and asks for no other. */
  async function priced() {
    await top('.pay-bar .money').first().waitFor()
    await page.locator('.notice.mask').waitFor({ state: 'detached' })
  }

  async function toCheckout() {
    await top('.cart-bar .go').click()
    await priced()
  }

  const payButton = () => top('.pay-bar').getByText('立即支付')

  return {
    ...app,
    carts,
    pieces,
    amount,
    add,
    fillCart,
    priced,
    toCheckout,
    payButton,
    orders: () => orders(app.operator),
    async submit() {
      await payButton().click()
      await app.confirm('确定要提交订单吗？')
    },
    async confirmPayment() {
      const frame = await (await page.locator('iframe').elementHandle())!.contentFrame()
      await frame!.waitForURL(/messenger/)
      await app.answerMessenger()
    },
    status: () => top('.status-box h2').innerText(),
  }
}

/** Reviews the shop of an order from its card in a list, and comes back there. */
export async function reviewShop(app: App, card: Locator) {
  await card.getByText('评价晒单').click()
  const choice = app.top('.hub-row').first()
  await choice.waitFor()
  const hub = app.route()
  await choice.click()
  await app.top('[type=submit]').click()
  await app.confirm('确定要发布评价吗？')
  await app.confirm('评价发布成功！')
  await app.sees('已评价')
  await expect.poll(app.route).toBe(hub)
  await app.page.goBack()
}
