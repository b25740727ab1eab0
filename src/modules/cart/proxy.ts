import { getGoodDump } from '@/api/api-list'
import { goto, goto1 } from '@/common/fun'
import { route } from '@/common/route'
import { isOne } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import type { GoodsRecord } from '../goods'
import { proxyType } from '../shop-list'
import { requiredTag } from './looks'
import { dumpPrice } from './price'
import type { CartProfile } from './profile'
import { pickedQuantity, plainQuantity } from './quantity'
import { lacks } from './required'
import { askAllowance } from './special'
import { takeaway } from './takeaway'
import { linePacking } from './totals'

/** Whether the shop has enough left turns out when the runner gets there. */
const endless = <G extends GoodsRecord>(goods: G): G => ({
  ...goods,
  open_good_stocks: 1,
  good_stocks: Infinity,
})

/**
 * The cart of goods that a runner buys in a shop, as an errand of the type `type_id`. It knows neither
 * member prices nor hidden packing fees.
 */
export const proxyCart = (type_id: Code): CartProfile => ({
  ...takeaway,
  storage: 'shoppingCartProxy',
  mayHavePockets: false,

  specialPrice: dumpPrice,
  hidesPacking: () => false,
  memberSaving: () => 0,

  askAllowance: goods => askAllowance({ ...goods, is_new_buy: 0 }, _id => getGoodDump({ _id })),
  shopCap: () => 0,
  quantity: {
    plain: (goods, cart) => plainQuantity(endless(goods), cart),
    picked: (goods, cart) => pickedQuantity(endless(goods), cart),
    line: () => 1,
  },
  lacks: cart => ({ ...lacks(cart), goods: [], cate: undefined, company: false }),

  note: () => '跑腿费另算',
  tellsSpecialOver: ({ dump_disabled }) => !isOne(dump_disabled),
  collectsPieces: () => false,
  orderDeal: () => false,
  openShop: shop_id => goto(route('/pages/shop/shop-proxy', { shop_id, type_id })),
  openGoods: good_id => goto(route('/pages/shop/goods-proxy', { good_id, type_id })),
  // A link to the shop may lack the type, which the shop's record tells too.
  openSimilar: shop =>
    goto(route('/pages/rider/proxy-shop-list', { type_id: type_id || proxyType(shop) })),
  openCheckout: shop =>
    goto1(route('/pages/rider/form', { id: type_id || proxyType(shop), shop_id: shop.id })),

  line: {
    ...takeaway.line,
    specialBadge: () => t('zhe'),
    tags: requiredTag,
    packing: linePacking,
  },
  orderTypes: () => '',
})
