import { readPosition, writePosition } from '../maps/position'
import type { Operator } from '../protocol/operator'
import { yuan, type Line } from './basket'
import { roadsOf } from './pricing'
import { progress, TO_PAY } from './progress'
import type { Order } from './records'

const runner = {
  uid: 30007,
  avatar_url: '/avatars/runner.png',
  realname: '周小满',
  nick_name: '周小满',
  mobile: '13900007007',
}

/** 1 a runner, 2 the shop delivers, 3 fetched, 4 eaten there, 5 shipped. */
function typeOf({ sent, priced }: Order) {
  if (sent.kind === '1') return sent.fetch_type === '0' ? 4 : 3
  if (sent.kind === '2') return 5
  return priced.shop.self_send ? 2 : 1
}

const lineShown = ({ good, quantity, price, specs, tastes, groups }: Line) => ({
  id: good.id,
  good_id: good.id,
  title: good.title,
  image: good.image,
  unit: good.unit,
  type: good.type,
  price: yuan(price),
  quantity,
  specs,
  tastes,
  groups,
  is_removed: 0,
  market_type: good.market_type,
  shop_vip_money: '0.00',
  dump_starts: 0,
})

/** The runner on the straight way from the shop to the buyer. */
function runnerAt(order: Order, way: number) {
  const shop = readPosition(order.priced.shop.coordinate, 'lng,lat')!
  const buyer = readPosition(order.sent.position, 'lng,lat') ?? shop
  const between = (from: number, to: number) => from + (to - from) * way
  return {
    ...runner,
    position: writePosition({
      lng: between(shop.lng, buyer.lng),
      lat: between(shop.lat, buyer.lat),
    }),
  }
}

function shopPart(order: Order, now: number) {
  const { priced } = order
  const { part, readied_at, status } = progress(order, now)
  const off = priced.shopBreak + priced.first + priced.coupon
  return {
    shop_id: priced.shop.id,
    status: part,
    readied_at,
    meal_number: order.paid_at ? String(order.id % 100) : '',
    pay_money: yuan(priced.orderFee),
    packfee: yuan(priced.packfee),
    total_shop_ridefee: '0.00',
    discount: yuan(off),
    discounts: {
      break_discount: yuan(priced.shopBreak),
      first_discount: yuan(priced.first),
      coupon_discount: yuan(priced.coupon),
    },
    coupon_item: { discount: 0 },
    customize_fee_tags: priced.extras,
    remarks: priced.wish.remarks ?? '',
    is_part: 0,
    refund_status: status === 101 ? 11 : 0,
    refund: { reason: 2, message: '' },
    is_car_pocket: 0,
    goods: priced.lines.map(lineShown),
    table_id: priced.wish.table_id ?? 0,
    show_buyer_can_receive: 0,
    show_refund_btn: order.paid_at && part < 20 && !order.cancelled_at ? 1 : 0,
  }
}

/** An order as the order screens get it: one shop's part beside the record, some codes as text. */
export function shownOrder(operator: Operator, order: Order) {
  const now = operator.now()
  const { priced, sent } = order
  const { status, way, completed_at } = progress(order, now)
  const type = typeOf(order)
  const hasRunner = type === 1 && status >= 20 && status < 99
  const {
    id,
    name,
    phone,
    address,
    coordinate,
    image_url,
    send_limit,
    min_send_limit,
    is_contract,
  } = priced.shop
  const isFetched = type === 3 || type === 4
  return {
    id: order.id,
    order_id: `${order.created_at}${order.id}`,
    pay_id: order.pay_id,
    status: String(status),
    pay_status: order.paid_at ? 1 : 0,
    pay_type: order.pay_type,
    order_type: String(type),
    od_mode: type === 2 ? 2 : 1,
    market_type: 0,
    total_price: yuan(priced.orderFee + priced.riderFee),
    created_at: order.created_at,
    pay_time: order.paid_at,
    completed_at,
    promise_time: Number(sent.promise_time ?? 0),
    et_time: (order.paid_at || order.created_at) + send_limit * 60,
    remain_time: status === 0 ? order.created_at + TO_PAY - now : 0,
    name: sent.name ?? '',
    phone: sent.phone ?? '',
    address: isFetched ? address : (sent.address ?? ''),
    position: isFetched ? coordinate : (sent.position ?? ''),
    can_change_address: 0,
    rider: hasRunner ? runnerAt(order, way) : {},
    sec_rider: {},
    third_rider: {},
    rider_private_phone: '',
    business_private_phone: '',
    rider_fee: yuan(type === 5 ? 0 : priced.riderFee),
    rider_discount: yuan(priced.way.off),
    ship_fee: yuan(type === 5 ? priced.riderFee : 0),
    roads: roadsOf(priced),
    show_refund_details: 0,
    show_complaint_btn: 0,
    show_delete: status === 100 || status === 101 ? 1 : 0,
    is_show_remind: status >= 10 && status < 30 ? 1 : 0,
    qr_code_show: isFetched && status >= 20 && status < 30 ? 1 : 0,
    order_shop: shopPart(order, now),
    shop_info: {
      id,
      name,
      phone,
      address,
      coordinate,
      image_url,
      send_limit,
      min_send_limit,
      is_contract,
      status: 0,
    },
  }
}

/** The same as the lists give it: with its shops in a row, and its goods once more at the top. */
export function listedOrder(operator: Operator, order: Order) {
  const { order_shop, shop_info, ...shown } = shownOrder(operator, order)
  return {
    ...shown,
    shops: [{ ...order_shop, shop_info }],
    goods: order_shop.goods,
    has_refund: order.cancelled_at && order.paid_at ? 1 : 0,
    show_link_btn: 0,
  }
}
