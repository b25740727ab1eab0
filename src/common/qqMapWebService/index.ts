/*
 * Makes the web requests to the Tencent location service for addresses, place suggestions and
 * weather. Each exported function only builds a path and a query. The shared `get` adds the host,
 * sends the request through `ask` and passes it to `tell` together with the optional `answered`.
 */
import { systemService } from '@/settings'
import { ask, tell, type Answered } from '../map-service'

/** The Tencent location service. It writes positions latitude first. */

export interface QqPlace {
  title: string
  address: string
  location?: { lat: number; lng: number }
  _distance: number
}

interface DetailAddress {
  message: string
  result?: {
    /** The address of the position itself. */
    address?: string
    pois?: QqPlace[]
    address_component?: { city?: string; district?: string }
    address_reference?: { town?: { id?: string; title?: string } }
  }
}

interface Suggestions {
  message: string
  data?: QqPlace[]
}

/**
 * `T & {}` removes null and undefined from T, so `answered` is typed for a real answer only.
 */
const get = <T>(
  path: string,
  query: Record<string, string | number>,
  answered?: Answered<T & {}>,
) =>
  tell(
    ask<T>(systemService.qqMapHost + path, query, { 'Content-Type': 'application/json' }),
    answered,
  )

/**
 * `get_poi: 1` asks for the nearby places as well, which fill `pois` in the answer.
 */
export const getDetailAddress = (
  key: string,
  location: string,
  answered?: Answered<DetailAddress>,
) => get<DetailAddress>('/ws/geocoder/v1/', { key, location, get_poi: 1 }, answered)

export const getInputTips = (
  search: { key: string; city: string; keyword: string; location: string },
  answered?: Answered<Suggestions>,
) => {
  // The service calls the city `region`. One request brings at most 20 suggestions.
  const { key, city, keyword, location } = search
  const query = { key, region: city, keyword, location, page_size: 20 }
  return get<Suggestions>('/ws/place/v1/suggestion/', query, answered)
}

export const getWeather = (key: string, adcode: string, answered?: Answered<object>) =>
  get<object>('/ws/weather/v1/', { key, adcode, type: 'now' }, answered)
