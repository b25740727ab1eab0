import { sum } from '../orders/basket'
import { allOrders } from '../orders/past'
import { totalOf } from '../orders/records'
import { refuse } from '../protocol/call'
import { longNumber, records, type Operator } from '../protocol/operator'
import { users } from '../users/records'
import { salesUntil, teamSince, type Member, type Sale } from './seed'

/** All amounts are in thousandths of a yuan. */
interface Withdrawal {
  at: number
  amount: number
  /** 0 being checked, 1 paid, 2 refused. */
  status: 0 | 1 | 2
  message: string
}

interface Payee {
  real_name: string
  alipay_account: string
  pay_image: string
}

export interface Partner {
  uid: number
  team: Member[]
  teamSales: Sale[]
  /** The newest first. */
  withdrawals: Withdrawal[]
  payee: Payee
}

const DAY = 86_400
const unknown = { real_name: '', alipay_account: '', pay_image: '' }

const partners = records('partners', operator => {
  const [{ uid }] = users(operator)
  const now = operator.now()
  const team = teamSince(now)
  const withdrawals: Withdrawal[] = [
    { at: now - 6 * DAY, amount: 20_000, status: 1, message: '' },
    {
      at: now - 9 * DAY,
      amount: 20_000,
      status: 2,
      message: '收款账号与真实姓名不符，请核对后重新申请',
    },
    { at: now - 21 * DAY, amount: 15_500, status: 1, message: '' },
  ]
  const payee = { ...unknown, real_name: '林小满', alipay_account: 'xiaolan@example.com' }
  return new Map<number, Partner>([
    [uid, { uid, team, teamSales: salesUntil(now, team), withdrawals, payee }],
  ])
})

export function partnerOf(operator: Operator, uid: number) {
  const partner = partners(operator).get(uid) ?? {
    uid,
    team: [],
    teamSales: [],
    withdrawals: [],
    payee: unknown,
  }
  partners(operator).set(uid, partner)
  return partner
}

/** What the partner and their team have bought, the newest first. */
export function salesOf(operator: Operator, { uid, teamSales }: Partner) {
  const own = allOrders(operator)
    .filter(order => order.uid === uid && order.paid_at)
    .map((order): Sale => ({
      order_no: longNumber(order.created_at, order.id),
      at: order.paid_at,
      paid: totalOf(order) * 10,
      isRefunded: !!order.cancelled_at,
    }))
  return [...own, ...teamSales].toSorted((one, other) => other.at - one.at)
}

/** What a sale earns the partner, by the level of the buyer. Their own purchases count as level 1. */
const percent = { 1: 8, 2: 4, 3: 2 }

export const levelOf = ({ buyer }: Sale) => buyer?.level ?? 1
/** In whole cents, so that the sums on the screen add up. */
export const incomeOf = (sale: Sale) => Math.round((sale.paid * percent[levelOf(sale)]) / 1000) * 10

/** 0 may still be refunded, 1 counts, 2 was refunded. */
export const statusOf = ({ at, isRefunded }: Sale, now: number) =>
  isRefunded ? 2 : now - at < DAY ? 0 : 1

export const income = (sales: Sale[]) => sum(sales.map(incomeOf))

const MIN_WITHDRAW = 5_000

export function accountOf(operator: Operator, partner: Partner) {
  const { withdrawals, payee } = partner
  const settled = salesOf(operator, partner).filter(sale => statusOf(sale, operator.now()) === 1)
  const withdrawn = (status: number) =>
    sum(withdrawals.filter(entry => entry.status === status).map(({ amount }) => amount))
  const total_income_money = income(settled)
  return {
    total_income_money,
    withdraw_money: withdrawn(1),
    withdrawing_money: withdrawn(0),
    balance: total_income_money - withdrawn(1) - withdrawn(0),
    self_buy_money: income(settled.filter(({ buyer }) => !buyer)),
    min_withdraw: MIN_WITHDRAW,
    ...payee,
  }
}

/** How long it takes until a withdrawal is paid or refused, in seconds. */
const CHECKED = 30

/** With this word in its remark, a withdrawal is refused. */
const TRIAL = '测试'

export function withdraw(
  operator: Operator,
  partner: Partner,
  { amount, remark, ...payee }: Payee & { amount: number; remark: string },
) {
  const at = operator.now()
  if (!Number.isInteger(amount) || amount <= 0) refuse('提现金额不正确')
  if (amount < MIN_WITHDRAW) refuse(`最低提现${MIN_WITHDRAW / 1000}元`)
  if (amount > accountOf(operator, partner).balance) refuse('可提现金额不足')
  if (!payee.real_name.trim() || !remark.trim()) refuse('请填写真实姓名和备注')
  if (!payee.alipay_account.trim() && !payee.pay_image) refuse('请填写收款账号或上传收款码')

  partner.payee = payee
  const withdrawal: Withdrawal = { at, amount, status: 0, message: '' }
  partner.withdrawals.unshift(withdrawal)
  operator.after(CHECKED, () =>
    Object.assign(
      withdrawal,
      remark.includes(TRIAL)
        ? { status: 2, message: `备注中有“${TRIAL}”，如需提现请重新申请` }
        : { status: 1 },
    ),
  )
}
