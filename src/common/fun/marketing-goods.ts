import type { Code } from '@/store/types'

/** The market types of goods that are offered in a deal. */
export const marketTypes = { 2: 'groupon', 3: 'seckill', 4: 'gather', 7: 'bargain' } as const

/** Whether goods belong to a deal. Such goods are bought at once and never kept in a cart. */
export const isMarketingGoods = ({ market_type, type }: { market_type?: Code; type?: string }) =>
  parseInt(String(market_type)) in marketTypes || type === 'LOCAL_GROUP'
