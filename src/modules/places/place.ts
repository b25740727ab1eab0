import { saveData } from '@/common/fun'
import { withDetail, type Address } from '../address'
import { readPoint } from '@/platform/map-view/point'
import { useStore } from '@/store'
import type { Place } from '@/store/types'

/** The place's name without its address: "长安街1号，王府饭店" becomes "王府饭店". */
const placeName = (area: string) => area.slice(area.lastIndexOf('，') + 1)

export const placeOf = ({ area, content, addition_text, position }: Address): Place => ({
  title: withDetail(placeName(area ?? ''), content) + (addition_text || ''),
  address: area,
  location: position,
})

/** Map services also return roads and regions, which have no coordinates. */
export const hasPosition = ({ location }: Pick<Place, 'location'>) => Boolean(readPoint(location))

/** Uses a place as the customer's location until they ask to be located again. */
export function stayAt({ title, location }: Place) {
  saveData('userLocation', location)
  saveData('isMyAddress', true)
  if (title) useStore().setLocationTitle(title)
}
