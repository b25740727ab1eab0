import { isLocalDeal } from '@/common/fun/marketing-goods'
import { code, isOne, same } from '@/common/values'
import { isSetMeal, type Goods, type Shop } from '../goods'
import type { SourceLine } from './copy'

/** What the shop asks of an order today. Nothing is known of a shop that failed to load. */
export type ShopNow = Partial<Shop>

/** Pieces are added one by one, so an absurd quantity would freeze the screen. */
const mostPieces = 9999

export const hasQuantity = ({ quantity }: SourceLine) =>
  Number.isInteger(code(quantity)) && code(quantity) > 0 && code(quantity) <= mostPieces

export function lacksRequired(lines: SourceLine[], { requires, required_cate_goods }: ShopNow) {
  const wasBought = ({ id }: Goods) => lines.some(({ good_id }) => same(good_id, id))
  const cates = Object.values(required_cate_goods ?? {})
  return !cates.every(goods => goods.some(wasBought)) || !(requires ?? []).every(wasBought)
}

const bars: [string, (goods: Goods, shop: ShopNow, isReturning: boolean) => boolean][] = [
  [
    '店铺开启促销商品购买限制',
    (goods, shop) => isOne(goods.is_dump) && Number(shop.dump_good_limit_buy_num) > 0,
  ],
  ['有折扣商品且有最低起购', goods => isOne(goods.is_dump) && Number(goods.dump_starts) > 0],
  ['有限新用户商品', (goods, _, isReturning) => isOne(goods.is_new_buy) && isReturning],
  // No button offers these, but a link can ask. A set meal would come back without its items.
  ['有套餐或团购商品', goods => isSetMeal(goods) || isLocalDeal(goods)],
]

/** The first line's reason why the terms of its goods rule out a reorder. */
export const barred = (lines: SourceLine[], shop: ShopNow, isReturning: boolean) =>
  lines.flatMap(({ good_info }) =>
    bars.filter(([, holds]) => good_info && holds(good_info, shop, isReturning)),
  )[0]?.[0]

function absence({ good_info: goods, dump_starts }: SourceLine) {
  if (!goods) return '已售罄'
  const isShort = isOne(goods.open_good_stocks) && code(goods.good_stocks) < code(goods.good_starts)
  if (isShort && !Number(dump_starts)) return '已售罄'
  if (code(goods.status) === 0) return undefined
  return isOne(goods.status) ? '已下架' : '已售罄'
}

/** Names the last of the goods that can no longer be had. */
export function gone(lines: SourceLine[]) {
  const line = lines.findLast(absence)
  return line && (line.good_info?.title ?? line.title) + absence(line)
}
