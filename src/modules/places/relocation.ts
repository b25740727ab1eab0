import { busy, pause, useAction } from '@/common/action'
import { relocate } from '@/common/device-api'
import { back, getData, saveData } from '@/common/fun'
import { take } from '@/common/hand-over'
import { getGeoKey } from '@/common/place'
import { useScreen } from '@/common/screen'
import { events } from '@/platform/events'
import { top } from '@/platform/stack/stack'
import type { Position } from '@/store/types'

/**
 * Locates the customer again and goes back to the home screen once the place's name is known.
 * `found` is called before that with the position, which is empty if locating failed.
 */
export function useRelocation(found: (position: Position) => unknown = () => {}) {
  const screen = useScreen()

  return useAction(async () => {
    saveData('isMyAddress', false)
    take('homeAddress')
    const location = await relocate()
    // The customer may have chosen a place in the meantime.
    if (getData('isMyAddress')) return
    found(location)
    if (!location) return
    const isNamed = await busy('重新定位中...', async () => {
      const places = await getGeoKey({ location, type: 'area_index_style' })
      if (places) await pause(500)
      return Boolean(places)
    })
    if (!isNamed) return
    events.emit('refreshIndex')
    if (top.value === screen) back()
  })
}
