import { cents } from '../orders/basket'
import { payables } from '../payment/records'
import { records, type Operator } from '../protocol/operator'

interface Due {
  title: string
  /** Cents. */
  amount: number
  isPaid?: true
}

/** What is paid in the app without having been ordered there, by trade number or pay record. */
const dues = records(
  'outsideDues',
  () =>
    new Map<string, Due>([
      ['SW2024110001', { title: '云澜自来水 11 月水费', amount: 6_835 }],
      ['SW2024110002', { title: '云澜自来水 12 月水费', amount: 1_990 }],
    ]),
)

export function owe(operator: Operator, prefix: string, due: Due) {
  const id = prefix + (700_001 + dues(operator).size)
  dues(operator).set(id, due)
  return id
}

export function unpaid(operator: Operator, id = '') {
  const due = dues(operator).get(id)
  return due?.isPaid ? undefined : due
}

const payable: (typeof payables)[string] = {
  bill(operator, id) {
    const due = unpaid(operator, id)
    return due && { title: due.title, amount: due.amount / 100 }
  },
  paid(operator, id) {
    const due = unpaid(operator, id)
    if (due) due.isPaid = true
  },
}
payables['offline-code'] = payable
payables['app-recharge'] = payable

/** Shops that sell top-ups, and what they give on top. Yuan. */
export const packages: Partial<Record<string, { money: number; name: string; give: number }[]>> = {
  1304: [
    { money: 100, name: '约 5 桶水', give: 10 },
    { money: 200, name: '约 10 桶水', give: 30 },
    { money: 500, name: '全家喝一年', give: 100 },
    { money: 20, name: '先尝一桶', give: 0 },
  ],
}

interface RechargeCode {
  title: string
  /** The unit in which the app names the amounts of this code. */
  unit: 'cents' | 'yuan'
  /** In that unit. */
  amounts: number[]
}

export const rechargeCodes: Partial<Record<string, RechargeCode>> = {
  'XY-3302': {
    title: '澜江大学校园卡充值',
    unit: 'cents',
    amounts: [1_000, 2_000, 5_000, 10_000, 20_000],
  },
  'SK-1304': {
    title: '清泉桶装水 水卡充值',
    unit: 'yuan',
    amounts: packages[1304]!.map(({ money }) => money),
  },
}

export const inCents = ({ unit }: RechargeCode, amount: number) =>
  unit === 'cents' ? amount : cents(amount)
