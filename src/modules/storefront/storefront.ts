import type { Code, OpenHours, Position } from '@/store/types'
import type { FullReductionRule, Shop } from '../goods'

declare module '@/store/types' {
  interface Settings {
    /** The name of the tab with the menu. */
    client_goods_list_title?: string
    /** The peak hour message for shops that have none of their own. */
    app_peakshow?: string
    /** 0: no reviews are shown. */
    show_order_comment?: Code
    /** 0: shops can't be marked as favourites. */
    open_collect_shop?: Code
  }
}

export interface ReturnRule {
  /** The order amount from which the coupons are given. */
  money: Code
  coupons?: { coupon?: { name: string } | null; num: Code }[] | null
}

interface Gift {
  good?: { title: string; unit?: string; image?: string } | null
  quantity: Code
}

export interface GiftGroup {
  min_money: Code
  goods?: Gift[] | null
}

interface StorefrontExtra extends NonNullable<Shop['extra']> {
  open_fetch_address?: Code
  /** The pictures of its rooms, separated by commas. */
  facade_urls?: string | null
  open_agency_pay_return_coupon?: Code
  open_shop_pay_return_coupon?: Code
  /** Yuan that a savings card takes off an order here. */
  month_card_max_discount?: Code
}

/** A shop with what its own screen and the checkout need of it. */
export interface Storefront extends Shop {
  /** Unix seconds. */
  next_closing_time?: Code
  show_month_sale?: Code
  labels?: string[] | null
  /** A few words that the shop says of itself. */
  short?: string
  licences?: { image: string }[] | null
  open_hours?: OpenHours[] | null

  site_send?: Code
  allow_fetch?: Code
  open_ship?: Code
  tables?: { id: Code; name: string }[] | null
  fetch_address?: { address: string; position: Position }[] | null
  platform_open_hours?: unknown[] | null
  /** Minutes until an order arrives, at least and at most. */
  min_send_limit?: Code
  send_limit?: Code
  /** 1: the shop charges for its own deliveries, by these rules. */
  open_self_send_ridefee?: Code
  self_send_ridefee_rules?: { app_priceshow?: string } | null

  /** What the shop calls its membership. */
  shop_vip_diy_name?: string
  /** The best price for members, in percent; 100 for none. */
  max_shop_vip_rate?: Code

  shop_discount_status?: Code
  shop_discount?: Code
  shop_gift_status?: Code
  shop_gift_groups?: GiftGroup[] | null
  first_discount?: Code
  /** The best discount among the goods, in percent of their price. */
  max_dump_rate?: Code
  /**
   * The delivery fee reductions paid by the shop; `reduce_ridefees` are those paid by the operator.
   */
  sub_delivers?: FullReductionRule[] | null
  reduce_ridefees?: FullReductionRule[] | null
  reduce_ridefee_max?: Code
  shop_pay_return_config?: { rules?: ReturnRule[] | null } | null
  agency_shop_pay_return_config?: { rules?: ReturnRule[] | null } | null
  extra?: StorefrontExtra | null
}

declare module '@/api/replies' {
  interface Replies {
    '/home/getShopInfo': Storefront
  }
}
