/*
 * Converts between coordinate text and positions, reading either order but writing longitude
 * first.
 */
import type { Position } from './streets'

/** Reads "a,b"; the two services order longitude and latitude differently. */
export function readPosition(text: string | undefined, order: 'lng,lat' | 'lat,lng') {
  const [a, b, ...rest] = (text ?? '').split(',').map(Number.parseFloat)
  const [lng, lat] = order === 'lng,lat' ? [a, b] : [b, a]
  // A missing or unreadable part is NaN here, which fails the comparison, so it gives undefined
  // too.
  const onEarth = Math.abs(lng) <= 180 && Math.abs(lat) <= 90
  return onEarth && !rest.length ? { lng, lat } : undefined
}

export const writePosition = ({ lng, lat }: Position) => `${lng.toFixed(6)},${lat.toFixed(6)}`
