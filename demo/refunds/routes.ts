/*
 * Refunds a whole paid order in two ways: a cancellation is granted at once, while a request stays
 * ASKED for 15 seconds until `decide` settles it. Both check the order with `paidOrder`, build the
 * refund with `requestOf` and store it with `file`; the other routes read what was stored. Undoing
 * the payment comes last, after the order has been cancelled.
 */
import { undoPayment } from '../orders/effects'
import { cancel, progress } from '../orders/progress'
import type { Order } from '../orders/records'
import { own } from '../orders/routes'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import { ASKED, file, GRANTED, REFUSED, type Refund } from './records'
import { partLines, refundRecords, wholeRefund } from './shown'

/** Seconds that a shop takes to answer a request. */
const TO_DECIDE = 15

const REASONS = [1, 2, 8, 9]
const CHANGED_MIND = 2

function paidOrder(call: Call) {
  const order = own(call)
  if (!order.paid_at) refuse('订单尚未支付')
  if (order.cancelled_at) refuse('订单已退款')
  // Only a pending request blocks a new one; after a refusal the customer may ask again.
  if (order.refund?.status === ASKED) refuse('已申请退款，请等待商家处理')
  return order
}

function requestOf({ fields, operator }: Call, order: Order): Refund {
  const reason = Number(fields.reason)
  if (!REASONS.includes(reason)) refuse('请选择退款原因')
  const remarks = fields.remarks || refuse('请输入退款说明')
  return { status: ASKED, reason, remarks, asked: operator.now() - order.paid_at }
}

/** A shop grants every request, unless the customer has only changed their mind. */
function decide(operator: Operator, order: Order, refund: Refund) {
  refund.decided = refund.asked + TO_DECIDE
  if (refund.reason === CHANGED_MIND) {
    refund.status = REFUSED
    refund.message = '商品已经备好，没法退了。如有其他问题，请换个原因再申请'
    return
  }
  refund.status = GRANTED
  // Paid at 1000 and asked at 1100, `asked` is 100 and `decided` 115, so the order counts as
  // cancelled at 1115.
  order.cancelled_at = order.paid_at + refund.decided
  undoPayment(operator, order)
}

const isOfShop = (order: Order, { fields }: Call) => fields.shop_id === String(order.priced.shop.id)

function records(call: Call) {
  const order = own(call)
  return isOfShop(order, call) ? refundRecords(order) : []
}

export default {
  '/order/cancel_paid': call => {
    const order = paidOrder(call)
    const refund = requestOf(call, order)
    // Runs after `requestOf`, so that a missing reason or remark is refused while the order is
    // still unchanged.
    cancel(order, call.operator.now())
    file(order, { ...refund, status: GRANTED, decided: refund.asked })
    undoPayment(call.operator, order)
  },

  '/refund/create': call => {
    const { operator, fields } = call
    const order = paidOrder(call)
    if (fields.plan !== '0' || fields.actor !== '0') refuse('只能申请整单退款')
    // The app names no shop where it has none to offer.
    if (fields.shop_id !== '0' && !isOfShop(order, call)) refuse('订单中没有这家商铺')
    if (progress(order, operator.now()).part >= 20) refuse('订单已送出，请联系商家退款')
    const refund = requestOf(call, order)
    file(order, refund)
    // Hands over the very object that `file` stored, so that the decision shows in the order's
    // record; a copy would leave that one ASKED.
    operator.after(TO_DECIDE, () => decide(operator, order, refund))
  },

  '/refund/getManyByOrder': records,
  '/customer2/getHistoryOrderRefund': records,
  '/refund/getReason': call => {
    const order = own(call)
    return order.refund?.status === GRANTED
      ? wholeRefund(order, order.refund)
      : refuse('订单没有整单退款')
  },
  '/customer2/getOrderRefundPartList': call => partLines(own(call)),
} satisfies Endpoints
