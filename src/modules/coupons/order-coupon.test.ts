/*
 * Runs one choice, coupon 2, through five lists of usable coupons in a row; the calls share the
 * module's memory of the choice last passed over, so their order matters.
 */
import { expect, it } from 'vitest'
import { notice } from '@/platform/dialog/dialog'
import { chooseCoupon } from './order-coupon'

const said = () => notice.value?.text

it('passes over the customer’s coupon for as long as it doesn’t fit, and says so once', () => {
  const both = [{ id: 1 }, { id: 2 }]
  const one = [{ id: 1 }]
  const taken = [both, one, one, both, one].map(usable => {
    notice.value = undefined
    const coupon = chooseCoupon({ ownCoupon: 2 }, usable)
    return [coupon?.id, said()]
  })
  const told = '您选择的优惠券已不可用'
  // The fourth call finds coupon 2 and so clears that memory, which is why the fifth tells of the
  // loss again.
  expect(taken).toEqual([
    [2, undefined],
    [1, told],
    [1, undefined],
    [2, undefined],
    [1, told],
  ])
})
