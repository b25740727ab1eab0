/*
 * Opens a second browser tab beside a customer's own and checks that each keeps the zone, table,
 * delivery point or draft it began with. Both tabs belong to one browser context, so they share
 * localStorage and speak to the same demo operator. Each test lets the second tab change
 * something, returns to the first, and judges by the screen or by the requests that the operator
 * received. The last tests open one purchase in both tabs and look at the orders sent, to prove
 * that nothing is sold twice.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { signIn, users } from '../demo/users/records'
import { customer, type Customer } from './ordering'
import { watchRequests } from './settled'

const code = 'https://share.example/rule/buyer/a1?type=shop&id=1701&table_id=170101'

const deal = '/pages/shop/goods?good_id=17010001'

/** A friend's link into another zone opens a tab of its own. */
async function openLinkBeside(me: Customer) {
  const other = await me.page.context().newPage()
  await other.goto(me.url + '/#/pagesCommon/announce-list?is_share=true&zone_id=103')
  // Waits for the request itself, because a finished page load doesn't yet mean that the operator
  // has heard of the zone.
  await expect.poll(async () => (await me.asked('/zone/change')).at(-1)?.zone_id).toBe('103')
  return other
}

it('leaves a guest at their table, and the meal in its zone, when a link opens another tab', async () => {
  const me = await customer({ 'settings.open_shopping_cart': 0 })
  // The code is itself an address with ? and & in it. Unencoded, its id and table_id would become
  // parameters of the outer route and no longer part of q.
  await me.go('/pages/index/index?q=' + encodeURIComponent(code))
  await me.page.waitForURL(/table_id=170101/)
  await me.tap('家常味道')
  await me.add(['阳春面', 2])

  const other = await openLinkBeside(me)
  await me.toCheckout()
  // The reload drops what the page held in memory, so table and zone must come back from storage,
  // although the other tab has moved to zone 103 by now.
  await me.page.reload()
  await me.priced()
  await me.submit()
  await me.confirmPayment()
  await me.page.waitForURL(/viewOrder/)
  expect(me.operator.received.findLast(({ path }) => path === '/order/complex')).toMatchObject({
    zone: '101',
    fields: { kind: '1', shops: expect.stringMatching(/"table_id":"?170101/) },
  })
  await other.reload()
  await other.getByRole('button', { name: '首页' }).click()
  await other.getByText('柳湾镇').first().waitFor()
})

it('orders at the price of its own zone, whatever another tab has told the operator', async () => {
  const me = await customer()
  await me.fillCart([['葡式蛋挞', 4]], 1402)
  await me.toCheckout()
  const total = await me.amount('.pay-bar')
  await openLinkBeside(me)
  // Each switch asks for a new price while zone 103 is the last that the operator was told. The
  // loop ends on delivery, so the amount compared with total is again that of a delivery.
  for (const way of ['到店自取', '云澜专送']) {
    await me.page.getByRole('tab', { name: way }).click()
    await me.priced()
  }
  expect(await me.amount('.pay-bar')).toBe(total)
  await openLinkBeside(me)
  await me.submit()
  await expect.poll(() => me.orders().length).toBe(1)
})

it('gives what was begun in a tab back to its customer, and to nobody else', async () => {
  const me = await customer({ 'settings.open_shopping_cart': 0 })
  const errand = '/pages/rider/form?id=11'
  const wish = me.top('textarea')
  // Loads the app afresh in the same tab. It waits until the page has settled, since the empty
  // field expected at the end would otherwise pass merely by being read too early.
  const comeBack = async () => {
    await me.page.goto(me.url + '/#' + errand)
    await wish.waitFor()
    await me.settled()
  }
  await me.go(errand)
  await wish.fill('桂花糕两盒')
  // The browser puts the tab to sleep, as it does with one that nobody has seen for long.
  await me.page.goto(me.url + '/icon.svg')
  const other = await openLinkBeside(me)
  await comeBack()
  expect(await wish.inputValue()).toBe('桂花糕两盒')

  await me.page.goto(me.url + '/icon.svg')
  const newcomer = { ...signIn(me.operator, users(me.operator)[1]), login: true }
  // localStorage belongs to the origin, so the other tab can exchange the customer while the first
  // shows only an icon and runs no code of the app.
  await other.evaluate(user => (localStorage['tovira.userInfo'] = JSON.stringify(user)), newcomer)
  await comeBack()
  expect(await wish.inputValue()).toBe('')
})

it('brings the meal to the delivery point of its own tab', async () => {
  const me = await customer()
  await me.go('/pagesCommon/zone-list-1')
  await me.press('云澜大学城')
  await me.press('图书馆正门')
  await expect.poll(me.route).toBe('/pages/index/index')
  await me.settled()
  const other = await me.page.context().newPage()
  await other.goto(me.url)
  // The new tab starts with the point that the first tab chose, and then moves away from it.
  await other.getByText('图书馆正门').click()
  await other.getByRole('button', { name: '实验楼门岗' }).click()
  await other.locator('.screen.top').getByText('实验楼门岗').first().waitFor()
  await me.fillCart()
  await me.toCheckout()
  await me.shown('.screen.top .address-card').toContain('图书馆正门')
})

it.each([
  [
    'a cart',
    async (me: Customer) => {
      await me.fillCart()
      await me.toCheckout()
    },
    async (other: Page, me: Customer) => void (await other.goto(me.url + '/#' + me.route())),
  ],
  [
    'a deal',
    async (me: Customer) => {
      await me.go(deal)
      await me.press('我要开团')
      await me.priced()
    },
    async (other: Page, me: Customer) => {
      await other.goto(me.url + '/#' + deal)
      await other.getByRole('button', { name: '我要开团' }).click()
    },
  ],
])('sells %s once, although its checkout is open in two tabs', async (_, open, openBeside) => {
  const me = await customer()
  await open(me)
  const other = await me.page.context().newPage()
  await openBeside(other, me)
  // The second checkout must have its price before the first one pays, or it would never have been
  // a rival.
  await other.locator('.pay-bar .money').first().waitFor()
  await me.submit()
  await me.confirmPayment()
  await me.page.waitForURL(/viewOrder/)
  await other.getByText('立即支付').last().click()
  await other.getByText('购物车里没有商品了').waitFor()
  expect(await me.asked('/order/complex')).toHaveLength(1)
})

it('leaves to the next order what another tab adds while one is on its way, and sells nothing twice', async () => {
  const me = await customer()
  await me.fillCart([['重庆小面', 2], ['卤蛋']])
  await me.toCheckout()
  const other = await me.page.context().newPage()
  // Watching starts before the first navigation, so that no early request is missed.
  const settled = watchRequests(other)
  await other.goto(me.url + '/#/pages/shop/shop?shop_id=1001')
  // The operator books the order while its reply is held back, so the first tab doesn't know yet
  // that it was sold.
  const release = await me.hold('/order/complex')
  await me.submit()
  await expect.poll(() => me.orders().length).toBe(1)
  // The cart now holds 3, 1 and 1 pieces. The order on its way takes 2 and 1 of them, which leaves
  // 1 and 1 for the second order.
  for (const title of ['重庆小面', '酱牛肉'])
    await other.locator('.goods-card', { hasText: title }).first().getByLabel('增加').click()
  await other.locator('.cart-bar .go').click()
  await other.locator('.pay-bar .money').first().waitFor()
  // Once it has the present prices, the checkout takes the cart as it is by then.
  await settled()
  release()
  await me.confirmPayment()
  await me.page.waitForURL(/viewOrder/)

  const pay = other.getByText('立即支付').last()
  // The first tap only reports that the cart has changed. The order goes out with the second tap
  // and its confirmation.
  await pay.click()
  await other.getByText('购物车有变动').waitFor()
  await other.locator('.notice').waitFor({ state: 'detached' })
  await pay.click()
  await other.locator('dialog[open] button', { hasText: '确定' }).click()
  await expect.poll(() => me.orders().length).toBe(2)
  const ordered = (await me.asked('/order/complex')).map(({ goods }) =>
    JSON.parse(goods!).map(({ quantity }: { quantity: number }) => quantity),
  )
  expect(ordered).toEqual([
    [2, 1],
    [1, 1],
  ])
  await expect.poll(me.carts).toEqual([])
})
