import { addressOf, areaOf, city, districts, places, province } from './city'
import { centre, distance, positionAt, streets } from './streets'
import type { Place, Position } from './city'

/** Ordered from the best match to the weakest. A place is ranked by the first rule that it meets. */
const matches: ((place: Place, keyword: string) => boolean)[] = [
  (place, keyword) => place.name.startsWith(keyword),
  (place, keyword) => place.name.includes(keyword) || keyword.includes(place.name),
  (place, keyword) => (place.district + place.township + place.address).includes(keyword),
  (place, keyword) => [...keyword].every(letter => (place.name + place.address).includes(letter)),
]

const rank = (place: Place, keyword: string) => matches.findIndex(match => match(place, keyword))

/** The places that a typed text may mean, nearest first among equally good ones. */
export function searchPlaces(text: string, near: Position = centre) {
  const keyword = text.replace(/\s/g, '')
  if (!keyword) return []
  return places
    .map(place => ({ place, rank: rank(place, keyword), metres: distance(place, near) }))
    .filter(({ rank }) => rank >= 0)
    .toSorted((a, b) => a.rank - b.rank || a.metres - b.metres)
    .map(({ place, metres }) => ({ ...place, distance: Math.round(metres) }))
}

interface Geocode extends Position {
  name: string
  street: string
  level: string
}

function houseIn(text: string): Geocode | undefined {
  for (const street of streets) {
    const [, number] = text.match(new RegExp(`${street.name}(\\d+)号`)) ?? []
    if (!number) continue
    const position = positionAt(street, Number(number))
    return { ...position, name: '', street: addressOf(position), level: '门牌号' }
  }
}

function districtIn(text: string): Geocode | undefined {
  const district = districts.find(({ name }) => text.includes(name))
  if (district) return { ...district.townships[0].seat, name: '', street: '', level: '区县' }
  if (text.includes(city)) return { ...centre, name: '', street: '', level: '市' }
}

/** Where a written address lies: a known place, a house number, or at least its district. */
export function geocode(text: string): Geocode[] {
  const place = places.find(({ name }) => text.includes(name))
  const found: Geocode | undefined = place
    ? { lng: place.lng, lat: place.lat, name: place.name, street: place.address, level: '兴趣点' }
    : (houseIn(text) ?? districtIn(text))
  if (found) return [found]
  return searchPlaces(text)
    .slice(0, 3)
    .map(({ lng, lat, name, address }) => ({ lng, lat, name, street: address, level: '兴趣点' }))
}

/** The address from province to house number, without spaces, as both services write it. */
export function fullAddress(position: Position, street = addressOf(position)): string {
  const area = areaOf(position)
  return area ? province + city + area.district + area.township + street : ''
}
