/*
 * Checks which deeds earn points by comparing the balance before and after each one. The deeds go
 * through the operator's endpoints, and time passes only by moving its clock ahead.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { payables } from '../payment/records'
import { signIn, userOf } from '../users/records'

/**
 * Both tests share this operator, so the day that the first one skips has also passed for the
 * second.
 */
const { ask, operator, ...demo } = callOperator()

/** The points that a deed earns a customer. */
async function earns(me: { token?: string }, deed: () => Promise<unknown>) {
  const points = async () => (await ask('/market_exchange_store/userDetail', {}, me)).data.balance
  const before = await points()
  await deed()
  return ((await points()) - before) / 1000
}

it('rewards a favourite shop and a review once a day', async () => {
  const me = await demo.signIn()
  const like = (shop_id: number) => () => ask('/my/shopFavorites', { _: 'add', shop_id }, me)
  const order = { order_id: 870_001, shop_id: 1001, match_score: 4, service_score: 5 }

  // The awaits in the list run one after the other: the first shop earns the point and the second,
  // on the same day, earns none.
  expect([await earns(me, like(1402)), await earns(me, like(1005))]).toEqual([1, 0])
  expect(await earns(me, () => ask('/evaluate_shop/create', order, me))).toBe(2)
  operator.ahead += 86_400
  expect(await earns(me, like(1005))).toBe(1)
})

it('rewards the first order alone, once it has arrived', async () => {
  // The first seeded user counts as having earned the order task already, so this needs somebody
  // new.
  const newcomer = userOf(operator, { openid: 'o-new', nick_name: '新来的', avatar_url: '' })
  const me = signIn(operator, newcomer)
  async function buy() {
    const { data: shop } = await ask('/home/getShopInfo', { _id: 1402 })
    const order = {
      kind: 0,
      position: shop.coordinate,
      shops: '[{"id":1402}]',
      goods: '[{"id":14020001,"quantity":3,"dump":0,"spec_id":0,"taste_ids":[]}]',
    }
    // The fees just calculated are sent back with the order as those the customer was shown.
    const { sum_order_fee, sum_rider_fee } = (await ask('/order/calculate_price', order, me)).data
    const shown = { 'client_order_fees[0]': sum_order_fee, 'client_rider_fees[0]': sum_rider_fee }
    const { data } = await ask('/order/complex', { ...order, ...shown }, me)
    // Settles the payment directly on the payable, without a request.
    payables.order!.paid(operator, String(data.pay_id), 'messenger')
  }
  async function arrive() {
    operator.ahead += 300
    await ask('/guest/common/gettime')
  }
  expect(await earns(me, buy)).toBe(0)
  expect(await earns(me, arrive)).toBe(5)
  // A second order arrives as well, but the task pays once per customer.
  await buy()
  expect(await earns(me, arrive)).toBe(0)
})
