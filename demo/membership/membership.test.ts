/*
 * Checks how a customer grows into a member of a shop by sending requests as the customer would.
 * Before each test a new caller signs in, and `ask` then adds the bakery's id unless a field
 * replaces it. The helpers read growth and membership back from responses, so the tests cover the
 * routes as well as the records.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import type { HeldCoupon } from '../coupons/records'
import { isSeeded } from '../coupons/seeds'
import { payables } from '../payment/records'

const BAKERY = 1402
const FULL = 1502

let demo: ReturnType<typeof callOperator>
let ask: (path: string, fields?: object) => ReturnType<typeof demo.ask>

beforeEach(async () => {
  demo = callOperator()
  const me = await demo.signIn()
  ask = (path, fields) => demo.ask(path, { shop_id: BAKERY, ...fields }, me)
})

const growth = async () => (await ask('/customer2/getShopVipConfig')).data.balance.amount
const isMember = async () => (await ask('/home/getShopInfo', { _id: BAKERY })).data.is_shop_vip
const favourite = (_: string, shop_id = BAKERY) => ask('/my/shopFavorites', { _, shop_id })

/** Buys croissants and returns their price with a yuan for packing. */
async function buy(quantity: number) {
  const { data: shop } = await ask('/home/getShopInfo', { _id: BAKERY })
  const order = {
    kind: 0,
    position: shop.coordinate,
    shops: JSON.stringify([{ id: BAKERY }]),
    goods: JSON.stringify([{ id: 14_020_001, quantity, dump: 1, spec_id: 0, taste_ids: [] }]),
  }
  // The fees just calculated are sent along with the order, as a customer's app would send what it
  // showed.
  const { sum_order_fee, sum_rider_fee } = (await ask('/order/calculate_price', order)).data
  const shown = { 'client_order_fees[0]': sum_order_fee, 'client_rider_fees[0]': sum_rider_fee }
  const { data } = await ask('/order/complex', { ...order, ...shown })
  // Reports the payment directly to the payment records, in place of a real payment.
  payables.order!.paid(demo.operator, String(data.pay_id), 'messenger')
  return sum_order_fee
}

it('makes a member of whoever has grown enough, with coupons and member prices', async () => {
  expect([await growth(), await isMember()]).toEqual([30, 0])
  // Starting from the seeded 20 + 10, only the first favourite earns 15, so adding it again leaves
  // 45.
  for (const _ of ['add', 'remove', 'add']) await favourite(_)
  expect(await growth()).toBe(45)

  expect(await buy(4)).toBe(40.6)
  // Paying alone earns nothing yet; the growth for the order shows once `ahead` has risen.
  expect(await growth()).toBe(45)
  demo.operator.ahead += 200
  // The order earns 20, and the spending 10 for each full 10 yuan, so 4 times 10. The sum of 105
  // passes the 100 that this shop asks for.
  expect([await growth(), await isMember()]).toEqual([45 + 20 + 40, 1])
  const { data: coupons } = await ask('/coupon/getUserUnUsedCouponsV2')
  const given = coupons.filter((coupon: HeldCoupon) => !isSeeded(coupon))
  expect(given.map(({ name }: HeldCoupon) => name)).toEqual([
    '会员面包券',
    '会员面包券',
    '会员下午茶券',
  ])
  expect(await buy(3)).toBe(24.7)
  // The first order counts for the operator's own membership too.
  expect((await ask('/vip/getConfig')).data.current_amount).toBe(796 + 40)
})

it('lets nobody grow in a shop that takes no more members', async () => {
  // Favouriting would earn 15 elsewhere, but `earn` returns before it records a change for someone
  // who isn't a member yet.
  await favourite('add', FULL)
  expect((await ask('/customer2/getShopVipChange', { shop_id: FULL })).data.data).toEqual([])
})
