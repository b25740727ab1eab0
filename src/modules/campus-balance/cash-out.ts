import type { need } from '@/common/action'
import { thousandths } from '@/common/values/thousandths'
import type { Code } from '@/store/types'

export interface CashOut {
  amount: Code
  /** Where the money goes. The remark tells whose account it is, WeChat's or Alipay's. */
  account: string
  realname: string
  remarks: string
}

export const blank: CashOut = { amount: '', account: '', realname: '', remarks: '' }

/**
 * A typed amount, or the whole balance if that is less. Numbers are exact enough to compare amounts,
 * though not to calculate with them.
 */
export const atMost = (balance: Code, typed: Code) =>
  typed && Number(typed) > Number(balance) ? balance : typed

export const isFilledIn = (draft: CashOut) => Object.values(draft).every(Boolean)

export const trimmed = ({ amount, account, realname, remarks }: CashOut) => ({
  remarks: remarks.trim(),
  amount: String(amount).trim(),
  account: account.trim(),
  realname: realname.trim(),
})

/** The first thing that keeps a trimmed cash-out from being filed. */
export function faultOf({ amount, account, realname, remarks }: ReturnType<typeof trimmed>) {
  const checks: Parameters<typeof need>[] = [
    [thousandths(amount) > 0, '提现金额必须大于0', 'amount'],
    [account, '请输入收款账户', 'account'],
    [realname, '请输入收款方姓名', 'realname'],
    [remarks, '请输入提现备注', 'remarks'],
  ]
  return checks.find(([holds]) => !holds)
}
