import { code, isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Code, OpenHours, Position, Settings } from '@/store/types'
import type { Goods } from './goods'

export interface FullReductionRule {
  /** The order amount from which the rule applies. */
  min: Code
  /** The amount taken off. */
  money: Code
}

interface FullReduction {
  /** Sorted by threshold, highest first. */
  rules?: FullReductionRule[] | null
  /** The kinds of orders that it holds for; empty for all. */
  limit_order_types?: Code[] | null
}

/** Each reduction in words. */
export const reductionWords = (rules?: FullReductionRule[] | null) =>
  (rules ?? []).map(({ min, money }) => t('full') + min + t('reduce') + money)

/** A shop as its own screen loads it. An empty map may come as a list. */
export interface Shop {
  id: Code
  name: string
  zone_id?: Code
  image_url?: string
  /** 0 open, 1 resting, 2 stopped, 3 rectifying, 4 closed, 5 deleted, 6 taking orders. */
  status?: Code
  /** 1: takes orders for later while it rests. */
  is_contract?: Code
  tags?: { id: Code; name: string }[] | null
  notice?: string
  coordinate?: Position
  address?: string
  phone?: string
  match_score?: Code
  monthly_sales?: Code
  total_sales?: Code
  is_favorite?: Code
  fast_order_delivery_time?: string
  local_group_count?: Code

  packfee?: Code
  /** 1: packing is charged for each order, 2: for each piece. */
  packfee_type?: Code
  packfee_scenes?: string[] | null
  /** 1: the shop delivers itself. */
  self_send?: Code
  shop_hide_packfee?: Code

  open_shop_vip?: Code
  /** 1: the customer is a member. */
  is_shop_vip?: Code
  /** The most pieces at special prices in one cart; 0 for any number. */
  dump_good_limit_buy_num?: Code
  /** Goods that take no part in the full reduction. */
  special_goods?: Code[] | null
  break?: FullReduction | null
  start_price?: Code
  /** The minimum number of pieces in an order; 0 for no minimum. */
  start_num?: Code
  requires?: Goods[] | null
  /** Categories of which something must be ordered, with their goods. */
  required_cate_goods?: Record<string, Goods[]> | null

  /** 1: orders are packed in numbered pockets. */
  open_car_pocket?: Code
  open_car_pocket_addition_raise?: Code

  peak_hours?: OpenHours[] | null
  peak_message?: string
  open_popup_anounce?: Code
  popup_text?: string
  popup_image?: string
  extra?: {
    bg_image_url?: string
    show_goods_month_sale?: Code
    shop_base_config?: {
      is_popup_discount_info?: Code
      /** The errand type with which a runner buys in the shop. */
      proxy_shopping_cate_id?: Code
    } | null
  } | null
}

type State = Pick<Shop, 'status' | 'is_contract'>

/** Whether the shop takes orders, for now or for later. */
export const sells = ({ status, is_contract }: State) =>
  code(status) === 0 || ([1, 6].includes(code(status)) && isOne(is_contract))

/** Whether the cart's button leads to similar shops instead of the checkout. */
export const isCartClosed = ({ status, is_contract }: State) =>
  [2, 3, 4, 5].includes(code(status)) || (isOne(status) && code(is_contract) === 0)

/** Whether the shop's screens have a cart. */
export const hasCart = ({ status }: State) => code(status) < 2 || code(status) === 6

const stateWords: Record<number, TextKey> = {
  1: 'xiuXiZhong',
  2: 'yiTingYe',
  3: 'zhengDunZhong',
  4: 'yiGuanDian',
  5: 'yiShanChu',
}

/** Why a shop doesn't sell at present; empty for one that is open. */
export function stateWord({ status }: State) {
  const key = stateWords[code(status)]
  return key ? t(key) : ''
}

declare module '@/store/types' {
  interface Settings {
    /** 0: the shops' phone numbers are hidden. */
    show_shop_phone?: Code
  }
}

export const showsShopPhone = ({ show_shop_phone }: Settings) => isOne(show_shop_phone ?? 1)

const orderTypes: Record<string, string> = {
  1: '平台配送',
  2: '商家配送',
  3: '打包带走',
  4: '到店堂食',
  5: '物流配送',
}

/** The kinds of orders that a full reduction is limited to; empty when it holds for all. */
export function myMixinHandleOrderType(reduction?: FullReduction | null) {
  const types = reduction?.limit_order_types ?? []
  if (types.length === 5) return ''
  return types
    .map(type => orderTypes[type])
    .filter(Boolean)
    .join('、')
}
