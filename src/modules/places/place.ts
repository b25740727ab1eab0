import { saveData } from '@/common/fun'
import { give } from '@/common/hand-over'
import { withDetail, type Address } from '../address'
import { readPoint } from '@/platform/map-view/point'
import { useStore } from '@/store'
import type { Code, Place } from '@/store/types'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The saved address where the customer is, if they have said so. Orders begin with it. */
    homeAddress: Code
  }
}

/** The place's name without its address: "长安街1号，王府饭店" becomes "王府饭店". */
const placeName = (area: string) => area.slice(area.lastIndexOf('，') + 1)

export const placeOf = ({ id, area, content, addition_text, position }: Address): Place => ({
  addressId: id,
  title: withDetail(placeName(area ?? ''), content) + (addition_text || ''),
  address: area,
  location: position,
})

/** Map services also return roads and regions, which have no coordinates. */
export const hasPosition = ({ location }: Pick<Place, 'location'>) => Boolean(readPoint(location))

/** Uses a place as the customer's location until they ask to be located again. */
export function stayAt({ title, location, addressId = 0 }: Place) {
  saveData('userLocation', location)
  saveData('isMyAddress', true)
  give('homeAddress', addressId)
  useStore().setMapPin()
  if (title) useStore().setLocationTitle(title)
}
