import { give } from '../coupons/records'
import { records, type Operator } from '../protocol/operator'
import type { ShopRecord } from '../shops/catalogue'
import { planOf, type Plan } from './plans'

interface Change {
  shop_id: number
  uid: number
  remark: string
  /** Below 0 for a deduction. */
  amount: number
  time: number
}

const DAY = 86_400
const DEMO = 20_001

/** The demo customer has one order behind them at 麦田面包房, and is a regular at 北门铜锅涮肉. */
const seeds: [shop: number, daysAgo: number, remark: string, amount: number][] = [
  ...[290, 251, 214, 180, 133, 96, 61, 34].flatMap((daysAgo): typeof seeds => [
    [1403, daysAgo, '完成订单', 20],
    [1403, daysAgo, '消费满额', 30],
  ]),
  [1403, 288, '首次收藏店铺', 15],
  [1403, 133, '好评店铺', 15],
  [1403, 60, '订单退款', -50],
  [1403, 5, '完成订单', 20],
  [1403, 5, '消费满额', 35],
  [1402, 7, '完成订单', 20],
  [1402, 7, '消费满额', 10],
]

const growth = records('growth', (operator): Change[] =>
  seeds.map(([shop_id, daysAgo, remark, amount]) => ({
    shop_id,
    uid: DEMO,
    remark,
    amount,
    time: operator.now() - daysAgo * DAY,
  })),
)

/** What changed a customer's growth value in a shop, newest first. */
export const changesOf = (operator: Operator, shop: ShopRecord, uid = 0) =>
  growth(operator)
    .filter(change => change.shop_id === shop.id && change.uid === uid)
    .toSorted((one, other) => other.time - one.time)

export const growthOf = (...whose: Parameters<typeof changesOf>) =>
  changesOf(...whose).reduce((sum, { amount }) => sum + amount, 0)

export const isMember = (operator: Operator, shop: ShopRecord, uid = 0) =>
  !!shop.open_shop_vip && growthOf(operator, shop, uid) >= planOf(shop.id).val

type Deed = Plan['configs'][number]['type']

const remarks: Record<Deed, string> = {
  complete: '完成订单',
  consume: '消费满额',
  praise: '好评店铺',
  collect: '首次收藏店铺',
}

/** The growth value for a deed. Only a customer's first favourite of the shop counts. */
function worth(operator: Operator, shop: ShopRecord, uid: number, deed: Deed, spent: number) {
  const way = planOf(shop.id).configs.find(({ type }) => type === deed)
  const isRepeated = changesOf(operator, shop, uid).some(({ remark }) => remark === remarks.collect)
  if (!way || (deed === 'collect' && isRepeated)) return 0
  return way.amount * (way.order_money ? Math.floor(spent / way.order_money) : 1)
}

function giveCoupons(
  operator: Operator,
  { id: shop_id, name, image_url }: ShopRecord,
  uid: number,
) {
  for (const { count, ...coupon } of planOf(shop_id).coupons)
    for (let piece = 0; piece < count; piece++)
      give(operator, uid, { id: 43, shop_id, shop: { name, image_url }, ...coupon })
}

/** Adds growth value. Whoever becomes a member by it gets the shop's coupons for members. */
export function earn(operator: Operator, shop: ShopRecord, uid: number, deed: Deed, spent = 0) {
  const was = isMember(operator, shop, uid)
  const takesPart = shop.open_shop_vip && (shop.takes_members || was)
  const amount = takesPart ? worth(operator, shop, uid, deed, spent) : 0
  if (!amount) return
  const change = { shop_id: shop.id, uid, remark: remarks[deed], amount, time: operator.now() }
  growth(operator).push(change)
  if (!was && isMember(operator, shop, uid)) giveCoupons(operator, shop, uid)
}
