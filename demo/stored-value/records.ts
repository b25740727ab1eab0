import { terms, type Terms } from '../coupons/terms'
import { cents } from '../orders/basket'
import type { Call } from '../protocol/call'
import { records } from '../protocol/operator'
import { signedIn } from '../users/records'

const coupon = (count: number, name: string, more: Partial<Terms>) => ({
  ...terms(name, { lifetime: 30, ...more }),
  count,
})

/** What can be topped up: an amount to pay, and what comes for it. In yuan. */
export const packages = [
  { id: 1, recharge_amount: 20, get_amount: '20', give_amount: '0', give_coupons: [] },
  { id: 2, recharge_amount: 50, get_amount: '50', give_amount: '2.8', give_coupons: [] },
  {
    id: 3,
    recharge_amount: 100,
    get_amount: '100',
    give_amount: '0',
    give_coupons: [coupon(2, '充值专享外卖券', { money: '6.00', min_money: '30.00' })],
  },
  {
    id: 4,
    recharge_amount: 200,
    get_amount: '200',
    give_amount: '18.8',
    give_coupons: [
      coupon(3, '充值专享外卖券', { money: '6.00', min_money: '30.00' }),
      coupon(1, '充值专享跑腿券', { money: '5.00', uses: 1 }),
    ],
  },
  {
    id: 5,
    recharge_amount: 500,
    get_amount: '500',
    give_amount: '66.6',
    give_coupons: [
      coupon(5, '充值专享外卖券', { money: '8.00', min_money: '35.00' }),
      coupon(2, '周末聚餐折扣券', { kind: 2, discount: '8.5', min_money: '80.00' }),
      coupon(2, '充值专享跑腿券', { money: '5.00', uses: 1 }),
    ],
  },
]

interface TopUp {
  id: number
  uid: number
  pack: (typeof packages)[number]
  created_at: number
  /** 0 for not yet. */
  paid_at: number
}

export const topUps = records('topUps', (): TopUp[] => [])

const FIRST_ID = 700_001

/** Keeps a new top-up, which is still to be paid unless `paid_at` is given. */
export function begin({ operator }: Call, uid: number, pack: TopUp['pack'], paid_at = 0) {
  const all = topUps(operator)
  const topUp = { id: FIRST_ID + all.length, uid, pack, created_at: operator.now(), paid_at }
  all.push(topUp)
  return topUp
}

/** What a top-up adds to the stored value, in cents. */
export const creditOf = ({ pack }: TopUp) => cents(pack.get_amount) + cents(pack.give_amount)

const MONTH = 30 * 86_400

/** The caller's paid top-ups. Every regular has made one before. */
export function paidTopUps(call: Call) {
  const { uid } = signedIn(call)
  const paid = () => topUps(call.operator).filter(row => row.uid === uid && row.paid_at)
  if (call.mode === 'regulars' && !paid().length)
    begin(call, uid, packages[0], call.operator.now() - MONTH)
  return paid()
}
