import type { ListedShop } from './shop'

/** An order by cheaper delivery leaves out the shops that never have it. */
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

/** While shops change their places, one may come again on a later page. */
export function joinShops(shops: ListedShop[], more: ListedShop[]) {
  const known = new Map<string, ListedShop>()
  for (const shop of [...shops, ...more]) {
    if (!known.has(String(shop.id))) known.set(String(shop.id), shop)
  }
  return [...known.values()]
}
