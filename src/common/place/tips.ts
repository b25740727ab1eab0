import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import { anyGeoKey } from './geo-key'
import { searchPlaces } from './surroundings'

/** Suggests places for a search text, near the customer's position. */
export async function getMapInputTips({ keyword }: { keyword: string }) {
  const key = await anyGeoKey()
  if (!key) return []
  const city = useStore().knownZone.city ?? ''
  return searchPlaces(key, { keyword, city, location: getData('userLocation') })
}
