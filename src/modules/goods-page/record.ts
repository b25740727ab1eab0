import { serverTime } from '@/api/server-clock'
import { dealOf } from '@/common/fun/marketing-goods'
import type { GroupMember, GrouponOpen } from '@/common/mixin'
import { code } from '@/common/values'
import type { Code, OpenHours } from '@/store/types'
import { dealKinds, dealPrice, isSetMeal, withoutIdleDeal, type Goods } from '../goods'

export interface SaleTime {
  sale_times?: {
    /** "0" on some weekdays, "1" on some days of the month. */
    type?: Code
    day?: Code[] | null
    open_hours?: OpenHours[] | null
  } | null
}

interface GroupTerms extends NonNullable<Goods['groupon']> {
  /** How long a group waits for its members. */
  minutes?: Code
  /** 1: a group that isn't full in time is completed anyway. */
  fail_mode?: Code
  /** The sizes that the leader can choose from, each with its price. */
  people_rules?: { people_count: Code; price: Code; minute: Code }[] | null
}

/** Goods with what only their own screen shows. */
export interface GoodsDetail extends Goods {
  combined_images?: string[] | null
  /** The picture for share cards, if the shop has one for them. */
  image_share?: string
  is_favorite?: Code
  /** Formatted text. */
  content?: string
  params?: { key: string; value: string }[] | null
  sale_time_goods?: SaleTime[] | null
  /** What a local group deal consists of. */
  local_group_items?: { name: string; quantity: Code; unit?: string; price: Code }[] | null
  shop?: { name: string; image_url?: string } | null
  groupon?: GroupTerms | null
}

interface OpenGroupMember extends GroupMember {
  user_id?: Code
  is_head?: Code
  user?: { nick_name?: string; avatar_url?: string } | null
}

/** A group that waits for more members. */
export interface OpenGroup extends GrouponOpen {
  id: Code
  price?: Code
  /** The places taken. */
  good_quantity: Code
  /** Seconds left. */
  ended_at_timer?: Code
  members?: OpenGroupMember[] | null
  leader_address_info?: Record<string, unknown> | null
}

declare module '@/api/replies' {
  interface Replies {
    '/home/getGoodInfo': GoodsDetail
    '/groupon/openList': OpenGroup[] | null
    '/groupon/openDetail': OpenGroup
    '/bargain/createOpen': { id?: Code } | null
  }
}

/** All pictures of the goods, or the one from the lists. */
export const picturesOf = ({ combined_images, image }: GoodsDetail) =>
  combined_images?.length ? combined_images : [image ?? ''].filter(Boolean)

/** A flash sale that is opened from an older list or link, and has ended since. */
const isPast = (goods: Goods, now: number) =>
  !dealKinds.seckill.isOpen?.(goods) && code(goods.seckill?.end_at) <= now

export function readGoods(goods: GoodsDetail, now = serverTime()): GoodsDetail {
  const normal = withoutIdleDeal(goods)
  if (dealOf(normal) === 'seckill' && isPast(normal, now)) return { ...normal, market_type: 0 }
  return dealOf(normal) === 'bargain'
    ? {
        ...normal,
        bargain: { ...normal.bargain, bargain_open: normal.bargain?.bargain_open ?? {} },
      }
    : normal
}

/** Goods without their deal and their hours, as a runner buys them. The deal's price is still shown. */
export function plainGoods(detail: GoodsDetail): GoodsDetail {
  const goods = withoutIdleDeal(detail)
  const { stock_mode, stocks } = goods.local_group_good ?? {}
  return {
    ...goods,
    deal_price: dealPrice(goods),
    market_type: 0,
    type: isSetMeal(goods) ? goods.type : '',
    groupon: undefined,
    local_group_good: { stock_mode, stocks },
    local_group_items: undefined,
    is_sale_time: 0,
    params: undefined,
  }
}
