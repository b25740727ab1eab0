/**
 * The streets of Yunlan, an invented city. They form a grid measured in metres from the centre (`u`
 * along the cross streets, `v` along the upright ones). The grid is slightly rotated and bent on
 * the map, so that it looks natural.
 */
export interface Position {
  lng: number
  lat: number
}

export interface Street {
  name: string
  /** The `u` of an upright street, the `v` of a cross street. */
  line: number
  upright: boolean
  avenue: boolean
}

export const centre: Position = { lng: 118.62, lat: 29.05 }

const street = (upright: boolean) => (row: [number, string]) => ({
  line: row[0],
  name: row[1],
  upright,
  avenue: row[1].endsWith('大道'),
})

export const uprightStreets: Street[] = (
  [
    [-3600, '石桥街'],
    [-3000, '竹溪街'],
    [-2350, '织造街'],
    [-1800, '永宁大道'],
    [-1250, '槐荫街'],
    [-750, '文庙街'],
    [-300, '鼓楼街'],
    [200, '云澜大道'],
    [700, '灯市街'],
    [1250, '桂子街'],
    [1900, '书院大道'],
    [2850, '银杏街'],
    [3500, '东篱街'],
  ] as [number, string][]
).map(street(true))

export const crossStreets: Street[] = (
  [
    [-2750, '柳湾路'],
    [-2200, '南塘路'],
    [-1650, '滨河南路'],
    [-1150, '滨河北路'],
    [-700, '米市路'],
    [-200, '澜江大道'],
    [300, '长桥路'],
    [800, '采菱路'],
    [1300, '学府大道'],
    [2200, '松风路'],
    [2800, '北山路'],
  ] as [number, string][]
).map(street(false))

export const streets = [...uprightStreets, ...crossStreets]

const METRES_PER_DEGREE = 111_195
const metresPerLng = METRES_PER_DEGREE * Math.cos((centre.lat * Math.PI) / 180)
const turn = (7 * Math.PI) / 180
const bendX = (v: number) => 90 * Math.sin(v / 1100)
const bendY = (u: number) => 70 * Math.sin(u / 1300)

export function toPosition(u: number, v: number): Position {
  const x = u * Math.cos(turn) - v * Math.sin(turn) + bendX(v)
  const y = u * Math.sin(turn) + v * Math.cos(turn) + bendY(u)
  return { lng: centre.lng + x / metresPerLng, lat: centre.lat + y / METRES_PER_DEGREE }
}

/**
 * Inverts `toPosition` by iteration. The bend is slight, so a few rounds are exact to the
 * centimetre.
 */
export function toGrid({ lng, lat }: Position): { u: number; v: number } {
  let grid = { u: 0, v: 0 }
  for (let round = 0; round < 8; round++) {
    const x = (lng - centre.lng) * metresPerLng - bendX(grid.v)
    const y = (lat - centre.lat) * METRES_PER_DEGREE - bendY(grid.u)
    grid = {
      u: x * Math.cos(turn) + y * Math.sin(turn),
      v: y * Math.cos(turn) - x * Math.sin(turn),
    }
  }
  return grid
}

/** Metres between two positions as the crow flies. */
export function distance(a: Position, b: Position): number {
  const rad = Math.PI / 180
  const lat = Math.sin(((b.lat - a.lat) * rad) / 2) ** 2
  const lng = Math.sin(((b.lng - a.lng) * rad) / 2) ** 2
  const chord = lat + Math.cos(a.lat * rad) * Math.cos(b.lat * rad) * lng
  return 2 * 6_371_000 * Math.asin(Math.min(1, Math.sqrt(chord)))
}

const nearest = (list: Street[], line: number) =>
  list.reduce((best, next) =>
    Math.abs(next.line - line) < Math.abs(best.line - line) ? next : best,
  )

export function nearestStreet(u: number, v: number): Street {
  const upright = nearest(uprightStreets, u)
  const cross = nearest(crossStreets, v)
  return Math.abs(upright.line - u) < Math.abs(cross.line - v) ? upright : cross
}

const FIRST_HOUSE = -4000
const METRES_PER_PAIR = 20
const SETBACK = 32

/** House numbers rise from the south or west end of a street, odd on one side and even on the other. */
export function houseNumber(street: Street, u: number, v: number): string {
  const [along, line] = street.upright ? [v, u] : [u, v]
  const pair = Math.max(1, Math.round((along - FIRST_HOUSE) / METRES_PER_PAIR))
  return `${street.name}${pair * 2 - (line < street.line ? 1 : 0)}号`
}

/** A spot `along` a street, on the side of the even numbers (1) or of the odd ones (-1). */
export function besideStreet({ line, upright }: Street, along: number, side: 1 | -1): Position {
  const across = line + side * SETBACK
  return upright ? toPosition(across, along) : toPosition(along, across)
}

export function positionAt(street: Street, number: number): Position {
  const along = FIRST_HOUSE + Math.ceil(number / 2) * METRES_PER_PAIR
  return besideStreet(street, along, number % 2 ? -1 : 1)
}
