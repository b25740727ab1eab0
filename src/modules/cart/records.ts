import type { Code } from '@/store/types'
import type { GoodsRecord, MealGroup, Shop, Spec, Taste } from '../goods'

/** What the customer has chosen of goods. */
export interface Choice {
  /** The chosen spec, if there are any. */
  specs: Spec[]
  /** In the order of choosing. */
  tastes: Record<string, Taste>
  /** Of a set meal. */
  good_groups?: Partial<Record<MealGroup['type'], MealGroup[]>>
}

/** Goods on their way into a cart, with what the picker adds to them. */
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
  /** What one piece costs, and all of them. */
  cuPrice: string
  cPrice: string
  original_price: number
  /** What one piece would cost without any deal. */
  original_total_price: string
  /** What spec and tastes add to the price of one piece. */
  specs_tastes_Price: number
  duomaiTipsText?: string
  /** The pocket that it is packed in, at a shop that packs so. */
  pocketIndex?: Code
  is_packfee?: boolean
}

/** A shop's cart: the shop as it was when the cart was begun, and the lines by their keys. */
export interface Cart extends Shop {
  goodslist: Record<string, CartLine>
  is_packfee?: boolean
}

/** A cart with its sums, in yuan with two decimals. */
export interface CartShopEntry extends Cart {
  /** The full reduction reached: from which sum, and how much. */
  sub_yx_min: string
  sub_yx_money: string
  /** What is missing to the next one, and that one. */
  sub_must_add_money: string
  sub_kx_min: string
  sub_kx_money: string
  total_packfee: string
  /** Before the full reduction. */
  old_cPrice: string
  /** What is missing to the smallest order. */
  start_price_cha: string
  cPrice: string
  /** Of a cart that was made from an earlier order. */
  orderRemark?: string
}

declare module '@/platform/storage' {
  interface Stored {
    shoppingCart: CartShopEntry[]
    /** The carts of errands that buy for the customer. */
    shoppingCartProxy: CartShopEntry[]
    /** Pieces in the cart that was changed last. */
    shoppingCartCount: number
    /** The shop whose screen is open. */
    curShop: Code
  }
}
