import { handleIsInTime } from '@/common/fun'
import { marketOf } from '@/common/fun/marketing-goods'
import { clockOf, mixinCalcDiscountRate, mixinCalcDistance } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import { arrival, salesText } from '../deals'
import type { GoodsRecord } from '../goods'
import type { Settings } from '@/store/types'
import { proxyType, type ListedShop } from './shop'

declare module '@/store/types' {
  interface Settings {
    /** 0: resting shops look like the others. */
    show_index_grey_rest_shop?: Code
    /** 0: a shop's name takes one line. */
    wrap_text_display?: Code
    show_index_shop_distance?: Code
    /** 1 titles on the pictures, 3 no goods, 4 a low strip beside the shop's picture. */
    shop_recommend_good_style?: Code
    reserve_order_open?: Code
  }
}

const stopped: Record<number, string> = { 2: '停业休息', 3: '停业整顿' }

/** The badge at the bottom of the shop's picture. */
export function stateBadge({ status, next_closing_time }: ListedShop) {
  const closes = code(status) === 0 && Number(next_closing_time) > 0
  return closes ? clockOf(next_closing_time) + ' 打烊' : (stopped[code(status)] ?? '')
}

/** The badge of a shop that sells nothing for now, in a list that names no opening hours. */
export const restBadge = ({ status }: ListedShop) =>
  isOne(status) ? '休息中' : (stopped[code(status)] ?? '')

const ranks: Record<number, string> = { 1: '推荐', 2: '品牌', 3: '新店' }

export const weightLabel = ({
  weight,
  weight_name = '',
}: Pick<ListedShop, 'weight' | 'weight_name'>) =>
  code(weight) === 4 ? weight_name : (ranks[code(weight)] ?? '')

export const rank = (shop: ListedShop) => (proxyType(shop) ? '代购' : weightLabel(shop))

export function deliveryMode(shop: ListedShop, settings: Settings) {
  const { self_send, site_send, allow_fetch, open_ship } = shop
  if (isOne(self_send)) return settings.shop_self_send_name ?? ''
  if (code(self_send) !== 0) return ''
  if (code(site_send) !== 0) return settings.platform_delivery_name ?? ''
  const onlyShips = code(allow_fetch) === 0 && isOne(open_ship)
  return onlyShips ? '物流配送' : (settings.platform_fetch_name ?? '')
}

/** Whether a resting shop takes orders for later, and when it opens. */
export function rest(shop: ListedShop) {
  if (!isOne(shop.status) || proxyType(shop)) return undefined
  const takesOrders = isOne(shop.is_contract)
  const opens = handleIsInTime(shop.open_hours, shop.status)
  return {
    takesOrders,
    word: takesOrders ? '支持预约' : '休息中',
    opens: opens && opens.slice(0, 5) + (takesOrders ? '配送' : '营业'),
  }
}

export const sales = (shop: ListedShop, settings: Settings) =>
  isOne(shop.show_month_sale) && !proxyType(shop) ? salesText(shop, settings) : ''

export function distanceFromMe({ coordinate = '' }: ListedShop) {
  const distance = mixinCalcDistance('', coordinate)
  return distance ? '距我' + distance : ''
}

export function away(shop: ListedShop, { show_index_shop_distance }: Settings) {
  if (code(show_index_shop_distance) === 0) return ''
  if (isOne(shop.is_exceed_distance_range)) return proxyType(shop) ? '' : '超出配送范围'
  return distanceFromMe(shop)
}

/** A pickup-only shop shows neither a minimum order nor a delivery fee or time. */
export const delivers = (shop: ListedShop) =>
  !proxyType(shop) && (code(shop.self_send) !== 0 || code(shop.site_send) !== 0)

export const deliveryTime = (shop: ListedShop) => (delivers(shop) ? arrival(shop) : '')

export function deliveryFee({ delivery_fee }: ListedShop) {
  if (code(delivery_fee) === -1) return ''
  return Number(delivery_fee) > 0 ? `配送¥${delivery_fee}起` : '免配送费'
}

interface Promotion {
  text: string
  look: 'filled' | 'red' | 'orange'
}

export function promotions(shop: ListedShop): Promotion[] {
  if (proxyType(shop)) return []
  const { extra, max_dump_rate, first_discount } = shop
  const feeFalls = Number(shop.sub_deliver_min) > 0 || Number(shop.reduce_ridefee_max) > 0
  const rows: [Promotion['look'], boolean, string][] = [
    ['filled', isOne(shop.shop_discount_status), `全店${shop.shop_discount}折起`],
    ['filled', isOne(shop.shop_gift_status), '满赠商品'],
    ['filled', isOne(extra?.open_agency_pay_return_coupon), '平台返券'],
    ['filled', isOne(extra?.open_shop_pay_return_coupon), '店铺返券'],
    ['red', Number(first_discount) > 0, `首单立减${first_discount}`],
    ['orange', code(max_dump_rate) < 100, `${(Number(max_dump_rate) / 10).toFixed(1)}折起`],
    ['orange', feeFalls, '配送费减免'],
    ...(shop.break?.rules ?? []).map(({ min, money }): [Promotion['look'], boolean, string] => [
      'red',
      true,
      `${min}减${money}`,
    ]),
    ['red', Number(shop.groupon_count) > 0, '正在拼团'],
  ]
  return rows.filter(([, holds]) => holds).map(([look, , text]) => ({ look, text }))
}

/** What the savings card takes off an order here, 0 for nothing. */
export function cardDiscount(shop: ListedShop) {
  const amount = shop.extra?.month_card_max_discount
  return !proxyType(shop) && Number(amount) > 0 ? amount : 0
}

/** The best discount for members, in 折; 0 for none. */
export const memberRate = (shop: ListedShop) =>
  !proxyType(shop) && code(shop.max_shop_vip_rate) < 100
    ? mixinCalcDiscountRate(shop.max_shop_vip_rate!)
    : 0

/**
 * The price of goods on a shop's card, and the ordinary price if they are reduced. Before that of a bargain, a
 * word tells that it can get so low, with the help of friends.
 */
export function listedPrice(goods: GoodsRecord) {
  const { is_dump, dump_money, price, market_price } = goods
  if (isOne(is_dump)) return { now: dump_money ?? price, before: price }
  const market = marketOf(goods)
  if (['ordinary', 'quietPromotion'].includes(market)) return { now: price, before: '' }
  const word = market === 'bargain' ? t('zuiDi') : undefined
  return { now: market_price ?? price, before: price, word }
}
