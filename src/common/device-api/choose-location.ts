import { chooseLocation, type FoundPlace, type PlaceFinder } from '@/platform/device/places'
import { readPoint, writePoint } from '@/platform/map-view/point'
import { showToast } from '@/platform/dialog/dialog'
import { top } from '@/platform/stack/stack'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Place, Position } from '@/store/types'
import { anyGeoKey } from '../place/geo-key'
import { isRecent, nameHere, seek } from '../place/here'
import { lookAround, searchPlaces } from '../place/surroundings'
import { getUserZoneLocation, takeFix } from './location'

async function geoKey() {
  const key = await anyGeoKey()
  if (!key) throw new Error('no map key')
  return key
}

const onMap = (places: Place[]): FoundPlace[] =>
  places.flatMap(({ title, address, location }) => {
    const point = readPoint(location)
    return point ? [{ name: title, address, ...point }] : []
  })

/** Within this many metres, the pin counts as being on the nearest place itself. */
const sameSpot = 20

/** Where the phone is, if it was found a moment ago. */
function recentFix() {
  const { location, at } = useStore().lastFix
  return isRecent(at) ? location : undefined
}

const finder: PlaceFinder = {
  async phone(isSought) {
    await (isSought ? takeFix() : seek())
    // An errand that goes to the phone hears of it, too. The map doesn't wait for the name.
    nameHere()
    return readPoint(recentFix())
  },
  async near(point) {
    const found = await lookAround(await geoKey(), writePoint(point))
    if (!found) return []
    const { address, places } = found
    const [nearest] = places
    const spot = { name: nearest.title + '附近', address, ...point }
    return [...(nearest.distance! > sameSpot ? [spot] : []), ...onMap(places)]
  },
  async search(keyword, near) {
    const city = useStore().knownZone.city ?? ''
    const location = near ? writePoint(near) : ''
    return onMap(await searchPlaces(await geoKey(), { keyword, city, location }))
  },
}

/**
 * Lets the customer choose a place on the map. Returns false if they don't, and says so if they are still there.
 * `present` gives the position on their form, which may have followed the phone to where the map has found it.
 */
export async function getChooseLocation(
  longitude: number | string = '',
  latitude: number | string = '',
  present?: () => Position,
): Promise<FoundPlace | false> {
  const before = present?.()
  const given = readPoint(`${longitude},${latitude}`)
  const own = getData('isMyAddress') ? getData('userLocation') : recentFix()
  const center = given ?? readPoint(own || useStore().lastFix.location || getUserZoneLocation())
  // The middle of a zone is nobody's place, and whoever was found long ago may be elsewhere.
  const isGuess = !given && !own
  const screen = top.value
  const place = await chooseLocation(center, finder, isGuess)
  if (place?.name || place?.address) return place
  if (top.value === screen && present?.() === before) showToast('未选择地址！')
  return false
}
