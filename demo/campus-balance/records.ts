/*
 * Keeps a ledger of changes and a list of cash-outs, both begun from the seed for the first user.
 * No balance is stored: balanceOf adds up a user's changes, so money moves only by booking a row.
 * cashOut books the money out at once and settles the request later through the operator's timer.
 */
import { sum, typedCents } from '../orders/basket'
import { refuse, type Call } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'
import { users } from '../users/records'
import { CASH_OUT, RETURN, seed } from './seed'

interface Change {
  id: number
  uid: number
  describe: string
  /** Cents, below 0 for money that went out. */
  amount: number
  time: number
}

interface CashOut {
  uid: number
  time: number
  amount: number
  /** 0 being checked, 1 paid, 2 refused. */
  status: number
  message: string
  realname: string
}

const FIRST = 810_001

/** What students have earned and drawn, the newest first. */
export const changes = records('campusChanges', (operator): Change[] => {
  const [{ uid }] = users(operator)
  // Ids fall with age: the seed's 33 rows run from 810_033 down to 810_001, and the next one
  // booked gets 810_034.
  return seed(operator.now()).changes.map((change, index, { length }) => ({
    ...change,
    uid,
    id: FIRST + length - 1 - index,
  }))
})

/** The newest first. */
export const cashOuts = records('campusCashOuts', (operator): CashOut[] => {
  const [{ uid, nick_name }] = users(operator)
  return seed(operator.now()).cashOuts.map(row => ({ ...row, uid, realname: nick_name }))
})

export function book(operator: Operator, uid: number, describe: string, amount: number) {
  const all = changes(operator)
  // The count covers all users' rows, so an id is unique as long as rows are only added.
  all.unshift({ id: FIRST + all.length, uid, describe, amount, time: operator.now() })
}

export const isOf =
  (uid: number) =>
  (row: { uid: number }): boolean =>
    row.uid === uid

export const balanceOf = (operator: Operator, uid: number) =>
  sum(
    changes(operator)
      .filter(isOf(uid))
      .map(({ amount }) => amount),
  )

/** How long it takes until a cash-out is paid or refused, in seconds. */
const CHECKED = 30

/** With this word in its remark, a cash-out is refused. */
const TRIAL = '测试'

export function cashOut(operator: Operator, uid: number, fields: Call['fields']) {
  const { account = '', realname = '', remarks = '' } = fields
  // An amount that can't be read and an amount of 0 are both falsy and refused here. The steps
  // below rely on refuse not returning.
  const amount = typedCents(fields.amount) || refuse('提现金额不正确')
  if (amount > balanceOf(operator, uid)) refuse('可提现金额不足')
  if (!account.trim() || !realname.trim()) refuse('请填写收款账户和收款方姓名')
  if (!remarks.trim()) refuse('请在备注中注明微信或支付宝')

  // Booked before the check, so that a second request can't draw the same money while this one
  // waits.
  book(operator, uid, CASH_OUT, -amount)
  // The list and the timer hold this same object, so setting its status and message later changes
  // what is listed.
  const filed: CashOut = { uid, time: operator.now(), amount, status: 0, message: '', realname }
  cashOuts(operator).unshift(filed)
  operator.after(CHECKED, () => {
    const isRefused = remarks.includes(TRIAL)
    filed.status = isRefused ? 2 : 1
    if (!isRefused) return
    filed.message = `备注中有“${TRIAL}”，如需提现请重新申请`
    // The row that took the money stays in the ledger, and a second one evens it out.
    book(operator, uid, RETURN, amount)
  })
}
