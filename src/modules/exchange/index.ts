import { code } from '@/common/values'
import type { Code } from '@/store/types'

export { exchange } from './exchange'
export { hasFailed, isInProgress, stateOf, type ExchangeState } from './states'

/** Something that points buy. */
export interface ExchangeItem {
  third_exchange_id?: Code
  name?: string
  /** "GOOD" for goods or "COUPON". */
  type?: string
  /** For one, in thousandths of a point. */
  price?: Code
  /** What is left of it. */
  count?: Code
  images?: string
  images_array?: string[] | null
  /** HTML, as is the description. */
  remark?: string | null
  description?: string | null
}

/** What the customer has exchanged. */
export interface ExchangeLog {
  id: Code
  log_no?: string
  type?: string
  exchange_info?: Pick<ExchangeItem, 'name' | 'images'> | null
  /** In thousandths: for one, and for all. */
  price?: Code
  amount?: Code
  quantity?: Code
  /** 1 once goods have been claimed. */
  good_result?: Code
  /** 0 in progress, 1 succeeded, 2 failed. */
  third_result?: Code
  third_message?: string | null
  remark?: string | null
  user_id?: Code
  createtime_text?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/market_exchange_store/exchangeInfoList': { data?: ExchangeItem[] | null } | null
    '/market_exchange_store/exchangeInfoDetail': ExchangeItem | null
    '/market_exchange_store/getConfig': { open_submit_address?: Code } | null
    '/market_exchange_store/exchange': { log?: { id?: Code } | null } | null
    '/market_exchange_store/userExchangeLogs': { data?: ExchangeLog[] | null } | null
    '/market_exchange_store/userExchangeLogDetail': ExchangeLog | null
  }
}

/** In thousandths, NaN while the price is unknown. */
export const totalOf = (item: ExchangeItem | null | undefined, quantity: number) =>
  code(item?.price) * quantity

/** Unknown prices and unknown points never suffice. */
export const canAfford = (
  points: number | undefined,
  item: ExchangeItem | null | undefined,
  quantity: number,
) => points !== undefined && totalOf(item, quantity) <= points
