import { goto } from '@/common/fun'
import { firstOfMany, whenQuiet } from '@/common/rate'
import { route } from '@/common/route'
import { code } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import { campaigns, type GoodsRecord } from '../goods'

/** The toast gate of all carts: a burst of additions says so once. */
export const dumpTips = firstOfMany(500, showToast)

export const checkout = '/pages/orders/settlement/settlement'

/** The several pieces of one purchase open the checkout once, all carts together. */
const openCheckout = whenQuiet(100, goto)

/** What the checkout is told of goods that are bought in a deal, or alone in spite of one. */
function dealQuery(goods: GoodsRecord, isAdded: boolean) {
  const { localGroup, ...others } = campaigns
  const common = goods.is_open_local_group ? localGroup.query() : undefined
  const deal = Object.values(others).find(({ flag }) => goods[flag])
  if (deal) return { ...common, ...deal.query(goods) }
  const isAlone = isAdded && goods.is_alone_buy && [2, 3, 7].includes(code(goods.market_type))
  return common ?? (isAlone ? { is_alone_buy: true } : undefined)
}

/** GoodsRecord of a deal are not collected: the customer goes straight on to the checkout. */
export function handOver(shop_id: Code, goods: GoodsRecord | undefined, isAdded: boolean) {
  const query = goods && dealQuery(goods, isAdded)
  if (query) openCheckout(route(checkout, { shop_id, ...query }))
  return Boolean(query)
}
