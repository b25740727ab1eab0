import { marketOf } from '@/common/fun/marketing-goods'
import { dealKinds, dealsOf, isSetMeal } from '../goods'
import { isBrandOrder, isPocketOrder, type Order, type OrderLine } from './record'

const isRepeatable = (line: OrderLine) =>
  !isSetMeal(line) && marketOf(line) !== 'quietPromotion' && !(Number(line.shop_vip_money) > 0)

/** A line's `type` is that of the purchase; its goods may have come into a deal since. */
const dealsOfLine = ({ type, good_info }: OrderLine) =>
  dealsOf({ type, market_type: good_info?.market_type })

/** Whether the detail screen can offer to order the same again. The list has a rule of its own. */
export function isAgainOrder(order: Order) {
  const lines = order.shops[0].goods ?? []
  const isStopped = lines
    .slice(0, 1)
    .flatMap(dealsOfLine)
    .some(deal => dealKinds[deal].stopsReorder)
  return !isPocketOrder(order) && !isBrandOrder(order) && !isStopped && lines.every(isRepeatable)
}
