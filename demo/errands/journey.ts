import { distance, placesNear, type Position } from '../maps/city'
import { readPosition } from '../maps/position'
import { ride } from '../maps/route'
import type { Operator } from '../protocol/operator'
import { isDropped, pace, statusOf } from './progress'
import type { Errand } from './records'

/** Metres that a runner is away when they take an errand, at least. */
const AWAY = 700

/** Where the runner gets what the errand is about, if it names a place, and where it goes. */
export function endsOf({ priced: { type }, fields, parcels }: Errand) {
  const own = readPosition(fields.position, 'lng,lat')
  const other = readPosition(fields.ride_position, 'lng,lat')
  if (type.kind === 'send') return { from: own, to: other ?? own }
  return { from: other ?? readPosition(parcels[0]?.expressSitesItem.position, 'lng,lat'), to: own }
}

const along = (from: Position, to: Position) => [
  from,
  ...ride(from, to).flatMap(({ points }) => points),
  to,
]

const nearest = (place: Position, isFit: (near: { kind: string; distance: number }) => boolean) =>
  placesNear(place).find(isFit) ?? place

/** The point of a line that lies so far along it, from 0 to 1. */
function pointAt(line: Position[], way: number): Position {
  const lengths = line.slice(1).map((point, at) => distance(line[at], point))
  let left = way * lengths.reduce((sum, length) => sum + length, 0)
  const at = lengths.findIndex(length => left < length || void (left -= length))
  if (at < 0) return line.at(-1)!
  const [from, to] = [line[at], line[at + 1]]
  const between = (a: number, b: number) => a + ((b - a) * left) / lengths[at]
  return { lng: between(from.lng, to.lng), lat: between(from.lat, to.lat) }
}

/**
 * The way that an errand's runner is on, and how far they have come: first to where the errand
 * begins, then to the customer. Seeded runners never arrive; they begin anew.
 */
export function journeyOf(operator: Operator, errand: Errand) {
  const now = operator.now()
  const { from, to } = endsOf(errand)
  if (errand.taken_at > now || isDropped(errand) || !to) return undefined
  const start = from ?? nearest(to, ({ kind }) => kind === 'mall' || kind === 'market')
  const { getting, bringing } = pace(operator)
  const status = statusOf(errand, now)
  const isGetting = status === 20
  const [since, lasts] = isGetting ? [errand.taken_at, getting] : [errand.left_at, bringing]
  const passed = status < 30 ? (now - since) % lasts : lasts
  const line = isGetting
    ? along(
        nearest(start, near => near.distance > AWAY),
        start,
      )
    : along(start, to)
  return { line, seconds: lasts - passed, way: passed / lasts, at: pointAt(line, passed / lasts) }
}
