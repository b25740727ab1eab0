import {
  getCatesByShop,
  getGoodsByCateId,
  getGoodsDetail,
  getShopDetail,
  searchShopGoods,
} from '@/api/api-list'
import { sendEarly } from '@/api/line'
import { need } from '@/common/action'
import { goto } from '@/common/fun'
import { route } from '@/common/route'
import { code } from '@/common/values'
import type { Code } from '@/store/types'
import { proxyCart } from '../cart'
import { myMixinBuyBtnNameProxy, myMixinIsCanBuy, myMixinIsCanBuyProxy, type Goods } from '../goods'
import { plainGoods, type GoodsDetail } from '../goods-page'
import type { CategoryNode, Storefront } from '../storefront'
import type { Channel } from './channel'

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getShopDetail': Storefront
    '/customer2/getCatesByShop': CategoryNode[] | null
    '/customer2/getGoodsByCateId': Goods[] | null
    '/customer2/getGoodsDetail': GoodsDetail
    '/customer2/searchShopGoods': Goods[] | null
  }
}

async function askShop(shop_id: Code) {
  const reply = await getShopDetail({ shop_id })
  need(reply.status !== 1 || reply.data?.id, '店铺信息返回空')
  return reply
}

/**
 * The shop as a runner's customer finds it: the runner may go there at any hour, and pays what
 * everybody pays.
 */
const plainShop = (shop: Storefront): Storefront => ({
  ...shop,
  status: code(shop.status) === 5 ? 5 : 0,
  open_shop_vip: 0,
  dump_good_limit_buy_num: 0,
  local_group_count: 0,
  requires: [],
  show_month_sale: 0,
  extra: { ...shop.extra, show_goods_month_sale: 0, month_card_max_discount: 0 },
})

/** A runner buys in the shop for the customer, as an errand of the type `type_id`. */
export function proxyChannel(type_id: Code): Channel {
  const cart = proxyCart(type_id)
  return {
    cart,
    isPlain: true,
    canBuy: myMixinIsCanBuyProxy,
    buttonName: myMixinBuyBtnNameProxy,

    async askShop(shop_id) {
      const reply = await askShop(shop_id)
      return reply.status === 1 ? { ...reply, data: plainShop(reply.data) } : reply
    },
    askCategories: shop_id => getCatesByShop({ shop_id }),
    prepareCategories: shop_id => sendEarly('/customer2/getCatesByShop', { shop_id }),
    askCategory: getGoodsByCateId,
    searchGoods: fields => searchShopGoods({ ...fields, limit: 20 }),
    askGoods: (_, id) => getGoodsDetail({ goods_id: id }),
    readGoods: plainGoods,

    openGoods: ({ id }) => cart.openGoods(id),
    openSearch: shop_id => goto(route('/pages/shop/search-goods-proxy', { shop_id, type_id })),
    focusesSearch: false,
  }
}

/** The search tells as much as the takeaway's, and sells by the shop's real state. */
export const proxySearch = (type_id: Code): Channel => ({
  ...proxyChannel(type_id),
  isPlain: false,
  canBuy: myMixinIsCanBuy,
  askShop,
})
