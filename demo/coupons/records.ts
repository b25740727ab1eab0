import { records, writtenDay, type Operator } from '../protocol/operator'
import { users } from '../users/records'
import { held } from './seeds'
import { ofShop, terms, type Coupon, type Terms } from './terms'

export { terms, type Coupon }

export interface HeldCoupon extends Coupon {
  coupon_id: number
  expired_at: number
  expired_at_str: string
  amount_expansion_money: string
}

export type Group = 'new' | 'normal' | 'shop'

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

/** The coupons that people hold, by uid. */
const wallets = records('wallets', operator => {
  const [{ uid }] = users(operator)
  const wallet = held(operator).map(({ claimed = 0, ...coupon }, index) =>
    issued(operator, uid * 1000 + index + 1, coupon, operator.now() - claimed * DAY),
  )
  return new Map([[uid, wallet]])
})

export function walletOf(operator: Operator, uid: number) {
  const wallet = wallets(operator).get(uid) ?? []
  wallets(operator).set(uid, wallet)
  return wallet
}

/** Some coupons never expire. */
export const hasExpired = (operator: Operator, { expired_at }: HeldCoupon) =>
  expired_at > 0 && expired_at <= operator.now()

const DAY = 86_400

/** A user's own copy of a coupon. A random coupon's amount is drawn at this point. */
function issued(operator: Operator, id: number, coupon: Coupon, time = operator.now()): HeldCoupon {
  const expired_at = coupon.lifetime && time + coupon.lifetime * DAY
  const drawn = 1 + Math.random() * (Number(coupon.random_max_money) - 1)
  return {
    ...coupon,
    id,
    coupon_id: coupon.id,
    money: coupon.kind === 3 ? drawn.toFixed(2) : coupon.money,
    expired_at,
    expired_at_str: expired_at ? writtenDay(expired_at) : '2099-12-31',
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

/** Gives a coupon to an order of the past, whose id it gets. */
export function spend(operator: Operator, uid: number, id: number, coupon: Terms) {
  walletOf(operator, uid).push(issued(operator, id, { id, shop_id: 0, ...coupon }))
  return id
}
