/** A place on the map, in the map services' own coordinates (GCJ-02). */
export interface Point {
  longitude: number
  latitude: number
}

/** Reads "longitude,latitude"; nothing when that isn't a place. */
export function readPoint(text = ''): Point | undefined {
  const [longitude, latitude, ...rest] = text.split(',').map(parseFloat)
  const isPlace = Math.abs(longitude) <= 180 && Math.abs(latitude) <= 90 && !rest.length
  return isPlace ? { longitude, latitude } : undefined
}

export const writePoint = ({ longitude, latitude }: Point) => `${longitude},${latitude}`
