import { code } from '@/common/values'
import type { GoodsRecord, Shop } from '../goods'
import type { Code, OpenHours } from '@/store/types'

/** A shop as the lists give it. */
export interface ListedShop extends Omit<Shop, 'extra'> {
  /** Unix seconds; 0 for a shop that doesn't close today. */
  next_closing_time?: Code
  open_hours?: OpenHours[] | null
  /** The text of the ribbon across the card's corner. */
  top_ad?: string
  /** 1 recommended, 2 a brand, 3 new, 4 named by `weight_name`. */
  weight?: Code
  weight_name?: string
  is_part?: Code
  site_send?: Code
  allow_fetch?: Code
  open_ship?: Code
  show_month_sale?: Code
  /** The delivery time in minutes. The card shows `send_limit` only if this is not set. */
  min_send_limit?: Code
  send_limit?: Code
  is_exceed_distance_range?: Code
  /** -1: the card shows no fee. */
  delivery_fee?: Code
  labels?: string[] | null
  shop_discount_status?: Code
  shop_discount?: Code
  shop_gift_status?: Code
  first_discount?: Code
  /** Percent of the price; 100 for no reduction. */
  max_dump_rate?: Code
  max_shop_vip_rate?: Code
  sub_deliver_min?: Code
  reduce_ridefee_max?: Code
  groupon_count?: Code
  goods?: GoodsRecord[] | null
  extra?: {
    shop_base_config?: { proxy_shopping_cate_id?: Code } | null
    open_agency_pay_return_coupon?: Code
    open_shop_pay_return_coupon?: Code
    month_card_max_discount?: Code
  } | null
}

/** A shop where a runner buys for the customer. */
export interface ProxyShop extends ListedShop {
  /** What the runner costs at least, in yuan. */
  errand_fee?: Code
}

export interface ShopTag {
  id: Code
  name: string
  icon?: string
  status?: Code
  url?: string
}

/** Shops that the operator advertises together. */
interface ShopGroup {
  shops?: ListedShop[] | null
  info?: { group_name?: string; image_url?: string; goto_url?: string } | null
}

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getGroupShopList': ShopGroup | null
    '/customer2/getProxyPurchaseShopList': ProxyShop[] | null
    '/home/searchShops2': ListedShop[] | null
    '/home/getShopTags': ShopTag[] | null
  }
}

type Kind = Pick<ListedShop, 'is_part' | 'extra'>

/** The errand type with which a runner buys at this shop for the customer; 0 for ordinary shops. */
export function proxyType({ is_part, extra }: Kind) {
  const type = Number(extra?.shop_base_config?.proxy_shopping_cate_id)
  return code(is_part) === 2 && type > 0 ? type : 0
}
