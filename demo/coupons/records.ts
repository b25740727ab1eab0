import { records, type Operator } from '../protocol/operator'
import { shops } from '../shops/catalogue'
import { users } from '../users/records'

/** `kind` 2 is a discount in tenths of the price, 3 a random amount, and any other a fixed amount. */
interface Terms {
  name: string
  kind: number
  money: string
  discount: string
  random_max_money: string
  min_money: string
  lifetime: number
  expansion_high_money: string
  /** 1 for errands, 0 for takeaway orders. */
  uses: 0 | 1
}

export interface Coupon extends Terms {
  id: number
  shop_id: number
  shop?: { name: string; image_url: string }
}

export interface HeldCoupon extends Coupon {
  coupon_id: number
  expired_at: number
  expired_at_str: string
  amount_expansion_money: string
}

export type Group = 'new' | 'normal' | 'shop'

export const terms = (name: string, more: Partial<Terms>): Terms => ({
  name,
  kind: 1,
  money: '0.00',
  discount: '',
  random_max_money: '0.00',
  min_money: '0.00',
  lifetime: 7,
  expansion_high_money: '0.00',
  uses: 0,
  ...more,
})

function ofShop(operator: Operator, shop_id: number) {
  const { name, image_url } = shops(operator).find(({ id }) => id === shop_id)!
  return { shop_id, shop: { name, image_url } }
}

/** The coupons that can be claimed, in the groups that the app uses. */
export const offers = records('offers', (operator): Record<Group, Coupon[]> => ({
  new: [
    { id: 1, shop_id: 0, ...terms('新人见面礼', { money: '8.00' }) },
    { id: 2, shop_id: 0, ...terms('新人外卖券', { money: '12.00', min_money: '35.00' }) },
    { id: 3, shop_id: 0, ...terms('新人折扣券', { kind: 2, discount: '8.5', min_money: '20.00' }) },
  ],
  normal: [
    {
      id: 11,
      shop_id: 0,
      ...terms('午餐加油券', { money: '5.00', min_money: '25.00', expansion_high_money: '10.00' }),
    },
    {
      id: 12,
      shop_id: 0,
      ...terms('手气红包', { kind: 3, random_max_money: '8.80', min_money: '15.00', lifetime: 3 }),
    },
  ],
  shop: [
    {
      id: 21,
      ...ofShop(operator, 1101),
      ...terms('第二杯半价', { money: '7.00', min_money: '28.00' }),
    },
    { id: 22, ...ofShop(operator, 1001), ...terms('老主顾券', { kind: 0, money: '3.00' }) },
  ],
}))

/** The seeded customer has coupons for errands. One of them is for long ways only. */
const errandCoupons = [
  terms('跑腿立减券', { money: '2.00', min_money: '6.00', lifetime: 30, uses: 1 }),
  terms('跑腿折扣券', { kind: 2, discount: '8.5', min_money: '12.00', lifetime: 30, uses: 1 }),
  terms('远途跑腿券', { money: '10.00', min_money: '60.00', lifetime: 30, uses: 1 }),
]

/** The coupons that people hold, by uid. */
const wallets = records('wallets', operator => {
  const [{ uid }] = users(operator)
  const held = errandCoupons.map((coupon, index) =>
    issued(operator, uid * 1000 + index + 1, { id: 51 + index, shop_id: 0, ...coupon }),
  )
  return new Map([[uid, held]])
})

export function walletOf(operator: Operator, uid: number) {
  const wallet = wallets(operator).get(uid) ?? []
  wallets(operator).set(uid, wallet)
  return wallet
}

const DAY = 86_400
const twoDigits = (number: number) => String(number).padStart(2, '0')

function dateText(seconds: number) {
  const date = new Date(seconds * 1000)
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(twoDigits).join('-')
}

/** A user's own copy of a coupon. A random coupon's amount is drawn at this point. */
function issued(operator: Operator, id: number, coupon: Coupon): HeldCoupon {
  const expired_at = operator.now() + coupon.lifetime * DAY
  const drawn = 1 + Math.random() * (Number(coupon.random_max_money) - 1)
  return {
    ...coupon,
    id,
    coupon_id: coupon.id,
    money: coupon.kind === 3 ? drawn.toFixed(2) : coupon.money,
    expired_at,
    expired_at_str: dateText(expired_at),
    amount_expansion_money: '0.00',
  }
}

/** Puts a coupon into a user's wallet. */
export function give(operator: Operator, uid: number, coupon: Coupon) {
  const wallet = walletOf(operator, uid)
  const held = issued(operator, uid * 1000 + wallet.length + 1, coupon)
  wallet.push(held)
  return held
}
