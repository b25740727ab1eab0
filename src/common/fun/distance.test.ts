/*
 * Pins down how lengths are written, how exact a distance is and what a missing position gives.
 */
import { expect, test } from 'vitest'
import { calcLinearDistance, distance, getDistanceGPS } from './distance'

/** A place that many metres north of 120,30. */
const north = (metres: number) => 30 + (metres / 6378137) * (180 / Math.PI)

test('a route is cut to whole metres, a straight line is rounded', () => {
  expect([1000, 1000.9, 1001, '999.9', NaN].map(distance)).toEqual([
    '1000m',
    '1000m',
    '1.00km',
    '999m',
    '',
  ])
  // 1000.9 rounds up to "1001m", because the unit is chosen by the truncated 1000, which isn't
  // above 1000.
  const lines = [999.6, 1000.9, 1001.1].map(metres =>
    calcLinearDistance('120', '30', 120, north(metres)),
  )
  expect(lines).toEqual(['1000m', '1001m', '1.00km'])
})

test('a known distance', () => {
  // A precision of -3 accepts a difference of less than 500 metres.
  expect(getDistanceGPS('121.4737,31.2304', '116.4074,39.9042')).toBeCloseTo(1068_499, -3)
})

test('a missing position is no distance', () => {
  expect(getDistanceGPS('', '120,30')).toBeNaN()
  expect(getDistanceGPS('120,30', null)).toBeNaN()
  expect(calcLinearDistance('', '', 120, 30)).toBe(false)
})
