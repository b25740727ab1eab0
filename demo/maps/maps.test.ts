/*
 * Checks the two map services through their HTTP replies, against the city's own places and
 * against each other. `ask` sends a request straight to the Hono app, so no server has to run.
 * Tolerances are in metres.
 */
import { expect, test } from 'vitest'
import { maps } from '.'
import { city, districts, places, province } from './city'
import { readPosition } from './position'
import { distance } from './streets'

const amapKey = '00000000000000000000000000000001'
const qqKey = 'AAAAA-BBBBB-CCCCC-DDDDD-EEEEE-FFFFF'

/**
 * `query` is spread after `key`, so a test can send another key by naming it, as the one on
 * refusals does.
 */
async function ask(path: string, query: Record<string, string>) {
  const key = path.startsWith('/qqmap') ? qqKey : amapKey
  const reply = await maps.request(`${path}?${new URLSearchParams({ key, ...query })}`)
  return reply.json()
}

/**
 * Every ninth of the 65 places, which makes 8 and keeps the pairs below at 8 × 7 = 56 rides, both
 * directions included.
 */
const far = places.filter((_, index) => index % 9 === 0)

test('a ride starts and ends beside its places and is no shorter than the straight line', async () => {
  for (const from of far)
    for (const to of far.filter(place => place !== from)) {
      const { data } = await ask('/amap/v4/direction/bicycling', {
        origin: `${from.lng},${from.lat}`,
        destination: `${to.lng},${to.lat}`,
      })
      const [path] = data.paths
      // Joins the lines of all steps into one list of points, in riding order.
      const points = path.steps
        .flatMap((step: { polyline: string }) => step.polyline.split(';'))
        .map((point: string) => readPosition(point, 'lng,lat'))
      // `slice(1)` shifts the index by one, so `points[i]` is the point before `point`: the first
      // round measures from point 0 to point 1.
      const metres = points
        .slice(1)
        .reduce((sum: number, point: never, i: number) => sum + distance(points[i], point), 0)

      // A ride runs along streets and places lie beside them, so its ends may be a little off.
      expect(distance(points[0], from)).toBeLessThan(60)
      expect(distance(points.at(-1), to)).toBeLessThan(60)
      // The slack is twice the 60 metres from above: with both ends that much nearer to each
      // other, a ride can be up to 120 metres shorter than the line between the places.
      expect(path.distance).toBeGreaterThan(distance(from, to) - 120)
      // The distance told has to match the line drawn, but for rounding.
      expect(Math.abs(path.distance - metres)).toBeLessThan(5)
    }
})

test('both services agree on what lies at a position', async () => {
  for (const place of far) {
    const { regeocode } = await ask('/amap/v3/geocode/regeo', {
      location: `${place.lng},${place.lat}`,
      extensions: 'all',
    })
    // This service takes the latitude first, the other one the longitude.
    const { result } = await ask('/qqmap/ws/geocoder/v1/', {
      location: `${place.lat},${place.lng}`,
      get_poi: '1',
    })
    // Asked at its own position, a place has to come first with distance 0, which AMap gives as
    // text and the other service as a number.
    expect(regeocode.pois[0]).toMatchObject({ name: place.name, distance: '0' })
    expect(result.pois[0]).toMatchObject({ title: place.name, _distance: 0 })
    expect(regeocode.addressComponent).toMatchObject({ city, township: place.township })
    expect(result.address_reference.town).toEqual({
      title: place.township,
      id: regeocode.addressComponent.towncode,
    })
  }
})

// The last value is how far the answer may lie from the expected position. A district followed by
// an unknown name falls back to the seat of its first township.
test.each([
  ['a known place', places[5].name, places[5], 1],
  ['a house number', `${province}${city}${places[9].address}3单元`, places[9], 12],
  ['a district', `${districts[1].name}某处`, districts[1].townships[0].seat, 1],
])('%s is found from written text', async (_, address, expected, within) => {
  const { status, geocodes } = await ask('/amap/v3/geocode/geo', { address })
  expect(status).toBe('1')
  const found = readPosition(geocodes[0].location, 'lng,lat')!
  expect(distance(found, expected)).toBeLessThan(within)
})

test('typing a part of a name brings the place, nearest first', async () => {
  const { tips } = await ask('/amap/v3/assistant/inputtips', { keywords: '快递' })
  const { data } = await ask('/qqmap/ws/place/v1/suggestion/', { keyword: '快递' })
  expect(tips.length).toBeGreaterThan(2)
  // Compares whole lists, so the services must agree on the order as well as on the names.
  expect(data.map(({ title }: { title: string }) => title)).toEqual(
    tips.map(({ name }: { name: string }) => name),
  )
})

test('a wrong key and a position outside the city get the refusals of the services', async () => {
  const origin = '116.4,39.9'
  expect(await ask('/amap/v3/geocode/geo', { key: 'x', address: city })).toMatchObject({
    status: '0',
    info: 'INVALID_USER_KEY',
  })
  // Sends the key of the one service to the other, whose form it does not have.
  expect(await ask('/qqmap/ws/geocoder/v1/', { key: amapKey })).toMatchObject({ status: 311 })
  expect(await ask('/amap/v4/direction/bicycling', { origin, destination: origin })).toMatchObject({
    errcode: 20803,
    data: null,
  })
  // Far outside the city this service still gives a `result`, only without places, even though
  // they were asked for.
  const beijing = await ask('/qqmap/ws/geocoder/v1/', { location: '39.9,116.4', get_poi: '1' })
  expect(beijing.result.pois).toBeUndefined()
})
