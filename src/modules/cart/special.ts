import { getGoodDump } from '@/api/api-list'
import type { PostOptions } from '@/api/service'
import { accepted, need, signedIn } from '@/common/action'
import { code, isOne, same } from '@/common/values'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import type { GoodsRecord, Shop } from '../goods'
import type { Limits } from './profile'
import type { Cart } from './records'
import { getCurGoodsSumCount, linesOf, pieces } from './totals'

/**
 * How many pieces a customer may buy at the special price (0 for no limit), and has bought already.
 */
export interface Allowance {
  limit: number
  used: number
  /** The limit spans all of the customer's orders, so `used` comes from the server. */
  isCountedByServer: boolean
}

/** Whether a piece gets the special price, and what the customer is told where it doesn't. */
export interface Decision {
  dump: 0 | 1
  /** Which limit denied the special price; `limit` is its size. */
  refusedBy?: 'shop' | 'goods' | 'stock'
  limit?: number
}

declare module '@/api/replies' {
  interface Replies {
    '/home/getGoodDump': { dump_buys?: Code | null; dump_limit: Code }
  }
}

// The time keeps the answer from coming out of a cache.
export const askUncached = (_id: Code, options?: PostOptions) =>
  getGoodDump({ _id, time: Date.now() + Math.random() }, options)

/** As far as the goods' record tells. */
export function allowanceOf({
  is_dump,
  dump_limit,
  dump_order,
  dump_buys,
}: GoodsRecord): Allowance {
  const limit = Math.max(0, Number(dump_limit) || 0)
  const isCountedByServer = isOne(is_dump) && limit > 0 && !isOne(dump_order)
  return { limit, used: Number(dump_buys ?? 0), isCountedByServer }
}

/**
 * Finds the customer's limit at the special price. Throws `StepEnded` if they may not buy the
 * goods.
 */
export async function askAllowance(goods: GoodsRecord, ask = askUncached): Promise<Allowance> {
  await signedIn()
  const isNewCustomer = code(useStore().userInfo.is_first) === 0
  need(!isOne(goods.is_new_buy) || isNewCustomer, '仅限新用户购买')

  const own = allowanceOf(goods)
  if (!own.isCountedByServer) return own
  const { dump_buys, dump_limit } = accepted(await ask(goods.id))
  return { limit: Number(dump_limit), used: Number(dump_buys ?? 0), isCountedByServer: true }
}

export const shopCap = ({ dump_good_limit_buy_num }: Shop) =>
  Math.max(0, Number(dump_good_limit_buy_num) || 0)

const specials = (cart: Cart) => linesOf(cart).filter(({ is_dump, dump }) => isOne(is_dump) && dump)

const isCapReached = (cart: Cart, cap: number) => cap > 0 && pieces(specials(cart)) >= cap

/** Goods without a number have no stock of their own at the special price. */
const isSoldOut = (cart: Cart, { id, dump_stocks }: GoodsRecord) =>
  Number(dump_stocks) > 0 &&
  pieces(specials(cart).filter(line => same(line.id, id))) >= Number(dump_stocks)

/** Decides whether the next piece gets the special price. */
export function handle_dump(
  goods: GoodsRecord,
  cart: Cart,
  { limit, used, isCountedByServer }: Allowance,
  { shopCap }: Pick<Limits, 'shopCap'>,
): Decision {
  if (!isOne(goods.is_dump)) return { dump: 0 }
  const cap = shopCap(cart)
  const isOver = limit > 0 && used + getCurGoodsSumCount(cart, goods) >= limit
  if (isOver && isCountedByServer) return { dump: 0, refusedBy: 'goods', limit }
  if (isCapReached(cart, cap)) return { dump: 0, refusedBy: 'shop', limit: cap }
  if (isSoldOut(cart, goods)) return { dump: 0, refusedBy: 'stock' }
  return { dump: isOver ? 0 : 1 }
}

/** The message that explains why a piece costs the ordinary price. */
export function refusal({ refusedBy, limit }: Decision, { unit }: GoodsRecord) {
  if (refusedBy === 'stock') return specialOver
  if (refusedBy === 'shop') return `特价商品限购${limit}份，超出部分按原价购买`
  const most = `${limit}${unit ?? ''}`
  return `当前商品限购${most}，超过${most}恢复原价`
}

export const specialOver = '折扣商品库存不足，按原价购买'
