/*
 * Plans a ride along the street grid. Both ends are converted to grid metres and moved onto their
 * nearest streets; those streets, with a connecting one if they run parallel, give the corners.
 * The reckoning stays in `u` and `v` until the stretches are drawn as positions, from which the
 * distances are then measured.
 */
import {
  crossStreets,
  distance,
  nearestStreet,
  toGrid,
  toPosition,
  uprightStreets,
} from './streets'
import type { Position, Street } from './streets'

interface RouteStep {
  road: string
  distance: number
  points: Position[]
}

interface Point {
  u: number
  v: number
}

const BEND_EVERY = 120

/** Streets bend a little, so a stretch is drawn in short segments. */
function follow(from: Point, to: Point): Position[] {
  // A stretch of 300 m gives 3 pieces and 4 points. The minimum of 1 avoids a division by zero
  // when both ends coincide.
  const pieces = Math.max(1, Math.ceil(Math.hypot(to.u - from.u, to.v - from.v) / BEND_EVERY))
  return Array.from({ length: pieces + 1 }, (_, i) =>
    toPosition(from.u + ((to.u - from.u) * i) / pieces, from.v + ((to.v - from.v) * i) / pieces),
  )
}

const length = (points: Position[]) =>
  points.slice(1).reduce((sum, point, i) => sum + distance(points[i], point), 0)

const onStreet = (street: Street, { u, v }: Point): Point =>
  street.upright ? { u: street.line, v } : { u, v: street.line }

/**
 * Needs one upright and one cross street; two parallel ones have no crossing.
 */
const crossing = (a: Street, b: Street): Point =>
  a.upright ? { u: a.line, v: b.line } : { u: b.line, v: a.line }

/** The street that connects two parallel streets with the least detour. */
function link(street: Street, from: Point, to: Point): Street {
  const [list, axis] = street.upright
    ? ([crossStreets, 'v'] as const)
    : ([uprightStreets, 'u'] as const)
  const detour = ({ line }: Street) => Math.abs(from[axis] - line) + Math.abs(to[axis] - line)
  return list.reduce((best, next) => (detour(next) < detour(best) ? next : best))
}

/** A bicycle route from the origin's street to the destination's, with at most two turns. */
export function ride(origin: Position, destination: Position): RouteStep[] {
  const [from, to] = [toGrid(origin), toGrid(destination)]
  const first = nearestStreet(from.u, from.v)
  const last = nearestStreet(to.u, to.v)
  const roads = [first]
  if (first.upright === last.upright && first !== last) roads.push(link(first, from, to))
  if (first !== last) roads.push(last)

  const corners = roads.slice(1).map((road, i) => crossing(roads[i], road))
  // There is one more stop than there are roads, so road `i` runs from stop `i` to stop `i + 1`.
  const stops = [onStreet(first, from), ...corners, onStreet(last, to)]
  return roads.map((road, i) => {
    const points = follow(stops[i], stops[i + 1])
    return { road: road.name, distance: Math.round(length(points)), points }
  })
}
