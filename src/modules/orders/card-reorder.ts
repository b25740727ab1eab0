import { isLocalDeal, marketOf } from '@/common/fun/marketing-goods'
import { isSetMeal } from '../goods'
import type { ListedOrder } from './listed'
import { isBrandOrder, isPocketOrder, type OrderLine } from './record'

/**
 * Whether a card offers to order the same again. It is not the rule of the order's own screen: it
 * refuses every deal, but looks for deals and members' prices in the first line only.
 */
export function isShowAgainOrder(order: ListedOrder) {
  const first: Partial<OrderLine> = order.goods.at(0) ?? {}
  const obstacles = [
    isPocketOrder(order),
    isBrandOrder(order),
    Number(order.local_group_good_id) > 0,
    isLocalDeal(first),
    !['ordinary', 'promotion'].includes(marketOf(first.good_info ?? {})),
    Number(first.shop_vip_money) > 0,
    order.goods.some(isSetMeal),
  ]
  return !obstacles.includes(true)
}
