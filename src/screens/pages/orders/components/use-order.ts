import { computed, ref, watch } from 'vue'
import { getWithShops } from '@/api/api-list'
import { useRecord } from '@/common/loading'
import { useRepeat, useShown } from '@/common/screen'
import { expired, isRunning, isUnpaid, readOrder, type Order } from '@/modules/orders'
import type { Code } from '@/store/types'

/** Loads an order and polls it while it can change and its screen is shown. */
export function useOrder(id: Code) {
  const isTimeUp = ref(false)
  const repeat = useRepeat(20_000, (): unknown => record.load(true))
  /**
   * After the customer has been away, an unpaid order is polled too: the server may hear of the
   * payment late.
   */
  let wasAway = false

  const mayChange = (order: Order) => isRunning(order) || (wasAway && isUnpaid(order))

  const record = useRecord(
    (repeats?: boolean) => getWithShops({ _id: id, hasRoads: 1 }, { repeats }),
    {
      read: readOrder,
      onLoad(order) {
        isTimeUp.value = false
        if (mayChange(order)) repeat.restart()
        else repeat.stop()
      },
    },
  )

  watch(useShown(), isBack => {
    if (!isBack) return
    wasAway = true
    const wasAsked = record.asking || record.state !== 'loading'
    if (!wasAsked || (record.value && !mayChange(record.value))) return
    // Polling restarts even if this load fails, because a phone that has just woken may still be
    // offline.
    if (record.value) repeat.restart()
    return record.load()
  })

  return {
    order: computed(() => record.value && (isTimeUp.value ? expired(record.value) : record.value)),
    record,
    load: () => record.load(),
    timeup: () => (isTimeUp.value = true),
  }
}
