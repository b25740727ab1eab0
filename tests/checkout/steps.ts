import { expect } from 'vitest'
import { give, offers } from '../../demo/coupons/records'
import type { Command } from '../../demo/protocol/control'
import type { Operator } from '../../demo/protocol/operator'
import { shops, type Good } from '../../demo/shops/catalogue'
import { openHome, openStarted } from '../app'

export const PRICE = '/order/calculate_price'
export const NOODLES = 1001

type Known = (good: Good, operator: Operator) => object

export interface Cart extends Command {
  /** Goods by their title: how many, and what else the cart knows of them. */
  goods: [title: string, count: number, more?: object | Known][]
  shop?: number
  /** What the checkout is told of a deal. */
  query?: string
  operator?: string
  stored?: Record<string, unknown>
  /** The customer holds 5 yuan off from 25. */
  hasCoupon?: boolean
  /** The home stays open below it. */
  overHome?: boolean
}

export const noodles: Cart = { goods: [['重庆小面', 2]] }
export const fruit: Cart = { shop: 1201, goods: [['阳光玫瑰葡萄', 1]] }

/** Of a guest who has scanned the code of 大堂2号. */
export const atTable = (): Cart => ({
  shop: 1303,
  goods: [['水晶虾饺', 2]],
  stored: {
    seats: [{ shop_id: 1303, table_id: 130301, since: Date.parse(tomorrowMorning()) / 1000 }],
  },
})

/** A refused price that the app doesn't get by asking again. */
export const refusal = (status: number, msg: string) => ({
  path: PRICE,
  reply: { status, msg },
  times: status ? 1 : 2,
})

export const tomorrowMorning = () => new Date(new Date().setHours(24 + 9, 30, 0, 0)).toISOString()

export type Checkout = Awaited<ReturnType<typeof openCheckout>>

/** Opens the checkout with a cart that was filled before. */
export async function openCheckout({
  goods,
  shop = NOODLES,
  query = '',
  operator = 'city',
  ...more
}: Cart) {
  const { stored, hasCoupon, overHome, ...command } = more
  const visit = { signedIn: true }
  const app = await (overHome ? openHome(visit) : openStarted(visit, `/?operator=${operator}`))
  const { page } = app
  await app.control({ clock: tomorrowMorning(), forget: true, ...command })
  if (hasCoupon) give(app.operator, 20001, offers(app.operator).normal[0])

  const { name, is_contract, goods: menu } = shops(app.operator).find(({ id }) => id === shop)!
  const lines = goods.map(([title, count, known], uuid) => {
    const good = menu.find(row => row.title === title)!
    const prices = { cPrice: good.price, cuPrice: good.price, original_total_price: good.price }
    const more = typeof known === 'function' ? known(good, app.operator) : known
    return { ...good, ...prices, uuid, count, specs: [], tastes: {}, dump: 0, ...more }
  })
  const cart = [{ id: shop, name, is_contract, cPrice: 0, goodslist: { ...lines } }]
  // Goods of a deal are ordered beside the shop's cart.
  await app.store({ [query ? 'dealCart' : 'shoppingCart']: cart, ...stored })
  const deal = query && `&good_id=${lines[0].id}${query}`
  await app.go(`/pages/orders/settlement/settlement?shop_id=${shop}${deal}`)

  const lastPriced = async () => (await app.asked(PRICE)).at(-1)

  async function submit() {
    await app.tap('立即支付')
    await app.confirm('确定要提交订单吗')
  }

  /** The order that has been placed; the operator takes it only at the price that was shown. */
  async function sent() {
    await page.waitForURL(/viewOrder/)
    return (await app.asked('/order/complex')).at(-1)!
  }

  return {
    ...app,
    lastPriced,
    pricedWith: (fields: object) => expect.poll(lastPriced).toMatchObject(fields),
    total: () => app.shown('.pay-bar .money'),
    tab: (name: string) => page.getByRole('tab', { name }).click(),
    row: (label: string) => page.locator('.bill-row', { hasText: label }).click(),
    async chooseSlot(index: number) {
      await app.top('[role=dialog] .right button').nth(index).click()
      // The sheet before it may still be sliding out.
      await expect.poll(() => app.top('[role=dialog]').count()).toBe(0)
    },
    submit,
    sent,
    async placed() {
      await submit()
      return sent()
    },
  }
}
