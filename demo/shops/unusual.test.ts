/*
 * Checks orders in less common situations: a halted shop, chosen surcharges and a change of zone.
 * Orders are priced through the same requests a client would send, after signing in, and only the
 * reply is inspected.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'
import { shops } from './catalogue'

/** A delivery order of one kind of goods, to the door of a shop. */
function orderAt(demo: ReturnType<typeof callOperator>, shop: number, door = shop) {
  // The door's coordinate becomes the delivery position, so naming another shop there puts
  // distance between shop and customer.
  const find = (id: number) => shops(demo.operator).find(row => row.id === id)!
  const goods = [{ id: find(shop).goods[0].id, quantity: 2, taste_ids: [], spec_id: 0, dump: 0 }]
  return {
    kind: 0,
    position: find(door).coordinate,
    shops: JSON.stringify([{ id: shop }]),
    goods: JSON.stringify(goods),
  }
}

it('sells nothing in a shop that has stopped', async () => {
  const demo = callOperator()
  const me = await demo.signIn()
  expect((await demo.ask('/home/getShopInfo', { _id: 1301 })).data.status).toBe(2)
  expect((await demo.ask('/order/calculate_price', orderAt(demo, 1301), me)).status).toBe(0)
})

it('charges the surcharges that were chosen, for deliveries only', async () => {
  const demo = callOperator()
  const me = await demo.signIn()
  const { customize_fee } = (await demo.ask('/order/getCustomizeFeeCost', { shop_id: 1304 })).data
  const [stairs, bottles] = customize_fee
  // Each choice is written as surcharge id, hyphen, option number, and the choices are joined by
  // commas. Option numbers start at 1, so subs[2] is option 3.
  const chosen = `${stairs.id}-${stairs.subs[2].i},${bottles.id}-${bottles.subs[0].i}`
  const price = async (more: object) =>
    (await demo.ask('/order/calculate_price', { ...orderAt(demo, 1304), ...more }, me)).data
      .sum_order_fee
  const plain = await price({})
  expect(await price({ 'fields[customize_fee]': chosen })).toBe(plain + 4 + 1)
  expect(await price({ 'fields[customize_fee]': chosen, kind: 1 })).toBe(plain)
})

it('delivers by the fees of the zone that the phone was last in', async () => {
  const demo = callOperator()
  command(demo.operator, { clock: '2030-05-01T12:00:00' })
  const me = await demo.signIn()
  // The zone has to change before the price is asked; shop and address stay the same, so only the
  // zone can alter the fee.
  const fee = async (zone_id: number) => {
    await demo.ask('/zone/change', { zone_id }, me)
    return (await demo.ask('/order/calculate_price', orderAt(demo, 1012, 1205), me)).data
      .sum_rider_fee
  }
  const [here, there] = [await fee(101), await fee(103)]
  // Compares only what exceeds 5: a fee of 7 here would require 9 there. The next check rules out
  // 5 in both zones, which would pass as 0 = 2 × 0.
  expect(there - 5).toBe(2 * (here - 5))
  expect(here).toBeGreaterThan(5)
})
