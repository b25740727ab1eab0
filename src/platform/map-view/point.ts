/** A place on the map, in the map services' own coordinates (GCJ-02). */
export interface Point {
  longitude: number
  latitude: number
}

const round = (degrees: number) => Math.round(degrees * 1e6) / 1e6

/** A measured place, to the breadth of a hand. */
export const toPoint = (longitude: number, latitude: number): Point => ({
  longitude: round(longitude),
  latitude: round(latitude),
})

/** Reads "longitude,latitude"; nothing when that isn't a place. */
export function readPoint(text = ''): Point | undefined {
  const [longitude, latitude, ...rest] = text.split(',').map(parseFloat)
  const isPlace = Math.abs(longitude) <= 180 && Math.abs(latitude) <= 90 && !rest.length
  return isPlace ? { longitude, latitude } : undefined
}

export const writePoint = ({ longitude, latitude }: Point) => `${longitude},${latitude}`
