/*
 * Checks the wording of coupons by place, joining condition and value with a space. The three
 * sample coupons are of a fixed amount, a discount and a random amount, and the cases add a
 * threshold where one is needed.
 */
import { expect, it } from 'vitest'
import type { Coupon } from './coupon'
import { couponWords, type CouponPlace } from './words'

/**
 * The amounts are texts with trailing zeros, so that a case can tell "n" from "s": '5.00' becomes
 * 5 by the first and stays 5.00 by the second.
 */
const fixed = { kind: 0, money: '5.00' }
const discount = { kind: '2', discount: '8.50' }
const random = { kind: 3, money: '2.00', random_max_money: '18.80' }

// A random coupon shows 18.8 on offer, but 2 when held, as that place has no random wording and
// falls back to `money`. A threshold of '0.00' counts as none.
it.each<[CouponPlace, Coupon, string]>([
  ['offer', { ...fixed, min_money: '20.00' }, '满20减 5'],
  ['offer', { ...discount, min_money: 20.5 }, '满20.5元 8.50折'],
  ['offer', { ...random, min_money: 30 }, '满30最高可减 18.8'],
  ['offer', { ...fixed, min_money: '0.00' }, '无门槛券 ¥5'],
  ['offer', discount, '折扣券 8.5折'],
  ['offer', random, '最高可减 ¥18.8'],
  ['held', { ...random, min_money: 30 }, '满30减 2'],
  ['held', random, '无门槛券 ¥2'],
  ['shop', { ...fixed, min_money: '20.00' }, '满20可用 ¥5'],
  ['shop', { ...discount, min_money: 20 }, '满20可用 8.50折'],
  ['shop', fixed, '无门槛券 ¥5'],
  ['shop', discount, '折扣券 8.50折'],
  ['pack', { ...fixed, min_money: '20.00' }, '满20元使用 5元'],
  ['pack', discount, '无门槛券 8.50折'],
  ['order', { ...fixed, min_money: '20.00' }, '满¥20使用 ¥5'],
  ['order', { ...discount, min_money: '0.00' }, '无门槛 8.50折'],
  ['wallet', { ...fixed, min_money: '20.50' }, '满20.5元使用 ¥5.00'],
  ['wallet', { ...discount, min_money: '0.00' }, '无门槛券 8.50折'],
  ['expandable', { ...fixed, min_money: '20.50' }, '满20.50使用 5.00元'],
  ['expansion', { ...fixed, min_money: 0 }, '无门槛 ¥5.00'],
  ['batch', { ...random, min_money: '10.00' }, '满10可用 18.80元'],
  ['batch', fixed, '无门槛券 5.00元'],
  ['claimed', { ...random, min_money: '10.00' }, '满10.00可用 2.00元'],
  ['card', { ...fixed, min_money: '20.00' }, '满20.00元可用 ¥5.00'],
  ['card', { ...discount, min_money: 30 }, '满30打8.50折 8.50折'],
  ['card', discount, '无门槛 8.50折'],
])('%s: %o reads %s', (place, coupon, text) => {
  const { condition, value } = couponWords(coupon, place)
  expect(`${condition} ${value}`).toBe(text)
})
