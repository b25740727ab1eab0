import type { DealShop } from '../deals'
import type { OpenGroup } from '../goods-page'
import type { ListedShop } from '../shop-list'
import type { Code } from '@/store/types'

interface MealGoods {
  id: Code
  title: string
  image?: string
  /** The ordinary price. */
  price: Code
}

/** Goods that are cheaper once enough buyers have joined a group. */
interface GroupMeal {
  good: MealGoods
  shop?: DealShop | null
  /** 2: whoever opens a group chooses its size. */
  group_mode?: Code
  people_count?: Code
  /** 2: only `stocks` pieces are left. */
  stock_mode?: Code
  stocks?: Code
  price: Code
}

export interface GrouponGoods extends GroupMeal {
  /** The pieces sold in groups. Before the first one it may be null. */
  success_count?: Code | null
}

/** A group nearby that waits for members, with what its goods are. */
export interface NearbyGroup extends GroupMeal, Omit<OpenGroup, 'price' | 'people_count'> {
  people_count: Code
  groupon?: Pick<GrouponGoods, 'success_count'> | null
}

interface GrouponCate {
  id: Code
  name: string
  icon?: string
}

export interface GrouponShop extends ListedShop {
  /** 1: the shop has a delivery fee of its own, by `self_send_ridefee_rules`. */
  open_self_send_ridefee?: Code
  /** JSON text. */
  self_send_ridefee_rules?: string
  /** The most that the platform takes off the delivery fee. */
  sub_deliver_max?: Code
  groupon_goods?: { good: MealGoods; price: Code }[] | null
}

declare module '@/api/replies' {
  interface Replies {
    '/groupon/goodList': GrouponGoods[] | null
    '/groupon/nearOpenList': NearbyGroup[] | null
    '/groupon/cateList': GrouponCate[] | null
    '/groupon/recommendShops': GrouponShop[] | null
  }
}
