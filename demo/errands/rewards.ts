import { climb } from '../orders/rewards'

const given = (money: number, off: number, num: number) => ({
  money,
  coupons: [{ coupon: { name: `${off}元跑腿券`, money: off }, num }],
})

/** The coupons that an errand earns once it is paid, by the sum in yuan. "0" stands for errands. */
export const payReturn = { rules: [given(20, 2, 1), given(50, 3, 2)], order_types: ['0'] }

export const rewardFor = (paid: number) =>
  climb(payReturn.rules, ({ money }) => money, paid).reached?.coupons ?? []
