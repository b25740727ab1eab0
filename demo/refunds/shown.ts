import { yuan } from '../orders/basket'
import type { Order } from '../orders/records'
import { written } from '../protocol/operator'
import { ASKED, partsOf, refundedInPart, type Refund } from './records'

const OUT_OF_STOCK = 1

/** The cents that a refund of the whole order returns: all that has not gone back in part. */
const goodsLeft = (order: Order) => order.priced.orderFee - refundedInPart(order)

/** The refund records of an order, oldest first. */
export function refundRecords(order: Order) {
  const { paid_at, priced, refund, formerRefunds = [] } = order
  const byShop = partsOf(order).map(({ remarks, after, total }) => ({
    plan: 1,
    status: '1',
    reason: OUT_OF_STOCK,
    remarks,
    message: '',
    created_at: paid_at + after,
    updated_at: paid_at + after,
    rider_amount: yuan(0),
    order_amount: yuan(total),
  }))
  const requests = [...formerRefunds, ...(refund ? [refund] : [])].map(request => ({
    plan: 0,
    status: String(request.status - ASKED),
    reason: request.reason,
    remarks: request.remarks,
    message: request.message ?? '',
    created_at: paid_at + request.asked,
    updated_at: paid_at + (request.decided ?? request.asked),
    rider_amount: yuan(priced.riderFee),
    order_amount: yuan(goodsLeft(order)),
  }))
  return [...byShop, ...requests]
}

export const wholeRefund = (order: Order, { reason, remarks }: Refund) => ({
  reason,
  remarks,
  created_at: order.cancelled_at,
  total_amount: yuan(goodsLeft(order) + order.priced.riderFee),
})

/** The lines that were refunded in part; for an order in pockets, every pocket with its own. */
export function partLines(order: Order) {
  const parts = partsOf(order)
  const between = (first: number, end: number) =>
    parts
      .filter(({ index }) => first <= index && index < end)
      .map(({ line, quantity, total, remarks, after }) => ({
        image: line.good.image,
        title: line.good.title,
        quantity: line.quantity,
        refund_quantity: quantity,
        // Only past orders have partial refunds, and none of them was paid with stored value.
        refund_price_member: yuan(0),
        refund_price_weixin: yuan(total),
        total_refund_price: yuan(total),
        remarks,
        created_at: written(order.paid_at + after),
      }))
  if (!order.pockets) return between(0, Infinity)
  let end = 0
  return order.pockets.map((size, at) => ({
    name: `${at + 1}号口袋`,
    goods: between(end, (end += size)),
  }))
}
