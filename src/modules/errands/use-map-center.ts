import { computed, ref, watch } from 'vue'
import { busy, useAction } from '@/common/action'
import { getLocationMain, getUserZoneLocation } from '@/common/device-api'
import { getData } from '@/common/fun'
import { getGeoKey } from '@/common/place'
import { onHide, useAnswer, useShown } from '@/common/screen'
import { hideLoading } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { Position } from '@/store/types'
import { ownPlace } from './ends'
import { useAtRest } from './use-at-rest'

/**
 * The centre of an errand's map. The place where the map comes to rest becomes the customer's. The
 * operator chooses the map service that names it, unless `keyType` does.
 */
export function useMapCenter(keyType?: string) {
  const store = useStore()
  const target = ref<Position>('')
  const center = computed(
    () => target.value || getData('userLocation') || store.knownZone.coordinate || '',
  )

  const lookUp = useAtRest(async isNewest => {
    const location = center.value
    const found = await getGeoKey({ location, keyType })
    // A question right after another is answered with the places that are known already.
    const isIgnored = Array.isArray(found) && ownPlace().location !== location
    if (isIgnored && isNewest()) lookUp()
  })

  // The address lines name the place that another screen has found meanwhile.
  const shown = useShown()
  watch(
    () => store.riderLocationInfo.location,
    location => {
      if (location && !shown.value) target.value = location
    },
  )

  function moveTo(position: Position) {
    if (!position) return
    target.value = position
    lookUp()
  }

  const onZone = useAnswer('changeZoneInfo')
  let isMoved = false
  /** The map goes to where the phone is found, unless the customer has moved it meanwhile. */
  function follow(position: Position = '') {
    if (isMoved) return
    const known = position || getUserZoneLocation()
    // A new customer has no position until the zone has loaded.
    if (known) moveTo(known)
    else onZone(() => follow())
  }
  useAnswer('refreshMapLocation')(follow)

  function regionchange(position: Position) {
    isMoved = true
    moveTo(position)
  }

  const refreshLocation = useAction(async () => {
    await busy('重新定位中...', getLocationMain, false)
    moveTo(getUserZoneLocation())
  })
  onHide(() => refreshLocation.running.value && hideLoading())

  return { center, follow, regionchange, refreshLocation }
}
