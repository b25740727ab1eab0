import { computed, ref } from 'vue'
import { getData } from '@/common/fun'
import { getGeoKey } from '@/common/place'
import { useStore } from '@/store'
import type { Position } from '@/store/types'
import { ownPlace } from './ends'
import { useAtRest } from './use-at-rest'

/** The centre of an errand's map. The place where the map comes to rest becomes the customer's. */
export function useMapCenter() {
  const store = useStore()
  const target = ref<Position>('')
  const center = computed(
    () => target.value || getData('userLocation') || store.knownZone.coordinate || '',
  )

  const lookUp = useAtRest(async isNewest => {
    const location = center.value
    const found = await getGeoKey({ location, keyType: 'qq' })
    // A question right after another is answered with the places that are known already.
    const isIgnored = Array.isArray(found) && ownPlace().location !== location
    if (isIgnored && isNewest()) lookUp()
  })

  function moveTo(position: Position) {
    if (!position) return
    target.value = position
    lookUp()
  }

  return { center, moveTo }
}
