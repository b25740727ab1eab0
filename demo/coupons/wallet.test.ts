/*
 * Checks the wallet's lists by status, type and page, and the one-time expansion of a coupon. The
 * expected names and amounts come from the seeded wallet, so changes to the seeds can break them.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'
import type { HeldCoupon } from './records'

it('knows which coupons are used and which have expired, and gives them in pages', async () => {
  const { ask, signIn, operator } = callOperator()
  const me = await signIn()
  const names = async (status: number, more = {}) => {
    // A negative `uses` keeps coupons for errands and takeaway alike, and type 0 keeps those with
    // and without a shop.
    const fields = { page: 1, status, uses: -1, limit: 10, coupon_type: 0, ...more }
    const { data, per } = await ask('/coupon/all', fields, me)
    expect(per).toBe(10)
    return data.map(({ name }: HeldCoupon) => name)
  }
  const { length } = await names(0, { page: 2 })
  expect(length).toBeGreaterThan(0)
  expect(await names(0, { coupon_type: 2 })).toHaveLength(1)
  expect(await names(1)).toContain('下午茶券')
  expect(await names(1, { page: 2 })).not.toEqual([])
  expect(await names(2, { coupon_type: 2 })).toEqual(['第一杯奶茶券'])

  // The longest limited lifetime in the seeds is 30 days, so after 31 only the coupon with
  // lifetime 0 is left.
  command(operator, { clock: 31 * 86_400 })
  expect(await names(0)).toEqual(['老朋友永久券'])
  expect(await names(2)).toHaveLength(10)
})

it('expands a coupon once, if it is the customer’s own', async () => {
  const { ask, signIn } = callOperator()
  const me = await signIn()
  const list = async (status: number) =>
    (await ask('/coupon/getExpansionCoupons', { page: 1, status }, me)).data
  const [{ id }] = await list(0)
  const expand = (coupon_item_id: number) => ask('/coupon/expansion', { coupon_item_id }, me)
  // The seed goes from 2.00 to 5.00, a gain of 3.00; it has no expanded threshold, so 6.00 stays.
  expect((await expand(id)).data).toMatchObject({ money: '5.00', min_money: '6.00' })
  expect(await list(1)).toMatchObject([{ id, money: '5.00', amount_expansion_money: '3.00' }])
  // The first refusal is for a coupon already expanded, the second for an id that is not in this
  // wallet.
  expect([(await expand(id)).status, (await expand(1)).status]).toEqual([0, 0])
})
