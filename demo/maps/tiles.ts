/*
 * Draws one square map tile as an SVG string from the city's streets and places. The river, its
 * banks and the blocks are laid out once in grid metres when the module loads; a tile then
 * projects them and the streets to its own pixels through a `Tile`, which also tells whether a
 * point is near enough to matter. Later elements cover earlier ones, so the order runs from land,
 * blocks and water over streets to names and places. The zoom level decides how much detail
 * appears.
 */
import { places } from './city'
import { crossStreets, streets, toPosition, uprightStreets } from './streets'
import type { PlaceKind } from './city'
import type { Position, Street } from './streets'

const SIZE = 256
/**
 * In grid metres. Ordinary streets end here, while avenues run on beyond.
 */
const EDGE = { west: -4300, east: 4200, south: -3500, north: 3500 }

const colours = {
  land: '#f5f3ee',
  block: '#efece5',
  building: '#e4e0d8',
  campus: '#f3ecd9',
  park: '#d5ebc8',
  water: '#b5dcf0',
  casing: '#dcd7cc',
  street: '#ffffff',
  avenue: '#ffe6a8',
  avenueCasing: '#eccb7d',
  name: '#7d766a',
}

/**
 * Kinds without an entry are drawn in grey and appear only from zoom 16 on, so adding a kind here
 * also shows it at zoom 15.
 */
const marks: Partial<Record<PlaceKind, string>> = {
  hospital: '#e5625e',
  school: '#5b8fd6',
  park: '#4d9e52',
  station: '#5876c9',
  mall: '#ee8435',
  food: '#ee8435',
  market: '#ee8435',
}

interface Tile {
  z: number
  at(position: Position): { x: number; y: number }
  shows(x: number, y: number, margin: number): boolean
}

function tileOf(z: number, column: number, row: number): Tile {
  // The width of the whole world in pixels, which doubles with each level: 256 at zoom 0, 1024 at
  // zoom 2.
  const world = SIZE * 2 ** z
  return {
    z,
    at({ lng, lat }) {
      const sine = Math.sin((lat * Math.PI) / 180)
      // The Web Mercator projection: 0.5 at the equator, falling towards the north because `y`
      // grows downwards.
      const north = 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)
      return { x: (lng / 360 + 0.5) * world - column * SIZE, y: north * world - row * SIZE }
    },
    shows: (x, y, margin) => x > -margin && y > -margin && x < SIZE + margin && y < SIZE + margin,
  }
}

type Point = [u: number, v: number]

const round = (value: number) => Math.round(value * 10) / 10

const path = (drawn: { x: number; y: number }[]) =>
  `M${drawn.map(({ x, y }) => `${round(x)} ${round(y)}`).join('L')}`

function points(tile: Tile, list: Point[]) {
  return list.map(([u, v]) => tile.at(toPosition(u, v)))
}

/** The SVG path of an area, or an empty string if it lies outside the tile. */
function outline(tile: Tile, list: Point[]): string {
  const drawn = points(tile, list)
  // Drops a shape only if all its points lie beyond the same edge. A shape that surrounds the tile
  // has no point inside it and must still be drawn.
  const beside = (axis: 'x' | 'y') =>
    drawn.every(point => point[axis] < 0) || drawn.every(point => point[axis] > SIZE)
  if (beside('x') || beside('y')) return ''
  return path(drawn) + 'z'
}

const fill = (path: string, colour: string) => (path ? `<path fill="${colour}" d="${path}"/>` : '')

/** The outline of a west-east strip, in short segments so that it follows the grid's bend. */
function strip(south: (u: number) => number, north: (u: number) => number): Point[] {
  // Covers `u` from -12000 to 12200, far past the streets, so that the ends of the river stay out
  // of the city.
  const us = Array.from({ length: 45 }, (_, i) => -12_000 + i * 550)
  return [
    ...us.map((u): Point => [u, south(u)]),
    ...us.toReversed().map((u): Point => [u, north(u)]),
  ]
}

/**
 * Swings by at most 45 m to either side, so the river stays between -1545 and -1255, within its
 * banks.
 */
const winding = (middle: number) => (u: number) => middle + 45 * Math.sin(u / 700)
const river = strip(winding(-1500), winding(-1300))
const riverBanks = strip(
  () => -1650,
  () => -1150,
)

type Block = { west: number; east: number; south: number; north: number; kind: string }

/** Blocks without houses, keyed by the names of the streets to their west and south. */
const green: Record<string, string> = {
  文庙街学府大道: 'lake',
  鼓楼街学府大道: 'lake',
  文庙街松风路: 'park',
  鼓楼街松风路: 'park',
  竹溪街采菱路: 'park',
  东篱街柳湾路: 'park',
  桂子街学府大道: 'campus',
  书院大道学府大道: 'campus',
}

/**
 * `slice(1)` shifts the index by one: `east` is the street after `uprightStreets[i]`, and `north`
 * the one after `crossStreets[j]`. A block thus lies between neighbouring streets.
 */
const blocks: Block[] = uprightStreets.slice(1).flatMap((east, i) =>
  crossStreets.slice(1).map((north, j) => {
    const [west, south] = [uprightStreets[i], crossStreets[j]]
    return {
      west: west.line,
      east: east.line,
      south: south.line,
      north: north.line,
      kind: green[west.name + south.name] ?? 'built',
    }
  }),
)

const rectangle = (west: number, south: number, east: number, north: number): Point[] => [
  [west, south],
  [east, south],
  [east, north],
  [west, north],
]

/** Rows of houses. Their sizes derive from their positions, so that all tiles draw them alike. */
function houses({ west, east, south, north }: Block): Point[][] {
  // A block 500 m wide gets 4 columns of 107.5 m, after 35 m are left free at either side.
  const columns = Math.max(2, Math.round((east - west) / 120))
  const rows = Math.max(2, Math.round((north - south) / 130))
  const [width, depth] = [(east - west - 70) / columns, (north - south - 70) / rows]
  return Array.from({ length: columns * rows }, (_, i) => {
    const u = west + 35 + (i % columns) * width
    const v = south + 35 + Math.floor(i / columns) * depth
    const grain = Math.abs(Math.sin(u * 12.9 + v * 78.2))
    return rectangle(
      u + 8,
      v + 8,
      u + width * (0.62 + grain * 0.3),
      v + depth * (0.9 - grain * 0.3),
    )
  })
}

const lake = (block: Block): Point[] =>
  Array.from({ length: 24 }, (_, i) => {
    const angle = (i * Math.PI) / 12
    // Varies between 0.27 and 0.37 of the block's size, below one half, so the shore stays inside
    // the block.
    const wave = 0.32 + 0.05 * Math.sin(angle * 2 + 1)
    return [
      (block.west + block.east) / 2 + Math.cos(angle) * wave * (block.east - block.west),
      (block.south + block.north) / 2 + Math.sin(angle) * wave * (block.north - block.south),
    ]
  })

function drawBlocks(tile: Tile): string {
  const shapes = (kinds: string[], shape: (block: Block) => Point[][]) =>
    blocks
      .filter(({ kind }) => kinds.includes(kind))
      .flatMap(shape)
      .map(list => outline(tile, list))
      .join('')
  const ground = ({ west, south, east, north }: Block) => [rectangle(west, south, east, north)]
  // Painted from the bottom up: the green ground of a lake block and the river banks must come
  // before the water that covers them.
  return [
    fill(shapes(['built'], ground), colours.block),
    fill(shapes(['campus'], ground), colours.campus),
    tile.z >= 15 ? fill(shapes(['built', 'campus'], houses), colours.building) : '',
    fill(shapes(['park', 'lake'], ground) + outline(tile, riverBanks), colours.park),
    fill(shapes(['lake'], block => [lake(block)]) + outline(tile, river), colours.water),
  ].join('')
}

function line(tile: Tile, street: Street): string {
  const [from, to] = street.upright ? [EDGE.south, EDGE.north] : [EDGE.west, EDGE.east]
  const reach = street.avenue ? 6000 : 0
  // Points lie 100 m apart from zoom 15 on, 200 m at zoom 14 and 800 m at zoom 12, where bends are
  // too small to see.
  const step = 2 ** Math.max(0, 15 - tile.z) * 100
  const spots: Point[] = []
  for (let along = from - reach; along <= to + reach; along += step)
    spots.push(street.upright ? [street.line, along] : [along, street.line])
  const drawn = points(tile, spots)
  // Points up to 128 pixels outside are kept too, so that a line can run past the edge instead of
  // stopping short of it.
  const near = drawn.filter(({ x, y }) => tile.shows(x, y, SIZE / 2))
  return near.length > 1 ? path(near) : ''
}

function drawStreets(tile: Tile): string {
  const width = Math.max(1, 2 ** (tile.z - 13.2))
  // The path has no stroke of its own and is used twice, first wide for the casing and then
  // narrower for the surface. As all streets of a class share one path, no casing cuts across
  // their crossings.
  const draw = (avenue: boolean, width: number, colour: string, casing: string) => {
    const id = avenue ? 'a' : 's'
    const lines = streets.filter(street => street.avenue === avenue)
    const all = lines.map(street => line(tile, street)).join('')
    if (!all) return ''
    return (
      `<path id="${id}" fill="none" stroke-linejoin="round" d="${all}"/>` +
      `<use href="#${id}" stroke="${casing}" stroke-width="${round(width + 1.6)}"/>` +
      `<use href="#${id}" stroke="${colour}" stroke-width="${round(width)}"/>`
    )
  }
  // Avenues come last so that they lie over ordinary streets.
  return (
    (tile.z >= 12 ? draw(false, width, colours.street, colours.casing) : '') +
    draw(true, width * 1.6, colours.avenue, colours.avenueCasing)
  )
}

const text = (x: number, y: number, words: string, rest = '') =>
  `<text x="${round(x)}" y="${round(y)}" ${rest}>${words}</text>`

const placesAt = (z: number) => places.filter(({ kind }) => z >= 16 || (z === 15 && kind in marks))

/** Street names lie along the street between crossings, and are sparser at lower zoom levels. */
function drawNames(tile: Tile): string {
  if (tile.z < 14) return ''
  // Names appear at every fourth stretch at zoom 14, every second at 15 and each one from 16 on.
  const every = tile.z >= 16 ? 1 : tile.z === 14 ? 4 : 2
  const taken = placesAt(tile.z).map(tile.at)
  // A place's dot is at `y` and its name 15 pixels lower, so 8 pixels down is about the middle of
  // the two.
  const free = (x: number, y: number) =>
    taken.every(place => Math.abs(place.x - x) > 50 || Math.abs(place.y + 8 - y) > 30)
  return streets
    .filter(street => street.avenue || tile.z >= 15)
    .flatMap(street => {
      const across = street.upright ? crossStreets : uprightStreets
      const middles = across.slice(1).map((next, i) => (next.line + across[i].line) / 2)
      // Cross streets start one stretch later, so that their names don't fall into the same rows
      // and columns as those of upright streets.
      return middles
        .filter((_, i) => (i + (street.upright ? 0 : 1)) % every === 0)
        .map(along => streetName(tile, street, along, free))
    })
    .join('')
}

function streetName(
  tile: Tile,
  { name, line, upright }: Street,
  along: number,
  free: (x: number, y: number) => boolean,
): string {
  // Two spots 80 m apart give both the middle of the name and the slope of the street there.
  const ends = [along - 40, along + 40].map((at): Point => (upright ? [line, at] : [at, line]))
  const [a, b] = points(tile, ends)
  const [x, y] = [(a.x + b.x) / 2, (a.y + b.y) / 2]
  if (!tile.shows(x, y, 60) || !free(x, y)) return ''
  // Letters are stacked upright, 13 pixels apart around the middle: three letters lie at -13, 0
  // and 13.
  if (upright)
    return [...name]
      .map((letter, at) => text(x, y + (at - (name.length - 1) / 2) * 13, letter))
      .join('')
  const turn = round((Math.atan2(b.y - a.y, b.x - a.x) * 180) / Math.PI)
  return text(x, y, name, `transform="rotate(${turn} ${round(x)} ${round(y)})"`)
}

function drawPlaces(tile: Tile): string {
  return placesAt(tile.z)
    .map(place => {
      const { x, y } = tile.at(place)
      // The margin lets a name that crosses the edge be drawn by both tiles, each showing its
      // part.
      if (!tile.shows(x, y, 90)) return ''
      const colour = marks[place.kind] ?? '#8b8579'
      const dot = `<circle cx="${round(x)}" cy="${round(y)}" r="4" fill="${colour}" stroke="#fff" stroke-width="1.5"/>`
      return dot + text(x, y + 15, place.name, `fill="${colour}"`)
    })
    .join('')
}

export function drawTile(z: number, column: number, row: number): string {
  const tile = tileOf(z, column, row)
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="0 0 ${SIZE} ${SIZE}">` +
    `<path fill="${colours.land}" d="M0 0h${SIZE}v${SIZE}H0z"/>` +
    drawBlocks(tile) +
    drawStreets(tile) +
    `<g font-family="'PingFang SC','Noto Sans CJK SC','Microsoft YaHei',sans-serif" font-size="11" text-anchor="middle" dominant-baseline="central" fill="${colours.name}" stroke="#fff" stroke-width="2.5" stroke-linejoin="round" paint-order="stroke">` +
    drawNames(tile) +
    drawPlaces(tile) +
    '</g></svg>'
  )
}
