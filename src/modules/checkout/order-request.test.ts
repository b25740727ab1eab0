/*
 * Checks the request body that submitData makes of a checkout, and the order in which refusalOf
 * reports what is missing. The tests change one shared draft and then call `sent`, which builds
 * the body anew from the draft's present state.
 */
import { beforeEach, expect, it } from 'vitest'
import { cartOf, checkoutWith, line, type Changes } from './fixture'
import { submitData } from './order-request'
import type { Draft, OrderAddress } from './state'
import { refusalOf } from './submit-checks'

/**
 * The gender differs from the ones that the addresses below bring, so the result shows which of
 * the two was taken.
 */
const customer = { zone_id: 101, gender: 2, position: '1,2' }

let checkout: Draft
// The tests write into the draft, its shop and its address, so each one needs a new draft.
beforeEach(() => {
  checkout = checkoutWith()
})
const sent = () => submitData(checkout, customer)
/**
 * Merges into the present address, so successive calls add up: the last test lacks both phone and
 * position after its second call.
 */
const readdress = (changes: Partial<OrderAddress>) =>
  (checkout.addressInfo = { ...checkout.addressInfo, ...changes })

it('sends goods as they were chosen, a fixed part of a meal left out', () => {
  const item = (id: number, checked_count: number) => ({ id, good_id: id, good: {}, checked_count })
  // Neither the FIX group nor item 22, with a count of 0, may turn up in the request; only item 21
  // is left, with quantity 2.
  const good_groups = {
    FIX: [{ id: 1, group_items: [item(11, 1)] }],
    FREEDOM: [{ id: 2, group_items: [item(21, 2), item(22, 0)] }],
  }
  const tastes = { a: { id: 4 }, b: { id: 5 } }
  checkout.cart = cartOf(line(7, { type: 'GROUP', specs: [{ id: 9 }], tastes, good_groups }))
  // The goods travel as a JSON string, so they are parsed before they are compared.
  expect(JSON.parse(String(sent().goods))).toEqual([
    {
      id: 7,
      quantity: 1,
      spec_id: 9,
      taste_ids: [4, 5],
      dump: 0,
      groups: [{ id: 2, item_id: 21, item_good_id: 21, quantity: 2 }],
    },
  ])
})

it('packs pockets in their order, in place of plain goods', () => {
  checkout.shopInfo!.open_car_pocket = 1
  // The cart lists pocket 2 before pocket 1, so the expected ids 8, 7 prove that the pockets are
  // sorted.
  checkout.cart = cartOf(line(7, { pocketIndex: 2 }), line(8, { pocketIndex: 1 }))
  const { goods, goods_pockets } = sent()
  expect(goods).toBeUndefined()
  const ids = JSON.parse(String(goods_pockets)).map(
    (pocket: { goods: { id: number }[] }) => pocket.goods[0].id,
  )
  expect(ids).toEqual([8, 7])
})

it('says where the order goes: to the address, or to where it is fetched', () => {
  readdress({ addition_text: '红门' })
  expect(sent()).toMatchObject({ address: '长桥路「3楼」\t(红门)', gender: 2, fetch_type: '' })
  // The chosen 侧门 isn't sent yet, because the shop hasn't opened the choice of a fetching address.
  Object.assign(checkout, { TabCur: 1, fetch_phone: '139', chosen: { fetchAddress: '侧门' } })
  expect(sent()).toMatchObject({ address: '', position: '', name: '', phone: '139', fetch_type: 1 })
  checkout.shopInfo!.extra = { open_fetch_address: 1 }
  checkout.shopInfo!.fetch_address = [{ address: '侧门', position: '3,4' }]
  expect(sent()).toMatchObject({ address: '侧门', position: '3,4' })
})

// Only an empty string counts as no gender. The '0' is a value of its own and must not give way to
// the customer's 2.
it.each([
  [1, 1],
  ['0', '0'],
  ['', 2],
])("takes the customer's gender only for an address without one: %j", (own, gender) => {
  readdress({ gender: own })
  expect(sent().gender).toBe(gender)
})

const runner: Changes = {
  settingsInfo: { open_user_order_assign_rider: '1' },
  rider: { uid: 30 },
}
// An empty string means that a runner could be chosen but wasn't; undefined means that the field
// is left out. A case's settingsInfo replaces the runner's whole object, so the campus case
// spreads the old settings to change just one condition.
it.each<[Changes, unknown]>([
  [{}, 30],
  [{ rider: undefined }, ''],
  [{ TabCur: 2 }, undefined],
  [{ shop: { self_send: 1 } }, undefined],
  [{ settingsInfo: { ...runner.settingsInfo, is_campus_mode: 1 } }, undefined],
  [{ settingsInfo: {} }, undefined],
])('names a runner only where one may be chosen: %j', (changes, uid) => {
  checkout = checkoutWith({ ...runner, ...changes })
  expect(sent().appoint_rider_id).toBe(uid)
})

it('names the first thing that is missing', () => {
  expect(refusalOf(checkout)).toBeUndefined()
  readdress({ phone: '' })
  expect(refusalOf(checkout)?.text).toBe('请填写收货联系手机号')
  readdress({ position: '' })
  expect(refusalOf(checkout)?.text).toBe('请选择收货地址')
  // The address still lacks phone and position, but an order that is fetched is asked for its own
  // phone instead.
  checkout.TabCur = 1
  expect(refusalOf(checkout)?.leadsTo).toBe('phone')
})
