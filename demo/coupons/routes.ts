import { couponsLeft } from '../orders/effects'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { records } from '../protocol/operator'
import { signedIn, visitor } from '../users/records'
import {
  batches,
  give,
  offers,
  walletOf,
  type Coupon,
  type Group,
  type HeldCoupon,
} from './records'
import { unfit, type Way } from './terms'
import { wallet } from './wallet'

type Batch = ReturnType<typeof batches>[number]

/** Who claimed which batch on which day. */
const claims = records('claims', () => new Set<string>())
/**
 * When the home is to show guests their coupons. They get to see the home itself first, and the
 * coupons not too often.
 */
const greeting = records('greeting', operator => ({ due: operator.now() + 60 }))
const BETWEEN_GREETINGS = 3600

const today = ({ operator }: Call) => new Date(operator.now() * 1000)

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

function isOpen(call: Call, { type, day, open_hours }: Batch) {
  const now = today(call)
  const clock = now.toTimeString().slice(0, 5)
  const days = day.split(',').map(Number)
  const onDay = type === 0 || days.includes(type === 1 ? now.getDay() : now.getDate())
  const inHours = open_hours.some(({ start_at, end_at }) => start_at <= clock && clock < end_at)
  return onDay && (!open_hours.length || inHours)
}

const claimOf = (call: Call, uid: number, { id }: Batch) =>
  [uid, id, today(call).toDateString()].join()

function shownBatch(call: Call, batch: Batch) {
  const uid = visitor(call)?.uid
  const claimed = uid && claims(call.operator).has(claimOf(call, uid, batch))
  return {
    ...batch,
    coupon: { ...batch.coupon, unused: batch.unused },
    is_open: isOpen(call, batch) ? 1 : 0,
    can_receive: batch.unused ? 1 : 0,
    has_receive: claimed ? 1 : 0,
  }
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

  '/home/gods': call => batches(call.operator).map(batch => shownBatch(call, batch)),

  '/coupon/godBatch': call => {
    const { uid } = signedIn(call)
    const batch = batches(call.operator).find(({ id }) => String(id) === call.fields._id)
    if (!batch) return refuse('活动已结束')
    const { is_open, can_receive, has_receive } = shownBatch(call, batch)
    if (!is_open) refuse('还没到领取时间')
    if (!can_receive) refuse('来晚了，已经领完')
    if (has_receive) refuse('今天已经领过了')

    claims(call.operator).add(claimOf(call, uid, batch))
    batch.unused--
    const coupon = { ...batch.coupon, id: batch.id, shop_id: 0 }
    const given = Array.from({ length: batch.num }, () => give(call.operator, uid, coupon))
    return { ...batch.coupon, num: batch.num, money: given[0].money }
  },
} satisfies Endpoints
