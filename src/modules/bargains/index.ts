import { cents, code, isOne, yuan } from '@/common/values'
import type { Code, ShareTexts } from '@/store/types'
import type { DealShop } from '../deals'

/** Goods as they come with a bargain. */
interface BargainedGoods {
  id: Code
  title?: string
  image?: string
  price: Code
  total_sales?: Code
  monthly_sales?: Code
}

/** Goods whose price friends can cut. */
export interface BargainGoods {
  id?: Code
  good: BargainedGoods
  shop?: DealShop | null
  /** 1 on sale, 3 sold out. */
  status: Code
  min_price: Code
  /** 2: each customer can buy `limit_buys` pieces. */
  is_limit_buy?: Code
  limit_buys?: Code
  /** 2: there are only `stocks` pieces. */
  stock_mode?: Code
  stocks?: Code
  /** So many cuts are sure to reach the lowest price. */
  last_finish_count?: Code
  /** 1: a newcomer cuts off more. */
  is_new_user_critical?: Code
}

/** One friend's cut. */
export interface BargainMember {
  user_avatar?: string
  user_nickname?: string
  is_new_user_critical?: Code
  bargain_price?: Code
  text?: string
}

/** A customer's bargain: friends cut the price, one cut each, until its time is up. */
export interface BargainOpen {
  id: Code
  user_id: Code
  user_nickname?: string
  good: BargainedGoods
  shop?: DealShop | null
  /** The price after the cuts so far, the lowest one possible, and what has been cut off. */
  price: Code
  min_price: Code
  bargain_price: Code
  /** 1 running, 0 ended. */
  status: Code
  /** 1: this customer has cut the price already. */
  is_user_bargain?: Code
  /** 1: a cut must tell where the friend is. */
  open_zone_limit?: Code
  ended_at_timer?: Code
  ended_at_text?: string
  created_at?: string
  members?: BargainMember[] | null
}

interface BargainConfig extends ShareTexts {
  /** The picture above a bargain. */
  index_icon?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/bargain/config': BargainConfig | null
    '/bargain/cates': { id: Code; name: string }[] | null
    '/bargain/goods': { data?: BargainGoods[] | null } | null
    '/bargain/myOpen': { data?: BargainOpen[] | null } | null
    '/bargain/openDetail': BargainOpen
    '/bargain/openDetailLogin': BargainOpen
    '/bargain/userBargain': { bargain_member?: BargainMember | null } | null
  }
}

type Progress = Pick<BargainOpen, 'good' | 'min_price' | 'bargain_price'>

/** The way from the full price down to the lowest one, in cents. */
const wayDown = ({ good, min_price }: Progress) => cents(good.price) - cents(min_price)

/** What friends can still cut off, in yuan. */
export const leftToCut = (task: Progress) =>
  yuan(Math.max(0, wayDown(task) - cents(task.bargain_price)))

/** How far the price has come down, in percent. */
export function percentCut(task: Progress) {
  const way = wayDown(task)
  return way > 0 ? Math.min(100, Math.round((cents(task.bargain_price) / way) * 100)) : 100
}

/** The big button of a bargain, for its owner or for a friend. */
export function cutButton(
  { status, is_user_bargain }: Pick<BargainOpen, 'status' | 'is_user_bargain'>,
  isOwner: boolean,
) {
  if (code(status) === 0) return { isActive: false, text: '本次砍价已结束' }
  if (isOne(is_user_bargain)) return { isActive: false, text: '您已经砍过一刀啦' }
  return { isActive: true, text: isOwner ? '邀请好友砍一刀' : '帮忙砍一刀' }
}
