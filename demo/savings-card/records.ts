import { give, terms } from '../coupons/records'
import { growBy } from '../levels/tasks'
import { records, type Operator } from '../protocol/operator'

type Terms = ReturnType<typeof terms>

interface Pack {
  id: number
  name: string
  /** In thousandths of a yuan, like all prices here. */
  amount: number
  coupons?: Terms[]
}

export const DAYS = 31
const lasting = (name: string, more: Partial<Terms>) => terms(name, { lifetime: DAYS, ...more })

export const prices = records('savingsCardPrices', () => ({
  first_pay_fee: 2_900,
  pay_fee: 9_900,
  origin_fee: 15_000,
}))

export const coupons = [
  lasting('无门槛外卖券', { money: '5.00' }),
  lasting('午餐满减券', { money: '6.00', min_money: '30.00' }),
  lasting('夜宵折扣券', { kind: 2, discount: '8.5', min_money: '40.00' }),
  lasting('跑腿券', { money: '3.00', min_money: '8.00', uses: 1 }),
  lasting('周末聚餐券', { money: '15.00', min_money: '100.00' }),
]

export const packs: Pack[] = [
  {
    id: 1,
    name: '工作日午餐包',
    amount: 3_900,
    coupons: [
      lasting('午餐加量券', { money: '4.00', min_money: '20.00' }),
      lasting('午餐加量券', { money: '4.00', min_money: '20.00' }),
      lasting('下午茶券', { money: '3.00' }),
    ],
  },
  {
    id: 2,
    name: '跑腿加量包',
    amount: 1_900,
    coupons: [
      lasting('跑腿加量券', { money: '2.50', min_money: '8.00', uses: 1 }),
      lasting('跑腿折扣券', { kind: 2, discount: '9', uses: 1 }),
    ],
  },
  // Holds a surprise.
  { id: 3, name: '神秘惊喜包', amount: 990 },
]

/** Which coupons the pack without a list turns out to hold. */
const surprise = [lasting('惊喜无门槛券', { money: '2.00' })]

interface Holder {
  /** How many cards they have bought. */
  count: number
  expires: number
  /** The packs bought with the present card. */
  packs: Set<Pack>
}

const holders = records('savingsCardHolders', () => new Map<number, Holder>())

export function holderOf(operator: Operator, uid: number) {
  const holder = holders(operator).get(uid) ?? { count: 0, expires: 0, packs: new Set() }
  holders(operator).set(uid, holder)
  return holder
}

export const hasCard = (operator: Operator, uid: number) =>
  holderOf(operator, uid).expires > operator.now()

/** What a pack costs this customer, or the card if no pack is given. */
export function priceOf(operator: Operator, uid: number, pack?: Pack) {
  const { first_pay_fee, pay_fee } = prices(operator)
  return pack?.amount ?? (holderOf(operator, uid).count ? pay_fee : first_pay_fee)
}

/** Why a customer can't buy a pack, or the card if no pack is given. */
export function refusal(operator: Operator, uid: number, pack?: Pack) {
  const isHolder = hasCard(operator, uid)
  if (!pack) return isHolder && '您的省钱卡还在有效期内'
  if (!isHolder) return '请先开通省钱卡'
  return holderOf(operator, uid).packs.has(pack) && '您已购买过该加量包'
}

export function handOver(operator: Operator, uid: number, pack?: Pack) {
  const holder = holderOf(operator, uid)
  if (pack) {
    holder.packs.add(pack)
  } else {
    holder.count++
    holder.expires = operator.now() + DAYS * 86_400
    holder.packs.clear()
    growBy(operator, uid, 'month_card')
  }
  for (const coupon of pack ? (pack.coupons ?? surprise) : coupons)
    give(operator, uid, { id: 90, shop_id: 0, ...coupon })
}

interface CardOrder {
  id: number
  uid: number
  /** Missing if the card itself was ordered. */
  pack?: Pack
  amount: number
  isPaid: boolean
}

export const cardOrders = records('savingsCardOrders', (): CardOrder[] => [])
