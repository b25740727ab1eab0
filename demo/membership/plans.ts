import { terms } from '../coupons/records'

type Type = 'complete' | 'consume' | 'praise' | 'collect'

/** A way to earn growth value. */
interface Way {
  name: string
  type: Type
  amount: number
  /** For spending: `amount` is earned for each of so many yuan. */
  order_money?: number
}

export interface Plan {
  /** The growth value that makes a member. */
  val: number
  /** Ends each membership with the year. */
  isYearly?: boolean
  configs: Way[]
  coupons: (ReturnType<typeof terms> & { count: number })[]
}

const ways = (complete: number, perTen: number): Way[] => [
  { name: '下单奖励', type: 'complete', amount: complete },
  { name: '消费奖励', type: 'consume', amount: perTen, order_money: 10 },
  { name: '好评奖励', type: 'praise', amount: 15 },
  { name: '收藏奖励', type: 'collect', amount: 15 },
]

const usual: Plan = { val: 200, configs: ways(20, 5), coupons: [] }

const plans: Record<number, Plan> = {
  1402: {
    val: 100,
    configs: ways(20, 10),
    coupons: [
      { ...terms('会员面包券', { money: '5.00', min_money: '20.00', lifetime: 30 }), count: 2 },
      { ...terms('会员下午茶券', { kind: 2, discount: '8.5', lifetime: 15 }), count: 1 },
    ],
  },
  1403: {
    val: 300,
    isYearly: true,
    configs: ways(20, 5),
    coupons: [{ ...terms('会员涮肉券', { money: '15.00', min_money: '120.00' }), count: 1 }],
  },
}

export const planOf = (shop: number) => plans[shop] ?? usual
