/*
 * Checks the wording of recharge packages, and how a top-up is recognised by where the newest
 * entry from before the payment stands in a later history.
 */
import { expect, it } from 'vitest'
import { credited, giftOf, isToppedUp, lastOf, type RechargePackage } from '.'

const give_coupons = [{ name: '外卖券' }]

// In floating point 4.35 * 100 falls just short of 435, so cents that were cut off instead of
// rounded would lose one. The text '0.00' isn't empty, but counts as no bonus.
it.each<[Partial<RechargePackage>, string, string]>([
  [{ get_amount: 100, give_amount: 10 }, '110.00', '送10元'],
  [{ get_amount: '0.1', give_amount: 0.2, give_coupons }, '0.30', '送0.2元，送优惠券'],
  [{ get_amount: '4.35', give_amount: '1.10', give_coupons: [] }, '5.45', '送1.10元'],
  [{ get_amount: 1.13, give_amount: '0.00', give_coupons }, '1.13', '送优惠券'],
  [{ get_amount: '20.00', give_amount: null, give_coupons: null }, '20.00', ''],
])('words %j', (pack, credit, gift) => {
  const whole = { id: 1, recharge_amount: 1, ...pack }
  expect([credited(whole), giftOf(whole, '元')]).toEqual([credit, gift])
})

const [first, second] = ['2024-11-05 15:00:00 20.00', '2024-11-05 15:10:00 50.00']
// An empty history is remembered as '', found at index 0 while there is still no entry and at 1
// after the first. 'unknown' and '20.00' are found nowhere, and -1 never exceeds a length.
it.each<[string, string, string[], string[], boolean]>([
  ['the first ever', lastOf([]), [], [first], true],
  ['another one', lastOf([first]), [first], [second, first], true],
  ['one after a history that didn’t come', lastOf(), [], [second, first], false],
  ['a former version’s, with the balance', '20.00', [], [second, first], false],
])('tells by the history whether a top-up has come: %s', (_, before, earlier, later, isThere) => {
  const payment = { kind: 'market-member_recharge', of: '', before, at: 1 } as const
  expect([earlier, later].map(topUps => isToppedUp(topUps, payment))).toEqual([false, isThere])
})
