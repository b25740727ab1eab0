import { mixinSizeOf } from '@/common/mixin'
import { code } from '@/common/values'
import type { Code } from '@/store/types'
import { lastRider, readOrder, type OrderReply } from '../orders'

/** The ids of an order's reviews, by the id of the shop or the runner reviewed. */
export type ReviewIds = Partial<Record<Code, Code>> | null

/** Whom the customer can review for an order: its shop, and the runner if it was the operator's own. */
export function readHub(reply: OrderReply) {
  const order = readOrder(reply)
  const hasOwnRider =
    code(order.open_source ?? 0) === 0 && order.order_type === 1 && mixinSizeOf(order.rider)
  return { shop: reply.shops[0], rider: hasOwnRider ? lastRider(order) : undefined }
}
