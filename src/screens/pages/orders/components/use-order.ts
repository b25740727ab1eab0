import { computed, ref, watch } from 'vue'
import { getWithShops } from '@/api/api-list'
import { expired, isRunning, isUnpaid, readOrder, useFollowed, type Order } from '@/modules/orders'
import type { Code } from '@/store/types'

/** An unpaid order counts too: it is paid outside the app, and the server may hear of that late. */
const mayChange = (order: Order) => isRunning(order) || isUnpaid(order)

export function useOrder(id: Code, needsLogin: boolean) {
  const isTimeUp = ref(false)
  const { record, load, timeup } = useFollowed(
    options => getWithShops({ _id: id, hasRoads: 1 }, options),
    {
      read: readOrder,
      needsLogin,
      every: 20,
      mayChange,
      timeLeft: order => Number(order.remain_time),
    },
  )
  watch(
    () => record.value,
    () => (isTimeUp.value = false),
  )

  return {
    order: computed(() => record.value && (isTimeUp.value ? expired(record.value) : record.value)),
    record,
    load,
    timeup() {
      isTimeUp.value = true
      return timeup()
    },
  }
}
