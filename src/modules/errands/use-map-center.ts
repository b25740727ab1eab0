import { computed, onUnmounted, ref, watch } from 'vue'
import { useAction } from '@/common/action'
import { getLocationMain, relocate } from '@/common/device-api'
import { getGeoKey, isPlaceOld, namePlace } from '@/common/place'
import { onBack } from '@/common/screen'
import { isAsking } from '@/platform/device/position'
import { useStore } from '@/store'
import type { Position } from '@/store/types'
import { unknownPlace } from './ends'
import { useAtRest } from './use-at-rest'

/**
 * The centre of an errand's map: where the customer has put the pin, or else where they are. The operator
 * chooses the map service that names the place, unless `keyType` does.
 */
export function useMapCenter(keyType?: string) {
  const store = useStore()
  const center = computed(
    () => store.mapPin.location || store.userLocation || store.knownZone.coordinate || '',
  )
  /** The place under the pin, once it has a name. */
  const place = computed(() => {
    const known = store.mapPin.location ? store.mapPin : store.riderLocationInfo
    return known.addressTitle && known.location === center.value ? known : undefined
  })
  /** The position that is being looked up. */
  const sought = ref<Position>('')

  async function namePin(location: Position) {
    const found = await namePlace(location, keyType)
    if (found && location === store.mapPin.location) store.setMapPin({ ...store.mapPin, ...found })
  }

  const lookUp = useAtRest(async isNewest => {
    if (place.value) return
    const location = center.value
    const isPinned = location === store.mapPin.location
    const found = await (isPinned ? namePin(location) : getGeoKey({ location, keyType }))
    if (!isNewest() || location !== center.value) return
    // A question right after another is answered with the places that are known already.
    if (Array.isArray(found) && !place.value) return lookUp()
    sought.value = ''
    // The former place must not pass for this one.
    if (!place.value && !isPinned) store.setRiderLocatioInfo({ ...unknownPlace, location })
  })

  function findName() {
    if (place.value || (isPlaceOld.value && !store.mapPin.location)) return
    sought.value = center.value
    if (sought.value) lookUp()
  }
  watch([center, isPlaceOld], findName)
  onBack(findName)

  const locate = useAction(async () => {
    await getLocationMain()
    findName()
  })

  const refreshLocation = useAction(async () => {
    store.setMapPin({ pointedAt: Date.now() })
    await relocate()
    findName()
  })

  /** Whether the place under the pin is still being found out. */
  const isFinding = computed(() => {
    // Whoever is being asked whether to be located may go on without a place.
    const isLocating =
      (locate.running.value || refreshLocation.running.value || isPlaceOld.value) && !isAsking.value
    const isNameless = !place.value && Boolean(sought.value)
    return isNameless || (isLocating && !store.mapPin.location)
  })

  // The pin goes with its map, as when the customer changes the zone.
  onUnmounted(() => store.setMapPin())

  return {
    center,
    place,
    isFinding,
    locate,
    regionchange: (location: Position) => store.setMapPin({ location, pointedAt: Date.now() }),
    refreshLocation,
  }
}

export type MapCenter = ReturnType<typeof useMapCenter>
