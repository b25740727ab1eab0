import { afterEach, describe, expect, it } from 'vitest'
import { openApp, useBrowser, type App } from './app'

useBrowser()

let app: App
afterEach(() => app.close())

const open = (path: string) => app.page.evaluate(to => (location.hash = to), path)
const plus = async (title: string) => {
  const card = app.page.locator('.goods-card', { hasText: title })
  await card.first().getByLabel('增加').click()
}
const total = async (bar: string) => {
  const text = await app.page.locator(`${bar} .money`).locator('visible=true').innerText()
  return Number(text.replace(/[^\d.]/g, ''))
}
const asked = async (path: string) =>
  (await app.control()).received.filter(call => call.path === path)

const cartTotal = async () => {
  const text = await app.page.locator('.cart-bar').innerText()
  return Number(/¥([\d.]+)/.exec(text.replace(/\s/g, ''))?.[1])
}

/** A cart of noodles, taken to the checkout. Gives what the cart came to. */
async function toCheckout(bowls = 2) {
  app = await openApp('', { signedIn: true })
  await app.sees('云澜老城')
  await app.control({ clock: new Date(new Date().setHours(12, 0, 0, 0)).toISOString() })
  await app.control({ set: { 'offers.shop': [] } })
  await open('/pages/shop/shop?shop_id=1001')
  for (let bowl = 0; bowl < bowls; bowl++) await plus('重庆小面')
  const count = app.page.locator('.goods-card', { hasText: '重庆小面' }).first().locator('output')
  await expect.poll(() => count.innerText()).toBe(String(bowls))
  const inCart = await cartTotal()
  await app.page.locator('.cart-bar .go').click()
  await app.page.locator('.pay-bar .money').waitFor()
  await expect.poll(() => app.page.locator('.notice[popover]').count()).toBe(0)
  return inCart
}

const pay = () => app.page.locator('.pay-bar .own').click()
const agree = () => app.page.locator('dialog[open] button', { hasText: '确定' }).click()
const carts = () => app.page.evaluate(() => localStorage['tovira.shoppingCart'] ?? '[]')

describe('the checkout', () => {
  // With each, the shop takes more off.
  it.each([2, 6])('places one order of %s as the cart had it, however often', async bowls => {
    const inCart = await toCheckout(bowls)
    expect(await total('.order-bill .sum')).toBe(inCart)
    const shown = await total('.pay-bar')
    await pay()
    await app.page.locator('dialog[open] button', { hasText: '确定' }).dblclick()
    await app.page.waitForURL(/viewOrder/)
    const created = await asked('/order/complex')
    expect(created).toHaveLength(1)
    const { fields } = created[0]
    const sent = Number(fields['client_order_fees[0]']) + Number(fields['client_rider_fees[0]'])
    expect(sent).toBe(shown)
    expect(await carts()).toBe('[]')
  })

  it('finds the order again whose answer was lost', async () => {
    await toCheckout()
    await app.page.route('**/order/complex', async route => {
      await route.fetch()
      await route.abort()
    })
    await pay()
    await agree()
    await app.page.waitForURL(/viewOrder/)
    expect(await asked('/order/complex')).toHaveLength(1)
    expect(await carts()).toBe('[]')
  })

  it('keeps the cart when a price has changed, and orders at the new one', async () => {
    await toCheckout()
    const before = await total('.pay-bar')
    await app.control({ set: { 'shops.1001.delivery_fee': '9.00' } })
    await pay()
    await agree()
    await app.sees('价格有变动')
    expect(await carts()).toContain('重庆小面')
    await agree()
    await expect.poll(() => total('.pay-bar')).toBeGreaterThan(before)
    await expect.poll(() => app.page.locator('.notice[popover]').count()).toBe(0)
    await pay()
    await agree()
    await app.page.waitForURL(/viewOrder/)
  })
})
