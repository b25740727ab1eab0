import { dealOf, isLocalDeal, type DealName } from '@/common/fun/marketing-goods'
import { mixinIsTrue } from '@/common/mixin'
import type { QueryValues } from '@/common/route'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import type { BuyMode, GoodsRecord } from './goods'

type Price = (goods: GoodsRecord) => Code | undefined

/** Everything in which one kind of deal differs from another, from the menu to the checkout. */
export interface DealKind {
  /** The badge that tells the deal, on the goods' own screen and in lists. */
  tag: string
  /** The badge stands even on goods for new customers, which usually have one that says so. */
  isTaggedFirst?: true
  /** The band above the title there, with the word for what the customer saves. */
  banner?: { picture: number; title: string; saving: string }

  price: Price
  /** The price that is shown before the goods are bought, if it is found in another way. */
  shownPrice?: Price
  /** How low the price can get. */
  lowestPrice?: Price
  /** Whether the deal runs. Without it, the goods are ordinary ones. */
  isRunning?: (goods: GoodsRecord) => boolean
  /** Whether its price can be had right now. Otherwise the goods are bought at the ordinary one. */
  isOpen?: (goods: GoodsRecord) => boolean

  /** The label of the buy button in lists. */
  button: (goods: GoodsRecord) => string
  /** Its label on the goods' own screen and in the picker, if not that of ordinary goods. */
  ownButton?: () => string
  pickerButton?: (goods: GoodsRecord) => string

  /** Marks goods that are being bought in this deal. */
  flag: keyof BuyMode
  /** The query with which the checkout is opened. */
  query: (goods: GoodsRecord) => Partial<QueryValues<'/pages/orders/settlement/settlement'>>
  /** The goods can be bought at the ordinary price as well. */
  isSoldAlone?: true
  /** An earlier order of goods that are now in this deal can't be repeated from its own screen. */
  stopsReorder?: true
}

/** The order matters: if goods are flagged for several deals, the last one's price wins. */
export const dealKinds: Record<DealName, DealKind> = {
  groupon: {
    tag: '拼好饭',
    banner: { picture: 2, title: '拼好饭价', saving: '已优惠' },
    price: ({ groupon }) => groupon?.price,
    isRunning: ({ groupon }) => isOne(groupon?.status),
    button: ({ groupon }) =>
      code(groupon?.group_mode) === 2
        ? t('ziXuanTuan')
        : (groupon?.people_count ?? '') + t('renChengTuan'),
    ownButton: () => t('quKaiTuan'),
    pickerButton: ({ groupon_open_id, is_alone_buy }) =>
      Number(groupon_open_id) ? '参与团购' : is_alone_buy ? '立即购买' : '发起拼单',
    flag: 'is_open_groupon',
    query: ({ groupon_open_id = 0 }) => ({ from: 'groupon', groupon_open_id }),
    isSoldAlone: true,
  },
  gather: {
    tag: '聚优惠',
    banner: { picture: 4, title: '聚优惠价', saving: '已补贴' },
    price: ({ gather_discount }) => gather_discount?.price,
    isRunning: ({ gather_discount }) => isOne(gather_discount?.status),
    button: () => t('quQiangGou'),
    flag: 'is_open_gather',
    query: () => ({ from: 'gather' }),
    stopsReorder: true,
  },
  localGroup: {
    tag: '本地团购',
    banner: { picture: 5, title: '团购价', saving: '已补贴' },
    price: ({ local_group_good: deal }) =>
      isOne(deal?.status) && Number(deal?.price) > 0 ? deal?.price : undefined,
    shownPrice: ({ local_group_good, local_group }) =>
      [local_group_good, local_group].find(deal => isOne(deal?.status))?.price,
    button: () => t('quQiangGou'),
    flag: 'is_open_local_group',
    query: () => ({ common_from: 'localGroup' }),
    stopsReorder: true,
  },
  seckill: {
    tag: '限时秒杀',
    banner: { picture: 3, title: '秒杀价', saving: '已优惠' },
    price: ({ seckill }) => seckill?.price,
    isRunning: ({ seckill }) => isOne(seckill?.status),
    isOpen: ({ seckill }) => mixinIsTrue(seckill?.in_hour),
    button: () => t('quMiaoSha'),
    ownButton: () => t('liJiGouMai'),
    pickerButton: () => '立即购买',
    flag: 'is_open_seckill',
    query: () => ({ from: 'seckill' }),
    isSoldAlone: true,
  },
  bargain: {
    tag: '砍一刀',
    isTaggedFirst: true,
    price: ({ bargain }) => bargain?.bargain_open?.price,
    shownPrice: () => undefined,
    lowestPrice: ({ bargain }) => bargain?.min_price,
    isOpen: ({ bargain }) => isOne(bargain?.bargain_open?.status),
    button: () => t('quKanJia'),
    flag: 'is_open_bargain',
    query: () => ({ from: 'bargain' }),
    isSoldAlone: true,
  },
}

/** The kind of the deal that the goods are offered in. */
export function dealKindOf(goods: GoodsRecord): DealKind | undefined {
  const deal = dealOf(goods)
  return deal && dealKinds[deal]
}

/** All deals that the goods are offered in. A local group deal may come with another one. */
export function dealsOf(goods: Pick<GoodsRecord, 'market_type' | 'type'>): DealName[] {
  const deal = dealOf(goods)
  if (!deal) return []
  return isLocalDeal(goods) && deal !== 'localGroup' ? [deal, 'localGroup'] : [deal]
}

/** The price that is shown for the deal; undefined for goods without one. */
export function dealPrice(goods: GoodsRecord) {
  const kind = dealKindOf(goods)
  return kind ? (kind.shownPrice ?? kind.price)(goods) : goods.deal_price
}

/** Treats goods as ordinary when their deal is not running. */
export function withoutIdleDeal<G extends GoodsRecord>(goods: G): G {
  const isIdle = dealKindOf(goods)?.isRunning?.(goods) === false
  return { ...goods, market_type: isIdle ? 0 : code(goods.market_type) || 0 }
}
