import { couponsLeft } from '../orders/effects'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { records } from '../protocol/operator'
import { signedIn } from '../users/records'
import { give, offers, walletOf, type Coupon, type Group, type HeldCoupon } from './records'
import { unfit, type Way } from './terms'
import { wallet } from './wallet'

/**
 * When the home is to show guests their coupons. They get to see the home itself first, and the
 * coupons not too often.
 */
const greeting = records('greeting', operator => ({ due: operator.now() + 60 }))
const BETWEEN_GREETINGS = 3600

/** What a user may still claim: newcomers have coupons of their own until their first order. */
function usable(call: Call): Record<Group, Coupon[]> {
  const { uid, is_first } = signedIn(call)
  const held = new Set(walletOf(call.operator, uid).map(({ coupon_id }) => coupon_id))
  const { new: forNew, normal, shop } = offers(call.operator)
  const left = (coupons: Coupon[]) => coupons.filter(({ id }) => !held.has(id))
  return is_first
    ? { new: [], normal: left(normal), shop: left(shop) }
    : { new: left(forNew), normal: [], shop: [] }
}

const heldBy = (call: Call) => couponsLeft(call.operator, signedIn(call).uid)

/** The customer's coupons, split by whether an order can use them, largest amount first. */
function split(held: HeldCoupon[], whyNot: (coupon: HeldCoupon) => string | false) {
  const all = held
    .toSorted((a, b) => Number(b.money) - Number(a.money))
    .map(coupon => ({ ...coupon, msg: whyNot(coupon) || '' }))
  return { usable: all.filter(({ msg }) => !msg), unusable: all.filter(({ msg }) => msg) }
}

const tooDear = ({ min_money }: Coupon, { fields }: Call) =>
  Number(fields.money ?? 0) < Number(min_money) && `满${Number(min_money)}元可用`

export default {
  ...wallet,

  '/coupon/getUsableCoupons': usable,

  '/coupon/batchV2': call => {
    const { type, coupon_id } = call.fields
    const { uid } = signedIn(call)
    const left = usable(call)
    const wanted = type
      ? (left[type as Group] ?? [])
      : Object.values(left).flatMap(coupons => coupons.filter(({ id }) => String(id) === coupon_id))
    if (!wanted.length) refuse('优惠券已经领过了')
    for (const coupon of wanted) give(call.operator, uid, coupon)
  },

  '/coupon/getUserUnUsedCouponsV2': heldBy,

  /** The coupons of one shop that are still to be claimed. */
  '/coupon/listByShopV2': call =>
    usable(call).shop.filter(({ shop_id }) => String(shop_id) === call.fields.shop_id),

  '/coupon/showUserOrderCoupons': call => {
    const { shop_id, scope, promise_time } = call.fields
    const held = heldBy(call)
      .filter(({ uses }) => !uses)
      .filter(coupon => !coupon.shop_id || String(coupon.shop_id) === shop_id)
    const use = {
      shop: Number(shop_id),
      way: scope as Way,
      time: Number(promise_time) || call.operator.now(),
    }
    return split(held, coupon => unfit(coupon, use) || tooDear(coupon, call))
  },
  '/coupon/showUserRunCoupons': call =>
    split(heldBy(call), coupon => (coupon.uses ? tooDear(coupon, call) : '仅限外卖订单使用')),

  '/agency/getCouponsV2': ({ operator }) => {
    const next = greeting(operator)
    if (operator.now() < next.due) return []
    next.due = operator.now() + BETWEEN_GREETINGS
    return offers(operator).new.map(coupon => ({ id: coupon.id, coupon }))
  },
} satisfies Endpoints
