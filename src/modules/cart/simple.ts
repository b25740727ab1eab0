import { isOne } from '@/common/values'
import { t } from '@/locales'
import { dumpPrice } from './price'
import type { CartProfile } from './profile'
import { takeaway } from './takeaway'
import { linePacking } from './totals'

/** What the carts share that know neither member prices nor hidden packing fees. */
export const simple: CartProfile = {
  ...takeaway,

  specialPrice: dumpPrice,
  hidesPacking: () => false,
  memberSaving: () => 0,

  tellsSpecialOver: ({ dump_disabled }) => !isOne(dump_disabled),

  line: { ...takeaway.line, specialBadge: () => t('zhe'), packing: linePacking },
  orderTypes: () => '',
}
