import { mixinNumFloorAdd } from '@/common/mixin'
import { code } from '@/common/values'
import type { GoodsRecord } from '../goods'
import { listedPrice, goodsRoute, type ListedShop } from '../shop-list'
import type { Settings } from '@/store/types'

/** Goods that a search of the zone has found. */
export interface FoundGoods extends GoodsRecord {
  shop: ListedShop
}

declare module '@/api/replies' {
  interface Replies {
    '/home/searchGoods': FoundGoods[] | null
    '/home/getHotKeywords': { value?: string }[] | null
  }
}

/** Unlike a shop's card, a search also finds goods whose special price the shop has switched off. */
export const foundPrice = (goods: FoundGoods) =>
  listedPrice(code(goods.dump_disabled) === 0 ? goods : { ...goods, is_dump: 0 })

/** A flash sale has to be entered from its own list; a search opens the goods at any time. */
export const foundRoute = ({ shop, ...goods }: FoundGoods) =>
  goodsRoute(shop, { ...goods, seckill: undefined })

const isKnown = (count: unknown) => !Number.isNaN(code(count))

export function foundSales({ total_sales, monthly_sales }: FoundGoods, settings: Settings) {
  if (code(settings.shop_sale_type) === 0 && isKnown(total_sales))
    return '已售' + mixinNumFloorAdd(total_sales)
  return isKnown(monthly_sales) ? '月售' + mixinNumFloorAdd(monthly_sales) : ''
}
