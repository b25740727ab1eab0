import { page, refuse, type Call, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { specialsBought } from '../orders/records'
import { allGoods } from './catalogue'
import { goodDetail } from './detail'
import { localDeals } from './local-deals'
import { findShops, shopsOfZone } from './search'
import { shelf, shelves } from './shelves'
import { needed, shopById, storefront } from './storefront'
import { tags } from './tags'
import { listed } from './terms'

const goodsOfShelf = (call: Call) => {
  const { shop_id, cate_id } = call.fields
  return page(listed(shelf(shopById(call, shop_id), cate_id), call), call)
}

const foundGoods = (call: Call) => {
  const { shop_id, k = '' } = call.fields
  const { goods } = shopById(call, shop_id)
  const found = goods.filter(({ title }) => title.includes(k))
  return page(listed(found, call), call)
}

export default {
  '/home/searchShops2': call => page(findShops(call), call),

  '/home/getShopTags': call => {
    const cates = call.fields.cate_ids?.split(',')
    const used = new Set(shopsOfZone(call).flatMap(shop => shop.tags.map(({ id }) => id)))
    return tags
      .filter(({ id }) => used.has(id))
      .filter(({ cate_id }) => !cates || cates.includes(String(cate_id)))
  },

  '/home/getShopInfo': call => storefront(call, shopById(call, call.fields._id)),
  '/home/getShopCateList': call => shelves(shopById(call, call.fields.shop_id)),
  '/home/getShopRequiredGoods': call => needed(shopById(call, call.fields.shop_id)),
  '/home/getCateWithGoods': goodsOfShelf,
  '/home/searchShopGood': foundGoods,
  '/home/getGoodInfo': call => goodDetail(call, call.fields._id),

  // The same for shops where a runner buys.
  '/customer2/getShopDetail': call => storefront(call, shopById(call, call.fields.shop_id)),
  '/customer2/getCatesByShop': call => shelves(shopById(call, call.fields.shop_id)),
  '/customer2/getGoodsByCateId': goodsOfShelf,
  '/customer2/searchShopGoods': foundGoods,
  '/customer2/getGoodsDetail': call => goodDetail(call, call.fields.goods_id),

  /** How many pieces of goods this customer has had at the special price. */
  '/home/getGoodDump': call => {
    const { uid } = signedIn(call)
    const found = allGoods(call.operator).find(({ id }) => String(id) === call.fields._id)
    if (!found) return refuse('商品不存在')
    return { dump_buys: specialsBought(call.operator, uid, found.id), dump_limit: found.dump_limit }
  },

  '/localGroup/goods': call => {
    const { goods } = shopById(call, call.fields.shop_id)
    const { data, per } = page(localDeals(listed(goods, call)), call).body
    return { data, per }
  },
} satisfies Endpoints
