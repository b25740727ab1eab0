import { watch } from 'vue'
import { StepEnded } from '@/api/service'
import { busy, need, pause, signedIn, useAction } from '@/common/action'
import { goto } from '@/common/fun'
import { take } from '@/common/hand-over'
import { useShown } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { End } from './ends'
import { takePin } from './pin'
import type { RunType } from './records'
import { asksAddresses, errandUrl } from './target'
import type { MapCenter } from './use-map-center'

/** For how many milliseconds a tap waits for the customer's place. */
const patience = 10_000

/** Leads to an errand, which takes the place under the map's pin along if the customer has pointed there. */
export function useWayToErrand({ isFinding, place }: MapCenter) {
  const store = useStore()
  const shown = useShown()
  const isWaiting = () => isFinding.value && shown.value

  async function findPlace() {
    if (isWaiting()) {
      const end = new Promise<void>(resolve => watch(isWaiting, () => resolve(), { once: true }))
      await Promise.race([end, pause(patience)])
    }
    if (!shown.value) throw new StepEnded('left')
    need(!isFinding.value, '还在查找您的位置，请稍后再试')
    if (!place.value) showToast('没有查到地图上的位置，请手动选择')
  }

  return useAction(async (type: RunType, end?: End) => {
    await signedIn()
    if (store.mapPin.pointedAt || asksAddresses(type, store.settings)) {
      await busy('正在获取位置...', findPlace)
    }
    takePin(type, place.value)
    // What an earlier look at its addresses has shown is over.
    take('knownPlaces')
    goto(errandUrl(type, store.settings, end))
  })
}
