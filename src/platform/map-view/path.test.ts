/*
 * Checks the geometry of paths, in pixels for marks and in degrees for places, and the parsing of
 * positions, with repeated, single and absent points and malformed texts among the input.
 */
import { expect, it } from 'vitest'
import { marksAlong, placeAlong } from './path'
import { readPoint } from './point'

const corner = [
  { x: 0, y: 0 },
  { x: 30, y: 0 },
  { x: 30, y: 40 },
]

it('sets marks at equal distances, also round a corner', () => {
  const right = { angle: 0, y: 0 }
  const down = { angle: Math.PI / 2, x: 30 }
  // Marks fall at 10, 30, 50 and 70 of 70 pixels. The one at 30 lies on the corner and keeps the
  // direction of the leg that ends there.
  expect(marksAlong(corner, 20)).toEqual([
    { x: 10, ...right },
    { x: 30, ...right },
    { y: 20, ...down },
    { y: 40, ...down },
  ])
  expect(marksAlong([], 20)).toEqual([])
})

it.each([
  ['start', 0, 120, 30],
  ['before the corner', 0.25, 120.005, 30],
  ['corner', 0.5, 120.01, 30],
  ['end', 1, 120.01, 30 + 0.01 * Math.cos(Math.PI / 6)],
])('finds the %s of a path by the way travelled', (_, share, longitude, latitude) => {
  // At latitude 30 a degree of longitude is shorter by this cosine, so both legs are equally long
  // and the corner lies at 0.5.
  const end = 30 + 0.01 * Math.cos(Math.PI / 6)
  // The repeated point makes a leg of length zero, which share 0 must not divide by.
  const path = [
    { longitude: 120, latitude: 30 },
    { longitude: 120, latitude: 30 },
    { longitude: 120.01, latitude: 30 },
    { longitude: 120.01, latitude: end },
  ]
  const place = placeAlong(path, share)!
  expect(place.longitude).toBeCloseTo(longitude)
  expect(place.latitude).toBeCloseTo(latitude)
})

it('knows the place on a path of one point, and on none', () => {
  const point = { longitude: 120, latitude: 30 }
  expect(placeAlong([point], 0.5)).toEqual(point)
  expect(placeAlong([], 0.5)).toBeUndefined()
})

it.each([
  ['120.5,30.25', { longitude: 120.5, latitude: 30.25 }],
  ['0,0', { longitude: 0, latitude: 0 }],
  ['', undefined],
  [null, undefined],
  ['120.5', undefined],
  [',', undefined],
  ['120.5,30.25,1', undefined],
  ['30.25,120.5', undefined],
])('reads the position "%s"', (text, point) => expect(readPoint(text)).toEqual(point))
