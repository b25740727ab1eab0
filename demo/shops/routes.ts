/*
 * Maps the paths that the app calls to the functions that answer them. Most handlers find the shop
 * or good from the call's fields, let a sibling module work out the answer, and page it if it is a
 * long list. Two families of paths share handlers, and differ in places only in the field that
 * carries the id, such as _id or goods_id.
 */
import { page, refuse, type Call, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { specialsBought } from '../orders/records'
import { allGoods } from './catalogue'
import { goodDetail } from './detail'
import { findShops, shopsOfZone } from './search'
import { shelf, shelves } from './shelves'
import { needed, shopById, storefront } from './storefront'
import { tags } from './tags'
import { listed } from './terms'

const shopOf = (call: Call) => shopById(call, call.fields.shop_id)

const goodsOfShelf = (call: Call) =>
  page(listed(shelf(shopOf(call), call.fields.cate_id), call), call)

function goodsNamed(call: Call) {
  // Without k every title matches, so the whole menu is listed.
  const { k = '' } = call.fields
  const found = shopOf(call).goods.filter(({ title }) => title.includes(k))
  return page(listed(found, call), call)
}

export default {
  '/home/searchShops2': call => page(findShops(call), call),

  '/home/getShopTags': call => {
    const cates = call.fields.cate_ids?.split(',')
    // Only tags that a listed shop of the zone carries are kept, so the app offers no tag that
    // leads to an empty list.
    const used = new Set(shopsOfZone(call).flatMap(shop => shop.tags.map(({ id }) => id)))
    return tags
      .filter(({ id }) => used.has(id))
      .filter(({ cate_id }) => !cates || cates.includes(String(cate_id)))
  },

  '/home/getShopInfo': call => storefront(call, shopById(call, call.fields._id)),
  '/home/getShopCateList': call => shelves(shopOf(call)),
  '/home/getShopRequiredGoods': call => needed(shopOf(call)),
  '/home/getCateWithGoods': goodsOfShelf,
  '/home/searchShopGood': goodsNamed,
  '/home/getGoodInfo': call => goodDetail(call, call.fields._id),

  // The same for a customer who sends a runner to buy there.
  '/customer2/getShopDetail': call => storefront(call, shopOf(call)),
  '/customer2/getCatesByShop': call => shelves(shopOf(call)),
  '/customer2/getGoodsByCateId': goodsOfShelf,
  '/customer2/searchShopGoods': goodsNamed,
  '/customer2/getGoodsDetail': call => goodDetail(call, call.fields.goods_id),

  /** How many pieces of goods this customer has had at the special price. */
  '/home/getGoodDump': call => {
    const { uid } = signedIn(call)
    // Fields arrive as text, so the numeric id is turned into a string before the strict
    // comparison.
    const found = allGoods(call.operator).find(({ id }) => String(id) === call.fields._id)
    if (!found) return refuse('商品不存在')
    return { dump_buys: specialsBought(call.operator, uid, found.id), dump_limit: found.dump_limit }
  },
} satisfies Endpoints
