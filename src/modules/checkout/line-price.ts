import { cents, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import type { CartLine } from '../cart'
import type { Checkout } from './state'

/** The unit price shown for a line, with its discount rate and purchase limit. */
export function linePrice(
  line: CartLine,
  { entry, priceErrAllData }: Checkout,
): { amount: Code; rate?: string; limit?: string } {
  const { cuPrice, original_total_price: full, is_dump, dump, dump_limit, unit = '' } = line
  // The bill has a row for the bargain discount, so the goods show their full price.
  const bargained = Number(priceErrAllData.discounts?.bargain_discount) > 0
  if (entry.deals.includes('bargain') && bargained) return { amount: full }
  if (cents(cuPrice) >= cents(full)) return { amount: cuPrice }
  const isLimited = isOne(is_dump) && isOne(dump) && Number(dump_limit) > 0
  return {
    amount: cuPrice,
    rate: ((cents(cuPrice) / cents(full)) * 10).toFixed(1) + t('discount'),
    ...(isLimited && { limit: `${t('xianGou')}${dump_limit}${unit}` }),
  }
}
