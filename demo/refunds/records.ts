import { sum, yuan } from '../orders/basket'
import type { Order } from '../orders/records'

export const ASKED = 10
export const GRANTED = 11
export const REFUSED = 12

/** The refund of a whole order. Times are seconds after the order's payment. */
export interface Refund {
  status: typeof ASKED | typeof GRANTED | typeof REFUSED
  reason: number
  remarks: string
  /** Why the shop refused. */
  message?: string
  asked: number
  decided?: number
}

export const groupFailed = '拼团未成功，自动退款'
export const neverUsed = '到期未使用，自动退款'

/** A refund that nobody asked for, so many seconds after the payment. */
export const byItself = (remarks: string, after: number): Refund => ({
  status: GRANTED,
  reason: 100,
  remarks,
  asked: after,
  decided: after,
})

/** Pieces of one line that the shop has refunded on its own. */
interface PartRefund {
  title: string
  quantity: number
  /** The cents of the packing fee that went back with them. */
  packing: number
  remarks: string
  /** Seconds after the order's payment. */
  after: number
}

/** What an order keeps of its refunds. */
export interface Refunds {
  /** The latest request. */
  refund?: Refund
  /** The refused requests before it. */
  formerRefunds?: Refund[]
  partRefunds?: PartRefund[]
}

export function file(order: Order, refund: Refund) {
  if (order.refund) (order.formerRefunds ??= []).push(order.refund)
  order.refund = refund
}

/** Each partial refund with its line, and its amounts in cents. */
export const partsOf = ({ partRefunds = [], priced }: Order) =>
  partRefunds.map(part => {
    const index = priced.lines.findIndex(({ good }) => good.title === part.title)
    const line = priced.lines[index]
    const price = line.price * part.quantity
    return { ...part, index, line, price, total: price + part.packing }
  })

export const refundedInPart = (order: Order, of: 'price' | 'packing' | 'total' = 'total') =>
  sum(partsOf(order).map(part => part[of]))

/** What an order's reply says of its partial refunds. */
export const partsShown = (order: Order) =>
  order.partRefunds
    ? {
        show_refund_details: 2,
        order_refund_money: {
          total_refund_price: yuan(refundedInPart(order, 'price')),
          total_refund_additional: yuan(refundedInPart(order, 'packing')),
        },
      }
    : { show_refund_details: 0 }
