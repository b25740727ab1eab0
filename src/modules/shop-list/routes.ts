import { dealOf, type DealName } from '@/common/fun/marketing-goods'
import { route, type QueryValues } from '@/common/route'
import type { GoodsRecord } from '../goods'
import { proxyType, type ListedShop } from './shop'

export function shopRoute(shop: ListedShop) {
  const type_id = proxyType(shop)
  return type_id
    ? route('/pages/shop/shop-proxy', { shop_id: shop.id, type_id })
    : route('/pages/shop/shop', { shop_id: shop.id })
}

type GoodsQuery = Partial<QueryValues<'/pages/shop/goods'>>

/** Goods on any tile, with what tells their deal. */
export type Offered = Pick<GoodsRecord, 'id' | 'market_type' | 'type' | 'seckill'>

/** What the goods' own screen has to know of their deal to ask for the same price. */
const dealQueries: Record<DealName, ((goods: Offered) => GoodsQuery) | undefined> = {
  groupon: undefined,
  gather: () => ({ is_gether: 1 }),
  localGroup: undefined,
  seckill: ({ seckill }) => ({ seckill_id: seckill?.seckill_id }),
  bargain: undefined,
}

/** The goods' own screen, where they have the price of the tile that opens it. `vfrom` names the list. */
export function ownScreen(goods: Offered, vfrom?: string) {
  const deal = dealOf(goods)
  const query = deal && dealQueries[deal]?.(goods)
  return route('/pages/shop/goods', { vfrom, good_id: goods.id, ...query })
}

export function goodsRoute(shop: ListedShop, goods: GoodsRecord) {
  const type_id = proxyType(shop)
  return type_id
    ? route('/pages/shop/goods-proxy', { good_id: goods.id, type_id })
    : ownScreen(goods, 'shop-search')
}
