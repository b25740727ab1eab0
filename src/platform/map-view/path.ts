import type { Point } from './point'

interface Pixel {
  x: number
  y: number
}

const between = (from: Pixel, to: Pixel, share: number) => ({
  x: from.x + (to.x - from.x) * share,
  y: from.y + (to.y - from.y) * share,
})

const length = (from: Pixel, to: Pixel) => Math.hypot(to.x - from.x, to.y - from.y)

/** Evenly spaced points on a path, each with the path's direction. The first is at half of `every`. */
export function marksAlong(path: Pixel[], every: number) {
  const marks: (Pixel & { angle: number })[] = []
  let next = every / 2
  path.slice(1).forEach((to, i) => {
    const from = path[i]
    const way = length(from, to)
    for (; next <= way; next += every) {
      marks.push({
        ...between(from, to, next / way),
        angle: Math.atan2(to.y - from.y, to.x - from.x),
      })
    }
    next -= way
  })
  return marks
}

/** The point reached after a fraction (0 to 1) of the path's length. */
export function placeAlong(path: Point[], share: number): Point | undefined {
  // Degrees of longitude shrink with latitude. Within a city, one factor serves the whole path.
  const shrink = Math.cos(((path[0]?.latitude ?? 0) * Math.PI) / 180)
  const flat = path.map(({ longitude, latitude }) => ({ x: longitude * shrink, y: latitude }))
  const ways = flat.slice(1).map((to, i) => length(flat[i], to))
  let rest = ways.reduce((sum, way) => sum + way, 0) * share
  const leg = ways.findIndex(way => {
    if (rest <= way) return true
    rest -= way
    return false
  })
  if (leg < 0 || ways[leg] === 0) return path[leg < 0 ? path.length - 1 : leg]
  const { x, y } = between(flat[leg], flat[leg + 1], rest / ways[leg])
  return { longitude: x / shrink, latitude: y }
}
