/*
 * Holds the demo city: its districts with their townships, its places, and the lookups by
 * position. Townships and places are written in the coordinates of the street grid and turned into
 * longitude and latitude once, when the module loads. The order of definitions matters: building
 * `places` calls `areaOf`, which needs `areas` and `COVERED` to be set already.
 */
import {
  besideStreet,
  distance,
  houseNumber,
  nearestStreet,
  streets,
  toGrid,
  toPosition,
} from './streets'
import type { Position } from './streets'

export { distance, type Position } from './streets'

/**
 * `kinds` is a record over this union, so a new kind does not compile until it has a code and a
 * path there.
 */
export type PlaceKind =
  | 'mall'
  | 'market'
  | 'food'
  | 'home'
  | 'office'
  | 'school'
  | 'hospital'
  | 'hotel'
  | 'station'
  | 'park'
  | 'culture'
  | 'express'

/**
 * A place as the lookups give it. The district and township are names worked out from the
 * position, not written in the rows.
 */
export interface Place extends Position {
  id: string
  name: string
  address: string
  district: string
  township: string
  kind: PlaceKind
}

interface Township {
  name: string
  /**
   * Begins with the `adcode` of its district: 990103002000 lies in 990103.
   */
  towncode: string
  /** The middle of the township; a position belongs to the nearest one. */
  seat: Position
}

interface District {
  name: string
  adcode: string
  townships: Township[]
}

export const province = '江南省'
export const city = '云澜市'
export const cityCode = '990100'

/**
 * Takes the seat as grid coordinates `u` and `v`, the same that `toGrid` gives back for a
 * position.
 */
const township = (name: string, towncode: string, u: number, v: number): Township => ({
  name,
  towncode,
  seat: toPosition(u, v),
})

export const districts: District[] = [
  {
    name: '澜江区',
    adcode: '990102',
    townships: [
      township('鼓楼街道', '990102001000', -300, 300),
      township('米市街道', '990102002000', 600, -900),
      township('采菱街道', '990102003000', -1100, 1300),
    ],
  },
  {
    name: '书院区',
    adcode: '990103',
    townships: [
      township('学府街道', '990103001000', 2300, 1400),
      township('东篱街道', '990103002000', 2600, -500),
    ],
  },
  {
    name: '石桥区',
    adcode: '990104',
    townships: [
      township('永宁街道', '990104001000', -2500, -100),
      township('柳湾镇', '990104002000', -900, -2400),
    ],
  },
]

/**
 * One flat row for each township, with its district's name and code, so that a single search for
 * the nearest seat settles both.
 */
const areas = districts.flatMap(district =>
  district.townships.map(township => ({
    province,
    city,
    district: district.name,
    adcode: district.adcode,
    township: township.name,
    towncode: township.towncode,
    seat: township.seat,
  })),
)

/**
 * In metres, from the nearest seat of a township.
 */
const COVERED = 25_000

/** The area that a position belongs to, or undefined far outside the city. */
export function areaOf(position: Position) {
  // The nearest seat wins, so the border between two townships runs halfway between their seats.
  // `toSorted` leaves `areas` alone and is stable: on a tie the earlier row wins.
  const [area] = areas.toSorted((a, b) => distance(a.seat, position) - distance(b.seat, position))
  // The limit itself is outside: at exactly 25,000 metres the result is undefined.
  return distance(area.seat, position) < COVERED ? area : undefined
}

export function addressOf(position: Position): string {
  // Streets are measured on the grid, so the position is converted first. There is no check of the
  // covered area here; callers that need one ask `areaOf`.
  const { u, v } = toGrid(position)
  return houseNumber(nearestStreet(u, v), u, v)
}

/** Name, kind, street, metres along the street from the city's middle, side of the street. */
type PlaceRow = [string, PlaceKind, string, number, 1 | -1]

/**
 * Add new rows at the end: ids are counted from the row's index, and a row put in between would
 * shift the ids of all that follow. Negative metres lie on the other side of the city's middle.
 */
const rows: PlaceRow[] = [
  ['云澜天街购物中心', 'mall', '云澜大道', 420, 1],
  ['鼓楼里步行街', 'mall', '鼓楼街', 90, -1],
  ['采菱广场', 'mall', '采菱路', -960, 1],
  ['书院坊生活广场', 'mall', '书院大道', 1010, -1],
  ['永宁城', 'mall', '永宁大道', 40, -1],
  ['米市口农贸市场', 'market', '米市路', 420, 1],
  ['采菱生鲜市场', 'market', '采菱路', -480, -1],
  ['石桥花鸟市场', 'market', '石桥街', 480, 1],
  ['灯市夜市', 'food', '灯市街', -420, 1],
  ['长桥美食街', 'food', '长桥路', 460, -1],
  ['学府后街小吃城', 'food', '学府大道', 2160, -1],
  ['柳湾渔家码头', 'food', '柳湾路', -980, 1],
  ['澜庭花园', 'home', '澜江大道', 460, 1],
  ['鼓楼新村', 'home', '鼓楼街', 560, 1],
  ['文庙东里', 'home', '文庙街', -460, 1],
  ['槐荫小区', 'home', '槐荫街', 480, -1],
  ['采菱人家', 'home', '采菱路', -1500, -1],
  ['桂子苑', 'home', '桂子街', 60, 1],
  ['灯市公寓', 'home', '灯市街', 540, -1],
  ['滨河雅居', 'home', '滨河北路', 960, 1],
  ['南塘新居', 'home', '南塘路', 440, -1],
  ['柳湾小镇', 'home', '柳湾路', -340, 1],
  ['织造厂宿舍', 'home', '织造街', 520, -1],
  ['竹溪雅苑', 'home', '竹溪街', 20, 1],
  ['永宁家园', 'home', '永宁大道', -460, 1],
  ['松风山庄', 'home', '松风路', -1520, 1],
  ['东篱花园', 'home', '东篱街', -420, -1],
  ['银杏里', 'home', '银杏街', 40, 1],
  ['书院名邸', 'home', '书院大道', -440, 1],
  ['北山林语', 'home', '北山路', 960, -1],
  ['澜江金融中心', 'office', '澜江大道', 60, -1],
  ['云澜大厦', 'office', '云澜大道', -420, -1],
  ['桂子软件园', 'office', '桂子街', 540, -1],
  ['长桥创意园', 'office', '长桥路', 1560, 1],
  ['织造1958文创园', 'office', '织造街', -440, 1],
  ['市民服务中心', 'office', '澜江大道', -540, 1],
  ['东篱科技园', 'office', '东篱街', 560, -1],
  ['云澜大学', 'school', '学府大道', 2380, 1],
  ['云澜大学一食堂', 'food', '银杏街', 1700, -1],
  ['云澜大学图书馆', 'school', '书院大道', 1760, 1],
  ['云澜大学北门宿舍', 'home', '松风路', 2340, -1],
  ['云澜师范学院', 'school', '学府大道', 1560, 1],
  ['市第一中学', 'school', '文庙街', 540, -1],
  ['鼓楼实验小学', 'school', '长桥路', -540, 1],
  ['石桥职业学校', 'school', '竹溪街', 1040, -1],
  ['市人民医院', 'hospital', '澜江大道', 980, -1],
  ['市中医院', 'hospital', '槐荫街', -440, 1],
  ['石桥区医院', 'hospital', '竹溪街', -460, -1],
  ['澜江大酒店', 'hotel', '澜江大道', -1020, -1],
  ['鼓楼客栈', 'hotel', '鼓楼街', -460, -1],
  ['书院宾馆', 'hotel', '书院大道', 540, 1],
  ['云澜火车站', 'station', '永宁大道', 2240, 1],
  ['城东客运站', 'station', '东篱街', -960, 1],
  ['米市码头', 'station', '滨河北路', 460, -1],
  ['菱湖公园', 'park', '学府大道', -240, 1],
  ['滨河绿道驿站', 'park', '滨河南路', -520, 1],
  ['北山森林公园', 'park', '北山路', -540, -1],
  ['市图书馆', 'culture', '云澜大道', 1040, 1],
  ['云澜大剧院', 'culture', '长桥路', 940, 1],
  ['文庙博物馆', 'culture', '文庙街', 60, 1],
  ['市体育中心', 'culture', '采菱路', 1560, -1],
  ['云澜大学快递中心', 'express', '学府大道', 2640, 1],
  ['鼓楼快递驿站', 'express', '鼓楼街', 1040, 1],
  ['桂子街快递驿站', 'express', '桂子街', -420, 1],
  ['柳湾快递驿站', 'express', '柳湾路', 440, 1],
]

/**
 * Turns a row into a place: a point beside its street, then the area and the address that belong
 * to that point. The first row gets id 10001, the second 10002.
 */
function place([name, kind, street, along, side]: PlaceRow, index: number): Place {
  // The street's name must match one in `streets` exactly. The `!` only quiets the compiler, so a
  // misspelt name fails while the module loads.
  const position = besideStreet(
    streets.find(({ name }) => name === street)!,
    along,
    side,
  )
  // Each row has to lie within the covered area, or reading `district` below throws.
  const area = areaOf(position)!
  // The address comes from the exact position, while the stored one is rounded to six decimals, a
  // shift of about a tenth of a metre at most.
  return {
    id: String(10001 + index),
    name,
    address: addressOf(position),
    district: area.district,
    township: area.township,
    kind,
    lng: Number(position.lng.toFixed(6)),
    lat: Number(position.lat.toFixed(6)),
  }
}

/** The places that the map services know. */
export const places: Place[] = rows.map(place)

/**
 * Gives copies with their distance in whole metres, nearest first, and leaves the shared `places`
 * untouched. Rounding comes before the limit: a place 500.4 metres away counts as 500 and passes a
 * radius of 500.
 */
export function placesNear(position: Position, within = Infinity) {
  return places
    .map(place => ({ ...place, distance: Math.round(distance(place, position)) }))
    .filter(place => place.distance <= within)
    .toSorted((a, b) => a.distance - b.distance)
}
