import {
  getCateWithGoods,
  getGoodInfo,
  getShopCateList,
  getShopInfo,
  searchShopGood,
} from '@/api/api-list'
import { goodsFields } from '@/api/goods-fields'
import type { ReplyOf } from '@/api/replies'
import type { Fields } from '@/api/signJiami'
import { goto, goto_shop } from '@/common/fun'
import { route, type QueryOf } from '@/common/route'
import type { Code } from '@/store/types'
import { takeaway, type CartProfile } from '../cart'
import { myMixinBuyBtnName, myMixinIsCanBuy, ownScreen, type Goods, type Shop } from '../goods'

/**
 * A way to buy from a shop. It says which requests, cart and screens the shop, its goods and its
 * search use, so that a second way needs a second record and no second set of screens.
 */
export interface Channel {
  cart: CartProfile
  canBuy: (goods?: Goods, shop?: Shop) => boolean
  /** The label of the buy button; empty where a stepper is shown instead. */
  buttonName: typeof myMixinBuyBtnName

  askShop: (shop_id: Code) => Promise<ReplyOf<'/home/getShopInfo'>>
  askCategories: (shop_id: Code) => Promise<ReplyOf<'/home/getShopCateList'>>
  /** One page of a category, or of the goods whose title holds a word. */
  askCategory: (fields: Fields) => Promise<ReplyOf<'/home/getCateWithGoods'>>
  searchGoods: (fields: Fields) => Promise<ReplyOf<'/home/searchShopGood'>>
  /** Goods as the screen's query asks for them, or others of the same shop. */
  askGoods: (query: QueryOf<'/pages/shop/goods'>, id: Code) => Promise<ReplyOf<'/home/getGoodInfo'>>

  openShop: (shop_id: Code) => void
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

export const takeawayChannel: Channel = {
  cart: takeaway,
  canBuy: myMixinIsCanBuy,
  buttonName: myMixinBuyBtnName,

  askShop: shop_id => getShopInfo({ _id: shop_id }),
  askCategories: shop_id => getShopCateList({ shop_id }),
  askCategory: getCateWithGoods,
  searchGoods: fields => searchShopGood({ ...fields, limit: 10 }),
  askGoods: (query, id) => getGoodInfo(goodsFields(query, id)),

  openShop: shop_id => goto_shop(shop_id),
  openGoods: goods => goto(ownScreen(goods)),
  openSearch: shop_id => goto(route('/pages/shop/search-goods', { shop_id })),
  focusesSearch: true,
}
