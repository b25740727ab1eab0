/*
 * Checks how AMap's answers become map lines, completed addresses and area names, with `fetch`
 * replaced so that the parsing and error handling behind it run for real. Each test queues its
 * replies before it calls the service, and they are used up in the order of the requests. Spies
 * and the shown notice are shared by the whole file and are cleared after each test.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { notice } from '@/platform/dialog/dialog'
import type { Line } from '@/platform/map-view/map-line.vue'
import { getGeocodegeo, getLocationInfo, getPoiAround, switchLocation, writeNavigation } from '.'

/**
 * Each reply is built when it is asked for, and serves one request. Without bodies, the spy merely
 * counts the calls.
 */
const answer = (...bodies: unknown[]) => {
  const fetching = vi.spyOn(globalThis, 'fetch')
  for (const body of bodies) fetching.mockImplementationOnce(async () => Response.json(body))
  return fetching
}

afterEach(() => {
  vi.restoreAllMocks()
  notice.value = undefined
})

/**
 * One string for each step, its points parted by semicolons.
 */
const way = (...polylines: string[]) => ({
  data: { paths: [{ steps: polylines.map(polyline => ({ polyline })) }] },
})

it('draws a line for each leg, in its colour; one without a way repeats the last', async () => {
  answer(way('1,2;3,4', '5,6'), { errcode: 20803, data: null })
  const lines: Line[] = []
  writeNavigation(['1,2', '5,6', '9,9'], line => lines.push(line))
  // `writeNavigation` returns nothing to wait for.
  await vi.waitFor(() => expect(lines).toHaveLength(2))
  const points = [
    { longitude: 1, latitude: 2 },
    { longitude: 3, latitude: 4 },
    { longitude: 5, latitude: 6 },
  ]
  expect(lines).toMatchObject([
    { points, color: '#39b54a', width: 8, dottedLine: true },
    { points, color: '#e54d42' },
  ])

  // A new call starts with an empty line, so a first leg without a way has no points to repeat.
  const other = new Promise<Line>(resolve => {
    answer({ errcode: 20803, data: null })
    writeNavigation(['7,7', '8,8'], resolve)
  })
  expect((await other).points).toEqual([])
})

// One stop has no leg after it.
it('asks nothing for a single point', () => {
  const fetching = answer()
  writeNavigation(['1,2'])
  expect(fetching).not.toHaveBeenCalled()
})

// `getLocationInfo` passes no error handler, so its failure stays without a toast. `getGeocodegeo`
// passes one. The callback is left out in both cases.
it('tells of a service out of reach where nobody else does', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  const answered = vi.fn()
  await getLocationInfo('1,2', answered)
  expect(notice.value).toBeUndefined()
  await getGeocodegeo('澜江大道', answered)
  expect(notice.value?.text).toContain('offline')
  expect(answered).not.toHaveBeenCalled()
})

// The first address has 6 characters, fewer than 10, and gets the region in front. The second has
// 13 and stays. The empty list for the city becomes an empty text, which leaves two spaces in a
// row.
it('completes short addresses of places around', async () => {
  const area = { pname: '重庆市', cityname: [], adname: '渝中区' }
  answer({
    pois: [
      { ...area, address: '八一路9号' },
      { ...area, address: '大阳沟街道八一路168号' },
      { ...area, address: [] },
    ],
  })
  const found = await getPoiAround('1,2')
  expect(found?.poisData.map(place => place.address)).toEqual([
    '重庆市  渝中区 八一路9号',
    '大阳沟街道八一路168号',
    '重庆市  渝中区 ',
  ])
})

it.each([
  ['', {}, { status: 0, msg: '坐标有误' }],
  ['1,2', { status: '0', errMsg: 'down' }, { status: 0, msg: '高德定位失败:down' }],
  [
    '1,2',
    { status: '1', regeocode: { formatted_address: '某地', addressComponent: { city: [] } } },
    { status: 1, msg: '切换成功', data: { city: '', formatted_address: '某地', location: '1,2' } },
  ],
])('names the area of "%s"', async (location, body, area) => {
  answer(body)
  expect(await switchLocation(location)).toMatchObject(area)
})
