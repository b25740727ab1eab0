/*
 * Turns a position into its address, nearby places and administrative area, and a search text into
 * suggested places. The type of the key picks the service: 'qq' goes to Tencent, anything else to
 * Amap. Both kinds of answer are brought into the same shapes, so callers need not know who
 * answered. Positions are "longitude,latitude" strings here and are turned round just before they
 * go to Tencent.
 */
import { vedarava } from '@/platform/vedarava'
import type { Place, Position } from '@/store/types'
import * as amap from '../amapService'
import * as qqMap from '../qqMapWebService'
import type { GeoKey } from './geo-key'

/** The administrative area of a position, in the form that the operator's server takes. */
export interface Area {
  city: string
  district: string
  township: string
  towncode: string
  formatted_address: string
  /** The map service that supplied the area. The services use different town codes. */
  keyType: string
}

export interface Surroundings {
  /** The address of the position itself. */
  address: string
  /** Nearest first, never empty. */
  places: Place[]
  area: Area
}

/**
 * Swaps the two halves, so "116.4,39.9" becomes "39.9,116.4".
 */
const latitudeFirst = (position: Position) => position.split(',').reverse().join()

/**
 * Returns a sorted copy and leaves the given list alone. The callers must have filled in the
 * distances, because subtracting a missing one gives NaN and no dependable order.
 */
const nearestFirst = (places: Place[]) =>
  places.toSorted((one, other) => one.distance! - other.distance!)

/**
 * The test is on the location object and not on its numbers, so a coordinate of 0 survives.
 * Without a location the place gets an empty string.
 */
const fromQq = ({ title, address, location, _distance }: qqMap.QqPlace): Place => ({
  title,
  address,
  location: location ? `${location.lng},${location.lat}` : '',
  distance: _distance,
})

async function aroundByQq({ key }: GeoKey, position: Position): Promise<Surroundings | undefined> {
  const answer = await qqMap.getDetailAddress(key, latitudeFirst(position))
  const { address = '', pois, address_component, address_reference } = answer?.result ?? {}
  // An address without nearby places counts as nothing found, since the area below needs
  // places[0].
  if (!pois?.length) {
    // A missing answer, or a successful one without places, ends quietly; only another message is
    // logged.
    if (answer && answer.message !== 'Success') {
      vedarava.log('腾讯地图key报错', JSON.stringify(answer))
    }
    return undefined
  }
  const places = nearestFirst(pois.map(fromQq))
  // The formatted address of the area is that of the nearest place followed directly by its title,
  // while `address` belongs to the position itself.
  return {
    address,
    places,
    area: {
      city: address_component?.city ?? '',
      district: address_component?.district ?? '',
      township: address_reference?.town?.title ?? '',
      towncode: address_reference?.town?.id ?? '',
      formatted_address: places[0].address + places[0].title,
      keyType: 'qq',
    },
  }
}

export async function regeocode({ amap_key }: GeoKey, [lng, lat]: string[]) {
  // getRegeo takes no key, so the key has to be set before the call.
  amap.initKey(amap_key)
  const [first] = (await amap.getRegeo(lng, lat)) ?? []
  return first?.regeocodeData
}

async function aroundByAmap(key: GeoKey, position: Position): Promise<Surroundings | undefined> {
  const found = await regeocode(key, position.split(','))
  if (!found?.pois?.length) return undefined
  const { province, city, district, township, towncode } = found.addressComponent
  // The parts are joined without a separator and put before each place's own address, so that it
  // reads as a full one.
  const region = [province, city, district, township].map(amap.known).join('')
  // Amap's distances go through Number before nearestFirst compares them.
  return {
    address: amap.known(found.formatted_address),
    places: nearestFirst(
      found.pois.map(({ name, address, location, distance }) => ({
        title: name,
        address: region + amap.known(address),
        location,
        distance: Number(distance),
      })),
    ),
    area: {
      city: amap.known(city),
      district: amap.known(district),
      township: amap.known(township),
      towncode: amap.known(towncode),
      formatted_address: amap.known(found.formatted_address),
      keyType: key.type,
    },
  }
}

/** Looks up a position's address and nearby places. Returns undefined if the service finds no place. */
export const lookAround = (key: GeoKey, position: Position) =>
  (key.type === 'qq' ? aroundByQq : aroundByAmap)(key, position)

/** Suggests places for a search text, preferring those near `location`. */
export async function searchPlaces(
  { type, key }: GeoKey,
  search: { keyword: string; city: string; location: Position },
): Promise<Place[]> {
  if (type === 'qq') {
    const location = latitudeFirst(search.location)
    // The turned location stands after the spread so that it replaces the longitude-first one from
    // `search`.
    const answer = await qqMap.getInputTips({ ...search, key, location })
    return (answer?.data ?? []).map(fromQq)
  }
  amap.initKey(key)
  const answer = await amap.getInputTips(search)
  // Unlike Tencent's suggestions, these get no distance. Neither list is sorted here.
  return (answer?.tips ?? []).map(({ name, district, address, location }) => ({
    title: name,
    address: amap.known(district) + amap.known(address),
    location: amap.known(location),
  }))
}
