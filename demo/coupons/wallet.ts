/*
 * Lists a customer's coupons as usable, used or expired, and expands those that allow a higher
 * amount. Usable and expired coupons come from the wallet, while used ones are gathered from the
 * orders and errands they were spent on. Expansion changes the held coupon in place, so later
 * lists show the new amount.
 */
import { allErrands } from '../errands/past'
import { isDropped as isCalledOff } from '../errands/progress'
import { couponsExpired, couponsLeft } from '../orders/effects'
import { allOrders } from '../orders/past'
import { isDropped, progress } from '../orders/progress'
import { page, refuse, Reply, type Call, type Endpoints } from '../protocol/call'
import { longNumber } from '../protocol/operator'
import { signedIn } from '../users/records'
import type { HeldCoupon } from './records'

/** What customers have used, with the order or the errand that they used it on. */
function used({ operator }: Call, uid: number) {
  // Dropped orders are left out, so a coupon does not count as used because of an order that fell
  // through; the errands below follow the same rule.
  const onOrders = allOrders(operator)
    .filter(order => order.uid === uid && !isDropped(progress(order, operator.now())))
    .map(({ id, created_at, priced }) => ({
      coupon: priced.used,
      used_at: created_at,
      order: { order_id: longNumber(created_at, id) },
    }))
  const onErrands = allErrands(operator)
    .filter(errand => errand.uid === uid && !isCalledOff(errand))
    .map(({ id, created_at, priced }) => ({
      coupon: priced.used,
      used_at: created_at,
      run: { long_id: longNumber(created_at, id) },
    }))
  // Orders and errands without a coupon map to an empty array and vanish; the rest are merged with
  // the latest use first.
  return [...onOrders, ...onErrands]
    .flatMap(({ coupon, ...use }) => (coupon ? { ...coupon, ...use } : []))
    .toSorted((a, b) => b.used_at - a.used_at)
}

/** The wallet's lists, by their status. */
const lists: ((call: Call, uid: number) => HeldCoupon[])[] = [
  ({ operator }, uid) => couponsLeft(operator, uid).toReversed(),
  used,
  ({ operator }, uid) => couponsExpired(operator, uid).toReversed(),
]

/**
 * The gain recorded on expansion doubles as the mark that it has happened; coupons are issued with
 * `0.00`.
 */
const hasExpanded = ({ amount_expansion_money }: HeldCoupon) => Number(amount_expansion_money) > 0

const expandable = ({ operator }: Call, uid: number) =>
  couponsLeft(operator, uid).filter(coupon => Number(coupon.expansion_high_money) > 0)

export const wallet = {
  '/coupon/all': call => {
    const { uid } = signedIn(call)
    const { status, uses, coupon_type } = call.fields
    // An unknown status falls back to the usable list. For `coupon_type`, `0` keeps everything,
    // `2` keeps coupons tied to a shop, and any other value keeps those with `shop_id` 0.
    const rows = (lists[Number(status)] ?? lists[0])(call, uid)
      .filter(coupon => Number(uses) < 0 || coupon.uses === Number(uses))
      .filter(({ shop_id }) => coupon_type === '0' || (coupon_type === '2') === shop_id > 0)
    return page(
      rows.map(coupon => ({ ...coupon, status: Number(status) })),
      call,
    )
  },

  '/coupon/getExpansionCoupons': call => {
    const rows = expandable(call, signedIn(call).uid)
      .filter(coupon => hasExpanded(coupon) === (call.fields.status === '1'))
      .map(coupon => ({
        ...coupon,
        coupon: { name: coupon.name, uses: coupon.uses },
        expansion: {
          content: {
            money_high: coupon.expansion_high_money,
            show_money_high: 0,
            open_min_money: coupon.expansion_min_money ? 1 : 0,
            show_min_money_high: coupon.expansion_min_money ?? 0,
          },
        },
      }))
    // The page size goes out as `per_page` here, where `/coupon/all` calls it `per`.
    const { per, ...reply } = page(rows, call).body
    return new Reply({ ...reply, per_page: per })
  },

  '/coupon/expansion': call => {
    // The search covers the caller's own usable coupons that can expand, so a foreign, spent or
    // expired id ends in the same refusal.
    const coupon = expandable(call, signedIn(call).uid).find(
      ({ id }) => String(id) === call.fields.coupon_item_id,
    )
    if (!coupon) return refuse('优惠券已失效')
    if (hasExpanded(coupon)) refuse('这张券已经膨胀过了')
    const { money, expansion_high_money, expansion_min_money } = coupon
    // From 20.00 to 50.00 this stores 30.00, which also blocks a second expansion.
    coupon.amount_expansion_money = (Number(expansion_high_money) - Number(money)).toFixed(2)
    coupon.money = expansion_high_money
    // The threshold rises only if the coupon names a new one, as from 168.00 to 188.00; otherwise
    // it stays.
    coupon.min_money = expansion_min_money ?? coupon.min_money
    return { money: coupon.money, min_money: coupon.min_money, expired_at: coupon.expired_at }
  },
} satisfies Endpoints
