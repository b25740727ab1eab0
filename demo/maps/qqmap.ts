/*
 * A Hono app that answers three JSON routes from the demo city's data: the address at a position,
 * suggestions for a keyword and the current weather. A middleware checks the form of the key
 * first; then the handler reads its query and either refuses or reshapes what it looked up.
 * Refusals and results both go out through `c.json` without an HTTP status, so both arrive as 200
 * and a caller must read `status` in the body, where 0 means success.
 */
import { Hono } from 'hono'
import { addressOf, areaOf, city, placesNear, province } from './city'
import { kinds } from './kinds'
import { readPosition } from './position'
import { fullAddress, searchPlaces } from './search'
import { weatherOf } from './weather'
import type { Place } from './city'

const refusal = (status: number, message: string) => ({ status, message, request_id: '' })
const success = { status: 0, message: 'Success' }

const entry = (place: Place & { distance: number }) => ({
  id: place.id,
  title: place.name,
  address: province + city + place.district + place.address,
  category: kinds[place.kind].path.slice(0, 2).join(':'),
  location: { lat: place.lat, lng: place.lng },
  _distance: place.distance,
})

export const qqmap = new Hono()

// Hono runs handlers in order of registration, so this must stay above the routes to run before
// them.
qqmap.use(async (c, next) => {
  const key = c.req.query('key') ?? ''
  if (!/^\w{5}(-\w{5}){5}$/.test(key)) return c.json(refusal(311, 'key格式错误'))
  await next()
})

qqmap.get('/ws/geocoder/v1/', c => {
  const position = readPosition(c.req.query('location'), 'lat,lng')
  if (!position) return c.json(refusal(306, '请求参数 location 有误'))
  const area = areaOf(position)
  // A position that is valid but in no known area is still a success, with an empty address.
  if (!area) return c.json({ ...success, result: { location: position, address: '' } })
  const pois = c.req.query('get_poi') === '1' ? placesNear(position).slice(0, 10).map(entry) : []
  return c.json({
    ...success,
    result: {
      location: position,
      address: fullAddress(position),
      formatted_addresses: { recommend: pois[0]?.title ?? '', rough: area.township },
      address_component: {
        nation: '中国',
        province,
        city,
        district: area.district,
        street: addressOf(position).replace(/\d+号$/, ''),
        street_number: addressOf(position),
      },
      ad_info: { adcode: area.adcode, name: ['中国', province, city, area.district].join(',') },
      address_reference: { town: { id: area.towncode, title: area.township } },
      poi_count: pois.length,
      pois,
    },
  })
})

qqmap.get('/ws/place/v1/suggestion/', c => {
  const keyword = c.req.query('keyword')
  if (!keyword) return c.json(refusal(300, '缺少必要字段 keyword'))
  // Without a readable location this passes undefined, and the search then measures distances from
  // the city centre.
  const found = searchPlaces(keyword, readPosition(c.req.query('location'), 'lat,lng'))
  // A missing, zero or unreadable size becomes 10, and 50 is cut to 20.
  const size = Math.min(20, Number(c.req.query('page_size')) || 10)
  const data = found.slice(0, size).map(place => ({
    ...entry(place),
    type: 0,
    adcode: areaOf(place)?.adcode,
    province,
    city,
    district: place.district,
  }))
  // `count` is the number of matches before the cut to `size`, so it can exceed the length of
  // `data`.
  return c.json({ ...success, count: found.length, data })
})

qqmap.get('/ws/weather/v1/', c => {
  const now = weatherOf(c.req.query('adcode') ?? '')
  if (!now) return c.json(refusal(365, '未查询到该行政区划的天气'))
  const infos = {
    weather: now.weather,
    temperature: now.temperature,
    wind_direction: `${now.wind}风`,
    wind_power: `${now.power}级`,
    humidity: now.humidity,
  }
  const place = { province, city, district: now.district, adcode: Number(now.adcode) }
  return c.json({ ...success, result: { realtime: [{ ...place, infos }] } })
})
