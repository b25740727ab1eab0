import { computed, ref, watch } from 'vue'
import { useAction } from '@/common/action'
import { getLocationMain, getUserZoneLocation, relocate } from '@/common/device-api'
import { getData } from '@/common/fun'
import { give } from '@/common/hand-over'
import { getGeoKey } from '@/common/place'
import { onHide, useAnswer, useShown } from '@/common/screen'
import { isAsking } from '@/platform/device/position'
import { useStore } from '@/store'
import type { Position } from '@/store/types'
import { ownPlace, pinPlace } from './ends'
import { useAtRest } from './use-at-rest'

/**
 * The centre of an errand's map. The place where the map comes to rest becomes the customer's. The
 * operator chooses the map service that names it, unless `keyType` does.
 */
export function useMapCenter(keyType?: string) {
  const store = useStore()
  const shown = useShown()
  const target = ref<Position>('')
  const center = computed(
    () => target.value || getData('userLocation') || store.knownZone.coordinate || '',
  )
  const isNamed = computed(() => ownPlace().location === center.value)
  /** The last position where no place was found. */
  const nowhere = ref<Position>('')

  /** Until the new place is found, the former one must not pass for it. */
  function forgetPlace(location: Position) {
    store.setRiderLocatioInfo({ location, formattedAddress: '', addressTitle: '' })
  }

  const lookUp = useAtRest(async isNewest => {
    if (isNamed.value) return
    const location = center.value
    const found = await getGeoKey({ location, keyType })
    if (!isNewest() || isNamed.value) return
    // A question right after another is answered with the places that are known already.
    if (Array.isArray(found)) return lookUp()
    forgetPlace(location)
    nowhere.value = location
  })

  function moveTo(position: Position) {
    target.value = position
    nowhere.value = ''
    if (!isNamed.value) forgetPlace(position)
    lookUp()
  }

  /** Where the phone was when the customer left the map. */
  let phone: Position = ''
  onHide(() => {
    phone = getData('userLocation')
    const place = isNamed.value ? ownPlace() : (pinPlace() ?? {})
    give('leftPlace', { place, phone: center.value === phone ? '' : phone })
  })

  // Other screens look up places as well. The map follows, unless it is the old news of the phone's.
  watch([shown, () => store.riderLocationInfo.location], ([isShown, location]) => {
    if (!isShown && location && location !== phone) target.value = location
    if (target.value) lookUp()
  })

  const onZone = useAnswer('changeZoneInfo')
  const isMoved = ref(false)
  /** The map goes to where the phone is found, unless the customer has moved it meanwhile. */
  function follow(position: Position = '') {
    if (isMoved.value) return
    const known = position || getUserZoneLocation()
    // A new customer has no position until the zone has loaded.
    if (known) moveTo(known)
    else onZone(() => follow())
  }
  useAnswer('refreshMapLocation')(follow)

  function regionchange(position: Position) {
    isMoved.value = true
    moveTo(position)
  }

  const locate = useAction(async () => {
    await getLocationMain()
    follow()
  })

  const refreshLocation = useAction(async () => {
    isMoved.value = false
    await relocate()
    follow()
  })

  /** Whether the customer's place is still being found out. */
  const isFinding = computed(() => {
    // Whoever is being asked whether to be located may go on without a place.
    const isLocating = (locate.running.value || refreshLocation.running.value) && !isAsking.value
    const isNew = Boolean(target.value) && !isNamed.value && nowhere.value !== target.value
    return isNew || (isLocating && !isMoved.value)
  })

  return { center, isFinding, locate, regionchange, refreshLocation }
}

export type MapCenter = ReturnType<typeof useMapCenter>
