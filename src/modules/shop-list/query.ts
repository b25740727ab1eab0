import type { ListedShop } from './shop'

/** The title of the sort order that needs the customer's position. */
export const NEAREST = '离我最近'

/** Sorting by delivery discount also filters out the shops that offer none. */
const cheaperDelivery = {
  'should_sub_max[gt]': 0,
  'should_reduce_max[gt]': 0,
  'should_self_send[gt]': 0,
  minimum_should_match: 1,
}

export const sortQuery = (_sort_by: string) => ({
  _sort_by,
  ...(_sort_by.indexOf('sub_deliver_min') > 0 && cheaperDelivery),
})

/** The ranking can change between requests, so a later page may repeat a shop. */
export function joinShops(shops: ListedShop[], more: ListedShop[]) {
  const known = new Map<string, ListedShop>()
  for (const shop of [...shops, ...more]) {
    if (!known.has(String(shop.id))) known.set(String(shop.id), shop)
  }
  return [...known.values()]
}
