import type { Code } from '@/store/types'

interface Kind {
  /** What is paid for, where its outcome is awaited. */
  name?: string
  /** The record's field with the amount in yuan. Kinds without it use `total`. */
  amount?: string
  /** What the server must know besides the amount. */
  fields: (record: never) => object
}

interface Sum {
  id: Code
  total: Code
}

const post = {
  name: '信息发布',
  amount: 'total_fee',
  fields: ({ id }: { id: Code; total_fee?: Code; total?: Code }) => ({ service_id: id }),
}

const kinds = {
  order: {
    name: '订单',
    amount: 'total_price',
    fields: ({ pay_id }: { pay_id: Code; total_price: Code }) => ({ pay_id, order_id: 0 }),
  },
  run: {
    name: '跑腿',
    amount: 'actual',
    fields: ({ id }: { id: Code; actual: Code }) => ({ run_id: id }),
  },
  increase: {
    name: '跑腿加价',
    fields: ({ increase_id }: { increase_id: Code; total: Code }) => ({ increase_id }),
  },
  rider_give_reward: {
    name: '打赏',
    fields: ({ id, remark }: Sum & { remark: string }) => ({ order_id: id, remark }),
  },
  'social-info': post,
  'campus-info': post,
  'info-service': { fields: ({ id }: Sum) => ({ service_id: id }) },
  'info-recruit': { fields: ({ id }: Sum) => ({ recruit_id: id }) },
  'campus-task': { fields: ({ id }: Sum) => ({ task_id: id }) },
  'market-month_card': {
    name: '省钱卡',
    amount: 'order_amount',
    fields: ({ id }: { id: Code; order_amount?: Code }) => ({ month_card_order_id: id }),
  },
  'market-member_recharge': {
    name: '充值',
    amount: 'amount',
    fields: ({ id }: { id: Code; amount: Code }) => ({ member_recharge_id: id }),
  },
  'app-recharge': { fields: ({ json }: { json: string; total: Code }) => ({ json }) },
  'offline-code': { fields: ({ id }: Sum) => ({ pay_id: id }) },
} satisfies Record<string, Kind>

export type PaymentKind = keyof typeof kinds

/** What the record of a kind must hold. It may hold more, all of which the messenger gets. */
export type Payable<K extends PaymentKind> = Parameters<(typeof kinds)[K]['fields']>[0]

/** Undefined for a kind that only the app knows which has handed the payment over. */
export const kindOf = (kind: PaymentKind): Kind | undefined => kinds[kind]

/** What is to be paid, in yuan. */
export function totalOf<K extends PaymentKind>(kind: K, record: Payable<K>) {
  const { total, ...sums }: Record<string, Code | undefined> = { ...record }
  return sums[kindOf(kind)?.amount ?? ''] ?? total
}
