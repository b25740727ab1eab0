import { getData } from '@/platform/storage'
import type { GeoKey } from './geo-key'
import { searchPlaces } from './surroundings'

/** Places that a typed text may mean, seen from where the customer is. */
export const getMapInputTips = ({ keyword }: { keyword: string }) =>
  searchPlaces(getData('geoKeyInfo') as GeoKey, {
    keyword,
    city: getData('zoneInfo').city ?? '',
    location: getData('userLocation'),
  })
