import { mixinCalcDiscountRate } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Code, Settings } from '@/store/types'
import { rate, salesText } from '../deals'
import { buyMoreRules, inTenths } from './buy-more'
import { isForMembersOnly, isOutOfSaleTime } from './can-buy'
import { dealKindOf, dealPrice } from './deal-kinds'
import type { Goods } from './goods'
import type { Shop } from './shop'

/** The texts shown for goods on any screen. Each is empty when it doesn't apply. */
interface GoodsFacts {
  /** In yuan, ready to display. */
  price: Code
  /** The ordinary price, where the one to pay is lower. */
  formerPrice: Code
  /** Lists show the members' price only for goods that have a special price. */
  memberPrice: Code
  /** How far the price is reduced, such as "8.5折". */
  discount: string
  /** The best discount possible by buying more, and by bargaining. */
  lowest: { buyMore: string; bargain: string }
  /** "Sold out" or "off the shelf", for goods that can't be bought. */
  gone: string
  stock: string
  sales: string
  notes: string[]
}

/** The price to show, before it is known what this customer pays. */
export function myMixinComputedDumoMoney(goods?: Goods) {
  if (!goods) return 0
  if (isOne(goods.is_dump)) return Number(goods.dump_money)
  return Number(dealPrice(goods) ?? goods.price)
}

/** The badge before the title. */
export function myMixinTagName(goods?: Goods) {
  const deal = goods && dealKindOf(goods)
  return isOne(goods?.is_new_buy) && !deal?.isTaggedFirst ? '限新用户' : (deal?.tag ?? '')
}

const gone: Record<number, TextKey> = { 1: 'yiXiaJia', 2: 'yiShouQing' }

const seesMemberPrice = ({ shop_vip_property }: Goods, shop: Shop) =>
  isOne(shop.open_shop_vip) && (isOne(shop.is_shop_vip) || code(shop_vip_property?.[0]) === 0)

function discountOf(goods: Goods, shown: number, memberPrice: Code) {
  const isSpecial = isOne(goods.is_dump)
  if (isSpecial && memberPrice) return rate(memberPrice, goods.price)
  if (!(shown < Number(goods.price))) return ''
  if (!isSpecial) return rate(shown, goods.price)
  const tenths = mixinCalcDiscountRate(goods.dump_rate ?? 100)
  return tenths ? tenths + '折' : ''
}

function lowest(goods: Goods) {
  const last = buyMoreRules(goods).at(-1)
  const bargain = rate(dealKindOf(goods)?.lowestPrice?.(goods), goods.price)
  return {
    buyMore: last ? `最低${inTenths(last.discount)}折` : '',
    bargain: bargain && `最低${bargain}`,
  }
}

/** The remaining stock, shown only when it is low or a deal has its own. */
function stockNote(goods: Goods, word: string) {
  const deal = goods.local_group_good ?? goods.local_group
  if (code(deal?.stock_mode) === 2 && Number(deal?.stocks) > 0) return `促销库存${deal!.stocks}`
  const isLow = isOne(goods.open_good_stocks) && Number(goods.good_stocks) <= 10
  return isLow ? word + goods.good_stocks : ''
}

const notes = (goods: Goods, shop: Shop) => [
  ...(goods.special_good ? [t('ciShangPinBuCanYuManJian')] : []),
  ...(isForMembersOnly(goods, shop) ? ['此商品仅会员可购买'] : []),
  ...(isOutOfSaleTime(goods) ? [t('feiShouMaiShiJian')] : []),
]

/** A search result (`isFound`) names no price for members, and its stock in a plainer word. */
export function goodsFacts(
  goods: Goods,
  shop: Shop = { id: 0, name: '' },
  settings: Settings,
  isFound = false,
): GoodsFacts {
  const shown = myMixinComputedDumoMoney(goods)
  const isReduced = shown < Number(goods.price)
  const isMemberPriceSeen = !isFound && seesMemberPrice(goods, shop)
  const hasMemberPrice = isMemberPriceSeen && Number(goods.shop_vip_money) > 0
  const memberPrice = hasMemberPrice ? goods.shop_vip_money! : ''
  return {
    price: isReduced || isMemberPriceSeen ? shown : goods.price,
    formerPrice: isReduced ? goods.price : '',
    memberPrice,
    discount: discountOf(goods, shown, memberPrice),
    lowest: lowest(goods),
    gone: gone[code(goods.status)] ? t(gone[code(goods.status)]) : '',
    stock: stockNote(goods, isFound ? '库存' : '库存仅剩'),
    sales: code(shop.extra?.show_goods_month_sale) === 0 ? '' : salesText(goods, settings),
    notes: notes(goods, shop),
  }
}
