import { dealOf, isLocalDeal } from '@/common/fun/marketing-goods'
import { code, isOne, same } from '@/common/values'
import type { Code } from '@/store/types'
import { dealKindOf, dealKinds, type BuyMode, type Goods } from '../goods'
import type { GoodsDetail, OpenGroup } from './record'

/** What a buy button asks for; nothing but the goods' own deal if it is empty. */
export interface Wish {
  /** At the ordinary price, although the goods have a deal. */
  alone?: boolean
  /** The group to join. */
  openId?: Code
  /** The size of a new group, and its price, as the leader has chosen them. */
  size?: Code
  price?: Code
}

const marks = ['is_alone_buy', ...Object.values(dealKinds).map(({ flag }) => flag)]
const unmarked: BuyMode = Object.fromEntries(marks.map(mark => [mark, undefined]))

/** Goods with the price at which they can be bought now: the ordinary one before a flash sale. */
export const soldNow = (goods: GoodsDetail): GoodsDetail =>
  dealOf(goods) === 'seckill' && !dealKinds.seckill.isOpen?.(goods)
    ? { ...goods, market_type: 0 }
    : goods

/** Whether the customer opens a group and has yet to choose its size. */
export const needsSize = (goods: Goods, { alone, openId, size }: Wish) =>
  !alone &&
  dealOf(goods) === 'groupon' &&
  code(goods.groupon?.group_mode) === 2 &&
  !Number(openId) &&
  !Number(size)

/** The group's terms for a new or a joined group. */
function groupTerms(goods: GoodsDetail, { openId = 0, size, price }: Wish, groups: OpenGroup[]) {
  const joined = Number(openId) > 0 ? groups.find(({ id }) => same(id, openId)) : undefined
  const people_count = joined?.people_count ?? size
  const groupPrice = joined?.price ?? price
  return {
    groupon_open_id: openId,
    ...(people_count && { people_count }),
    groupon: {
      ...goods.groupon,
      people_count: people_count || goods.groupon?.people_count,
      price: groupPrice || goods.groupon?.price,
    },
    ...(joined &&
      isOne(goods.groupon?.is_common_address) && {
        leader_address_info: joined.leader_address_info,
      }),
  }
}

/**
 * The goods marked for one purchase. Ordinary goods come back unmarked and as they are, so that the
 * cart's changes to them show on the screen.
 */
export function markedFor(goods: GoodsDetail, wish: Wish, groups: OpenGroup[]): GoodsDetail {
  const kind = dealKindOf(goods)
  if (!kind && !wish.alone) return goods
  const isInDeal = kind && !wish.alone && (kind.isOpen?.(goods) ?? true)
  return {
    ...goods,
    ...unmarked,
    ...(isLocalDeal(goods) && { [dealKinds.localGroup.flag]: 1 }),
    [isInDeal ? kind.flag : 'is_alone_buy']: 1,
    ...(isInDeal && dealOf(goods) === 'groupon' && groupTerms(goods, wish, groups)),
  }
}
