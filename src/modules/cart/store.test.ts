// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it } from 'vitest'
import { pruneCarts } from '@/common/start-up/carts'
import { clearData, getData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import { add, lines, noodles, open, shop } from './fixture'
import { dealCart } from './deal-checkout'
import { takeOrdered } from './refresh'
import { cartsOf, emptyShoppingCart1 } from './store'
import { takeaway } from './takeaway'

const stored = () => (getData('shoppingCart') || []).map(({ id }) => id)

async function buy(id: number) {
  const cart = open({ id, name: `店${id}`, status: 0 })
  await add(cart, noodles)
  return cart
}

beforeEach(() => {
  keep({ userInfo: { uid: 1, login: true, token: 't' } })
})
// Carts sit in storage and in one shared object per key, so without this they would carry over
// into the next test.
afterEach(clearData)

it('keeps five carts and drops the one begun first', async () => {
  // The second purchase at shop 1 replaces its cart in place, so that cart stays the oldest and 6
  // pushes it out.
  for (const id of [1, 2, 3, 4, 5, 1, 6]) await buy(id)
  expect(stored()).toEqual([2, 3, 4, 5, 6])
  // The text '4' matches the number 4; shop 9 has no cart, so that call changes nothing.
  emptyShoppingCart1('4')
  emptyShoppingCart1(9)
  expect(stored()).toEqual([2, 3, 5, 6])
  emptyShoppingCart1()
  expect(stored()).toEqual([])
})

it('lets all screens work on the same carts', async () => {
  const [below, above] = [open(), open()]
  await add(above, noodles, 2)
  above.move(noodles)
  await add(below, noodles)
  expect([below, above].map(cart => cart.select_goods.get('7'))).toEqual([2, 2])
})

it('leaves what was added since an order, at the price of so few', async () => {
  const rule = { count: 2, discount: 0.9, price: '9.00' }
  const goods = { ...noodles, buyMoreDiscount: { discount_rules: [rule] } }
  const cart = open({ ...shop, open_car_pocket: 1 })
  await add(cart, goods, 2)
  // A snapshot of two pieces: later additions replace the cart, so this copy stays as it was
  // ordered.
  const ordered = { ...cart.entry.value!, orderRemark: '不要葱' }
  cartsOf('shoppingCart').keep(ordered)
  await add(cart, goods)
  cart.changePocket(cart.pocketGoodList.value[1])
  await add(cart, { ...noodles, id: 8 })

  // Of 3 pieces, 2 are taken out. The 1 left is below the rule's count, so its price goes from
  // 9.00 back to 10.00, and goods 8 bring the total to 20.00.
  takeOrdered(cartsOf('shoppingCart'), ordered)
  expect(lines(cart)).toEqual(['7_pocketIndex_0: 1 × 10.00', '8_pocketIndex_1: 1 × 10.00'])
  expect(getData('shoppingCart')).toMatchObject([{ cPrice: '20.00' }])
  expect(getData('shoppingCart')).not.toHaveProperty('0.orderRemark')
  // Now the order covers every line, and `keep` drops a cart without lines.
  takeOrdered(cartsOf('shoppingCart'), cart.entry.value!)
  expect(stored()).toEqual([])
})

it('keeps carts at launch where the operator allows it, but no deal', async () => {
  keep({ settings: { open_shopping_cart: 1 } })
  await buy(1)
  await add(open(undefined, {}, dealCart(takeaway)), noodles)
  pruneCarts()
  expect([stored(), getData('dealCart')]).toEqual([[1], ''])
})

it('drops all carts at launch where the operator keeps none', async () => {
  await buy(1)
  // A missing setting counts as not keeping carts.
  keep({ settings: {} })
  pruneCarts()
  expect(stored()).toEqual([])
})
