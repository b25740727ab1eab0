/** A place on the map, in the map services' own coordinates (GCJ-02). */
export interface Point {
  longitude: number
  latitude: number
}

const round = (degrees: number) => Math.round(degrees * 1e6) / 1e6

/** Rounds to six decimals, which is about 10 cm. */
export const toPoint = (longitude: number, latitude: number): Point => ({
  longitude: round(longitude),
  latitude: round(latitude),
})

/** Parses "longitude,latitude". Returns undefined if the text isn't a valid position. */
export function readPoint(text?: string | null): Point | undefined {
  const [longitude, latitude, ...rest] = (text ?? '').split(',').map(parseFloat)
  const isPlace = Math.abs(longitude) <= 180 && Math.abs(latitude) <= 90 && !rest.length
  return isPlace ? { longitude, latitude } : undefined
}

export const writePoint = ({ longitude, latitude }: Point) => `${longitude},${latitude}`
