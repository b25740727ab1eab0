/*
 * Turns a stored order into the replies of the detail, list and archive endpoints. `shownOrder`
 * reads the clock and the progress once and passes them to the helpers for the shop, delivery,
 * group and voucher parts, so these describe the same moment. The other two shapes are
 * rearrangements: `listedOrder` starts from the detail and `archivedOrder` from the list row, so a
 * field added to `shownOrder` reaches all three. Sums are worked out in cents and go through
 * `yuan` only on the way out.
 */
import { complaintOf } from '../complaints/records'
import { groupShown } from '../groups/records'
import { isInLocker } from '../lockers/records'
import { readPosition, writePosition } from '../maps/position'
import { longNumber, written, type Operator } from '../protocol/operator'
import { ASKED, GRANTED, partsShown, REFUSED } from '../refunds/records'
import { couriers } from '../runners/people'
import type { ShopRecord } from '../shops/catalogue'
import { opening } from '../shops/search'
import { tipsShown } from '../tips/records'
import { sum, yuan, type Line } from './basket'
import { roadsOf } from './pricing'
import {
  GATHERING,
  isOver,
  isVoucher,
  mayChangeAddress,
  orderTypes,
  progress,
  REFUNDED,
  TO_PAY,
  wayOf,
  type Progress,
} from './progress'
import { totalOf, type Order } from './records'
import { rewardsShown } from './rewards'

/** Who brings an order: the runner that the buyer has chosen, if any. */
const runnerOf = ({ sent }: Order) =>
  couriers.find(({ uid }) => String(uid) === sent.appoint_rider_id) ?? couriers[0]

const carrier = {
  ship_province_name: '江南省',
  ship_city_name: '云澜市',
  ship_company_name: '云澜快运',
}

/**
 * The price is the one stored with the line, not read from the good.
 */
export const lineShown = ({ good, quantity, price, specs, tastes, groups }: Line) => ({
  id: good.id,
  good_id: good.id,
  title: good.title,
  image: good.image,
  unit: good.unit,
  type: good.type,
  local_group_items: good.local_group_items,
  price: yuan(price),
  quantity,
  specs,
  tastes,
  groups,
  is_removed: 0,
  market_type: good.market_type,
  shop_vip_money: '0.00',
  dump_starts: 0,
  good_info: { status: good.status, is_new_buy: good.is_new_buy, market_type: good.market_type },
})

/** Goods packed in pockets carry their specs and tastes in `params`. */
function goodsShown({ priced, pockets }: Order) {
  const goods = priced.lines.map(lineShown)
  if (!pockets) return { is_car_pocket: 0, goods }
  const left = goods.map(({ specs, tastes, ...line }) => ({ ...line, params: { specs, tastes } }))
  const packed = pockets.map((size, at) => ({
    name: `${at + 1}号口袋`,
    goods: left.splice(0, size),
  }))
  // The plain list is sent as well, since `listedOrder` reads `goods` with or without pockets.
  return { is_car_pocket: 1, pocket: { pockets: packed }, goods }
}

/** The runner, positioned on a straight line from the shop to the buyer. */
function runnerAt(order: Order, way: number) {
  // The shop's coordinate must be readable, as there is no fallback for it.
  const shop = readPosition(order.priced.shop.coordinate, 'lng,lat')!
  // Without a readable position for the buyer, both ends are the shop and the runner stays there.
  const buyer = readPosition(order.sent.position, 'lng,lat') ?? shop
  // `way` runs from 0 at the shop to 1 at the buyer: from 118.60 to 118.64, a `way` of 0.5 gives
  // 118.62.
  const between = (from: number, to: number) => from + (to - from) * way
  return {
    ...runnerOf(order),
    position: writePosition({
      lng: between(shop.lng, buyer.lng),
      lat: between(shop.lat, buyer.lat),
    }),
  }
}

const shopFields = [
  'id',
  'name',
  'phone',
  'address',
  'coordinate',
  'image_url',
  'send_limit',
  'min_send_limit',
  'is_contract',
] as const

/**
 * Copies the listed fields only, so tables and other parts of the record stay out of the reply.
 * The status is worked out for the present time.
 */
const shopShown = (shop: ShopRecord, now: number) => ({
  ...Object.fromEntries(shopFields.map(field => [field, shop[field]])),
  status: opening(shop, now).status,
})

function shopPart(order: Order, { part, readied_at, status }: Progress) {
  const { priced, refund } = order
  // Without a `table_id`, `Number` gives NaN, which equals no id; the order then has table 0.
  const table = priced.shop.tables.find(({ id }) => id === Number(priced.wish.table_id))
  // The meal number is the end of the id without padding, so 880_003 gives '3'. An order can be
  // refunded without a refund record, and then counts as GRANTED. `discount` leaves out `atOnce`,
  // which appears only under `discounts`.
  return {
    shop_id: priced.shop.id,
    status: part,
    readied_at,
    meal_number: order.paid_at ? String(order.id % 100) : '',
    pay_money: yuan(totalOf(order)),
    packfee: yuan(priced.packfee),
    total_shop_ridefee: yuan(wayOf(order) === 'shop' ? priced.riderFee : 0),
    discount: yuan(
      sum([priced.shopBreak, priced.bargain, priced.first, priced.coupon, priced.level]) +
        priced.way.off,
    ),
    discounts: {
      break_discount: yuan(priced.shopBreak),
      first_discount: yuan(priced.first),
      bargain_discount: yuan(priced.bargain),
      coupon_discount: yuan(priced.coupon),
      vip_level_good_fee_discount: yuan(priced.level),
      groupon_pdb_amount: yuan(priced.atOnce),
    },
    coupon_item: { discount: 0 },
    customize_fee_tags: priced.extras,
    remarks: priced.wish.remarks ?? '',
    is_part: 1,
    refund_status: refund?.status ?? (status === REFUNDED ? GRANTED : 0),
    refund: { reason: refund?.reason ?? 2, message: refund?.message ?? '' },
    ...goodsShown(order),
    table_id: table?.id ?? 0,
    table,
    show_buyer_can_receive: isInLocker(order) && part === 10 ? 1 : 0,
    show_refund_btn: order.paid_at && part < 20 && !order.cancelled_at ? 1 : 0,
  }
}

/** An order's delivery or pick-up fields. */
function delivery(order: Order, state: Progress) {
  const { priced, sent } = order
  const way = wayOf(order)
  const isFetched = way === 'fetched' || way === 'eaten'
  const hasLeft = state.part >= 20
  // A shop that delivers itself may call a runner. Once the errand is called off, the runner
  // disappears and `od_mode` can become 2, though `platform_run_id` remains.
  const hasRunner = (way === 'runner' || order.errand === 'called') && state.part > 0
  return {
    order_type: String(orderTypes[way]),
    self_send: way === 'shop' ? 1 : 0,
    od_mode: way === 'shop' && hasLeft && !hasRunner ? 2 : 1,
    name: sent.name ?? '',
    phone: sent.phone ?? '',
    address: sent.address ?? '',
    position: sent.position ?? '',
    can_change_address: mayChangeAddress(order, state) ? 1 : 0,
    platform_run_id: order.errand ? order.id + 1_000_000 : 0,
    platform_run_cancel: order.errand === 'called off' ? 1 : 0,
    rider: hasRunner ? runnerAt(order, state.way) : {},
    sec_rider: {},
    third_rider: {},
    rider_private_phone: '',
    business_private_phone: '',
    // This is the fee before its discount, which the app subtracts itself.
    rider_fee: yuan(way === 'runner' ? priced.way.fee : 0),
    rider_discount: yuan(priced.way.off),
    ship_fee: yuan(way === 'shipped' ? priced.riderFee : 0),
    roads: roadsOf(priced),
    ship: way === 'shipped' && hasLeft ? { ...carrier, ship_no: `YL${order.pay_id}26` } : {},
    qr_code_show: isFetched && state.part === 10 && !isInLocker(order) ? 1 : 0,
  }
}

/** The order's group, which has failed for whoever left it. */
function mealShown({ group, priced: { deal }, cancelled_at }: Order, now: number) {
  const groupon_good_id = deal?.good.groupon?.id ?? 0
  if (!group) return { groupon_good_id }
  const shown = groupShown(group, now)
  // One member's cancelling does not end the group for the others, so only this order's copy
  // changes from 1 to 3.
  const status = shown.status === 1 && cancelled_at ? 3 : shown.status
  return { groupon_good_id, groupon_open: { ...shown, status } }
}

function voucherShown(order: Order) {
  if (!isVoucher(order)) return undefined
  const { priced, paid_at } = order
  // A voucher order is described by its first line, whose good must have a `local_group`.
  const { id, limit_date, effect_days } = priced.lines[0].good.local_group!
  // With 30 days, this is 2_592_000 seconds after payment. Before payment, or with 0 days, the
  // date means nothing, and `is_limit_effect` is 0 to say so.
  const ends = paid_at + effect_days * 86_400
  return {
    is_local_group: 1,
    local_group_good_id: id,
    local_group_order: {
      limit_date,
      is_limit_effect: effect_days && paid_at ? 1 : 0,
      effected_at: ends,
      effected_at_text: written(ends),
    },
  }
}

/** An order as the detail endpoint sends it: with a single `order_shop`, and some codes as strings. */
export function shownOrder(operator: Operator, order: Order) {
  const now = operator.now()
  const { priced, sent, created_at, paid_at } = order
  const state = progress(order, now)
  const promise_time = Number(sent.promise_time ?? 0)
  // Later spreads win, so the order of the keys matters. `order.more` comes after the computed
  // fields and can replace them, as seed 870_007 does with status '25', but `order_shop` and
  // `shop_info` follow it and stay as computed. Without a promised time, `et_time` counts from
  // payment, or from ordering if unpaid: a `send_limit` of 30 minutes and payment at 1_000 give
  // 2_800.
  return {
    id: order.id,
    order_id: longNumber(created_at, order.id),
    pay_id: order.pay_id,
    status: String(state.status),
    pay_status: paid_at ? 1 : 0,
    pay_type: order.pay_type,
    market_type: 0,
    open_source: 0,
    ...mealShown(order, now),
    ...voucherShown(order),
    total_price: yuan(totalOf(order)),
    created_at,
    pay_time: paid_at,
    completed_at: state.completed_at,
    promise_time,
    et_time:
      state.status === GATHERING || isVoucher(order)
        ? 0
        : promise_time || (paid_at || created_at) + priced.shop.send_limit * 60,
    remain_time: state.status === 0 ? created_at + TO_PAY - now : 0,
    ...delivery(order, state),
    rider_give_reward: tipsShown(order, now),
    has_complaint: complaintOf(operator, order.id) ? 1 : 0,
    ...partsShown(order),
    show_complaint_btn: state.status === 30 || state.status === GATHERING ? 1 : 0,
    show_delete: isOver(state) && order.refund?.status !== ASKED ? 1 : 0,
    is_show_remind: state.status > GATHERING && !isOver(state) ? 1 : 0,
    member_store_value_discount: yuan(priced.stored),
    ...(paid_at && !order.cancelled_at && rewardsShown(priced)),
    ...order.more,
    order_shop: shopPart(order, state),
    shop_info: shopShown(priced.shop, now),
  }
}

/**
 * An order as the list endpoints send it: with a `shops` list, and its goods repeated at the top
 * level.
 */
export function listedOrder(operator: Operator, order: Order) {
  const { order_shop, shop_info, ...shown } = shownOrder(operator, order)
  return {
    ...shown,
    shops: [{ ...order_shop, shop_info }],
    goods: order_shop.goods,
    has_refund: order_shop.refund_status ? 1 : 0,
    // A customer whose refund was refused may want to talk about it.
    show_link_btn: order_shop.refund_status === REFUSED,
  }
}

/** An order as the archive sends it: its goods and its refund stand beside the shop's part. */
export function archivedOrder(operator: Operator, order: Order) {
  const { shops, ...row } = listedOrder(operator, order)
  // `listedOrder` puts exactly one shop in the list. `pocket` is undefined for goods that are not
  // packed in pockets.
  const [{ shop_info, goods, pocket, ...order_shop }] = shops
  // Read without being removed, so the refund is sent both inside `order_shop` and beside it.
  const { refund_status, refund } = order_shop
  return { ...row, refund_status, refund, goods, pocket, order_shop, shop_info }
}
