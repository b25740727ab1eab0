import { computed, ref, watch } from 'vue'
import { getWithShops } from '@/api/api-list'
import { useRecord } from '@/common/loading'
import { useRepeat, useShown } from '@/common/screen'
import { expired, isRunning, isUnpaid, readOrder, type Order } from '@/modules/orders'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

const pollSeconds = 20

/** An unpaid order counts too: it is paid outside the app, and the server may hear of that late. */
const mayChange = (order: Order) => isRunning(order) || isUnpaid(order)

/** Loads an order, again whenever its screen is shown again, and polls it while it can change. */
export function useOrder(id: Code) {
  const isTimeUp = ref(false)
  const repeat = useRepeat(pollSeconds * 1000, (): unknown => record.load(true))
  /** A server that is late to cancel may keep sending a last second, which must not start a loop. */
  let asksAtZero = true

  const record = useRecord(
    (repeats?: boolean) => getWithShops({ _id: id, hasRoads: 1 }, { repeats }),
    {
      read: readOrder,
      onLoad(order) {
        isTimeUp.value = false
        if (Number(order.remain_time) > pollSeconds) asksAtZero = true
        if (mayChange(order)) repeat.restart()
        else repeat.stop()
      },
    },
  )

  watch(useShown(), isBack => {
    const wasAsked = record.asking || record.state !== 'loading'
    // A customer who has just turned back from the login would only be asked for it again.
    if (isBack && wasAsked && useStore().userInfo.login) return record.load(true)
  })

  async function timeup() {
    isTimeUp.value = true
    if (!asksAtZero) return
    asksAtZero = false
    await record.load(true)
  }

  return {
    order: computed(() => record.value && (isTimeUp.value ? expired(record.value) : record.value)),
    record,
    load: () => record.load(),
    timeup,
  }
}
