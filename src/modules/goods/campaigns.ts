import { marketTypes } from '@/common/fun/marketing-goods'
import type { QueryValues } from '@/common/route'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import type { BuyMode, GoodsRecord } from './goods'

/** A deal in which goods are sold. */
export interface Campaign {
  /** Marks goods that are being bought in this deal. */
  flag: keyof BuyMode
  price: (goods: GoodsRecord) => Code | undefined
  /** The query with which the checkout is opened. */
  query: (goods: GoodsRecord) => Partial<QueryValues<'/pages/orders/settlement/settlement'>>
  /** The label of the buy button in lists. */
  button: (goods: GoodsRecord) => string
  /** Its label on the goods' own screen and in the picker, if not that of ordinary goods. */
  ownButton?: () => string
  pickerButton?: (goods: GoodsRecord) => string
  /** The goods can be bought at the ordinary price as well. */
  isSoldAlone?: true
  /** The badge that tells the deal, on the goods' own screen and in lists. */
  tag: string
  /** The band above the title there, with the word for what the customer saves. */
  banner?: { picture: number; title: string; saving: string }
}

/** The order matters: if goods are flagged for several deals, the last one's price wins. */
export const campaigns = {
  groupon: {
    flag: 'is_open_groupon',
    price: ({ groupon }) => groupon?.price,
    query: ({ groupon_open_id = 0 }) => ({ from: 'groupon', groupon_open_id }),
    button: ({ groupon }) =>
      code(groupon?.group_mode) === 2
        ? t('ziXuanTuan')
        : (groupon?.people_count ?? '') + t('renChengTuan'),
    ownButton: () => t('quKaiTuan'),
    pickerButton: ({ groupon_open_id, is_alone_buy }) =>
      Number(groupon_open_id) ? '参与团购' : is_alone_buy ? '立即购买' : '发起拼单',
    isSoldAlone: true,
    tag: '拼好饭',
    banner: { picture: 2, title: '拼好饭价', saving: '已优惠' },
  },
  gather: {
    flag: 'is_open_gather',
    price: ({ gather_discount }) => gather_discount?.price,
    query: () => ({ from: 'gather' }),
    button: () => t('quQiangGou'),
    tag: '聚优惠',
    banner: { picture: 4, title: '聚优惠价', saving: '已补贴' },
  },
  localGroup: {
    flag: 'is_open_local_group',
    price: ({ local_group_good }) =>
      Number(local_group_good?.price) > 0 ? local_group_good?.price : undefined,
    query: () => ({ common_from: 'localGroup' }),
    button: () => t('quQiangGou'),
    tag: '本地团购',
    banner: { picture: 5, title: '团购价', saving: '已补贴' },
  },
  seckill: {
    flag: 'is_open_seckill',
    price: ({ seckill }) => seckill?.price,
    query: () => ({ from: 'seckill' }),
    button: () => t('quMiaoSha'),
    ownButton: () => t('liJiGouMai'),
    pickerButton: () => '立即购买',
    isSoldAlone: true,
    tag: '限时秒杀',
    banner: { picture: 3, title: '秒杀价', saving: '已优惠' },
  },
  bargain: {
    flag: 'is_open_bargain',
    price: ({ bargain }) => bargain?.bargain_open?.price,
    query: () => ({ from: 'bargain' }),
    button: () => t('quKanJia'),
    isSoldAlone: true,
    tag: '砍一刀',
  },
} satisfies Record<string, Campaign>

export type CampaignName = keyof typeof campaigns

/** The deal that the goods are offered in. */
export const campaignOf = ({ market_type, type }: GoodsRecord): CampaignName | undefined =>
  marketTypes[code(market_type) as keyof typeof marketTypes] ??
  (type === 'LOCAL_GROUP' ? 'localGroup' : undefined)

export function campaignFor(goods: GoodsRecord): Campaign | undefined {
  const name = campaignOf(goods)
  return name && campaigns[name]
}

/** The badge for the deal that the goods are offered in. */
export const campaignTag = (goods: GoodsRecord) => campaignFor(goods)?.tag ?? ''

/** Treats goods as ordinary when their group meal, flash sale or gather discount is not running. */
export function normaliseCampaign<T extends GoodsRecord>(goods: T): T {
  const deals: Record<number, GoodsRecord['groupon']> = {
    2: goods.groupon,
    3: goods.seckill,
    4: goods.gather_discount,
  }
  const type = code(goods.market_type)
  const isOver = type in deals && !isOne(deals[type]?.status)
  return { ...goods, market_type: isOver ? 0 : type || 0 }
}
