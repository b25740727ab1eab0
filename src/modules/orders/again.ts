import { code } from '@/common/values'
import { isSetMeal } from '../goods'
import { isBrandOrder, isPocketOrder, type Order, type OrderLine } from './record'

const isRepeatable = (line: OrderLine) =>
  !isSetMeal(line) && code(line.market_type) !== 6 && !(Number(line.shop_vip_money) > 0)

/** Whether the detail screen can offer to order the same again. The list has a rule of its own. */
export function isAgainOrder(order: Order) {
  const lines = order.shops[0].goods ?? []
  const [first] = lines
  const isDeal = first?.type === 'LOCAL_GROUP' || code(first?.good_info?.market_type) === 4
  return !isPocketOrder(order) && !isBrandOrder(order) && !isDeal && lines.every(isRepeatable)
}
