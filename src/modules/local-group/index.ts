import { mixinGetWeek } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { rate, sold, type DealShop } from '../deals'
import type { Goods, LocalGroup } from '../goods'
import type { Code, Settings, ShareTexts } from '@/store/types'

interface LocalGroupTerms extends LocalGroup {
  /** 2: each customer may buy at most `limit_buys`. */
  is_limit_buy?: Code
  limit_buys?: Code
  /** 1: valid on certain weekdays only. */
  is_limit_date?: Code
  tags?: string[] | null
}

/** Goods in a list of local group deals. */
export interface LocalGroupGoods extends Goods {
  shop?: DealShop | null
  localGroup?: LocalGroupTerms | null
}

/** A shop with local group deals. */
export interface LocalGroupShop extends DealShop {
  id: Code
  match_score: Code
  sales: Code
  labels?: string[] | null
}

export interface LocalGroupCate {
  id: Code
  name: string
  icon?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/localGroup/config':
      | (ShareTexts & {
          /** Whether the customer chooses among shops or among their goods. */
          show_mode?: 'shop' | 'good'
        })
      | null
    '/localGroup/cates': LocalGroupCate[] | null
    '/localGroup/shops': LocalGroupShop[] | null
    '/localGroup/goods': { data?: LocalGroupGoods[] | null } | null
  }
}

interface LocalGroupFacts {
  isRunning: boolean
  isSoldOut: boolean
  price: Code
  /** Set only while the deal runs, as are `band`, the text on the picture, and `terms`. */
  formerPrice?: Code
  band: string
  sales: string
  terms: string[]
  tags: string[]
}

/** The texts of a deal's card. A deal that is not running shows only the ordinary price. */
export function localGroupFacts(goods: LocalGroupGoods, settings: Settings): LocalGroupFacts {
  const { price } = goods
  const deal = goods.localGroup ?? {}
  const isRunning = isOne(deal.status)
  const common = {
    isRunning,
    isSoldOut:
      code(deal.status) === 3 || (isOne(goods.open_good_stocks) && code(goods.good_stocks) === 0),
    sales: `销量${sold(goods, settings)}`,
    tags: deal.tags ?? [],
  }
  if (!isRunning) return { ...common, price, band: '', terms: [] }

  const dealPrice = deal.price ?? price
  const limit = code(deal.is_limit_buy) === 2 ? `限购${deal.limit_buys}份` : ''
  const hasStock = code(deal.stock_mode) === 2
  const hasDays = isOne(deal.is_limit_date) && deal.limit_date?.length
  return {
    ...common,
    price: dealPrice,
    formerPrice: price,
    band: [rate(dealPrice, price), limit].filter(Boolean).join(' '),
    terms: [
      '到期自动退',
      ...(hasStock ? [`仅剩${deal.stocks}份`] : []),
      ...(hasDays ? [`${mixinGetWeek(deal.limit_date)}可用`] : []),
    ],
  }
}
