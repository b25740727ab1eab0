/*
 * Changes the menu of the noodle shop behind the customer's cart, then checks that the checkout
 * names what can't be bought any more and orders the rest. `shop` is the operator's own record,
 * fetched anew for each test, so altering it alters what is sold.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { shops, type ShopRecord } from '../../demo/shops/catalogue'
import { customer, type Customer, type Wish } from '../ordering'
import { NOODLES } from './steps'

const checkout = `/pages/orders/settlement/settlement?shop_id=${NOODLES}`

let me: Customer
let shop: ShopRecord
beforeEach(async () => {
  me = await customer()
  shop = shops(me.operator).find(({ id }) => id === NOODLES)!
})

const beef = (menu: ShopRecord) => menu.goods[0]
const kept: Wish = ['重庆小面', 2]

async function ordered() {
  await me.priced()
  await me.submit()
  await expect.poll(() => me.orders().length).toBe(1)
  // Reduced to title and count, the form of `kept`, so the two compare directly.
  return me.orders()[0].priced.lines.map(({ good, quantity }) => [good.title, quantity])
}

describe('what a shop no longer sells is named, and left out once the customer agrees:', () => {
  it.each<[string, Wish, (menu: ShopRecord) => unknown, string]>([
    [
      'a size',
      ['红烧牛肉面', 1, ['大份加面']],
      menu => beef(menu).specs.pop(),
      '「红烧牛肉面（大份加面）」',
    ],
    [
      'a taste',
      ['红烧牛肉面', 1, ['特辣']],
      menu => Object.values(beef(menu).tastes)[0].pop(),
      '「红烧牛肉面（特辣）」',
    ],
    ['a dish that is sold out', ['葱油拌面'], menu => (menu.goods[2].status = 2), '「葱油拌面」'],
    ['a dish that is deleted', ['葱油拌面'], menu => menu.goods.splice(2, 1), '「葱油拌面」'],
  ])('%s', async (_, wish, change, name) => {
    await me.fillCart([wish, kept])
    // Leaves for another page first, so the change happens while no checkout is open.
    await me.go('/pages/user/set')
    change(shop)
    await me.go(checkout)
    const question = `${name}已经买不到了`
    await me.confirm(question, '取消')
    await me.noDialog()
    // Declining keeps the goods, so paying has to ask the same question again.
    await me.payButton().click()
    await me.confirm(question)
    await me.shown('.ordered-goods').toMatch(/^重庆小面.*×2$/)
    expect(await ordered()).toEqual([kept])
  })

  it('what an earlier order had', async () => {
    // The size goes before the old order is repeated; its other dishes are still ordered.
    beef(shop).specs.pop()
    await me.go('/pages/orders/viewOrder?id=870401')
    await me.tap('再来一单')
    await me.confirm('「红烧牛肉面（大份加面）」已经买不到了')
    await me.shown('.ordered-goods').not.toContain('红烧牛肉面')
    expect(await ordered()).toEqual([
      ['葱油拌面', 2],
      ['卤蛋', 3],
    ])
  })
})
