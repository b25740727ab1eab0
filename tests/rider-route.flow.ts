/*
 * Opens the map of an errand from a link and checks how often it asks for the route, what a replay
 * moves and that the link doesn't overwrite the stored zone or operator.
 */
import { expect, it } from 'vitest'
import { openScreen, type Visit } from './app'

const ROUTE = '/run/getRiderRoute'
/** The seeded errand that is on its way, and one that has arrived. */
const [RUNNING, DONE] = [890005, 890001]

/**
 * A reply that has a route and the buyer's place, which is the last point of the route, but no
 * position of a runner.
 */
const withoutRunner = {
  status: 30,
  route_points: [
    [118.62, 29.05],
    [118.63, 29.06],
  ],
  buyer_position: '118.63,29.06',
}

const open = (query: string, visit?: Visit) =>
  openScreen(`/pages/rider/rider-route?${query}`, visit)

it('a link shows where the runner is, and keeps looking until the customer looks elsewhere', async () => {
  // With its own clock the page can be moved forward by the test without real waiting.
  const app = await open(`run_id=${RUNNING}&zone_id=102`, { ownClock: true })
  await app.sees('前送达')
  // The zone of the link goes with the request, while the stored one stays 101.
  expect(app.operator.received.find(({ path }) => path === ROUTE)?.zone).toBe('102')
  expect(await app.stored('zone_id')).toBe('101')
  await app.page.clock.fastForward(20_000)
  await expect.poll(async () => (await app.asked(ROUTE)).length).toBe(2)

  await app.go('/pages/user/set')
  await app.sees('设置')
  await app.page.goBack()
  await app.sees('前送达')
  await app.page.clock.fastForward(60_000)
  await app.control({ force: { path: ROUTE, http: 500, times: 2 } })
  await app.tap('刷新')
  await app.sees('没有加载出来')
  // Two requests before the customer left and two failed ones after the tap on refresh. The minute
  // in between has added none.
  expect(await app.asked(ROUTE)).toHaveLength(4)
})

it('a link without an operator or a sound zone leaves both as they are', async () => {
  const app = await open(`run_id=${DONE}&mark=&zone_id=x`)
  const markers = app.top('.leaflet-marker-icon')
  // Leaflet places its markers through their inline style, so a changed style means a moved
  // marker.
  const place = () => markers.last().getAttribute('style')
  const replay = async () => {
    const start = await place()
    await app.tap('轨迹回放')
    await expect.poll(place).not.toBe(start)
  }
  await replay()

  await app.control({ force: { path: ROUTE, reply: { status: 1, data: withoutRunner } } })
  await app.tap('刷新')
  await expect.poll(() => markers.count()).toBe(2)
  await replay()
  expect([await app.stored('auth_id'), await app.stored('zone_id')]).toEqual(['yunlan5201', '101'])
})

it('a link to no errand says so and leads away', async () => {
  const app = await open('run_id=5')
  await app.confirm('订单不存在')
  await app.sees('云澜老城')
})
