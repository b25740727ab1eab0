import { systemService } from '@/settings'
import type { Position } from '@/store/types'
import { ask, tell, type Answered } from '../map-service'
import { known, type AmapPlace, type Regeocode, type Tip } from './answers'

let key = systemService.amapClientKey

/** Uses the operator's key for all later calls. An empty key leaves the current one in place. */
export const initKey = (given?: string) => void (key = given || key)

export const get = <T>(path: string, query: Record<string, string>) =>
  ask<T>(systemService.amapHost + path, { key, ...query })

type Located = { regeocodeData: Regeocode }[]

async function locate(location: Position): Promise<Located | undefined> {
  const { regeocode } = await get<{ regeocode?: Regeocode }>('/v3/geocode/regeo', {
    location,
    extensions: 'all',
  })
  return regeocode && [{ regeocodeData: regeocode }]
}

/** Looks up the address of a position and the places around it. */
export const getRegeoBylocation = (location: Position, answered?: Answered<Located>) =>
  tell(locate(location), answered)

export const getRegeo = (
  lng: number | string,
  lat: number | string,
  answered?: Answered<Located>,
) => getRegeoBylocation(`${lng},${lat}`, answered)

/** Suggests places for a search text. */
export const getInputTips = (
  { city, keyword, location }: { city: string; keyword: string; location: Position },
  answered?: Answered<{ tips?: Tip[] }>,
) =>
  tell(
    get<{ tips?: Tip[] }>('/v3/assistant/inputtips', { city, keywords: keyword, location }),
    answered,
  )

const weatherFields = [
  'city',
  'temperature',
  'weather',
  'winddirection',
  'windpower',
  'humidity',
] as const

type Weather = Record<(typeof weatherFields)[number], { data: string }>

async function currentWeather(city: string) {
  const answer = await get<{ lives?: Record<string, string>[] }>('/v3/weather/weatherInfo', {
    city,
  })
  const now = answer.lives?.[0]
  return (
    now && (Object.fromEntries(weatherFields.map(name => [name, { data: now[name] }])) as Weather)
  )
}

/** The key argument is ignored: the call uses the key set by `initKey`. */
export const getWeather = (_key: string, adcode: string, answered?: Answered<Weather>) =>
  tell(currentWeather(adcode), answered)

const everyKind =
  '100000|010000|020000|030000|040000|050000|060000|070000|080000|090000|100000|110000|120000|' +
  '130000|140000|150000|160000|170000|180000|190000|200000|210000|220000|970000|990000|990000'

async function placesAround(location: Position, keywords: string) {
  const answer = await get<{ pois?: AmapPlace[] }>('/v3/place/around', {
    location,
    keywords,
    types: everyKind,
  })
  const poisData = (answer.pois ?? []).map(place => {
    const address = known(place.address)
    // A short address is only a street or house number, so the region is put in front.
    const area = [place.pname, place.cityname, place.adname].map(known)
    return { ...place, address: address.length < 10 ? [...area, address].join(' ') : address }
  })
  return { ...answer, poisData }
}

export const getPoiAround = (
  location: Position,
  keywords = '',
  answered?: Answered<Awaited<ReturnType<typeof placesAround>>>,
) => tell(placesAround(location, keywords), answered)
