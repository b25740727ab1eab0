import { cents, code, isOne, same, yuan } from '@/common/values'
import { dealKinds, type GoodsRecord, type MealGroup, type Shop } from '../goods'
import type { Pricing } from './profile'
import type { Cart, CartLine, Choice } from './records'
import { linesOf } from './totals'

const isShopVip = (goods: GoodsRecord, shop: Shop) =>
  isOne(shop.open_shop_vip) && isOne(shop.is_shop_vip) && Number(goods.shop_vip_money) > 0

export const dumpPrice = ({ dump_money }: GoodsRecord) =>
  Number(dump_money) > 0 ? dump_money : undefined

export const specialPrice = (goods: GoodsRecord, shop: Shop) =>
  isShopVip(goods, shop) ? goods.shop_vip_money : dumpPrice(goods)

const isMemberBargain = (line: CartLine) =>
  code(line.shop_vip_property?.[0]) === 0 &&
  isOne(line.is_dump) &&
  line.dump &&
  Number(line.shop_vip_money) > 0

/** What the customer would save as a member of the shop, in cents. */
export function isShowMemberDiscount(cart: Cart) {
  if (!isOne(cart.open_shop_vip) || code(cart.is_shop_vip) !== 0) return 0
  return linesOf(cart)
    .filter(isMemberBargain)
    .reduce((sum, { price, dump_money, shop_vip_money, count }) => {
      const special = cents(dump_money)
      const paid = special > cents(shop_vip_money) ? special : cents(price)
      return sum + (paid - cents(shop_vip_money)) * count
    }, 0)
}

/** What one piece costs this customer without options, in cents. */
export function floorPrice(goods: GoodsRecord, shop: Shop, dump: 0 | 1, pricing: Pricing) {
  const special = dump && isOne(goods.is_dump) ? pricing.specialPrice(goods, shop) : undefined
  const deals = Object.values(dealKinds)
    .filter(({ flag }) => goods[flag])
    .map(({ price }) => price(goods))
  return cents([goods.price, special, ...deals].findLast(price => !same(price, '')))
}

/** What spec and tastes add to the price of one piece, in yuan. */
export function good_calculation_specs_tastes_Price({ specs, tastes }: Choice) {
  const dearer = specs.filter(({ price }) => Number(price) > 0)
  const sum = [...dearer, ...Object.values(tastes)].reduce(
    (sum, { price }) => sum + cents(price),
    0,
  )
  return Math.max(0, sum) / 100
}

/** What the chosen items of a set meal add to its price. */
export const freedomCents = (groups: MealGroup[]) =>
  groups
    .flatMap(({ group_items }) => group_items)
    .reduce((sum, { add_price, checked_count = 0 }) => sum + cents(add_price) * checked_count, 0)

type Priced =
  'dump' | 'original_price' | 'specs_tastes_Price' | 'cuPrice' | 'cPrice' | 'original_total_price'

export type Unpriced = Omit<CartLine, Priced> & Partial<Pick<CartLine, Priced>>

/** Prices a line: at the special price if `dump` is 1, otherwise at the ordinary one. */
export function good_dump(line: Unpriced, shop: Shop, dump: 0 | 1, pricing: Pricing): CartLine {
  const original_price = line.original_price ?? Number(line.price)
  const specs_tastes_Price = line.specs_tastes_Price ?? good_calculation_specs_tastes_Price(line)
  const extras = cents(line.freedomPrice) + cents(specs_tastes_Price)
  const cuPrice = floorPrice(line, shop, dump, pricing) + extras
  return {
    ...line,
    dump,
    original_price,
    specs_tastes_Price,
    cuPrice: yuan(cuPrice),
    cPrice: yuan(cuPrice * line.count),
    original_total_price: yuan(cents(original_price) + extras),
  }
}

export const withCount = (line: CartLine, count: number): CartLine => ({
  ...line,
  count,
  cPrice: yuan(cents(line.cuPrice) * count),
})
