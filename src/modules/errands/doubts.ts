import { getDistanceGPS, isNear } from '@/common/fun'
import { isRecent } from '@/common/place'
import { minuteOf } from '@/common/mixin'
import { readPoint } from '@/platform/map-view/point'
import { useStore } from '@/store'
import { placeName } from '../address'
import { bothEnds, endItems } from './ends'
import { endAt, far, isSame } from './standing'
import type { Errand } from './state'

/** From so many metres on, a phone has gone from the pin beside it. Many put that some way off by hand. */
const leaving = 200

/** In words, which places of the map or the phone may not be where the customer wants them any more by then. */
export function doubtsOf(errand: Errand, then: number) {
  const { location, at } = useStore().lastFix
  const isFound = isRecent(at, then) && readPoint(location)
  const { here, pin } = errand.known
  // The map service may have yet to name the place there.
  const addressTitle = isNear(here?.location, location) ? here?.addressTitle : ''
  const present = { position: location, addressTitle }
  return bothEnds.flatMap(end => {
    const place = endAt(errand, end)
    const { since, position, area } = place
    if (!since || !readPoint(position)) return []
    const label = endItems(errand.typeInfo!).find(({ form_name }) => form_name === end)?.label_name
    const name = `${label}「${place.addressTitle || placeName(area)}」`
    // Of a place from an earlier visit, nobody may know when it was found.
    const age = minuteOf(Math.floor(since / 1000)) || '以前'
    if (!isFound) return isRecent(since, then) ? [] : [`${name}是${age}的地点，请确认`]
    const metres = getDistanceGPS(location, position)
    // The phone may have been found only after the customer had agreed to its former place. A pin was put by hand, but
    // a mere touch puts it beside the phone, too.
    const isLeft = isNear(pin?.location, position)
      ? isNear(pin?.phone, position) && getDistanceGPS(location, pin?.phone) > leaving
      : !isRecent(since, then) && !isSame(place, present)
    return metres > far || isLeft
      ? [`${name}距您现在的位置约${(metres / 1000).toFixed(1)}公里`]
      : []
  })
}
