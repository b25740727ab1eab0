/*
 * Finds the shops for one type of errand around the customer. A shop must belong to that type,
 * match the keyword and lie within FARTHEST by the streets, with exactly 6000 metres still
 * allowed.
 */
import { readPosition } from '../maps/position'
import type { Call } from '../protocol/call'
import { shops } from '../shops/catalogue'
import { isFound, shownShop } from '../shops/search'
import { middleOf, zoneOf } from '../zones/records'
import { typeOf } from './catalogue'
import { FARTHEST, furtherFee, metresBetween } from './way'

/** The shops where a runner buys, nearest first, with what the runner costs at least. */
export function shopsToBuyFrom(call: Call) {
  // errand_fee is the way alone. With a start of 5 for 3 km and 2 for each further one, 4200
  // metres cost 5 + 2 × 2 = 9.
  const { position, keyword = '' } = call.fields
  const { id: type, tariff } = typeOf(call)
  const place = readPosition(position, 'lng,lat') ?? middleOf(zoneOf(call))
  return shops(call.operator)
    .filter(({ extra }) => extra.shop_base_config.proxy_shopping_cate_id === type)
    .filter(shop => isFound(shop, keyword))
    .map(shop => ({
      shop,
      metres: metresBetween(readPosition(shop.coordinate, 'lng,lat')!, place),
    }))
    .filter(({ metres }) => metres <= FARTHEST)
    .toSorted((a, b) => a.metres - b.metres)
    .map(({ shop, metres }) => ({
      ...shownShop(shop, call, keyword),
      errand_fee: tariff.start + furtherFee(tariff, metres),
    }))
}
