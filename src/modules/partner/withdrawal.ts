import { partnerWithdraw } from '@/api/api-list'
import type { need } from '@/common/action'
import { mathFloor, thousandths } from '@/common/values/thousandths'
import type { Code } from '@/store/types'
import { fileWithdrawal, type EnteredWithdrawal } from '../withdrawal'
import type { PartnerAccount } from './account'

/** Who gets the money. */
export interface Payee {
  real_name: string
  alipay_account: string
  /** The picture of a code that takes payments. */
  pay_image: string
  /** Whether the partner fills in the code in place of the account. */
  byCode: boolean
}

export interface Withdrawal {
  /** As typed, or a number that the form has filled in. */
  amount: Code
  payee: Payee
  remark: string
}

interface WithdrawLog {
  createtime_text: string
  /** In thousandths. */
  amount: Code
  status: Code
  /** Why it was refused. */
  message?: string | null
}

declare module '@/api/replies' {
  interface Replies {
    '/market_partner/withdrawLogs': { data?: WithdrawLog[] | null }
  }
}

/** The payee of an earlier withdrawal. An account may be a bare number. */
export const knownPayee = ({
  real_name,
  alipay_account,
  pay_image,
}: PartnerAccount = {}): Payee => ({
  real_name: (alipay_account && real_name) || '',
  alipay_account: String(alipay_account || ''),
  pay_image: pay_image || '',
  byCode: Boolean(pay_image),
})

/** Whether everything is filled in. An amount of 0 counts only if the partner has typed it. */
export const isFilledIn = ({ amount, payee, remark }: Withdrawal) =>
  Boolean(
    amount && payee.real_name && remark && (payee.byCode ? payee.pay_image : payee.alipay_account),
  )

type Check = Parameters<typeof need>

const someAmount = ({ amount }: Withdrawal): Check => [
  thousandths(amount) > 0,
  '提现金额必须大于0',
  'amount',
]

const texts = ({ payee, remark }: Withdrawal, askForAccount: string): Check[] => [
  [payee.real_name.trim(), '请填写真实姓名', 'real_name'],
  payee.byCode
    ? [payee.pay_image, '请上传收款码', 'account']
    : [payee.alipay_account.trim(), askForAccount, 'account'],
  [remark.trim(), '请填写备注', 'remark'],
]

/** What an unfinished form lacks. Of several things, the last one is named. */
export const hintFor = (draft: Withdrawal) =>
  [someAmount(draft), ...texts(draft, '请填写支付宝帐号或微信号')].findLast(([holds]) => !holds)

/** The first thing that keeps a filled-in form from being sent. */
export const faultOf = (draft: Withdrawal, least: Code = 0) =>
  [
    [
      thousandths(draft.amount) >= Number(least),
      `最低提现${mathFloor(least)}元`,
      'amount',
    ] as Check,
    someAmount(draft),
    ...texts(draft, '请填写支付宝账号'),
  ].find(([holds]) => !holds)

export const withdrawalList = '/pagesPartner/partner-withdraw-record/partner-withdraw-record'

export const withdraw = ({ amount, payee, remark }: Withdrawal, entered: EnteredWithdrawal) =>
  fileWithdrawal({
    entered,
    records: withdrawalList,
    send() {
      const { real_name, alipay_account, pay_image } = payee
      const fields = { remark, real_name, alipay_account, pay_image }
      return partnerWithdraw({ ...fields, amount: thousandths(amount) })
    },
  })
