/*
 * Fills carts in several shops and follows them through the list of all carts, into a shop and on
 * to the checkout. The later flows hold back or withhold the server's answer about a product just
 * added, to see that the checkout waits for it, or that the customer is told what didn't get in.
 */
import { expect, it } from 'vitest'
import { customer } from './ordering'

it('shows all carts newest first, leads to shop or checkout, and clears one', async () => {
  const app = await customer()
  await app.fillCart([['重庆小面', 2], ['葱油拌面'], ['卤蛋'], ['凉拌黄瓜']])
  await app.fillCart([['葡式蛋挞']], 1402)
  await app.fillCart([['麻辣藕片']], 1401)
  await app.go('/pages/index/index')
  await app.press('购物车')
  const card = (name: string) => app.top('.stored-cart').filter({ hasText: name })
  // The texts of all matches are joined by commas in page order, so one string also proves the
  // sorting: the carts were filled as 1001, 1402, 1401 and show as 1401, 1402, 1001.
  await app.shown('.stored-cart .buy').toBe('差¥13.60起送,差2份起送,去结算')
  expect(await card('周记卤味').innerText()).toMatch(/折麻辣藕片[^]*×1\s+打包费：¥0.50/)

  const height = async () => (await card('重庆小面').boundingBox())!.height
  await app.sees('展开')
  const collapsed = await height()
  // Of the three carts, just the one with four products can be unfolded.
  expect(await app.top('.toggle').count()).toBe(1)
  await app.tap('展开')
  await app.sees('收起')
  expect(await height()).toBeGreaterThan(collapsed)

  await app.tap('差¥13.60起送')
  await expect.poll(app.route).toBe('/pages/shop/shop?shop_id=1401')
  await app.add(['盐水花生', 3])
  await app.page.goBack()
  await app.shown('.stored-cart .buy').toBe('去结算,差2份起送,去结算')

  await card('麦田面包房').getByText('清空').click()
  await app.confirm('确定要清空「麦田面包房」的商品吗？')
  await expect.poll(app.carts).toMatchObject([{ id: '1001' }, { id: '1401' }])

  await card('重庆小面').getByText('去结算').click()
  await app.priced()
  expect(app.route()).toBe('/pages/orders/settlement/settlement?shop_id=1001')
})

it('takes to the checkout what a shop is still asking the server about', async () => {
  const app = await customer()
  const shop = '/pages/shop/shop?shop_id=1701&cate_id=170103'
  const wings = app.top('.goods-card').filter({ hasText: '香辣鸡翅' })
  await app.go(shop)
  await app.add(['阳春面', 2])
  const answer = await app.hold('/home/getGoodDump')
  await wings.getByLabel('增加').click()
  // The count goes up while the reply is still held, so the tap is known to have registered before
  // the screen changes.
  await expect.poll(() => wings.locator('output').innerText()).toBe('1')

  await app.go('/pages/shop/shopping-cart-list')
  await app.top('.stored-cart .buy').click()
  await app.sees('正在加入购物车')
  answer()
  await app.priced()
  await app.shown('.screen.top').toMatch(/香辣鸡翅.*×1/)

  await app.go(shop)
  const answerAgain = await app.hold('/home/getGoodDump')
  await wings.getByLabel('增加').click()
  await app.page.goBack()
  await app.sees('正在加入购物车')
  answerAgain()
  // One from the first round and one from this, which was still unanswered on leaving the shop.
  await app.shown('.screen.top').toMatch(/香辣鸡翅.*×2/)
})

it('says which goods the server never answered for, before the shop’s other goods are ordered', async () => {
  const app = await customer()
  await app.go('/pages/shop/shop?shop_id=1701&cate_id=170103')
  await app.add(['阳春面', 2])
  // Changes the loaded page, so it would be lost with a reload.
  await app.shortenWaits()
  const never = { force: { path: '/home/getGoodDump', never: true } }
  const text = '「香辣鸡翅」没有加入购物车'
  const wings = app.top('.goods-card').filter({ hasText: '香辣鸡翅' }).getByLabel('增加')
  await app.control(never)
  await wings.click()
  await app.confirm(text)

  await app.control(never)
  await wings.click()
  await app.top('.cart-bar .go').click()
  await app.confirm(text)
  // The loss is told once, and the customer stays in the shop instead of reaching a checkout
  // without the wings.
  await app.noDialog()
  expect(app.route()).toMatch(/shop\/shop\?/)
})
