import { unasked } from '@/api/service'
import { getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Place, Position, RiderLocationInfo } from '@/store/types'
import { isNear } from '../fun/distance'
import { latest } from '../loading/latest'
import { getGeoKey2, type GeoKey } from './geo-key'
import { lookAround, regeocode, type Area, type Surroundings } from './surroundings'
import { getWeatherInfo } from './weather'

declare module '@/platform/storage' {
  interface Stored {
    /** When a position was last looked up. */
    getGeoKeyTime: number
    riderLocationInfo: RiderLocationInfo
    getAddressParams: Area
    locationFormattedAddress: string
  }
}

interface Lookup {
  location?: Position
  /** "area_index_style" shows the nearest place as the home's title, whatever the settings say. */
  type?: string
  /** Also stores and returns the places around the position. */
  isGetList?: boolean
  /** False once a later lookup has begun, whose place must stay. */
  isNewest?: () => boolean
}

const begin = latest()

/** The nearby places if `isGetList` was set, otherwise whether any place was found. */
type Found = Place[] | boolean

const restTime = 1500

/**
 * Looks up a position and makes it the customer's current place. Several screens may ask at once,
 * so a call right after another just returns the places known so far.
 */
export async function getGeoKey({
  keyType,
  ...lookup
}: Lookup & { keyType?: string }): Promise<Found | undefined> {
  const since = Date.now() - Number(getData('getGeoKeyTime'))
  // Since the clock was set back, the time may lie ahead.
  if (since >= 0 && since < restTime) return useStore().locationPois
  if (!lookup.location) return undefined
  saveData('getGeoKeyTime', Date.now())
  const isNewest = begin()
  const key = await getGeoKey2(keyType ? { type: keyType } : {})
  return key && getLocationAddressText({ ...lookup, isNewest })
}

/** Like `getGeoKey`, but uses the stored map keys instead of fetching them. */
export async function getLocationAddressText(lookup: Lookup): Promise<Found> {
  const key = getData('geoKeyInfo') as GeoKey
  return key.type === 'qq'
    ? settle(lookup, lookAround(key, lookup.location ?? ''))
    : getAmapGegeo(lookup, key, (lookup.location ?? '').split(','))
}

/** Looks up a position with AMap. In the mode "getWeatherInfo" it loads the weather there instead. */
export async function getAmapGegeo(
  lookup: Lookup,
  key: GeoKey,
  position: string[],
  mode: 'getWeatherInfo',
): Promise<void>
export async function getAmapGegeo(lookup: Lookup, key: GeoKey, position: string[]): Promise<Found>
export async function getAmapGegeo(
  lookup: Lookup,
  key: GeoKey,
  position: string[],
  mode = '',
): Promise<Found | void> {
  if (mode === 'getWeatherInfo') {
    const found = await regeocode(key, position)
    const adcode = found?.addressComponent.adcode
    if (adcode?.length) await getWeatherInfo(key.amap_key, String(adcode))
    return undefined
  }
  return key.type === 'amap' && settle(lookup, lookAround(key, position.join()))
}

async function settle(
  { isNewest = begin(), ...lookup }: Lookup,
  answer: Promise<Surroundings | undefined>,
): Promise<Found> {
  const found = await answer
  if (!found) return false
  if (isNewest()) remember(lookup, found)
  return lookup.isGetList ? found.places : true
}

const nearestTo = (location: Position, { places: [nearest] }: Surroundings): RiderLocationInfo => ({
  location,
  formattedAddress: nearest.address,
  addressTitle: nearest.title,
})

/** Looks up a place that is not the customer's own, such as one that they point at on a map. */
export async function namePlace(location: Position, keyType?: string) {
  const key = await getGeoKey2(keyType ? { type: keyType } : {})
  const found = key && (await lookAround(key, location))
  return found ? nearestTo(location, found) : undefined
}

/** Errands begin where the phone is, not at a place that was only looked up. */
export function settleHere(place: RiderLocationInfo) {
  const { lastFix, riderLocationInfo: former, setRiderLocatioInfo } = useStore()
  const isHere = place.location === lastFix.location
  if (isHere && !isNear(place.location, former.location)) setRiderLocatioInfo(place)
}

function remember({ location = '', type, isGetList }: Lookup, found: Surroundings) {
  const store = useStore()
  const { places, area } = found
  const info = nearestTo(location, found)
  settleHere(info)
  saveData('getAddressParams', area)
  saveData('locationFormattedAddress', area.formatted_address)
  if (isGetList) store.setLocationPois(places)

  const { area_index_style, user_position_type } = store.settings
  const isTitle =
    type === 'area_index_style' ||
    area_index_style === 'location' ||
    Number(user_position_type) === 2
  if (isTitle && !getData('isMyAddress')) {
    store.setLocationTitle(info.addressTitle)
    saveData('wmLocationTitle', info.addressTitle)
  }
}

/** Keeps the name of the customer's place up to date, in zones that show it. */
export function updateUserLocation(flag?: boolean) {
  const { area_index_style, user_position_type } = useStore().settings
  const isShown = (area_index_style === 'location' && flag) || Number(user_position_type) === 2
  if (!isShown || getData('isMyAddress')) return
  unasked(() => getGeoKey({ location: getData('userLocation'), type: 'area_index_style' }))
}
