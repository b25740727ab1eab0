/*
 * Answers the order endpoints, and registers orders with `payables` so that they can be billed and
 * paid. A submitted order is priced again, compared with what the app showed, and stored only if
 * the two agree; payment follows through `payables.order`, or at once when nothing is due.
 * Handlers for a single order fetch it through `own`, then consult `progress`, which works out the
 * state from the order and the operator's clock.
 */
import { changesOf } from '../modes'
import { payables } from '../payment/records'
import { page, refuse, type Call, type Endpoints } from '../protocol/call'
import { shopById } from '../shops/storefront'
import { signedIn } from '../users/records'
import { pocketSizes, refusal, yuan } from './basket'
import { takePayment, undoPayment } from './effects'
import { archive, listing } from './listing'
import { isAsShown, priceOrder, priceReply } from './pricing'
import { allOrders } from './past'
import { cancel, isOver, mayChangeAddress, progress } from './progress'
import { orders, totalOf, type Order } from './records'
import { archivedOrder, shownOrder } from './shown'
import { shifts, slots } from './times'

const FIRST_ID = 880_001

function allOwn(call: Call) {
  const { uid } = signedIn(call)
  return allOrders(call.operator).filter(order => order.uid === uid && !order.isDeleted)
}

/**
 * Another user's order, a deleted one and a missing id all end in the same refusal. Ids are
 * compared as strings, so a call without either field matches nothing.
 */
export const own = (call: Call, id = call.fields._id ?? call.fields.order_id) =>
  allOwn(call).find(order => String(order.id) === id) ?? refuse('订单不存在')

function cancelOwn(call: Call) {
  const order = own(call)
  cancel(order, call.operator.now())
  if (order.paid_at) undoPayment(call.operator, order)
}

payables.order = {
  bill(operator, payId) {
    const order = orders(operator).find(({ pay_id }) => String(pay_id) === payId)
    // Status 0 means that payment is still awaited. In any other state there is no bill.
    const isOpen = order && progress(order, operator.now()).status === 0
    return isOpen ? { title: order.priced.shop.name, amount: totalOf(order) / 100 } : undefined
  },
  paid(operator, payId, by) {
    const order = orders(operator).find(({ pay_id }) => String(pay_id) === payId)
    // A repeated notice for a paid order must not apply the payment again.
    if (!order || order.paid_at) return
    order.pay_type = by === 'alipay' ? 1 : 0
    takePayment(operator, order)
  },
}

export default {
  '/order/calculate_price': call => priceReply(priceOrder(call), call),

  '/order/complex': call => {
    const priced = priceOrder(call)
    if (!isAsShown(priced, call)) refuse('价格有变动，请确认后重新提交', refusal.stale)
    const { operator, fields } = call
    const all = orders(operator)
    // Ids follow from the number of stored orders: with 40 of them, the next is 880_041 and its
    // `pay_id` 5_880_041.
    const id = FIRST_ID + all.length
    const order: Order = {
      id,
      uid: priced.user.uid,
      pay_id: id + 5_000_000,
      priced,
      sent: fields,
      pockets: pocketSizes(priced.lines),
      pay_type: Number(fields.pay_type) || 0,
      created_at: operator.now(),
      paid_at: 0,
      cancelled_at: 0,
    }
    all.push(order)
    // A total of zero leaves nothing to bill, so no payment notice is awaited.
    if (!totalOf(order)) takePayment(operator, order)
    return { ids: [id], pay_id: order.pay_id, total_price: yuan(totalOf(order)) }
  },

  '/customer2/getOrderDetail': call => shownOrder(call.operator, own(call)),

  '/order/all': call => page(listing(allOwn(call), call), call),

  '/customer2/getHistoryOrderDetails': call => archivedOrder(call.operator, own(call)),
  '/customer2/getHistoryOrderList': call => page(archive(allOwn(call), call), call),

  '/order/cancel': cancelOwn,
  '/order/delete': call => {
    const order = own(call)
    if (!isOver(progress(order, call.operator.now()))) refuse('订单还在进行中，无法删除')
    // The record stays in the list, because new ids are built from its length.
    order.isDeleted = true
  },
  '/order/changeAddress': call => {
    const order = own(call)
    if (!mayChangeAddress(order, progress(order, call.operator.now())))
      refuse('订单已在配送途中，请联系骑手')
    const { name, phone, address, position } = call.fields
    // These four fields are replaced together, even by undefined; the others, such as
    // `promise_time`, are kept.
    order.sent = { ...order.sent, name, phone, address, position }
  },
  '/customer2/orderUrge': call => {
    own(call)
  },
  '/customer2/reserveTimeList': call =>
    shopById(call, call.fields.shop_id).in_rounds || changesOf(call.mode).rounds
      ? shifts(call.operator.now())
      : [],
  '/customer2/shopBusinessTimeList': ({ operator, fields }) =>
    slots(shopById({ operator }, fields.shop_id), operator.now(), Number(fields.day ?? 0)),
  '/order/canDelivery': () => {},
  '/order/getCustomizeFeeCost': ({ operator, fields }) => ({
    customize_fee: shopById({ operator }, fields.shop_id).customize_fee,
  }),
  '/apay/isSupport': () => 1,
} satisfies Endpoints
