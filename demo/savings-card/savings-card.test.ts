/*
 * Plays the savings card through from order to payment, using the demo's own endpoints and the
 * `payables` entry that a payment would call. `open` starts a fresh caller, signs a customer in
 * and returns short helpers bound to them. Coupons are counted as a difference in the wallet, so
 * whatever the customer held before doesn't matter.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { walletOf } from '../coupons/records'
import { payables } from '../payment/records'
import { DAYS } from './records'

/**
 * Has to be the customer whom `signIn` signs in, or the wallet counted would be someone else's.
 */
const uid = 20001
const CARD = { type: 'MONTH_CARD' }
const pack = (card_id: number) => ({ type: 'COUPON_CARD', card_id })

async function open() {
  const demo = callOperator()
  const me = await demo.signIn()
  const { bill, paid } = payables['market-month_card']!
  const order = async (what: object) => demo.ask('/market_month_card/createOrder', what, me)
  return {
    ...demo,
    order,
    amountOf: (id: number) => bill(demo.operator, String(id))?.amount,
    pay: (id: number) => paid(demo.operator, String(id), 'messenger'),
    // Orders and pays in one go. It needs an order that isn't refused, since it reads the id from
    // the answer.
    buy: async (what: object) =>
      paid(demo.operator, String((await order(what)).data.id), 'messenger'),
    card: async () => (await demo.ask('/market_month_card/getConfig', {}, me)).data,
    home: async () => (await demo.ask('/market_month_card/getConfigOrigin', {}, me)).data,
    coupons: () => walletOf(demo.operator, uid).length,
  }
}

it('hands over a card once, however often it was ordered and paid', async () => {
  const { order, amountOf, pay, card, home, coupons } = await open()
  const before = coupons()
  // Both orders are made before either is paid, so both start at the first price.
  const [first, second] = [(await order(CARD)).data, (await order(CARD)).data]
  expect([first.order_amount, amountOf(first.id)]).toEqual(['2.90', 2.9])
  pay(first.id)
  pay(first.id)
  pay(second.id)
  // Three payments, but only the five coupons of one card.
  expect(coupons()).toBe(before + 5)
  // The second order was never paid. It lapsed because the customer now has a card.
  expect(amountOf(second.id)).toBeUndefined()
  expect((await order(CARD)).msg).toBe('您的省钱卡还在有效期内')
  for (const shown of [await card(), await home()])
    expect(shown).toMatchObject({ is_vip: 1, buy_count: 1 })
})

it('sells each pack once a card, and the next card at the full price', async () => {
  const { operator, order, buy, card, coupons } = await open()
  expect((await order(pack(1))).msg).toBe('请先开通省钱卡')
  await buy(CARD)
  const before = coupons()
  await buy(pack(1))
  // The first pack lists three coupons.
  expect(coupons()).toBe(before + 3)
  expect((await order(pack(1))).msg).toBe('您已购买过该加量包')
  expect((await card()).card_config[0].can_buy).toBe(0)

  // Moves the clock on by 31 days, 2,678,400 seconds. A card counts only while its expiry is later
  // than now, so reaching that moment already ends it.
  operator.ahead += DAYS * 86_400
  expect(await card()).toMatchObject({ is_vip: 0, buy_count: 1 })
  expect((await order(CARD)).data.order_amount).toBe('9.90')
  await buy(CARD)
  // A new card empties the set of packs bought, so the first is on sale again.
  expect((await card()).card_config[0].can_buy).toBe(1)
})
