import { saveData } from '@/common/fun'
import { give } from '@/common/hand-over'
import { placeName, withDetail, type Address } from '../address'
import { readPoint } from '@/platform/map-view/point'
import { useStore } from '@/store'
import type { Place } from '@/store/types'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** Where the customer is, if they have said so. Orders begin with it. */
    homeAddress: Place
  }
}

export const placeOf = ({ id, area, content, addition_text, position }: Address): Place => ({
  addressId: id,
  title: withDetail(placeName(area ?? ''), content) + (addition_text || ''),
  address: area,
  location: position,
})

/** Map services also return roads and regions, which have no coordinates. */
export const hasPosition = ({ location }: Pick<Place, 'location'>) => Boolean(readPoint(location))

/** Uses a place as the customer's location until they ask to be located again. */
export function stayAt(place: Place) {
  const { title, location } = place
  saveData('userLocation', location)
  saveData('isMyAddress', true)
  give('homeAddress', place)
  if (title) useStore().setLocationTitle(title)
}
