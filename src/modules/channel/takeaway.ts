/*
 * Fills in the `Channel` contract with the takeaway cart and its requests. The small wrappers
 * adapt the shop id, set the page size or build a route.
 */
import {
  getCateWithGoods,
  getGoodInfo,
  getShopCateList,
  getShopInfo,
  searchShopGood,
} from '@/api/api-list'
import { goodsFields } from '@/api/goods-fields'
import { sendEarly } from '@/api/line'
import { goto } from '@/common/fun'
import { route } from '@/common/route'
import { takeaway } from '../cart'
import { myMixinBuyBtnName, myMixinIsCanBuy } from '../goods'
import { readGoods } from '../goods-page'
import { ownScreen } from '../shop-list'
import type { Channel } from './channel'

export const takeawayChannel: Channel = {
  cart: takeaway,
  isPlain: false,
  canBuy: myMixinIsCanBuy,
  buttonName: myMixinBuyBtnName,

  askShop: shop_id => getShopInfo({ _id: shop_id }),
  askCategories: shop_id => getShopCateList({ shop_id }),
  // Keep the address and fields equal to those of `askCategories`, whose request this sends ahead.
  prepareCategories: shop_id => sendEarly('/home/getShopCateList', { shop_id }),
  askCategory: getCateWithGoods,
  // The limit follows the spread, so it overrides one given by the caller.
  searchGoods: fields => searchShopGood({ ...fields, limit: 10 }),
  askGoods: (query, id) => getGoodInfo(goodsFields(query, id)),
  readGoods,

  openGoods: goods => goto(ownScreen(goods, 'shop-search')),
  openSearch: shop_id => goto(route('/pages/shop/search-goods', { shop_id })),
  focusesSearch: true,
}
