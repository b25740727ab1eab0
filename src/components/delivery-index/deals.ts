import type { QueryValues } from '@/common/route'
import { code } from '@/common/values'
import { t, type TextKey } from '@/locales'
import { rate } from '@/modules/deals'
import type { BlockValue, Code } from '@/store/types'

interface Limit {
  /** 2: a customer may buy `limit_buys` pieces. */
  is_limit_buy?: Code
  limit_buys?: Code
}

/** Goods in a block about deals, with the deal that the block is about. */
export interface DealGoods {
  id: Code
  image?: string
  title?: string
  price?: Code
  /** With a `group_mode` of 2, whoever opens a group chooses its size. */
  groupon?: { price?: Code; people_count?: Code; group_mode?: Code }
  bargain?: Limit & { min_price?: Code }
  gather_discount?: { price?: Code; total_count?: Code; status?: Code }
  seckill?: Limit & { price?: Code; seckill_id?: Code }
  local_group?: { price?: Code; status?: Code; limit_buys?: Code }
}

export interface DealValue extends BlockValue {
  type?: Code
  row?: Code
  list?: DealGoods[] | null
  component_bg_image?: string
}

/** What a tile tells of goods in a deal. Empty texts don't show. */
export interface DealFacts {
  price?: Code
  /** The ordinary price, struck through. */
  former?: Code
  /** In the picture's corner. */
  badge?: string
  /** Over the picture's foot. */
  foot?: string[]
  /** Over the whole picture. */
  veil?: string
  /** What the goods' own screen has to know of the deal. */
  query?: Partial<QueryValues<'/pages/shop/goods'>>
}

const limited = (deal: Limit | undefined, unit: string) =>
  code(deal?.is_limit_buy) === 2 && Number(deal?.limit_buys)
    ? t('xianGou') + deal!.limit_buys + unit
    : ''

const gone: Record<number, TextKey | undefined> = { 0: 'yiXiaJia', 2: 'yiGuoQi', 3: 'yiShouQing' }

export const deals = {
  group: ({ price, groupon }) => ({
    price: groupon?.price,
    former: price,
    badge:
      code(groupon?.group_mode) === 2 ? '自选团' : (groupon?.people_count ?? '') + t('renTuan'),
    query: { vfrom: 'order-discount' },
  }),
  bargain({ price, bargain }) {
    const lowest = rate(bargain?.min_price, price)
    return {
      price: bargain?.min_price,
      badge: lowest && t('zuiDi') + lowest,
      foot: [limited(bargain, t('fen'))],
    }
  },
  gather({ price, gather_discount: deal }) {
    const word = gone[code(deal?.status)]
    return {
      price: deal?.price,
      former: price,
      foot: [rate(deal?.price, price), t('xiaoLiang') + (deal?.total_count ?? 0)],
      veil: word && t(word),
      query: { is_gether: 1 },
    }
  },
  seckill: ({ price, seckill }) => ({
    price: seckill?.price,
    former: price,
    foot: [limited(seckill, t('jian'))],
    query: { seckill_id: seckill?.seckill_id },
  }),
  localGroup({ price, local_group: deal }) {
    if (code(deal?.status) !== 1) return { price }
    const limit = Number(deal?.limit_buys)
    return {
      price: deal?.price,
      former: price,
      foot: [rate(deal?.price, price), limit > 0 ? t('xianGou') + limit + t('fen') : ''],
    }
  },
} satisfies Record<string, (goods: DealGoods) => DealFacts>

export type DealKind = keyof typeof deals
