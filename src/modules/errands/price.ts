import { cents } from '@/common/values'
import type { SpecialSetting } from '@/store/types'
import { isPrint } from './form'
import type { RunFeeDetailLine, RunPriceQuote, RunType } from './records'

const line = (price: unknown, description: string, unit = '元'): RunFeeDetailLine => ({
  price: cents(price) / 100,
  description,
  unit,
})

/** The lines that are above 0. */
const above = (lines: [amount: unknown, sign: 1 | -1, ...words: [string, string?]][]) =>
  lines
    .filter(([amount]) => Number(amount) > 0)
    .map(([amount, sign, ...words]) => line(sign * Number(amount), ...words))

/** What the customer adds to the runner's fee: the tip and the budget, or the prints. */
export const chargeLines = ({ tips, price }: RunPriceQuote, errand?: RunType) =>
  above([
    [tips, 1, '服务小费'],
    [price, 1, isPrint(errand) ? '打印费用' : '预算金额'],
  ])

/** The discounts, then the fees that the server names. */
export const feeLines = (quote: RunPriceQuote, words: SpecialSetting) => [
  ...above([
    [quote.first_discount, -1, '首单立减'],
    [quote.coupon_discount, -1, '优惠券'],
    [
      quote.member_store_value_discount,
      -1,
      `账户${words.custom_recharge_name ?? '储值'}`,
      words.custom_recharge_unit ?? '元',
    ],
  ]),
  ...(quote.literal ?? []).map(({ n, p }) => line(p, n)),
]

/** What the coupon and the first order take off, in yuan. */
export const savedBy = ({ coupon_discount, first_discount }: RunPriceQuote) =>
  (cents(coupon_discount) + cents(first_discount)) / 100
