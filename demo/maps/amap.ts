/*
 * Answers like the AMap web service, but from the demo city's own data: geocoding both ways, input
 * tips, weather, nearby places and cycling routes. A request first passes the key check; then its
 * handler reads the query, asks the city modules and writes the reply in the service's shape.
 * Failures are told in the JSON body, without setting an HTTP status: `/v3/` has `status` and
 * `infocode`, `/v4/` has a numeric `errcode`.
 */
import { Hono } from 'hono'
import { addressOf, areaOf, city, placesNear, province } from './city'
import { kinds } from './kinds'
import { readPosition, writePosition } from './position'
import { ride } from './route'
import { fullAddress, geocode, searchPlaces } from './search'
import { weatherOf } from './weather'
import type { Context } from 'hono'
import type { Place } from './city'

const OK = { status: '1', info: 'OK', infocode: '10000' }
const refusal = (infocode: string, info: string) => ({ status: '0', info, infocode })
const badParams = refusal('20000', 'INVALID_PARAMS')

/**
 * About 15 km/h: a step of 420 metres takes 100 seconds.
 */
const METRES_PER_SECOND = 4.2

/** AMap sends numbers as strings, and an empty list for a missing value. */
const poi = (place: Place & { distance: number }) => ({
  id: place.id,
  name: place.name,
  type: kinds[place.kind].path.join(';'),
  typecode: kinds[place.kind].code,
  address: place.address,
  location: writePosition(place),
  distance: String(place.distance),
  tel: [],
})

/**
 * This service writes the longitude first. The result can be missing, so handlers that need a
 * position must test it.
 */
const point = (c: Context, name: string) => readPosition(c.req.query(name), 'lng,lat')

export const amap = new Hono()

// Has to be registered before the routes, since Hono runs handlers in that order and a route that
// answers does not call `next`.
amap.use(async (c, next) => {
  // A key passes by its form, 32 hexadecimal digits in either case; a missing one counts as empty
  // and is refused.
  if (/^[0-9a-f]{32}$/i.test(c.req.query('key') ?? '')) return next()
  const [infocode, info] = ['10001', 'INVALID_USER_KEY']
  return c.json(
    c.req.path.includes('/v4/')
      ? { errcode: Number(infocode), errmsg: info, errdetail: null, data: null }
      : refusal(infocode, info),
  )
})

amap.get('/v3/geocode/regeo', c => {
  const position = point(c, 'location')
  if (!position) return c.json(badParams)
  const area = areaOf(position)
  // A position far outside the city is no error: the status stays OK and the address is empty.
  if (!area) return c.json({ ...OK, regeocode: { formatted_address: [], addressComponent: {} } })
  // Without a radius `placesNear` gives all places, nearest first, so `near[0]` exists even where
  // nothing is close.
  const near = placesNear(position).slice(0, 10)
  // The nearest place lends its name to the address only below 60 metres. The two patterns further
  // down split an address such as 鼓楼街12号 into the street 鼓楼街 and the number 12号.
  return c.json({
    ...OK,
    regeocode: {
      formatted_address: fullAddress(position, near[0].distance < 60 ? near[0].name : undefined),
      addressComponent: {
        country: '中国',
        province,
        city,
        citycode: '0990',
        district: area.district,
        adcode: area.adcode,
        township: area.township,
        towncode: area.towncode,
        streetNumber: {
          street: addressOf(position).replace(/\d+号$/, ''),
          number: addressOf(position).replace(/^\D+/, ''),
          location: writePosition(position),
        },
      },
      ...(c.req.query('extensions') === 'all' && { pois: near.map(poi) }),
    },
  })
})

amap.get('/v3/geocode/geo', c => {
  const address = c.req.query('address')
  if (!address) return c.json(badParams)
  const geocodes = geocode(address).map(found => {
    // Relies on `geocode` giving only positions that `areaOf` covers; otherwise reading `district`
    // below throws.
    const area = areaOf(found)!
    return {
      formatted_address: province + city + area.district + found.street + found.name,
      country: '中国',
      province,
      citycode: '0990',
      city,
      district: area.district,
      township: [],
      adcode: area.adcode,
      street: found.street || [],
      number: [],
      location: writePosition(found),
      level: found.level,
    }
  })
  return c.json({ ...OK, count: String(geocodes.length), geocodes })
})

amap.get('/v3/assistant/inputtips', c => {
  const keywords = c.req.query('keywords')
  if (!keywords) return c.json(badParams)
  // The position is optional here and goes on untested, unlike in the other handlers that read
  // one.
  const tips = searchPlaces(keywords, point(c, 'location'))
    .slice(0, 10)
    .map(place => ({
      id: place.id,
      name: place.name,
      district: province + city + place.district,
      adcode: areaOf(place)?.adcode,
      location: writePosition(place),
      address: place.address,
      typecode: kinds[place.kind].code,
      city: [],
    }))
  return c.json({ ...OK, count: String(tips.length), tips })
})

amap.get('/v3/weather/weatherInfo', c => {
  const now = weatherOf(c.req.query('city') ?? '')
  // When there is no weather for the given city, `lives` stays falsy and the reply is OK with a
  // count of 0.
  const lives = now && {
    province,
    city: now.district,
    adcode: now.adcode,
    weather: now.weather,
    temperature: String(now.temperature),
    winddirection: now.wind,
    windpower: `≤${now.power}`,
    humidity: String(now.humidity),
  }
  return c.json({ ...OK, count: lives ? '1' : '0', lives: lives ? [lives] : [] })
})

amap.get('/v3/place/around', c => {
  const position = point(c, 'location')
  if (!position) return c.json(badParams)
  // A missing, unreadable or zero value falls back to 5000 metres, and larger ones stop at 50,000.
  // The page size works alike, with 20 and 25.
  const radius = Math.min(50_000, Number(c.req.query('radius')) || 5000)
  const size = Math.min(25, Number(c.req.query('offset')) || 20)
  // Pages count from 1: page 3 with 20 rows starts at (3 - 1) × 20 = 40.
  const start = ((Number(c.req.query('page')) || 1) - 1) * size
  // Keywords are separated by `|`, and one of them in the name or address is enough. With none,
  // all places in the radius stay.
  const words = (c.req.query('keywords') ?? '').split('|').filter(Boolean)
  const found = placesNear(position, radius).filter(
    place => !words.length || words.some(word => (place.name + place.address).includes(word)),
  )
  const pois = found.slice(start, start + size).map(place => ({
    ...poi(place),
    pname: province,
    cityname: city,
    adname: place.district,
  }))
  // The count is that of all matches, not of this page, so a client can tell whether more pages
  // follow.
  return c.json({ ...OK, count: String(found.length), pois })
})

amap.get('/v4/direction/bicycling', c => {
  const [origin, destination] = [point(c, 'origin'), point(c, 'destination')]
  const answer = (errcode: number, errmsg: string, data: object | null = null) =>
    c.json({ errcode, errmsg, errdetail: null, data })
  if (!origin || !destination) return answer(20000, 'INVALID_PARAMS')
  // Both ends must lie in the covered area; one outside is enough for the refusal.
  if (!areaOf(origin) || !areaOf(destination)) return answer(20803, 'OVER_DIRECTION_RANGE')

  const steps = ride(origin, destination).map(({ road, distance, points }) => ({
    instruction: `沿${road}骑行${distance}米`,
    road,
    distance,
    duration: Math.round(distance / METRES_PER_SECOND),
    polyline: points.map(writePosition).join(';'),
  }))
  // Totals are added up from the rounded steps, so they agree with what the steps show: three
  // steps of 100 metres give 3 × 24 = 72 seconds, where 300 metres at once would round to 71.
  const sum = (field: 'distance' | 'duration') => steps.reduce((all, step) => all + step[field], 0)
  const path = { distance: sum('distance'), duration: sum('duration'), steps }
  return answer(0, 'OK', {
    origin: writePosition(origin),
    destination: writePosition(destination),
    paths: [path],
  })
})
