/*
 * Decides whether goods can be bought, from their stock, status and hours and from the shop. The
 * variant for runners ignores membership and sale hours, and looks at the shop's bare status
 * instead of `sells`.
 */
import { code, isOne } from '@/common/values'
import type { Goods } from './goods'
import { sells, type Shop } from './shop'

/**
 * A stock of 0 matters only while stock is being counted.
 */
const isSoldOut = ({ open_good_stocks, good_stocks }: Goods) =>
  isOne(open_good_stocks) && code(good_stocks) === 0

export const isForMembersOnly = ({ shop_vip_property }: Goods, shop: Shop) =>
  isOne(shop.open_shop_vip) && !isOne(shop.is_shop_vip) && isOne(shop_vip_property?.[1])

export const isOutOfSaleTime = ({ is_sale_time, in_sale_time }: Goods) =>
  isOne(is_sale_time) && !isOne(in_sale_time)

/**
 * The ids are tested first, and the `!` further down rely on that.
 */
export const myMixinIsCanBuy = (goods?: Goods, shop?: Shop) =>
  Boolean(goods?.id && shop?.id) &&
  !isSoldOut(goods!) &&
  !isForMembersOnly(goods!, shop!) &&
  code(goods!.status) === 0 &&
  !isOutOfSaleTime(goods!) &&
  sells(shop!)

/** For shops where a runner buys for the customer. */
export const myMixinIsCanBuyProxy = (goods?: Goods, shop?: Shop) =>
  Boolean(goods?.id && shop?.id) &&
  !isSoldOut(goods!) &&
  code(goods!.status) === 0 &&
  code(shop!.status) === 0
