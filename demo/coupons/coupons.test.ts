/*
 * Checks claiming through the endpoints, for the grouped offers and for the daily batches. Each
 * test has an operator of its own, whose state and clock are changed with `command`.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'
import type { HeldCoupon } from './records'
import { isSeeded } from './seeds'

it('gives a group of coupons once', async () => {
  const { ask, signIn, operator } = callOperator()
  const me = await signIn()
  const held = async () => {
    const { data } = await ask('/coupon/getUserUnUsedCouponsV2', {}, me)
    // The seeded wallet is filtered out, so the counts cover what the test itself claimed.
    return data.filter((coupon: HeldCoupon) => !isSeeded(coupon))
  }
  const offered = async () => {
    const { data } = await ask('/coupon/getUsableCoupons', {}, me)
    return [data.new.length, data.normal.length, data.shop.length]
  }
  expect(await offered()).toEqual([0, 2, 2])
  // Clearing `is_first` makes the customer a newcomer, which swaps the two ordinary groups for the
  // three newcomer coupons.
  command(operator, { set: { 'users.20001.is_first': 0 } })
  expect(await offered()).toEqual([3, 0, 0])

  expect((await ask('/coupon/batchV2', { type: 'new', ids: '', coupon_id: '' }, me)).status).toBe(1)
  // The first call claimed the whole group, so nothing is left to want.
  expect((await ask('/coupon/batchV2', { type: 'new', ids: '', coupon_id: '' }, me)).status).toBe(0)
  expect(await offered()).toEqual([0, 0, 0])
  expect(await held()).toHaveLength(3)

  // These coupons last 7 days, so 8 days put them past their expiry.
  command(operator, { clock: 8 * 86_400 })
  expect(await held()).toHaveLength(0)
})

it('hands out a daily batch once a day while it lasts', async () => {
  const { ask, signIn, operator } = callOperator()
  command(operator, { set: { 'batches.31.unused': 2 } })
  const me = await signIn()
  const claim = async () => (await ask('/coupon/godBatch', { _id: 31 }, me)).status
  expect([await claim(), await claim()]).toEqual([1, 0])
  command(operator, { clock: 86_400 })
  expect(await claim()).toBe(1)
  command(operator, { clock: 86_400 })
  // Both units went on the first two days. This refusal is about stock and not the daily limit,
  // hence `has_receive` 0 below.
  expect(await claim()).toBe(0)
  const [batch] = (await ask('/home/gods', {}, me)).data
  expect(batch).toMatchObject({ can_receive: 0, has_receive: 0, coupon: { unused: 0 } })
})
