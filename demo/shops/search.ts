import { distance } from '../maps/city'
import { readPosition } from '../maps/position'
import type { Call } from '../protocol/call'
import { timeOfDay } from '../time-zone'
import { middleOf, zoneOf } from '../zones/records'
import { shops, type ShopRecord } from './catalogue'

const DELIVERED = 6_000
/** A visitor more than this many metres away sees the shops as if from the zone's centre. */
const FAR = 60_000

const GOODS_ON_CARD = 6

const has = (text: string, word: string) => Number(text.includes(word))

/** The next occurrence of a time of day, in Unix seconds. */
function nextTime(now: number, time: string) {
  const [hours, minutes] = time.split(':').map(Number)
  const today = timeOfDay(now, hours, minutes)
  return today > now ? today : today + 86_400
}

/** A shop is open if its next closing time comes before its next opening time. */
export function opening(shop: ShopRecord, now: number) {
  if (shop.halted) return { status: shop.halted, next_closing_time: 0 }
  const [{ start_at, end_at }] = shop.open_hours
  if (end_at === '23:59') return { status: 0, next_closing_time: 0 }
  const closing = nextTime(now, end_at)
  const open = closing < nextTime(now, start_at)
  return { status: open ? 0 : 1, next_closing_time: open ? closing : 0 }
}

function standing(call: Call) {
  const middle = middleOf(zoneOf(call))
  const position = readPosition(call.fields.location, 'lng,lat') ?? middle
  return distance(position, middle) > FAR ? middle : position
}

/** Metres from the visitor to a shop. */
export const metresTo = ({ coordinate }: ShopRecord, call: Call) =>
  distance(standing(call), readPosition(coordinate, 'lng,lat')!)

/**
 * The goods on a shop's card: first those that the customer searches for. There is one per picture,
 * since a product may be listed in many sizes.
 */
function shopWindow({ goods }: ShopRecord, word: string) {
  const ranked = goods.toSorted((a, b) => has(b.title, word) - has(a.title, word))
  const pictures = [...new Set(ranked.map(({ image }) => image))].slice(0, GOODS_ON_CARD)
  return pictures.map(picture => ranked.find(({ image }) => image === picture)!)
}

/** The shop as it comes with goods on offer. */
export const sellerOf = ({
  id,
  name,
  image_url,
  coordinate,
  min_send_limit,
  send_limit,
}: ShopRecord) => ({ id, name, image_url, coordinate, min_send_limit, send_limit })

/** A shop as the lists show it at this moment and from this place. */
export function shownShop(shop: ShopRecord, call: Call, word = '') {
  const away = metresTo(shop, call)
  return {
    ...shop,
    ...opening(shop, call.operator.now()),
    goods: shopWindow(shop, word),
    is_exceed_distance_range: away > DELIVERED ? 1 : 0,
    _geo_distance: Math.round(away),
    has_sub_delivers: shop.sub_deliver_min > 0 ? 1 : 0,
    has_reduce_ridefees: shop.reduce_ridefee_max > 0 ? 1 : 0,
    sub_max: shop.sub_deliver_min,
    reduce_max: shop.reduce_ridefee_max,
  }
}

type ShownShop = ReturnType<typeof shownShop>
const field = (row: object, name: string) => Number((row as Record<string, unknown>)[name]) || 0

/** A comparator for a sort order such as "status asc,monthly_sales desc". */
export function byOrder(order = '') {
  const steps = order.split(',').map(step => step.trim().split(' '))
  return (a: object, b: object) => {
    for (const [name, way] of steps) {
      const difference = field(a, name) - field(b, name)
      if (difference) return way === 'desc' ? -difference : difference
    }
    return 0
  }
}

/** A shop must meet at least one of the filters such as "should_self_send[gt]". */
function fitsOne(shop: ShownShop, { fields }: Call) {
  const wishes = Object.entries(fields).filter(([name]) => name.startsWith('should_'))
  return (
    !wishes.length || wishes.some(([name, least]) => field(shop, name.slice(7, -4)) > Number(least))
  )
}

export function shopsOfZone(call: Call) {
  const { zone_id } = zoneOf(call)
  return shops(call.operator).filter(({ zones, unlisted }) => zones.includes(zone_id) && !unlisted)
}

/** What a shop sells under a word: its burgers needn't be called so if they stand under 汉堡. */
export function goodsCalled({ goods, cates }: ShopRecord, word: string) {
  const meant = cates.filter(({ name }) => name.includes(word)).map(({ id }) => id)
  return goods.filter(({ title, cate_id }) => title.includes(word) || meant.includes(cate_id))
}

/** Whether a shop has the word in its name or sells something under it. */
export const isFound = (shop: ShopRecord, word: string) =>
  shop.name.includes(word.trim()) || goodsCalled(shop, word.trim()).length > 0

/**
 * The open shops come first, and among them those called by the word that is searched for: a noodle
 * shop before a supermarket that sells noodles too.
 */
export function findShops(call: Call) {
  const { tags, name = '', _sort_by } = call.fields
  const word = name.trim()
  return shopsOfZone(call)
    .filter(shop => !tags || shop.tags.some(({ id }) => tags.split(',').includes(String(id))))
    .filter(shop => isFound(shop, word))
    .map(shop => shownShop(shop, call, word))
    .filter(shop => fitsOne(shop, call))
    .toSorted(byOrder(_sort_by))
    .toSorted((a, b) => a.status - b.status || has(b.name, word) - has(a.name, word))
}
