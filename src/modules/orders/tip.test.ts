/*
 * Checks which typed tips are refused and with what message, and which choices a customer is
 * offered. The table runs each amount against a limit, where undefined stands for a tip that
 * passes.
 */
import { expect, it } from 'vitest'
import { tipChoices, tipFault } from '.'

const none = '请添加打赏金额'

// 1.005 is within the limit and fails only for its third decimal, while 2.500 passes because its
// extra digit is a zero.
it.each<[string, number, string | undefined]>([
  ['', 50, none],
  ['0', 50, none],
  ['.', 50, none],
  ['abc', 50, none],
  ['5元', 50, none],
  ['-5', 50, none],
  ['1e9', 0, none],
  ['0x10', 50, none],
  ['0.09', 50, '最低打赏金额不得低于0.1元'],
  ['50.01', 50, '最大打赏金额不得超过50元'],
  ['1.005', 50, '打赏金额最多保留两位小数'],
  ['0.1', 50, undefined],
  [' 50 ', 50, undefined],
  ['2.500', 50, undefined],
  ['99999.99', 0, undefined],
])('judges a tip of "%s" with the limit %d', (money, limit, fault) => {
  expect(tipFault(money, limit)).toBe(fault)
})

it('offers the operator’s amounts, then an own one where that is allowed', () => {
  const offered = (config: object | null) => tipChoices({ config }).map(({ money }) => money)
  const reward_rules = [{ money: 2 }]
  expect(offered({ reward_rules, open_custom_money: '1' })).toEqual([2, '自定义'])
  expect(offered({ reward_rules, open_custom_money: '0' })).toEqual([2])
  expect(offered({ open_custom_money: 1 })).toEqual(['自定义'])
  expect(offered(null)).toEqual([])
})
