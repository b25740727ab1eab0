import type { ShopRecord } from './catalogue'

/** Paid for in the app, eaten at the shop. */
export interface LocalDealSeed {
  price: number
  stocks?: number
  limit_buys?: number
  /** The days of the week on which the deal is valid. */
  limit_date?: number[]
  tags?: string[]
}

export const localDealOf = (seed: LocalDealSeed) => ({
  status: 1,
  stock_mode: seed.stocks ? 2 : 1,
  is_limit_buy: seed.limit_buys ? 2 : 1,
  is_limit_date: seed.limit_date ? 1 : 0,
  ...seed,
})

/** The list of deals calls the field `localGroup`, while the menu calls it `local_group`. */
export const localDeals = ({ goods }: ShopRecord) =>
  goods.flatMap(({ local_group, ...good }) =>
    local_group ? { ...good, localGroup: local_group } : [],
  )
