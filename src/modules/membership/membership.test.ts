/*
 * Checks the pure helpers of membership with tables of inputs, mixing strings and numbers because
 * a Code can be either.
 */
import { expect, it } from 'vitest'
import { growthWords, memberDiscount, progress } from '.'

// A debt of 5 counts as 0 % yet raises what is missing to 105; 10 of 90 cents is 11.1 %, rounded
// down.
it.each([
  [30, '100', 30, 70, false],
  ['100.00', 100, 100, 0, true],
  [undefined, 100, 0, 100, false],
  [-5, 100, 0, 105, false],
  // In plain decimals these give 56 % and 0.7999….
  ['0.57', 1, 57, 0.43, false],
  [0.1, 0.9, 11, 0.8, false],
])('with %s of %s growth value %i %% are reached', (amount, val, percent, missing, isMember) => {
  expect(progress({ balance: { amount }, config: { val } })).toEqual({ percent, missing, isMember })
})

// A rate of 0 means no member price, just like 100.
it.each([
  ['66.50', '6.7折起'],
  [100, ''],
  [0, ''],
  [undefined, ''],
])('the best member rate %s reads "%s"', (rate, words) => {
  expect(memberDiscount(rate)).toBe(words)
})

it.each([
  ['complete', '完成订单，成长值+20', '立即下单'],
  ['consume', '每消费10元，成长值+20', '立即下单'],
  ['praise', '对店铺好评，成长值+20', '前往评价'],
  ['collect', '首次收藏店铺，成长值+20', '立即收藏'],
  ['birthday', '', '立即下单'],
])('growth by "%s" reads "%s", with the button %s', (type, rule, button) => {
  // Only the rule of consume contains an n for order_money to replace.
  const way = { name: '', type, amount: '20', order_money: 10 }
  expect(growthWords(way, false)).toEqual({ note: rule, button, isDone: false })
  expect(growthWords(way, true).isDone).toBe(type === 'collect')
})
