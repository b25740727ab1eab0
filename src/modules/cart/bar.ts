import { cents, isOne, yuan } from '@/common/values'
import { t } from '@/locales'
import type { CartProfile } from './profile'
import type { CartLine, CartShopEntry } from './records'
import type { Lacks } from './required'
import { linesOf, pieces } from './totals'

const savedOnPiece = (line: CartLine) =>
  isOne(line.is_dump) && line.dump
    ? cents(line.price) - cents(line.dump_money)
    : cents(line.original_price) - cents(line.price)

const saved = (lines: CartLine[]) =>
  lines.reduce((sum, line) => sum + Math.max(0, savedOnPiece(line)) * line.count, 0)

/** What stands between a cart and its checkout. */
type CartState =
  | 'closed'
  | 'empty'
  /** None of the goods are delivered on their own. */
  | 'lacksCompany'
  | 'lacksRequired'
  | 'lacksPieces'
  /** Below the smallest order. */
  | 'lacksAmount'
  | 'ready'

/** Of several things that a cart lacks, the first is told. */
function stateOf({ start_price_cha }: CartShopEntry, { company, goods, cate, count }: Lacks) {
  if (company) return 'lacksCompany'
  if (goods.length || cate) return 'lacksRequired'
  if (count) return 'lacksPieces'
  return Number(start_price_cha) > 0 ? 'lacksAmount' : 'ready'
}

/** The words of the buy button, with the pieces and the amount that are missing. */
const settlementTexts: Record<CartState, (count: number, amount: number) => string> = {
  closed: () => t('quGuangGuang'),
  empty: () => t('quJieSuan'),
  lacksCompany: () => t('danDianBuPeiSong'),
  lacksRequired: () => t('weiJiaBiDianShangPin'),
  lacksPieces: count => `差${count}份起送`,
  lacksAmount: (_, amount) => t('difference') + amount + t('qiSong'),
  ready: () => t('quJieSuan'),
}

/** The count, sums and buy button of the cart bar. */
export function countPrice(
  cart: CartShopEntry | undefined,
  { lacks, memberSaving }: CartProfile,
  isClosed = false,
) {
  const lines = linesOf(cart)
  const missing = cart && lacks(cart)
  const state = isClosed ? 'closed' : missing ? stateOf(cart, missing) : 'empty'
  return {
    shoppingCartTotal: pieces(lines),
    showCountPrice: cart ? `¥${cart.cPrice}` : t('weiXuanGouShangPin'),
    state,
    settlementText: settlementTexts[state](missing?.count ?? 0, Number(cart?.start_price_cha)),
    total_dump_money: yuan(saved(lines)),
    memberDiscountPrice: yuan(cart ? memberSaving(cart) : 0),
  }
}
