import { watch } from 'vue'
import { StepEnded } from '@/api/service'
import { busy, need, pause, signedIn, useAction } from '@/common/action'
import { goto } from '@/common/fun'
import { useShown } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import { pointAt } from './choices'
import type { End } from './ends'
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
    if (!isFinding.value && !place.value) showToast('没有查到地图上的位置，请手动选择')
  }

  return useAction(async (type: RunType, end?: End) => {
    await signedIn()
    const { pointedAt } = store.mapPin
    const needsPlace = asksAddresses(type, store.settings)
    if (pointedAt || needsPlace) await busy('正在获取位置...', findPlace)
    need(!needsPlace || !isFinding.value, '还在查找您的位置，请稍后再试')
    if (pointedAt && !isFinding.value) pointAt(type, place.value, pointedAt)
    goto(errandUrl(type, store.settings, end))
  })
}
