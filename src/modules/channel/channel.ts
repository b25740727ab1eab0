import type { ReplyOf } from '@/api/replies'
import type { Fields } from '@/api/signJiami'
import type { QueryOf } from '@/common/route'
import type { Code } from '@/store/types'
import type { CartProfile } from '../cart'
import type { Goods, myMixinBuyBtnName, Shop } from '../goods'
import type { GoodsDetail } from '../goods-page'

/**
 * A way to buy from a shop. It says which requests, cart and screens the shop, its goods and its
 * search use, so that a second way needs a second record and no second set of screens.
 */
export interface Channel {
  cart: CartProfile
  /**
   * The shop's screens tell only what is sold and for how much. They have no coupons, reviews,
   * favourites or sharing, and deals are not to be had.
   */
  isPlain: boolean
  canBuy: (goods?: Goods, shop?: Shop) => boolean
  /** The label of the buy button; empty where a stepper is shown instead. */
  buttonName: typeof myMixinBuyBtnName

  askShop: (shop_id: Code) => Promise<ReplyOf<'/home/getShopInfo'>>
  askCategories: (shop_id: Code) => Promise<ReplyOf<'/home/getShopCateList'>>
  /** Sends the request of `askCategories` ahead of its use. */
  prepareCategories: (shop_id: Code) => unknown
  /** One page of a category, or of the goods whose title holds a word. */
  askCategory: (fields: Fields) => Promise<ReplyOf<'/home/getCateWithGoods'>>
  searchGoods: (fields: Fields) => Promise<ReplyOf<'/home/searchShopGood'>>
  /** Goods as the screen's query asks for them, or others of the same shop. */
  askGoods: (query: QueryOf<'/pages/shop/goods'>, id: Code) => Promise<ReplyOf<'/home/getGoodInfo'>>
  readGoods: (goods: GoodsDetail) => GoodsDetail

  openGoods: (goods: Goods) => void
  openSearch: (shop_id: Code) => void
  /** The search begins with the keyboard open. */
  focusesSearch: boolean
}

declare module '@/api/replies' {
  interface Replies {
    '/home/searchShopGood': Goods[] | null
  }
}
