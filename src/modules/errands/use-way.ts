import { watch } from 'vue'
import { StepEnded } from '@/api/service'
import { busy, pause, signedIn, useAction } from '@/common/action'
import { goto } from '@/common/fun'
import { patience } from '@/common/place'
import { useShown } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { End } from './ends'
import type { RunType } from './records'
import { errandUrl } from './target'
import type { ErrandMap } from './use-errand-map'

/** Leads to an errand, which begins where its line says. */
export function useWayToErrand({ isFinding, isLost }: ErrandMap) {
  const store = useStore()
  const shown = useShown()
  const isWaiting = () => isFinding.value && shown.value

  async function findPlace() {
    const end = new Promise<void>(resolve => watch(isWaiting, () => resolve(), { once: true }))
    await Promise.race([end, pause(patience)])
  }

  return useAction(async (type: RunType, end?: End) => {
    await signedIn()
    if (isWaiting()) await busy('正在获取位置...', findPlace)
    if (!shown.value) throw new StepEnded('left')
    if (isLost.value) showToast('没有查到地图上的位置，请手动选择')
    goto(errandUrl(type, store.settings, end))
  })
}
