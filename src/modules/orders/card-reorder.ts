import { isSetMeal } from '../goods'
import type { ListedOrder } from './listed'
import { isBrandOrder, isPocketOrder } from './record'

/**
 * Whether a card offers to order the same again. It is not the rule of the order's own screen: it
 * refuses every campaign, but looks for campaigns and members' prices in the first line only.
 */
export function isShowAgainOrder(order: ListedOrder) {
  const first = order.goods.at(0)
  const obstacles = [
    isPocketOrder(order),
    isBrandOrder(order),
    Number(order.local_group_good_id) > 0,
    first?.type === 'LOCAL_GROUP',
    Number(first?.good_info?.market_type) > 1,
    Number(first?.shop_vip_money) > 0,
    order.goods.some(isSetMeal),
  ]
  return !obstacles.includes(true)
}
