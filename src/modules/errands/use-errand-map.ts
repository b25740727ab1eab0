import { computed, ref, watch } from 'vue'
import { unasked } from '@/api/service'
import { pause, useAction } from '@/common/action'
import { findPhone, relocate } from '@/common/device-api'
import { getData, isNear } from '@/common/fun'
import { nameHere, namePlace, patience, updateUserLocation } from '@/common/place'
import { onBack } from '@/common/screen'
import { isAsking } from '@/platform/device/position'
import { useStore } from '@/store'
import type { Position } from '@/store/types'
import { changeChoices, useChoicesOf } from './choices'
import { isLoose, tieDoor } from './doors'
import { ownEnd } from './ends'
import type { RunType } from './records'
import { endAt, isOnMap, leaveAt } from './standing'
import { useAtRest } from './use-at-rest'
import { useSite } from './use-site'

/**
 * The map of the errands, which stands where the type that is shown begins, or where it is brought to. The operator
 * chooses the map service that names a place, unless `keyType` does.
 */
export function useErrandMap(type: () => RunType | undefined, keyType?: string) {
  const store = useStore()
  const { site, places } = useSite({ type, chosen: useChoicesOf(type) })
  const { book, look, readBook } = places
  /** The end that the customer's own place fills in. */
  const end = computed(() => site.typeInfo && ownEnd(site.typeInfo))
  const own = computed(() => end.value && endAt(site, end.value))
  const followsMap = () => Boolean(end.value && isOnMap(site, end.value))

  /** What was given before the customer has pointed elsewhere is over. */
  const leave = () => changeChoices(type()!, chosen => leaveAt(chosen, end.value!))

  const center = computed(() => {
    const { source, position } = own.value ?? {}
    if (source === 'pin') return store.mapPin.location!
    const phone = store.lastFix.location || store.userLocation
    // The phone finds itself some metres off each time.
    const isThere = !position || (source === 'here' && isNear(position, phone))
    return (isThere ? phone : position) || store.knownZone.coordinate || ''
  })

  const namePin = useAtRest(async () => {
    const { location, addressTitle } = store.mapPin
    if (!location || addressTitle) return
    const found = await unasked(() => namePlace(location, keyType)).catch(() => undefined)
    // Without a name, it is no place.
    if (location === store.mapPin.location)
      store.setMapPin({ ...store.mapPin, addressTitle: '', ...found })
  })
  namePin()
  onBack(namePin)

  const isLocating = ref(false)
  const searches = ref(0)
  async function find(search: Promise<unknown>) {
    isLocating.value = true
    searches.value++
    const found = search
      .then(() => nameHere(keyType))
      .finally(() => searches.value--)
      .then(() => updateUserLocation(true))
    // What takes longer still counts when it comes.
    await Promise.race([found, pause(patience)]).finally(() => (isLocating.value = false))
  }

  // Whoever has typed a door may have come back before the phone was found. A pin can still be moved to that door.
  watch(
    () => !searches.value && own.value?.source === 'here' && isLoose(site, end.value!),
    is => is && changeChoices(type()!, () => tieDoor(site, end.value!)),
  )

  /** Whoever has said on the home where they are is asked whether they can be located only for a ride. */
  const isSettled = () => getData('isMyAddress') && !(followsMap() && !own.value?.source)
  watch(isSettled, (_, wasSettled) => wasSettled && find(findPhone()), { once: true })

  return {
    site,
    center,
    /** Whether the customer's own place is still being found out. */
    isFinding: computed(() => {
      const { source, position } = own.value ?? {}
      if (source === 'pin') return store.mapPin.addressTitle === undefined
      // Whoever is being asked whether to be located may go on without a place.
      if (source === 'here' || (!source && followsMap())) return isLocating.value && !isAsking.value
      return !position && book.asking && book.state === 'loading'
    }),
    /** Whether the customer has to say themselves where they are. */
    isLost: computed(() => followsMap() && !own.value?.position),
    locate: () => {
      readBook()
      return find(isSettled() ? look() : findPhone())
    },
    /** Where the form asks for an address by itself, the map leads nowhere. */
    regionchange(location: Position) {
      const { id, position } = own.value ?? {}
      // Whoever nudges the map means the same saved address, with its door and its contact.
      if (!followsMap() || (Number(id) && isNear(position, location))) return
      leave()
      const { mapPin, zone_id } = store
      // Whoever nudges a pin beside the phone again hasn't looked where that is by now.
      const isNudged = isNear(mapPin.phone, location)
      const phone = isNudged ? mapPin.phone : site.known.here?.location || store.lastFix.location
      store.setMapPin({ location, at: Date.now(), zone_id, phone })
      namePin()
    },
    refreshLocation: useAction(() => {
      if (followsMap()) leave()
      store.setMapPin()
      return find(relocate())
    }),
  }
}

export type ErrandMap = ReturnType<typeof useErrandMap>
