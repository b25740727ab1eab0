import type { Code } from '@/store/types'

/** Whether goods belong to a deal. Such goods are bought at once and never kept in a cart. */
export const isMarketingGoods = ({ market_type, type }: { market_type?: Code; type?: string }) =>
  [2, 3, 4, 7].includes(parseInt(String(market_type))) || type === 'LOCAL_GROUP'
