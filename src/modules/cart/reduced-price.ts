import { cents, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import { rate } from '../deals'
import type { CartLine } from './records'

export interface ShownPrice {
  amount: Code
  /** What is left of a full price that is reduced, in tenths; empty if that is nothing. */
  rate?: string
  limit?: string
}

/** The price of one piece, with its discount and how many are sold at it. */
export function reducedPrice(line: CartLine): ShownPrice {
  const { cuPrice, original_total_price: full, is_dump, dump, dump_limit, unit = '' } = line
  if (cents(cuPrice) >= cents(full)) return { amount: cuPrice }
  const isLimited = isOne(is_dump) && isOne(dump) && Number(dump_limit) > 0
  return {
    amount: cuPrice,
    rate: rate(cents(cuPrice), cents(full)),
    ...(isLimited && { limit: `${t('xianGou')}${dump_limit}${unit}` }),
  }
}
