/*
 * Gives the pick-up code of a locker order and opens its door. Both calls go through
 * `compartment`, which refuses orders that are not in a locker and tells whether the meal is in.
 */
import { progress } from '../orders/progress'
import { own } from '../orders/routes'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { isInLocker } from './records'

function compartment(call: Call) {
  const order = own(call)
  if (call.fields.order_type !== 'wm' || !isInLocker(order)) refuse('该订单不在取餐柜中')
  const isFilled = progress(order, call.operator.now()).readied_at > 0
  // The door follows from the id alone, from 1 to 24: order 50 has door 50 % 24 + 1 = 3 on each
  // call.
  return { order, isFilled, door: (order.id % 24) + 1 }
}

export default {
  '/diningbox/getPickcode': call => {
    const { order, isFilled } = compartment(call)
    return { pick_code: isFilled ? String(order.id * 7919).slice(-6) : '' }
  },

  '/diningbox/takeMeal': call => {
    const { order, isFilled, door } = compartment(call)
    if (!isFilled) refuse('餐品还没有放入取餐柜')
    if (order.collected_at) refuse('餐品已被取走，柜门无法再次打开')
    // Stored on the order, so that a second call meets the refusal above.
    order.collected_at = call.operator.now()
    return { msg: `${door}号柜门已打开，请取餐` }
  },
} satisfies Endpoints
