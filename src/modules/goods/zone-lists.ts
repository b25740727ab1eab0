import type { Code } from '@/store/types'
import type { GoodsRecord } from './goods'

/** Goods on the zone's list of special prices. */
export interface SpecialGoods extends GoodsRecord {
  shop?: { name?: string } | null
}

/** Goods on the zone's list of the day's best sellers. */
export interface HotGoods extends GoodsRecord {
  shop_name?: string
  hot_sales?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/home/getDumpGoods': SpecialGoods[] | null
    '/home/getTodayBestProducts': HotGoods[] | null
  }
}
