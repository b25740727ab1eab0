import type { Code } from '@/store/types'
import type { FullReductionRule, Goods, Shop } from '../goods'
import type { OrderLine } from '../orders'

/** A shop's part of a past order, with the goods as they are sold now. */
interface SourceShop {
  shop_info: Shop
  remarks?: string
  sub_delivers?: FullReductionRule[] | null
  reduce_ridefees?: FullReductionRule[] | null
  goods?: SourceLine[] | null
}

export type SourceLine = Pick<
  OrderLine,
  'title' | 'price' | 'quantity' | 'dump_starts' | 'specs' | 'tastes'
> & {
  good_id: Code
  /** Missing or empty for goods that have been deleted. */
  good_info?: Goods | null
}

declare module '@/api/replies' {
  interface Replies {
    '/order/tempGetWithShops': { shops: SourceShop[] }
  }
}
