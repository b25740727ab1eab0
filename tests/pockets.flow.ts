/*
 * Fills a cart pocket by pocket, then follows the pockets and their price through a reload,
 * checkout, payment and the order screen. The steps share one customer and build on one another:
 * what is added goes into the pocket that was begun last.
 */
import { expect, it } from 'vitest'
import { customer } from './ordering'

it('packs a meal for three colleagues, at one price from the cart to the order', async () => {
  const me = await customer()
  const { page, top } = me
  const openList = () => top('.cart-bar .sum').click()
  async function beginPocket(title: string) {
    await openList()
    await me.press(title)
    await me.sees('暂无数据，加购商品将自动放入该口袋')
    await page.goBack()
    await top('.cart .list').waitFor({ state: 'detached' })
  }

  await me.fillCart([['照烧鸡腿便当'], ['葱香滑蛋']], 1404)
  await beginPocket('装入口袋2')
  await me.add(['咖喱牛肉饭', 1, ['少辣']])
  await beginPocket('装入口袋3')
  // A look at another screen doesn't change the pocket.
  await me.go('/pages/user/set')
  await page.goBack()
  await me.add(['照烧鸡腿便当'])
  // One of this dish lies in the first pocket and one in the third; the stepper counts them
  // together.
  await me.shown('.goods-card:has-text("照烧鸡腿便当") .stepper').toBe('2')

  await page.reload()
  await openList()
  await me
    .shown('.cart-pocket > button')
    .toMatch(/^(装入口袋\d（打包费¥1\.5）,){3}装入口袋4选用后，加购商品将自动放入该口袋$/)
  await me.shown('.cart .list header').not.toContain('打包费')
  // 73 for the goods and 4.5 for three pockets, less 5 from 60.
  await me.shown('.cart-bar .total').toBe('¥72.50')

  await me.toCheckout()
  await me.shown('.order-goods').toMatch(/^口袋1照烧.*葱香滑蛋.*口袋2咖喱.*少辣.*口袋3照烧/)
  await me.shown('.screen.top').toContain('打包费¥4.50')
  // Checkout adds 3 to the cart's 72.50, which gives the ¥75.50 that the order shows.
  expect(await me.amount('.pay-bar .money')).toBe(72.5 + 3)

  await me.submit()
  await me.confirmPayment()
  await page.waitForURL(/viewOrder/)
  await me
    .shown('.screen.top')
    .toMatch(/1号口袋照烧.*葱香滑蛋.*2号口袋咖喱.*少辣.*3号口袋照烧.*打包费¥4\.50?.*¥75\.50?/)
  expect(await me.carts()).toEqual([])
})
