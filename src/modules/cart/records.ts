import type { Code } from '@/store/types'
import type { GoodsRecord, MealGroup, Shop, Spec, Taste } from '../goods'

/** The options that the customer has chosen for goods. */
export interface Choice {
  /** Holds the one chosen spec; empty for goods without specs. */
  specs: Spec[]
  /** In the order in which they were chosen. */
  tastes: Record<string, Taste>
  /** Only set meals have groups. */
  good_groups?: Partial<Record<MealGroup['type'], MealGroup[]>>
  /** The pocket that the goods are packed in, if the shop uses pockets. */
  pocketIndex?: Code
}

/** Goods with the fields that the picker adds. */
export interface PickedGoods extends GoodsRecord {
  /** What the chosen items of a set meal add to the price, in yuan. */
  freedomPrice?: number
  goodsCount?: number
}

/** One line of a cart: the goods as they were when the line was made, with what was chosen. */
export interface CartLine extends PickedGoods, Choice {
  uuid: string
  count: number
  /** 1: at the special price. */
  dump: 0 | 1
  /** The unit price; `cPrice` is the total of the line. */
  cuPrice: string
  cPrice: string
  original_price: number
  /** What one piece would cost without any deal. */
  original_total_price: string
  /** What spec and tastes add to the price of one piece. */
  specs_tastes_Price: number
  duomaiTipsText?: string
  is_packfee?: boolean
}

/** A shop's cart: the shop as it was when the cart was begun, and the lines by their keys. */
export interface Cart extends Shop {
  goodslist: Record<string, CartLine>
  is_packfee?: boolean
}

/** A cart with its sums, in yuan with two decimals. */
export interface CartShopEntry extends Cart {
  /** The full reduction that applies: its threshold, and the amount taken off. */
  sub_yx_min: string
  sub_yx_money: string
  /** The amount missing for the next full reduction, whose threshold and amount follow. */
  sub_must_add_money: string
  sub_kx_min: string
  sub_kx_money: string
  total_packfee: string
  /** The total before the full reduction. */
  old_cPrice: string
  /** The amount missing for the minimum order. */
  start_price_cha: string
  cPrice: string
  /** The remark of the earlier order that this cart repeats. */
  orderRemark?: string
}

declare module '@/platform/storage' {
  interface Stored {
    shoppingCart: CartShopEntry[]
    /** The carts of shops where a runner buys for the customer. */
    shoppingCartProxy: CartShopEntry[]
    /** Goods being bought in a deal, at once and beside the shop's cart. */
    dealCart: CartShopEntry[]
    /** The ids of goods that were ordered in a deal. Each tab has its own cart for those. */
    orderedDeals: Code[]
    /** Pieces in the cart that was changed last. */
    shoppingCartCount: number
    /** The shop whose screen is open. */
    curShop: Code
  }
}
