/*
 * Flattens a checkout into the fields that the server gets for pricing and for placing an order.
 * orderRequest collects the customer's data from the store and from storage, and hands them to
 * submitData with the checkout. There the receiver, the shop's details, the deal and the goods are
 * worked out by helpers and spread into one object, in which a later field replaces an earlier one
 * of the same name.
 */
import type { Fields } from '@/api/signJiami'
import { getData } from '@/common/fun'
import { isOne, same } from '@/common/values'
import { useStore } from '@/store'
import type { Code, Position } from '@/store/types'
import { withDetail } from '../address'
import { linesOf, orderedLine, pocketsOf } from '../cart'
import { checkedRecharge } from '../stored-value'
import { feeText } from '../surcharges'
import { getMarketingParams } from './entry'
import {
  DELIVERY,
  checkedPDB,
  FETCH,
  fetchAddressOf,
  fetchPhoneOf,
  isLocalGroup,
  remarkOf,
  type Checkout,
  type OrderAddress,
} from './state'

/** Who orders, and from where. */
export interface Customer {
  zone_id: Code
  /**
   * Used only when the address has an empty gender.
   */
  gender?: Code
  /**
   * Where the customer is, sent as `user_position`; the receiver's `position` is a separate field.
   */
  position: Position
}

/**
 * Gives either `goods` or `goods_pockets`, never both. placeOrder compares this string with the
 * stored one to recognise a retry, so an unchanged cart must give the same text each time.
 */
function getGoods({ cart, shopInfo }: Checkout): Fields {
  const lines = linesOf(cart)
  if (!isOne(shopInfo?.open_car_pocket)) {
    return { goods: JSON.stringify(lines.map(line => orderedLine(line, false))) }
  }
  const pockets = pocketsOf(lines).map(list => ({
    name: '',
    goods: list.map(line => orderedLine(line, true)),
  }))
  return { goods_pockets: JSON.stringify(pockets) }
}

/**
 * The server takes a list of shops as JSON, here with a single one. An order in a local group gets
 * table 0 even if the checkout holds a table.
 */
function getCouponRemark(checkout: Checkout) {
  const { shopId, cart, usedCouponInfo, tableInfo } = checkout
  const shop = {
    id: cart?.id ?? shopId,
    no_reduce_ridefee: 0,
    sub_deliver_ix: 0,
    sub_deliver_min: '',
    sub_deliver_money: '',
    remarks: remarkOf(checkout),
    coupon_id: usedCouponInfo.coupon_id,
    coupon_item_id: usedCouponInfo.id,
    table_id: (!isLocalGroup(checkout) && tableInfo.id) || 0,
  }
  return JSON.stringify([shop])
}

/**
 * For example, 长桥路 with 3楼 and the addition 红门 gives 长桥路「3楼」, a tab and (红门). Without an addition
 * the tab is left out too.
 */
const addressText = ({ area, content, addition_text }: OrderAddress) =>
  withDetail(area, content) + (addition_text ? `\t(${addition_text})` : '')

/**
 * The name, phone, address and position of whoever receives the goods. Every kind of order but a
 * fetched one takes them from the address.
 */
function receiver(checkout: Checkout) {
  const { TabCur, addressInfo, shopInfo } = checkout
  if (TabCur !== FETCH) {
    const { name, phone, position } = addressInfo
    return { name, phone, address: addressText(addressInfo), position }
  }
  // A fetching address counts only while the shop has opened that choice; otherwise address and
  // position are sent empty, even if one was chosen earlier.
  const chosen = isOne(shopInfo?.extra?.open_fetch_address) ? fetchAddressOf(checkout) : undefined
  const { address = '', position = '' } = chosen ?? {}
  return { name: '', phone: fetchPhoneOf(checkout), address, position }
}

/** Whether the customer may say who brings the order. */
const mayChooseRider = ({ TabCur, shopInfo, settingsInfo }: Checkout) =>
  TabCur === DELIVERY &&
  !isOne(shopInfo?.self_send) &&
  !Number(settingsInfo.is_campus_mode) &&
  isOne(settingsInfo.open_user_order_assign_rider)

/** The request body for both pricing and placing the order. */
export function submitData(checkout: Checkout, customer: Customer): Fields {
  const { TabCur, shopInfo, dateInfo, priceErrAllData } = checkout
  // The amounts that the checkout holds at present, undefined before there is a price. Each is
  // sent twice, under the indexes 0 and 1.
  const { sum_order_fee, sum_rider_fee } = priceErrAllData
  const { gender } = checkout.addressInfo
  // The order of the fields matters: a groupon line that joins its leader brings a
  // `preinstall_address_id` which must come after the checkout's own to replace it. Spreading
  // false, 0, NaN or an empty string adds nothing, so an order without a time has no
  // `promise_time`.
  return {
    kind: TabCur,
    fetch_type: TabCur === FETCH ? checkout.extract.fetch_type : '',
    self_send: shopInfo?.self_send,
    gender: same(gender, '') ? customer.gender : gender,
    ...receiver(checkout),
    client_zone_id: customer.zone_id,
    shops: getCouponRemark(checkout),
    is_others_pay: checkout.isOthers ? 1 : 0,
    user_position: customer.position,
    use_member_store_value: checkedRecharge(checkout) ? 1 : 0,
    use_groupon_pdb: checkedPDB(checkout) ? 1 : 0,
    pay_type: checkout.payTypeValue,
    is_shop_vip_user: shopInfo?.is_shop_vip,
    'fields[customize_fee]': feeText(checkout.customizeFeeArr),
    preinstall_address_id: checkout.preinstallAddressId,
    ...(mayChooseRider(checkout) && { appoint_rider_id: checkout.rider?.uid ?? '' }),
    ...getMarketingParams(checkout),
    ...getGoods(checkout),
    'client_order_fees[0]': sum_order_fee,
    'client_order_fees[1]': sum_order_fee,
    'client_rider_fees[0]': sum_rider_fee,
    'client_rider_fees[1]': sum_rider_fee,
    ...(Number(dateInfo.time) && { promise_time: dateInfo.time }),
    ...(dateInfo.limit && { promise_time_limit: dateInfo.limit }),
  }
}

export function orderRequest(checkout: Checkout) {
  const { zone_id, userInfo } = useStore()
  // An empty string stands for a location that isn't known.
  const position = getData('userLocation') || ''
  return submitData(checkout, { zone_id, gender: userInfo.gender, position })
}
