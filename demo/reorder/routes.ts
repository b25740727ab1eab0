/*
 * Joins a past order with the present state of its shop, so that the app can offer it again. The
 * shop part shown with the order is dropped for a fresh one, and the order's lines are matched by
 * id with the goods listed now.
 */
import { own } from '../orders/routes'
import { shownOrder } from '../orders/shown'
import type { Endpoints } from '../protocol/call'
import { shopById, storefront } from '../shops/storefront'
import { listed } from '../shops/terms'

export default {
  /** An order with its shop and its goods as they are today. */
  '/order/tempGetWithShops': call => {
    const past = own(call)
    const { order_shop, shop_info: _, ...order } = shownOrder(call.operator, past)
    const shop = shopById(call, String(order_shop.shop_id))
    const { sub_delivers, reduce_ridefees, ...shop_info } = storefront(call, shop)
    const onSale = listed(shop.goods, call)
    // A line whose good is no longer listed stays, with null as its `good_info`.
    const goods = order_shop.goods.map(line => ({
      ...line,
      good_info: onSale.find(({ id }) => id === line.good_id) ?? null,
    }))
    return { ...order, shops: [{ ...order_shop, shop_info, sub_delivers, reduce_ridefees, goods }] }
  },
} satisfies Endpoints
