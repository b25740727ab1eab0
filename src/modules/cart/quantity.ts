import { isOne } from '@/common/values'
import type { GoodsRecord } from '../goods'
import type { Cart, PickedGoods } from './records'
import { getCurGoodsSumCount } from './totals'

const isOrdinary = ({ dump_starts, is_dump }: GoodsRecord) =>
  !(Number(dump_starts) > 0) && !isOne(is_dump)

export const exceedsStock = ({ open_good_stocks, good_stocks }: GoodsRecord, count: number) =>
  isOne(open_good_stocks) && count > Number(good_stocks)

/** The minimum quantity when the goods are first added. */
export const startQuantity = (goods: GoodsRecord) =>
  Math.max(1, Number(isOrdinary(goods) ? goods.good_starts : goods.dump_starts) || 1)

/** How many pieces the plus button in the menu adds; 0 when out of stock. */
export function plainQuantity(goods: GoodsRecord, cart?: Cart) {
  const there = getCurGoodsSumCount(cart, goods)
  if (isOrdinary(goods) && Number(goods.good_starts) > 0 && exceedsStock(goods, there + 1)) return 0
  return there || isOne(goods.againOrder) ? 1 : startQuantity(goods)
}

/** How many pieces confirming the picker adds; 0 when out of stock. */
export function pickedQuantity(goods: PickedGoods, cart?: Cart) {
  const there = getCurGoodsSumCount(cart, goods)
  const wanted = goods.goodsCount ?? 1
  const isCounted = isOrdinary(goods) && isOne(goods.open_good_stocks)
  if (isCounted && exceedsStock(goods, there + wanted)) return 0
  if (isOne(goods.againOrder)) return 1
  const starts = Number(isCounted ? goods.good_starts : goods.dump_starts) || 1
  return there ? wanted : Math.max(wanted, starts)
}

/** How many pieces the plus button of a cart line adds; 0 when out of stock. */
export function lineQuantity(line: GoodsRecord, cart?: Cart) {
  const isCounted = !(Number(line.dump_starts) > 0) && Number(line.good_starts) > 0
  return isCounted && exceedsStock(line, getCurGoodsSumCount(cart, line) + 1) ? 0 : 1
}
