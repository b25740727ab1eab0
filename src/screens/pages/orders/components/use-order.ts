import { computed, ref, shallowRef, watch } from 'vue'
import { getWithShops } from '@/api/api-list'
import { latest } from '@/common/loading'
import { useRepeat, useShown } from '@/common/screen'
import { expired, isRunning, isUnpaid, readOrder, type Order } from '@/modules/orders'
import type { Code } from '@/store/types'

/** An order that follows what happens to it, for as long as the customer looks. */
export function useOrder(id: Code) {
  const loaded = shallowRef<Order>()
  const isTimeUp = ref(false)
  const wasAsked = ref(false)
  const isAsking = ref(false)
  const newest = latest()
  const repeat = useRepeat(20_000, () => load(true))
  /** The customer may have been away to pay, which the server can learn later than the app is back. */
  let wasAway = false

  const mayChange = (order: Order) => isRunning(order) || (wasAway && isUnpaid(order))

  async function load(repeats = false) {
    wasAsked.value = isAsking.value = true
    const isNewest = newest()
    const reply = await getWithShops({ _id: id, hasRoads: 1 }, { repeats }).finally(() => {
      if (isNewest()) isAsking.value = false
    })
    if (!reply || !isNewest()) return
    loaded.value = readOrder(reply.data)
    isTimeUp.value = false
    if (mayChange(loaded.value)) repeat.restart()
    else repeat.stop()
  }

  watch(useShown(), isBack => {
    if (!isBack) return
    wasAway = true
    if (!wasAsked.value || (loaded.value && !mayChange(loaded.value))) return
    // Goes on asking also if this fails: a phone that has just woken may have no line yet.
    if (loaded.value) repeat.restart()
    return load()
  })

  return {
    order: computed(() => loaded.value && (isTimeUp.value ? expired(loaded.value) : loaded.value)),
    /** There is no order to show, and none on its way. */
    hasFailed: computed(() => wasAsked.value && !isAsking.value && !loaded.value),
    load: () => load(),
    timeup: () => (isTimeUp.value = true),
  }
}
