import type { Operator } from '../protocol/operator'
import { shops } from '../shops/catalogue'
import { clockAt } from '../time-zone'

/** How a takeaway order reaches its buyer. */
export type Way = 'PLATFORM' | 'SHOP' | 'DINE' | 'PACKAGE' | 'SHIP'

interface ShopNamed {
  shop_id: number
  shop_name: string
  image_url: string
}

/** `kind` 2 is a discount in tenths of the price, 3 a random amount, and any other a fixed amount. */
export interface Terms {
  name: string
  kind: number
  money: string
  discount: string
  random_max_money: string
  min_money: string
  /** In days, 0 for ever. */
  lifetime: number
  expansion_high_money: string
  /** The threshold once it is expanded, if that rises too. */
  expansion_min_money?: string
  /** 1 for errands, 0 for takeaway orders. */
  uses: 0 | 1
  describe?: string
  /** A discount on the starting fee of an errand, and not on the whole. */
  use_range?: 'START_FEE'
  use_scope?: Way[]
  /** The only shops that take it, and those that don't. */
  limits?: ShopNamed[]
  excepts?: ShopNamed[]
  /** 1 if it holds only at these times of the day. */
  time_limit_type?: 0 | 1
  time_open_hours?: { start_at: string; end_at: string }[]
}

export interface Coupon extends Terms {
  id: number
  shop_id: number
  shop?: { name: string; image_url: string }
}

export const terms = (name: string, more: Partial<Terms>): Terms => ({
  name,
  kind: 1,
  money: '0.00',
  discount: '',
  random_max_money: '0.00',
  min_money: '0.00',
  lifetime: 7,
  expansion_high_money: '0.00',
  uses: 0,
  ...more,
})

const named = (operator: Operator, shop: number) => shops(operator).find(({ id }) => id === shop)!

export function ofShop(operator: Operator, shop_id: number) {
  const { name, image_url } = named(operator, shop_id)
  return { shop_id, shop: { name, image_url } }
}

export const listed = (operator: Operator, ...ids: number[]): ShopNamed[] =>
  ids.map(shop_id => {
    const { name, image_url } = named(operator, shop_id)
    return { shop_id, shop_name: name, image_url }
  })

interface Use {
  shop: number
  way: Way
  time: number
}

/** Why a takeaway order can't use a coupon, whatever it costs. */
export function unfit(coupon: Coupon, { shop, way, time }: Use) {
  const { shop_id, limits, excepts, use_scope, time_limit_type, time_open_hours = [] } = coupon
  const has = (list: ShopNamed[] = []) => list.some(({ shop_id }) => shop_id === shop)
  const clock = clockAt(time)
  if ((shop_id && shop_id !== shop) || (limits?.length && !has(limits))) return '仅限指定店铺使用'
  if (has(excepts)) return '此店铺不可用'
  if (use_scope?.length && !use_scope.includes(way)) return '当前配送方式不可用'
  if (time_limit_type && !time_open_hours.some(h => h.start_at <= clock && clock < h.end_at))
    return '不在可用时段'
  return ''
}
