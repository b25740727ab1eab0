import { shallowRef } from 'vue'
import { getWithShops } from '@/api/api-list'
import { latest } from '@/common/latest'
import { onShow, useRepeat } from '@/common/screen'
import {
  expired,
  isRunning,
  isUnpaid,
  readOrder,
  type Order,
  type OrderReply,
} from '@/modules/orders'
import type { Code } from '@/store/types'

/** An order that follows what happens to it, for as long as the customer looks. */
export function useOrder(id: Code) {
  const order = shallowRef<Order>()
  const newest = latest()
  const repeat = useRepeat(20_000, () => load(true))
  /** The customer may have been away to pay, which the server can learn later than the app is back. */
  let awaitsPayment = false

  async function load(repeats = false) {
    const isNewest = newest()
    const reply = await getWithShops<OrderReply>({ _id: id, hasRoads: 1 }, { repeats })
    if (!reply || !isNewest()) return
    order.value = readOrder(reply.data)
    const goesOn = isRunning(order.value) || (awaitsPayment && isUnpaid(order.value))
    if (goesOn) repeat.start()
    else repeat.stop()
  }

  onShow(() => {
    if (!order.value) return
    awaitsPayment = isUnpaid(order.value)
    if (awaitsPayment || isRunning(order.value)) return load()
  })

  return {
    order,
    load: () => load(),
    timeup: () => (order.value = order.value && expired(order.value)),
  }
}
