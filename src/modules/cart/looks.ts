import { isOne } from '@/common/values'
import { t } from '@/locales'
import type { Shop } from '../goods'
import type { Cart, CartLine } from './records'
import { shopCap } from './special'
import { linePacking } from './totals'

/** What the row of a cart line shows beside its goods, options and price. */
export interface LineLook {
  /** The badge before the title of a line at the special price. */
  specialBadge: (shop: Shop) => string
  tags: (line: CartLine, cart: Cart) => string[]
  /** The packing fee to note on the line, in cents; 0 for no note. */
  packing: (line: CartLine, cart: Cart) => number
  /** Without a stepper the count is only shown. */
  hasStepper: boolean
}

export const isSpecialLine = ({ is_dump, dump }: CartLine) => isOne(is_dump) && dump === 1

export const requiredTag = ({ is_required }: CartLine) =>
  isOne(is_required) ? [t('biXuanShangPin')] : []

const capTag = (line: CartLine, cart: Cart) =>
  isSpecialLine(line) && shopCap(cart) ? [`特价限${shopCap(cart)}${line.unit ?? ''}`] : []

export const takeawayLine: LineLook = {
  specialBadge: ({ is_shop_vip }) => (isOne(is_shop_vip) ? '会员' : t('zhe')),
  tags: (line, cart) => [...requiredTag(line), ...capTag(line, cart)],
  packing: (line, cart) => (isOne(cart.shop_hide_packfee) ? 0 : linePacking(line)),
  hasStepper: true,
}
