/*
 * Looks up a shop by id and turns its stored record into the reply for one caller. The stored
 * fields are joined by what depends on the moment, such as the opening status, and on the visitor,
 * such as favourites and membership. Nothing is written back to the record.
 */
import { isFavourite } from '../favourites/records'
import { isMember } from '../membership/records'
import { shopRules } from '../orders/fee-rules'
import { refuse, type Call } from '../protocol/call'
import { visitor } from '../users/records'
import { zoneById } from '../zones/records'
import { aboutOf } from './about'
import { shops, type ShopRecord } from './catalogue'
import { perksOf } from './perks'
import { opening } from './search'
import { neededCates } from './terms'

/**
 * Ids are compared as text, so a missing id matches no shop and ends in the refusal.
 */
export const shopById = ({ operator }: Pick<Call, 'operator'>, id?: string) =>
  shops(operator).find(shop => String(shop.id) === id) ?? refuse('店铺不存在')

const twoDigits = (number: number) => String(number).padStart(2, '0')

/** The earliest delivery time of a shop that hasn't opened yet. */
function firstDelivery({ open_hours: [{ start_at }], send_limit }: ShopRecord) {
  // Works in minutes and wraps at midnight: 23:50 with a send_limit of 20 gives 1450, which
  // becomes 00:10. Only the first opening period counts.
  const [hours, minutes] = start_at.split(':').map(Number)
  const total = hours * 60 + minutes + send_limit
  return [Math.floor(total / 60) % 24, total % 60].map(twoDigits).join(':')
}

function ownFeeRules(call: Call, { delivery_fee, zones: [zone] }: ShopRecord) {
  const rules = shopRules(Number(delivery_fee), zoneById(call, String(zone))!.plan.per_kilometre)
  return { open_self_send_ridefee: 1, self_send_ridefee_rules: { app_priceshow: rules.join('\n') } }
}

/** A shop as its own screen and the checkout get it. */
export function storefront(call: Call, shop: ShopRecord) {
  // Goods, categories and zones stay out of the spread record. Keys set after the spreads win, so
  // the computed status replaces a stored one.
  const { goods, cates: _, zones, ...record } = shop
  const { facade_urls, ...about } = aboutOf(shop)
  const { status } = opening(shop, call.operator.now())
  return {
    platform_open_hours: [],
    ...record,
    ...about,
    extra: { ...record.extra, facade_urls },
    status,
    zone_id: zones[0],
    // The rules are sent with the highest threshold first.
    break: { rules: shop.break.rules.toReversed(), limit_order_types: shop.reduced_orders },
    requires: goods.filter(({ is_required }) => is_required),
    required_cate_goods: neededCates(shop),
    is_favorite: isFavourite(call, 'shops', shop.id),
    is_shop_vip: isMember(call.operator, shop, visitor(call)?.uid) ? 1 : 0,
    fast_order_delivery_time: status === 0 ? '' : firstDelivery(shop),
    ...perksOf(shop),
    ...(shop.self_send && ownFeeRules(call, shop)),
  }
}

/**
 * The list has one entry even when no goods are required; its goods are then empty.
 */
export const needed = ({ goods }: ShopRecord) => [
  { goods: goods.filter(({ is_required }) => is_required) },
]
