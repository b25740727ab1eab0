import { cents, code, isOne, yuan } from '@/common/values'
import { t } from '@/locales'
import type { CartLine, CartShopEntry } from './records'
import { missingCate, missingGoods, singleNoSend } from './required'
import { linesOf, pieces } from './totals'

const savedOnPiece = (line: CartLine) =>
  isOne(line.is_dump) && line.dump
    ? cents(line.price) - cents(line.dump_money)
    : cents(line.original_price) - cents(line.price)

const saved = (lines: CartLine[]) =>
  lines.reduce((sum, line) => sum + Math.max(0, savedOnPiece(line)) * line.count, 0)

const isMemberBargain = (line: CartLine) =>
  code(line.shop_vip_property?.[0]) === 0 &&
  isOne(line.is_dump) &&
  line.dump &&
  Number(line.shop_vip_money) > 0

/** What the customer would save as a member of the shop. */
function isShowMemberDiscount(cart: CartShopEntry) {
  if (!isOne(cart.open_shop_vip) || code(cart.is_shop_vip) !== 0) return 0
  return linesOf(cart)
    .filter(isMemberBargain)
    .reduce((sum, { price, dump_money, shop_vip_money, count }) => {
      const special = cents(dump_money)
      const paid = special > cents(shop_vip_money) ? special : cents(price)
      return sum + (paid - cents(shop_vip_money)) * count
    }, 0)
}

function settlementText(cart: CartShopEntry, count: number) {
  if (!singleNoSend(cart)) return t('danDianBuPeiSong')
  if (missingGoods(cart).length || missingCate(cart)) return t('weiJiaBiDianShangPin')
  const missing = Number(cart.start_num) - count
  return missing > 0 ? `差${missing}份起送` : t('quJieSuan')
}

/** What the bar at the foot of a shop's screens says of its cart. */
export function countPrice(cart?: CartShopEntry) {
  const lines = linesOf(cart)
  const shoppingCartTotal = pieces(lines)
  return {
    shoppingCartTotal,
    showCountPrice: cart ? `¥${cart.cPrice}` : t('weiXuanGouShangPin'),
    settlementText: cart ? settlementText(cart, shoppingCartTotal) : t('quJieSuan'),
    total_dump_money: yuan(saved(lines)),
    memberDiscountPrice: yuan(cart ? isShowMemberDiscount(cart) : 0),
    total_start_price_cha: Number(cart?.start_price_cha ?? 0),
  }
}
