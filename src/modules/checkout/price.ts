import { cents, code, isOne, yuan } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import { linesOf } from '../cart'
import type { Roads } from '../delivery-fee'
import type { GiftGroup } from '../storefront'
import { FETCH, lacksAddress, SHIPPING, type Checkout } from './state'

/** What a membership takes off between two amounts. */
export interface MemberTier {
  min: Code
  max: Code
  discount: Code
}

interface Packing {
  packfee?: Code
  packfee_additional?: Code
}

interface ReturnedCoupon {
  name: string
  num: Code
}

/** What an order costs, as the server says. All amounts are in yuan. */
export interface PriceReply {
  /** The price without the delivery fee. */
  sum_order_fee?: number
  /** The delivery fee. */
  sum_rider_fee?: number
  /** A further fee, added to `sum_order_fee` and `sum_rider_fee` for the total. */
  force_show_order_fee?: number
  ship_fee?: number
  discounts?: {
    shop_break?: Code
    coupon_discount?: Code
    first_discount?: Code
    bargain_discount?: Code
    vip_level_good_fee_discount?: Code
    member_store_value_discount?: Code
  } | null
  can_use_coupon?: Code
  disable_coupon_msg?: string
  order_shop_money_except_coupon?: Code
  special_goods_coupon_money?: Code
  order_discount?: Code
  amount_discount?: Code
  rider_discount?: Code
  member_give_amount?: Code
  show_break_discount?: Code
  shop_sub_deliver_money?: Code
  agency_reduce_ridefee_money?: Code
  vip_level_good_fee_rule?: MemberTier[] | null
  vip_level_rider_fee_discount?: Code
  vip_level_rider_fee_rule?: MemberTier[] | null
  shop_gift_groups?: GiftGroup[] | null
  shop_gift_group_full?: GiftGroup | null
  shop_gift_group_margin?: Code
  agency_order_pay_return_coupons?: ReturnedCoupon[] | null
  agency_order_pay_return_type?: string
  agency_order_pay_return_diff_money?: Code
  shop_order_pay_return_coupons?: ReturnedCoupon[] | null
  shop_order_pay_return_type?: string
  shop_order_pay_return_diff_money?: Code
  shops?: { order_info?: Packing | null }[] | null
  car_pocket?: Packing | null
  roads?: Roads | null
  preinstall_address_price?: Code
  preinstall_address_name?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/order/calculate_price': PriceReply
  }
}

export const hasPrice = ({ priceErrAllData }: Checkout) => Object.keys(priceErrAllData).length > 0

/** Whether the held price came from the server, rather than standing in for one. */
export const isPriced = (checkout: Checkout) => checkout.is_amount_error && hasPrice(checkout)

/** Whether the order could have a price, but has none. */
export const lacksPrice = (checkout: Checkout) =>
  !isPriced(checkout) && !lacksAddress(checkout) && linesOf(checkout.cart).length > 0

/** Whether the coupons for the held price haven't come. */
export const lacksCoupons = ({ isRefreshCoupon, priceErrAllData }: Checkout) =>
  isRefreshCoupon && Number(priceErrAllData.can_use_coupon) > 0

/** What the customer pays. */
export function calcSumOrderFee(checkout: Checkout) {
  if (!hasPrice(checkout)) return '0'
  const { sum_order_fee, sum_rider_fee, force_show_order_fee } = checkout.priceErrAllData
  const total = cents(sum_order_fee) + cents(sum_rider_fee) + cents(force_show_order_fee)
  return Number.isNaN(total) ? '0' : yuan(total)
}

/** The total without delivery or shipping. */
export function calcSubtotal({ priceErrAllData, TabCur }: Checkout) {
  const { sum_order_fee, force_show_order_fee, ship_fee } = priceErrAllData
  const shipping = TabCur === SHIPPING ? cents(ship_fee) : 0
  return yuan(cents(sum_order_fee) + cents(force_show_order_fee) - shipping)
}

/** The server counts payment from the customer's balance as a discount, but it is not a saving. */
export const saved = ({ discounts }: PriceReply, amount: Code = 0) =>
  yuan(cents(amount) - cents(discounts?.member_store_value_discount))

/** Undefined when packing is free. */
export function packingFee({ priceErrAllData: { car_pocket, shops }, shopInfo }: Checkout) {
  const inPockets = isOne(shopInfo?.open_car_pocket)
  const packing = inPockets ? car_pocket : shops?.[0]?.order_info
  const fee = cents(packing?.packfee) + cents(packing?.packfee_additional)
  if (fee <= 0) return undefined
  return { label: (inPockets ? '' : t('zong')) + t('daBaoFei'), amount: yuan(fee) }
}

/** The delivery or shipping fee and its surcharges; undefined when there are none. */
export function deliveryFees({ priceErrAllData: price, settingsInfo, TabCur }: Checkout) {
  const { sum_rider_fee, ship_fee, rider_discount, preinstall_address_price } = price
  if (![sum_rider_fee, ship_fee, rider_discount].some(fee => Number(fee) > 0)) return undefined
  const extras = [...(price.roads?.tips ?? [])]
  const namesPoint = code(settingsInfo.show_order_default_address_fee) !== 0
  if (namesPoint && Number(preinstall_address_price) > 0) {
    extras.push({ title: price.preinstall_address_name ?? '', fee: preinstall_address_price! })
  }
  if (TabCur === FETCH) return extras.length ? { extras } : undefined
  const isShipped = TabCur === SHIPPING
  const total = {
    label: isShipped ? t('kuaiDiFei') : t('zong') + t('peiSongFei'),
    amount: (isShipped ? ship_fee : sum_rider_fee) ?? 0,
    note: Number(rider_discount) > 0 ? `${t('yiJian')}¥${rider_discount}${t('peiSongFei')}` : '',
  }
  return { total, extras }
}

export const hasSpecialGoods = ({ cart }: Checkout) =>
  linesOf(cart).some(({ is_dump }) => isOne(is_dump))
