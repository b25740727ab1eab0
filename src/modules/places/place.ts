import { saveData } from '@/common/fun'
import { withDetail, type Address } from '@/modules/address'
import { readPoint } from '@/platform/map-view/point'
import { useStore } from '@/store'
import type { Place } from '@/store/types'

/** An area without the part that tells where the place is: "长安街1号，王府饭店" is "王府饭店". */
export const placeName = (area: string) => area.slice(area.lastIndexOf('，') + 1)

/** A saved address as the place it stands for. */
export const placeOf = ({ area, content, addition_text, position }: Address): Place => ({
  title: withDetail(placeName(area), content) + (addition_text || ''),
  address: area,
  location: position,
})

/** Map services also name roads and regions, which are nowhere in particular. */
export const hasPosition = ({ location }: Pick<Place, 'location'>) => Boolean(readPoint(location))

/** Makes a place the customer's own until they let the phone measure again. */
export function stayAt({ title, location }: Place) {
  saveData('userLocation', location)
  saveData('isMyAddress', true)
  if (title) useStore().setLocationTitle(title)
}
