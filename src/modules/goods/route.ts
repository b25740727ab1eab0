import { route } from '@/common/route'
import { code } from '@/common/values'
import type { GoodsRecord } from './goods'

/** What the goods' own screen has to know of their deal to ask for the same price. */
function dealQuery({ market_type, seckill }: GoodsRecord) {
  if (code(market_type) === 3 && seckill) return { seckill_id: seckill.seckill_id }
  return code(market_type) === 4 ? { is_gether: 1 } : undefined
}

/** The goods' own screen, opened from a list. This file is part of the app's start. */
export const ownScreen = (goods: GoodsRecord) =>
  route('/pages/shop/goods', { vfrom: 'shop-search', good_id: goods.id, ...dealQuery(goods) })
