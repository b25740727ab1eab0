/*
 * Works out in whole cents what an order costs and shapes the result for the checkout.
 * `priceOrder` settles shop, deal and basket first, refuses what can't be ordered, then takes
 * reductions off the goods in a fixed order, each step working on what the earlier ones left. The
 * delivery fee is priced apart, with reductions of its own, so coupons and stored value don't
 * touch it. The other exports either supply one step of this or read the finished result without
 * pricing again.
 */
import { distance } from '../maps/city'
import { readPosition } from '../maps/position'
import type { HeldCoupon } from '../coupons/records'
import { unfit, type Way } from '../coupons/terms'
import { dealOf, type Deal } from '../deals/pricing'
import { AT_ONCE } from '../groups/records'
import { refuse, type Call } from '../protocol/call'
import type { ShopRecord } from '../shops/catalogue'
import { opening } from '../shops/search'
import { shopById } from '../shops/storefront'
import { balanceOf } from '../stored-value/account'
import { signedIn } from '../users/records'
import { pointOf } from '../zones/campus-points'
import { chargingZone } from '../zones/records'
import { basketOf, cents, pocketSizes, readAsked, refusal, sum, yuan, type Line } from './basket'
import { couponsLeft } from './effects'
import * as rules from './fee-rules'
import { levelOff, levelRules, thanksFor } from './regulars'
import { rewardsReply } from './rewards'

/** How an order reaches its buyer, as the checkout's tabs are numbered. */
const DELIVERY = 0
const FETCH = 1
const SHIPPING = 2

/**
 * Flat postage in cents, whatever the distance.
 */
const SHIPPING_FEE = 800

/**
 * Line prices are already in cents, unlike the amounts of shops and goods, which go through
 * `cents` first.
 */
const costOf = (lines: Line[]) => sum(lines.map(({ price, quantity }) => price * quantity))

interface Wish {
  id: number
  coupon_item_id?: number
  remarks?: string
  table_id?: number
}

/**
 * Gives cents, or 0 if the shop doesn't charge for this way of handing over. Type 1 is a flat fee
 * per bag, so 2 yuan and two pockets make 400. Otherwise each piece pays its good's own fee.
 */
export function packing(shop: ShopRecord, lines: Line[], { fields }: Call) {
  // Only eating in has a way of its own. Takeaway that the buyer fetches is charged like a
  // delivery.
  const dineIn = fields.kind === String(FETCH) && fields.fetch_type === '0'
  const way = dineIn ? 'fetch-dine' : shop.self_send ? 'merchant' : 'platform'
  if (!shop.packfee_scenes.includes(way)) return 0
  // No pockets, or an empty list of them, still counts as one bag.
  const bags = (shop.open_car_pocket_addition_raise && pocketSizes(lines)?.length) || 1
  return shop.packfee_type === 1
    ? cents(shop.packfee) * bags
    : sum(lines.map(({ good, quantity }) => cents(good.packfee) * quantity))
}

/** The order type as a shop's `reduced_orders` lists it. */
function orderType({ self_send }: ShopRecord, { fields }: Call) {
  // These codes are also the keys of `ways`, so a new one needs an entry there for coupons to be
  // checked.
  if (Number(fields.kind) === FETCH) return fields.fetch_type === '0' ? '4' : '3'
  if (Number(fields.kind) === SHIPPING) return '5'
  return self_send ? '2' : '1'
}

/**
 * An empty list means that every order type is reduced.
 */
const isReducible = (shop: ShopRecord, call: Call) =>
  !shop.reduced_orders.length || shop.reduced_orders.includes(orderType(shop, call))

/** Goods at reduced prices, like a deal, rule out the shop's full reduction for the whole order. */
export function fullReduction(shop: ShopRecord, lines: Line[], packfee: number) {
  // A good with discount rules counts even if the quantity ordered reaches none of them.
  const isReduced = ({ special, good }: Line) =>
    special || good.buyMoreDiscount.discount_rules.length > 0
  if (lines.some(isReduced)) return 0
  // Unlike reduced goods, the shop's `special_goods` don't cancel the reduction. They just don't
  // count towards its threshold, while the packing fee does.
  const counted = lines.filter(({ good }) => !shop.special_goods.includes(good.id))
  const base = costOf(counted) + packfee
  const reached = shop.break.rules.filter(({ min }) => base >= cents(min))
  // The largest reduction reached applies, not their sum, so the order of the rules doesn't
  // matter. With 3 off from 20 and 8 off from 50, a base of 6000 gives 800.
  return Math.max(0, ...reached.map(({ money }) => cents(money)))
}

/** What friends have bargained off the goods. */
const bargainOff = (lines: Line[], { cut, good, price }: Partial<Deal> = {}) =>
  cut ? sum(lines.map(({ quantity }) => quantity)) * (cents(good!.price) - cents(price!)) : 0

/** Goods of a deal can't be ordered with others, so they are delivered whatever they cost. */
const isForDeal = (lines: Line[], deal: Deal | undefined, { fields }: Call) =>
  Boolean(deal) ||
  (fields.is_market_only_buy === '1' && lines.every(({ good }) => good.market_type))

/** The coupon that an order or an errand (`uses` 1) names. */
export function couponNamed(
  { operator }: Call,
  uid: number,
  id: number | string | undefined,
  uses: 0 | 1 = 0,
) {
  const isNamed = (held: HeldCoupon) => held.id === Number(id) && held.uses === uses
  // Naming no coupon is fine, but one that is no longer left is refused, not ignored, so the buyer
  // doesn't pay more than expected.
  return id ? (couponsLeft(operator, uid).find(isNamed) ?? refuse('优惠券已失效')) : undefined
}

/** What a coupon takes off an amount. A discount may count for a part of it only. */
export function couponOff(coupon: HeldCoupon | undefined, amount: number, part = amount) {
  if (!coupon) return 0
  // The minimum is held against the whole amount, even when the discount counts for a part only.
  if (amount < cents(coupon.min_money)) refuse('优惠券不满足使用金额')
  // Kind 2 states what remains to be paid in tenths: 8.5 on 2000 cents takes off 300. Other kinds
  // take off a fixed sum.
  const off = coupon.kind === 2 ? part * (1 - Number(coupon.discount) / 10) : cents(coupon.money)
  // Rounds to whole cents and never exceeds the amount, so the rest can't fall below 0.
  return Math.min(amount, Math.round(off))
}

/** The coupon's words for the ways that `orderType` tells. */
const ways: Record<string, Way> = {
  1: 'PLATFORM',
  2: 'SHOP',
  3: 'PACKAGE',
  4: 'DINE',
  5: 'SHIP',
}

function checkCoupon(coupon: HeldCoupon | undefined, shop: ShopRecord, call: Call) {
  // A pre-order's coupon is judged at the promised time. An empty, missing or zero time falls back
  // to now.
  const time = Number(call.fields.promise_time) || call.operator.now()
  const reason = coupon && unfit(coupon, { shop: shop.id, way: ways[orderType(shop, call)], time })
  if (reason) refuse(`优惠券${reason}`)
}

/** What was chosen of a shop's surcharges; the app names each as "group-option". */
function surcharges(shop: ShopRecord, { fields }: Call) {
  if (Number(fields.kind) !== DELIVERY) return []
  // '3-0,3-1' chooses options 0 and 1 of surcharge 3. Names that the shop doesn't have are
  // ignored, and prices come from the shop's record.
  const chosen = (fields['fields[customize_fee]'] ?? '').split(',')
  return shop.customize_fee.flatMap(({ id, name, subs }) =>
    subs.filter(({ i }) => chosen.includes(`${id}-${i}`)).map(({ n, p }) => ({ g: name, i: n, p })),
  )
}

function delivery(shop: ShopRecord, call: Call, goods: number) {
  const { fields } = call
  const kind = Number(fields.kind)
  const buyer = readPosition(fields.position, 'lng,lat')
  const perKilometre = chargingZone(call).plan.per_kilometre
  const offBy = { shop: 0, agency: 0, level: 0 }
  const parts = { basic: 0, further: 0, night: 0, large: 0, toPoint: 0 }
  // Holds references to `parts` and `offBy`, so the amounts filled in below also appear in the
  // results that spread it.
  const none = { fee: 0, off: 0, offBy, metres: 0, parts, perKilometre }
  // Without a position the quote has no delivery fee, rather than being refused.
  if (kind === FETCH || !buyer) return none
  const metres = Math.round(distance(buyer, readPosition(shop.coordinate, 'lng,lat')!))
  if (kind === SHIPPING) return { ...none, fee: SHIPPING_FEE, metres }
  parts.basic = cents(shop.delivery_fee)
  parts.further = rules.furtherKilometres(metres) * cents(perKilometre)
  parts.toPoint = cents(pointOf(call)?.price ?? 0)
  // Night and large-order surcharges are for the platform's runners only. `goodsSurcharge` takes
  // yuan, hence the division.
  if (!shop.self_send) {
    parts.night = cents(rules.nightSurcharge(Number(fields.promise_time) || call.operator.now()))
    parts.large = cents(rules.goodsSurcharge(goods / 100))
  }
  const fee = sum(Object.values(parts))
  // Each reduction is capped by what the earlier ones left of the fee. With a fee of 500, 300 from
  // the shop and 300 from the agency become 300 and 200, and nothing remains for the level.
  offBy.shop = Math.min(fee, cents(shop.sub_deliver_min))
  offBy.agency = Math.min(fee - offBy.shop, cents(shop.reduce_ridefee_max))
  offBy.level = Math.min(fee - offBy.shop - offBy.agency, levelOff(call, 'delivery', goods))
  return { ...none, fee, off: sum(Object.values(offBy)), metres }
}

/**
 * A resting shop takes only pre-orders, and only if it accepts those at all. Its vouchers are for another day,
 * and name no time.
 */
function checkTime(shop: ShopRecord, { operator, fields }: Call) {
  const { status } = opening(shop, operator.now())
  const time = Number(fields.promise_time ?? 0)
  // Status 0 is open and 1 is resting, when pre-orders may pass. Anything higher refuses every
  // order.
  if (status > 1 || (status === 1 && !shop.is_contract)) refuse('商家休息中，暂不接单')
  if (status === 1 && !time && fields.from_local_group !== '1')
    refuse('商家休息中，请选择预约送达时间', refusal.resting)
  // The promised time must not have passed, and the shop must be fully open then.
  if (time && (time < operator.now() || opening(shop, time).status))
    refuse('所选时间不在商家营业时间内', refusal.badTime)
}

/** Prices an order. Both the quote and the creation of an order use this, so they always agree. */
export function priceOrder(call: Call) {
  const user = signedIn(call)
  const [wish]: Wish[] = JSON.parse(call.fields.shops ?? '[]')
  const shop = shopById(call, String(wish?.id))
  const asked = readAsked(call, shop)
  // The deal has to be known before the basket, which is built with it.
  const deal = dealOf(call, shop, asked, user.uid)
  const lines = basketOf(call, shop, asked, deal)
  checkTime(shop, call)

  const packfee = packing(shop, lines, call)
  const goods = costOf(lines)
  const isSent = Number(call.fields.kind) === DELIVERY
  // Packing counts towards the minimum: a start price of 20 yuan with 1500 of goods and 200 of
  // packing leaves 300 missing.
  const missing = cents(shop.start_price) - goods - packfee
  if (isSent && missing > 0 && !isForDeal(lines, deal, call))
    refuse(`还差${yuan(missing)}元起送`, refusal.belowStart)

  const bargain = bargainOff(lines, deal)
  const shopBreak = isReducible(shop, call) && !deal ? fullReduction(shop, lines, packfee) : 0
  const rest = goods - shopBreak - bargain
  // Capped by what is left of the goods, so it can't eat into the packing fee.
  const first = user.is_first ? 0 : Math.min(cents(shop.first_discount), rest)
  const level = levelOff(call, 'goods', goods)
  // The level discount isn't capped by itself, hence the floor of 0. Goods of 5000 with 800 of
  // shop reduction, 200 of packing and 300 for the level leave 4100.
  const beforeCoupon = Math.max(0, rest + packfee - first - level)
  const used = couponNamed(call, user.uid, wish.coupon_item_id)
  checkCoupon(used, shop, call)
  // The coupon's minimum is compared with the already reduced sum, so at 4100 a coupon from 45
  // yuan is refused although the goods cost 50.
  const coupon = couponOff(used, beforeCoupon)
  const way = delivery(shop, call, goods)
  const extras = surcharges(shop, call)
  // Only a buyer who starts a group can pay to complete it at once, not one who joins.
  const opensGroup = deal?.places && !deal.places.joined
  const atOnce = opensGroup && call.fields.use_groupon_pdb === '1' ? AT_ONCE : 0
  // Surcharges and the group's extra are added after the coupon, which therefore can't reduce
  // them.
  const due = beforeCoupon - coupon + sum(extras.map(({ p }) => cents(p))) + atOnce
  // Stored value pays as much of the order fee as the balance allows, and none of the rider fee.
  const stored = call.fields.use_member_store_value === '1' ? Math.min(due, balanceOf(call)) : 0
  return {
    user,
    shop,
    wish,
    deal,
    lines,
    packfee,
    goods,
    bargain,
    shopBreak,
    first,
    used,
    coupon,
    beforeCoupon,
    way,
    extras,
    level,
    atOnce,
    stored,
    thanks: thanksFor(call),
    orderFee: due - stored,
    riderFee: way.fee - way.off,
  }
}

/**
 * Orders keep this whole result, so their later screens show the prices from when they were
 * placed.
 */
export type Priced = ReturnType<typeof priceOrder>

/** The checkout's two totals: order fee and rider fee. Postage counts towards the order fee. */
const sumsOf = ({ orderFee, riderFee }: Priced, { fields }: Call) =>
  Number(fields.kind) === SHIPPING ? [orderFee + riderFee, 0] : [orderFee, riderFee]

/** Whether the totals that the app showed when ordering match the current prices. */
export function isAsShown(priced: Priced, call: Call) {
  // A total that the app didn't send counts as 0 and matches only a fee of 0.
  const shown = [call.fields['client_order_fees[0]'], call.fields['client_rider_fees[0]']]
  return sumsOf(priced, call).every((fee, index) => cents(shown[index] ?? 0) === fee)
}

/** The price reply for the checkout. The totals are numbers, not strings, because the app adds them. */
export function priceReply(priced: Priced, call: Call) {
  const { shop, packfee, shopBreak, first, coupon, beforeCoupon, way } = priced
  const [orderFee, riderFee] = sumsOf(priced, call)
  const isShipped = Number(call.fields.kind) === SHIPPING
  // Leaves out the delivery reductions, which are reported separately and joined in
  // `amount_discount`.
  const off = shopBreak + priced.bargain + first + coupon + priced.level + priced.stored
  const packed = { packfee: yuan(packfee), packfee_additional: '0.00' }
  return {
    sum_order_fee: orderFee / 100,
    sum_rider_fee: riderFee / 100,
    ...(isShipped && { ship_fee: priced.riderFee / 100 }),
    discounts: {
      shop_break: yuan(shopBreak),
      first_discount: yuan(first),
      bargain_discount: yuan(priced.bargain),
      coupon_discount: yuan(coupon),
      vip_level_good_fee_discount: yuan(priced.level),
      member_store_value_discount: yuan(priced.stored),
    },
    show_break_discount: shop.break.rules.length && !priced.deal ? 1 : 0,
    order_discount: off / 100,
    amount_discount: (off + way.off) / 100,
    rider_discount: way.off / 100,
    shop_sub_deliver_money: yuan(way.offBy.shop),
    agency_reduce_ridefee_money: yuan(way.offBy.agency),
    vip_level_rider_fee_discount: yuan(way.offBy.level),
    vip_level_good_fee_rule: levelRules.goods,
    vip_level_rider_fee_rule: levelRules.delivery,
    member_give_amount: priced.thanks / 100,
    preinstall_address_name: pointOf(call)?.name,
    preinstall_address_price: way.parts.toPoint / 100,
    ...rewardsReply(priced),
    can_use_coupon: 1,
    disable_coupon_msg: '',
    order_shop_money_except_coupon: yuan(beforeCoupon),
    special_goods_coupon_money: '0.00',
    shops: [{ order_info: packed }],
    ...(pocketSizes(priced.lines) && { car_pocket: packed }),
    roads: roadsOf(priced),
  }
}

/** How the delivery fee is made up. The fee of a delivery point is told beside this, with its name. */
export function roadsOf({ shop, way }: Priced) {
  const { basic, further, night, large } = way.parts
  // The service fee is split off from the basic fee, not added to it: 100 out of 300 shows as 200
  // and 100. The cap keeps the basic part from going below 0.
  const service = shop.self_send ? Math.min(basic, cents(rules.SERVICE_FEE)) : 0
  // The rule per kilometre is told only for the platform's runners, and only where the zone's
  // price differs from the usual one.
  const isUnusual = !shop.self_send && way.perKilometre !== rules.USUAL_PER_KILOMETRE
  return {
    parts: [{}, { distances: way.metres }],
    summary: {
      distance_fee: further / 100,
      basic_send_price: (basic - service) / 100,
      open_period_hours: night ? 1 : 0,
      period_hour: { ...rules.NIGHT, price: night / 100 },
      open_price_promote: large ? 1 : 0,
      promote: { price: large / 100 },
      sub_deliver_money: way.off / 100,
    },
    tips: service ? [{ title: '平台服务费', fee: service / 100 }] : [],
    ...(isUnusual && { order_costs_diy_rule: rules.runnerRules(way.perKilometre) }),
  }
}
