import type { Code } from '@/store/types'
import { code } from '../values'

/** The deals that goods are offered in, by their `market_type`. */
const deals = { 2: 'groupon', 3: 'seckill', 4: 'gather', 7: 'bargain' } as const

/**
 * Types that are no deal. Promoted goods are sold like ordinary ones, for less; in a quiet promotion,
 * lists keep to the ordinary price, and an order can't be repeated. A local group deal is told by the
 * goods' `type`, and has a market type only in lists that leave that out.
 */
const others = { 1: 'promotion', 5: 'localGroup', 6: 'quietPromotion' } as const

const markets: Record<number, MarketName | undefined> = { ...deals, ...others }

export type DealName = (typeof deals)[keyof typeof deals] | 'localGroup'

/** An "unknown" type is newer than this app. */
export type MarketName = DealName | (typeof others)[keyof typeof others] | 'ordinary' | 'unknown'

interface Sold {
  market_type?: Code
  type?: string
}

export const marketOf = ({ market_type }: Sold) =>
  markets[code(market_type)] ?? (Number(market_type) > 0 ? 'unknown' : 'ordinary')

/** Whether goods are paid for here and used at the shop. They may have another deal as well. */
export const isLocalDeal = ({ type }: Sold) => type === 'LOCAL_GROUP'

export const dealOf = (goods: Sold): DealName | undefined =>
  deals[code(goods.market_type) as keyof typeof deals] ??
  (isLocalDeal(goods) ? 'localGroup' : undefined)

/** Whether goods belong to a deal. Such goods are bought at once and never kept in a cart. */
export const isMarketingGoods = (goods: Sold) => dealOf(goods) !== undefined
