/*
 * Checks how a typed amount is capped at the balance, and which fault of a cash-out is told first.
 */
import { expect, it } from 'vitest'
import { atMost, faultOf, trimmed } from './cash-out'

// "一百" becomes NaN, which exceeds nothing, so it stays as typed for `faultOf` to judge.
it.each([
  ['35.50', '100', '35.50'],
  ['35.50', '35.501', '35.50'],
  ['35.50', '35.5', '35.5'],
  [35.5, '35.51', 35.5],
  ['9.90', '10', '9.90'],
  [0, '0.01', 0],
  ['35.50', '一百', '一百'],
  ['-3.00', '', ''],
])('of a balance of %s, %s takes out %s', (balance, typed, amount) =>
  expect(atMost(balance, typed)).toBe(amount),
)

const complete = { amount: ' 20 ', account: 'xiaolan', realname: '云小澜', remarks: '微信' }

// Where several fields fail, the earliest check wins: amount, account, name, then remarks.
it.each([
  ['', {}],
  ['提现金额必须大于0', { amount: '0.00', account: '' }],
  ['提现金额必须大于0', { amount: '1e1' }],
  ['请输入收款账户', { account: ' ', realname: '' }],
  ['请输入收款方姓名', { realname: ' ', remarks: '' }],
  ['请输入提现备注', { remarks: ' ' }],
])('what a cash-out lacks: %s', (fault, lacking) =>
  expect(faultOf(trimmed({ ...complete, ...lacking }))?.[1] ?? '').toBe(fault),
)
