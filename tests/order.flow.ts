import { afterEach, expect, it } from 'vitest'
import { priceOrder } from '../demo/orders/pricing'
import { orders } from '../demo/orders/records'
import routes from '../demo/orders/routes'
import { payables } from '../demo/payment/records'
import type { Call } from '../demo/protocol/call'
import { shops } from '../demo/shops/catalogue'
import { signIn, users } from '../demo/users/records'
import { openApp, useBrowser, type App } from './app'

useBrowser()

let app: App
afterEach(() => app.close())

const noodles = 1001

/** Orders beef noodles for the phone's owner, and opens the order. */
async function order() {
  const { operator, page } = app
  const shop = shops(operator).find(({ id }) => id === noodles)!
  const good = shop.goods.find(({ title }) => title === '番茄牛腩面')!
  const line = { id: good.id, quantity: 1, spec_id: 0, taste_ids: [], dump: 0 }
  const fields: Record<string, string> = {
    kind: '0',
    name: '云小澜',
    phone: '13800001111',
    address: '澜湖小区「3幢201」',
    position: shop.coordinate,
    shops: JSON.stringify([{ id: noodles }]),
    goods: JSON.stringify([line]),
  }
  const { token } = signIn(operator, users(operator)[0])
  const call = { operator, fields, token, form: fields, mode: operator.mode } as Call
  const { orderFee, riderFee } = priceOrder(call)
  fields['client_order_fees[0]'] = String(orderFee / 100)
  fields['client_rider_fees[0]'] = String(riderFee / 100)
  const { ids } = routes['/order/complex'](call)
  await page.evaluate(id => (location.hash = `/pages/orders/viewOrder?id=${id}`), ids[0])
}

const title = () => app.page.locator('.status-box h2').innerText()
const later = async (seconds: number) => {
  await app.control({ clock: seconds })
  await app.page.clock.runFor(21_000)
}

it('follows an order from its payment to the door', async () => {
  app = await openApp('', { signedIn: true, ownClock: true })
  await app.sees('云澜老城')
  await order()
  await expect.poll(title).toBe('待支付')

  await app.tap('立即支付')
  await app.page.frameLocator('iframe').getByRole('button', { name: '立即支付' }).click()
  await expect.poll(title).toBe('待骑手接单')

  await later(26)
  await expect.poll(title).toBe('骑手正赶往商家')
  await later(20)
  await expect.poll(title).toBe('骑手正在派送')
  await app.sees('骑手位置')
  await later(80)
  await expect.poll(title).toBe('订单已完成')
  expect(await app.page.locator('#run-order-map').count()).toBe(0)
})

it('learns of a payment that reaches the operator late', async () => {
  app = await openApp('', { signedIn: true, ownClock: true })
  await app.sees('云澜老城')
  await order()
  await app.tap('立即支付')
  await app.page.frameLocator('iframe').getByRole('button', { name: '取消' }).click()
  await app.page.locator('iframe').waitFor({ state: 'detached' })
  expect(await title()).toBe('待支付')
  payables.order!.paid(app.operator, String(orders(app.operator)[0].pay_id), 'messenger')
  await later(0)
  await expect.poll(title).toBe('待骑手接单')
})

it('cancels an order, and deletes it for good', async () => {
  app = await openApp('', { signedIn: true })
  await app.sees('云澜老城')
  await order()
  await app.tap('取消订单')
  await expect.poll(app.dialog).toContain('确定要取消订单吗？')
  await app.page.locator('dialog[open] button').last().click()
  await expect.poll(title).toBe('订单已取消')
  await app.tap('删除订单')
  await app.page.locator('dialog[open] button').last().click()
  await app.sees('删除成功')
  await app.sees('云澜老城')
})
