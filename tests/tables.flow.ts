/*
 * Follows a guest who scans the code of a table, and checks in the price requests whether an order
 * belongs to the table or to their home. `scan` enters the app with the code, `customer` supplies
 * the actions, and `lastPriced` reads the latest request, since changes at the checkout cause new
 * ones.
 */
import { expect, it } from 'vitest'
import { customer, type Customer } from './ordering'

let me: Customer

const code = 'https://share.example/rule/buyer/a1?type=shop&id=1701&table_id=170101'

async function scan() {
  // The code has its own `?` and `&`, so it is encoded to stay one value of `q`.
  await me.go('/pages/index/index?q=' + encodeURIComponent(code))
  await me.page.waitForURL(/table_id=170101/)
}

const lastPriced = async () => (await me.asked('/order/calculate_price')).at(-1)
/**
 * `shops` is sent as a string, and the optional quote accepts the table as a number or as text.
 */
const atTable = { kind: '1', fetch_type: '0', shops: expect.stringMatching(/"table_id":"?170101/) }
const atHome = { kind: '0', name: '林小满' }

it('serves every meal of a guest at their table, until they are back on the home', async () => {
  me = await customer()
  await scan()
  await me.tap('家常味道')
  await me.add(['阳春面', 2])
  await me.toCheckout()
  expect(await lastPriced()).toMatchObject(atTable)
  await me.submit()
  await me.confirmPayment()
  await me.page.waitForURL(/viewOrder/)

  await me.top('.shop-block').getByText('百味尝鲜馆').click()
  await me.top('.shop-tabs').getByRole('button', { name: '搜索' }).click()
  // The reload shows that the table is remembered beyond the page's memory.
  await me.page.reload()
  await me.page.getByPlaceholder('搜索商品名').fill('阳春面')
  await me.page.getByPlaceholder('搜索商品名').press('Enter')
  await me.add(['阳春面', 2])
  expect(await me.amount('.cart-bar')).toBe(18)
  await me.toCheckout()
  expect(await lastPriced()).toMatchObject(atTable)
  await me.tap('到店自取')
  // Picking up in the shop keeps the table, while delivery turns the order into one for home.
  await expect.poll(lastPriced).toMatchObject(atTable)
  await me.tap('云澜专送')
  await expect.poll(lastPriced).toMatchObject(atHome)

  // Visiting the home ends the stay at the table, though the cart remains; scanning again brings
  // it back.
  await me.go('/pages/index/index')
  await me.sees('云澜老城')
  await me.go('/pages/shop/shop?shop_id=1701')
  await me.toCheckout()
  expect(await lastPriced()).toMatchObject(atHome)

  await scan()
  await me.toCheckout()
  expect(await lastPriced()).toMatchObject(atTable)
})

it('fetches a voucher that is for taking away only, also for a guest at a table', async () => {
  me = await customer()
  await scan()
  await me.go('/pages/shop/goods?good_id=17010028')
  await me.press('加入购物车')
  await me.priced()
  await me.noDialog()
  const own = { phone: '13800002024' }
  // Still an order of kind 1, but with `fetch_type` 1 where a meal at the table has 0.
  expect(await lastPriced()).toMatchObject({ kind: '1', fetch_type: '1', ...own })
})
