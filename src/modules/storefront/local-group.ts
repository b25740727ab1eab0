import { mixinGetWeek } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { rate, sold } from '../deals'
import type { Goods, LocalGroup } from '../goods'
import type { Code, Settings } from '@/store/types'

/** Goods in a shop's list of local group deals. */
export interface LocalGroupGoods extends Goods {
  localGroup?: LocalGroup & {
    /** 2: each customer may buy at most `limit_buys`. */
    is_limit_buy?: Code
    limit_buys?: Code
    /** 1: valid on certain weekdays only. */
    is_limit_date?: Code
    tags?: string[]
  }
}

declare module '@/api/replies' {
  interface Replies {
    '/localGroup/goods': { data?: LocalGroupGoods[] } | null
  }
}

interface LocalGroupFacts {
  price: Code
  /** Set only while the deal runs, as is `band`, the texts on the picture. */
  formerPrice?: Code
  band?: string[]
  notes: string[]
  tags: string[]
  isSoldOut: boolean
}

/** The texts of a deal's card. A deal that is not running shows only the ordinary price. */
export function localGroupFacts(goods: LocalGroupGoods, settings: Settings): LocalGroupFacts {
  const { price } = goods
  const deal = goods.localGroup ?? {}
  const isSoldOut =
    code(deal.status) === 3 || (isOne(goods.open_good_stocks) && code(goods.good_stocks) === 0)
  const sales = `销量${sold(goods, settings)}`
  const common = { isSoldOut, tags: deal.tags ?? [] }
  if (!isOne(deal.status)) return { ...common, price, notes: [sales] }

  const dealPrice = deal.price ?? price
  const hasStock = code(deal.stock_mode) === 2
  const hasDays = isOne(deal.is_limit_date) && deal.limit_date?.length
  return {
    ...common,
    price: dealPrice,
    formerPrice: price,
    band: [rate(dealPrice, price), code(deal.is_limit_buy) === 2 ? `限购${deal.limit_buys}份` : ''],
    notes: [
      sales,
      '到期自动退',
      ...(hasStock ? [`仅剩${deal.stocks}份`] : []),
      ...(hasDays ? [`${mixinGetWeek(deal.limit_date)}可用`] : []),
    ],
  }
}
