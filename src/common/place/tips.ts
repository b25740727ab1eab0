import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import { anyGeoKey } from './geo-key'
import { searchPlaces } from './surroundings'

/** Places that a typed text may mean, seen from where the customer is. */
export async function getMapInputTips({ keyword }: { keyword: string }) {
  const key = await anyGeoKey()
  if (!key) return []
  const city = useStore().knownZone.city ?? ''
  return searchPlaces(key, { keyword, city, location: getData('userLocation') })
}
