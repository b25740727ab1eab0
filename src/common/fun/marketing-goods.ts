import type { Code } from '@/store/types'

/** Goods of a deal: bought at once or not at all, they never wait in a cart. */
export const isMarketingGoods = ({ market_type, type }: { market_type?: Code; type?: string }) =>
  [2, 3, 4, 7].includes(parseInt(String(market_type))) || type === 'LOCAL_GROUP'
