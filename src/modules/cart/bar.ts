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

function settlementText({ company, goods, cate, count }: Lacks) {
  if (company) return t('danDianBuPeiSong')
  if (goods.length || cate) return t('weiJiaBiDianShangPin')
  return count ? `差${count}份起送` : t('quJieSuan')
}

/** The count, sums and button text of the cart bar. */
export function countPrice(cart: CartShopEntry | undefined, { lacks, memberSaving }: CartProfile) {
  const lines = linesOf(cart)
  return {
    shoppingCartTotal: pieces(lines),
    showCountPrice: cart ? `¥${cart.cPrice}` : t('weiXuanGouShangPin'),
    settlementText: cart ? settlementText(lacks(cart)) : t('quJieSuan'),
    total_dump_money: yuan(saved(lines)),
    memberDiscountPrice: yuan(cart ? memberSaving(cart) : 0),
    total_start_price_cha: Number(cart?.start_price_cha ?? 0),
  }
}
