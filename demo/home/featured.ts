import { isAlwaysOn } from '../deals/flash-sale'
import type { Good, ShopRecord } from '../shops/catalogue'
import { neededCates } from '../shops/terms'

/**
 * Add-ons such as a soup base or rice sell well only alongside other goods, so they aren't
 * featured.
 */
const isSideline = (good: Good, shop: ShopRecord) =>
  good.is_required || good.is_single_no_send || good.cate_id in neededCates(shop)

/** The goods that may be shown outside their shop. */
export const featured = (shops: ShopRecord[]) =>
  shops.flatMap(shop =>
    shop.goods
      .filter(good => good.status !== 1 && !isSideline(good, shop))
      .map(good => ({ ...good, shop_name: shop.name, shop: { name: shop.name } })),
  )

/** Goods at a special price, the largest discount first. */
export const specials = (shops: ShopRecord[]) =>
  featured(shops)
    .filter(({ is_dump, dump_disabled }) => is_dump && !dump_disabled)
    .toSorted((a, b) => a.dump_rate - b.dump_rate)

/**
 * Tiles and rankings know one special price beside the ordinary one, be it of a deal or not. It can be had at
 * once, unlike that of a bargain.
 */
export const specialPrice = (good: Omit<Good, 'image'>) =>
  good.market_type && !good.bargain ? good.market_price : good.dump_disabled ? '0' : good.dump_money

/** A flash sale that pauses would be ranked with a price that goods don't have all day. */
const pauses = ({ seckill }: Good) => seckill && !isAlwaysOn(seckill)

/** What each shop sells best among its goods from a price on, in the order of sales. */
export const bestSellers = (shops: ShopRecord[], least = 0) =>
  shops
    .flatMap(
      shop =>
        featured([shop])
          .filter(good => Number(good.price) >= least && !pauses(good))
          .toSorted((a, b) => b.monthly_sales - a.monthly_sales)[0] ?? [],
    )
    .map(good => ({ ...good, hot_sales: good.monthly_sales, dump_money: specialPrice(good) }))
    .toSorted((a, b) => b.hot_sales - a.hot_sales)
