import type { Position } from '@/store/types'

type Degrees = number | string

const earthRadius = 6378137

const radians = (degrees: Degrees) => (parseFloat(String(degrees)) * Math.PI) / 180

/** Metres as the crow flies; NaN when a coordinate is missing. */
export function distanceByGPS(lng1: Degrees, lat1: Degrees, lng2: Degrees, lat2: Degrees) {
  const [from, to] = [radians(lat1), radians(lat2)]
  const acrossLat = Math.sin((from - to) / 2) ** 2
  const acrossLng = Math.sin((radians(lng1) - radians(lng2)) / 2) ** 2
  const arc = Math.asin(Math.sqrt(acrossLat + Math.cos(from) * Math.cos(to) * acrossLng))
  return 2 * arc * earthRadius
}

/** Splits a position into longitude and latitude. Some server records have no position. */
export function coordinates(position?: Position | null) {
  const [lng, lat] = (position ?? '').split(',')
  return [lng, lat] as const
}

export const getDistanceGPS = (from?: Position | null, to?: Position | null) =>
  distanceByGPS(...coordinates(from), ...coordinates(to))

/** Whether two positions are the same place: a phone never finds itself at quite the same one twice. */
export const isNear = (one?: Position | null, other?: Position | null) =>
  getDistanceGPS(one, other) < 100

const inWords = (metres: number, toWhole: (metres: number) => number) =>
  Math.trunc(metres) > 1000 ? (metres / 1000).toFixed(2) + 'km' : toWhole(metres) + 'm'

/** Formats a route's length, such as "850m" or "1.20km". An unknown length gives an empty string. */
export function distance(metres: number | string) {
  const length = parseFloat(String(metres))
  return Number.isNaN(length) ? '' : inWords(length, Math.trunc)
}

/**
 * Formats the straight-line distance between two points, or returns false if a coordinate is
 * missing.
 */
export function calcLinearDistance(lng1: Degrees, lat1: Degrees, lng2: Degrees, lat2: Degrees) {
  const metres = distanceByGPS(lng1, lat1, lng2, lat2)
  return Number.isNaN(metres) ? false : inWords(metres, Math.round)
}
