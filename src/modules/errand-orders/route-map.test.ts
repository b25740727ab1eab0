/*
 * Checks how a planned route becomes a map: its two ends, the runner's callout and place, and the
 * line. Each row changes a few fields of one common route.
 */
import { expect, test } from 'vitest'
import { routeOnMap } from './route-map'

/**
 * Without a zone this is local time; 300 seconds later the clock reads 15:15.
 */
const now = new Date('2030-05-07T15:10:00').getTime() / 1000
const route = {
  status: 25,
  route_points: [
    [118.61, 29.04],
    ['118.62', '29.05'],
  ],
  shop_position: '118.61,29.04',
  buyer_position: '118.62,29.05',
  rider_position: '118.615,29.045',
  distance: 1234,
  time_remain: '300',
}
const start = { longitude: 118.61, latitude: 29.04 }

// With equal shop and buyer positions, state 20 already leads to the customer. At 30 the runner
// stands at the start without a callout.
test.each([
  [{}, '收货地址', '剩余距离1.23km\n预计15:15前送达', 118.615],
  [{ status: '20', distance: 850 }, '取货地址', '剩余距离850m\n预计15:15前到达取货地址', 118.615],
  [
    { status: 20, shop_position: '118.62,29.05' },
    '收货地址',
    '剩余距离1.23km\n预计15:15前送达',
    118.615,
  ],
  [{ status: 30 }, '收货地址', '', start.longitude],
])('%o leads to %s', (fields, target, callout, longitude) => {
  const map = routeOnMap({ ...route, ...fields }, now)
  expect(map?.ends.map(({ title }) => title)).toEqual(['起点', target])
  expect(map?.rider).toMatchObject({ callout, point: { longitude } })
  expect(map?.line?.points[0]).toEqual(start)
})

// Unreadable points are dropped, which leaves no start.
test.each([[[]], [null], [[['x', 'y']]]])('a route of the points %j is none', route_points => {
  expect(routeOnMap({ ...route, route_points }, now)).toBeUndefined()
})
