/*
 * Checks the two stages of a withdrawal form and the payee it starts with. An unfinished form gets
 * a hint for the last thing missing, a filled-in one the first fault that stops it.
 */
import { expect, it } from 'vitest'
import { faultOf, hintFor, isFilledIn, knownPayee, type Payee, type Withdrawal } from '.'

const payee: Payee = { real_name: '周江', alipay_account: 'zhou', pay_image: '', byCode: false }
const complete: Withdrawal = { amount: '5', payee, remark: '支付宝' }
const coded = { ...payee, alipay_account: '', pay_image: '/code.png', byCode: true }

// A space counts as filled in, and only the later check trims it. With 4.999 the amount is 4999
// against 5000, so the minimum is reported before the blank remark. Without a minimum, "0" passes
// that first check and fails the next.
it.each([
  ['', 5000, { ...complete }],
  ['', 5000, { ...complete, payee: coded }],
  ['', 2010, { ...complete, amount: '2.01' }],
  ['最低提现5元', 5000, { ...complete, amount: '4.999', remark: ' ' }],
  ['最低提现5元', 5000, { ...complete, amount: '0' }],
  ['提现金额必须大于0', undefined, { ...complete, amount: '0' }],
  ['请填写真实姓名', 0, { ...complete, payee: { ...payee, real_name: ' ' }, remark: ' ' }],
  ['请填写支付宝账号', 0, { ...complete, payee: { ...payee, alipay_account: ' ' } }],
  ['请填写备注', 0, { ...complete, remark: ' ' }],
])('a filled-in form: %s (at least %s)', (fault, least, draft) => {
  expect(isFilledIn(draft)).toBe(true)
  expect(faultOf(draft, least)?.[1] ?? '').toBe(fault)
})

// The number 0 leaves the form unfinished, unlike the typed "0" above. The last row lacks
// everything and names the remark.
it.each([
  ['提现金额必须大于0', { ...complete, amount: '' }],
  ['提现金额必须大于0', { ...complete, amount: 0 }],
  ['请填写真实姓名', { ...complete, amount: '', payee: { ...payee, real_name: '' } }],
  ['请填写支付宝帐号或微信号', { ...complete, payee: { ...coded, byCode: false } }],
  ['请上传收款码', { ...complete, payee: { ...payee, byCode: true } }],
  ['请填写备注', { amount: '', payee: { ...payee, real_name: '' }, remark: '' }],
])('an unfinished form: %s', (hint, draft) => {
  expect(isFilledIn(draft)).toBe(false)
  expect(hintFor(draft)?.[1]).toBe(hint)
})

// A name is kept only along with an account, so the second payee loses it and starts with the
// code.
it.each([
  [
    { real_name: null, alipay_account: 13800001111, pay_image: '' },
    { real_name: '', alipay_account: '13800001111' },
  ],
  [
    { real_name: '周江', alipay_account: null, pay_image: '/code.png' },
    { pay_image: '/code.png', byCode: true },
  ],
])('fills in the payee of %j', (known, filled) => {
  const blank = { real_name: '', alipay_account: '', pay_image: '', byCode: false }
  expect(knownPayee(known)).toEqual({ ...blank, ...filled })
})
