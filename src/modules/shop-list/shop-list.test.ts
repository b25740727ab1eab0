/*
 * Pins down the texts, prices, links and query fields that the shop list derives from its records.
 * Most tests spread a few fields over one plain shop, so that a row names only what makes the
 * difference. Numbers often come as strings, because records may hold either. Each test starts
 * with a fresh Pinia, a clock stopped at noon on 1 January 2026 and a stored position of the
 * customer.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { saveData } from '@/common/fun'
import { joinNew } from '@/common/loading'
import type { Settings } from '@/store/types'
import type { ListedShop } from '.'
import {
  away,
  cardDiscount,
  listedPrice,
  deliveryFee,
  deliveryMode,
  deliveryTime,
  goodsRoute,
  memberRate,
  promotions,
  rank,
  rest,
  shiftsOf,
  shopRoute,
  sortQuery,
  stateBadge,
  untilCutOff,
} from '.'

/**
 * The longitude comes first. The customer stands 0.01 degrees of latitude further north, which
 * makes the 1.11 km expected below.
 */
const shop: ListedShop = { id: 1, name: '面馆', status: 0, coordinate: '120,30' }
/**
 * Both fields are needed: `proxyType` gives 9 here, but 0 if `is_part` isn't 2 or the id isn't
 * above 0.
 */
const proxy: Partial<ListedShop> = {
  is_part: '2',
  extra: { shop_base_config: { proxy_shopping_cate_id: '9' } },
}
const goods = { id: 5, title: '面', price: '10' }

// Vitest runs the returned function after each test, so the stopped clock doesn't leak into
// others. Month 0 is January.
beforeEach(() => {
  setActivePinia(createPinia())
  vi.useFakeTimers({ now: new Date(2026, 0, 1, 12) })
  saveData('userLocation', '120,30.01')
  return () => vi.useRealTimers()
})

// The field is in Unix seconds, hence the division by 1000. Status 2 wins over a closing time, and
// a closing time of 0 leaves the picture without a badge.
it.each<[Partial<ListedShop>, string]>([
  [{ next_closing_time: new Date(2026, 0, 1, 21, 30).getTime() / 1000 }, '21:30 打烊'],
  [{ next_closing_time: 0 }, ''],
  [{ status: '2', next_closing_time: 5 }, '停业休息'],
  [{ status: 5 }, ''],
])('puts on the picture of %j: %s', (record, badge) => {
  expect(stateBadge({ ...shop, ...record })).toBe(badge)
})

// A runner's shop is labelled as such even if it has a weight of its own; only weight 4 takes its
// label from the record.
it.each<[Partial<ListedShop>, string]>([
  [{ weight: '2' }, '品牌'],
  [{ weight: 4, weight_name: '金牌' }, '金牌'],
  [{ weight: 1, ...proxy }, '代购'],
  [{ weight: 0 }, ''],
])('ranks %j as %s', (record, label) => {
  expect(rank({ ...shop, ...record })).toBe(label)
})

it.each<[Partial<ListedShop>, string]>([
  [{ self_send: 0, site_send: 0, allow_fetch: 0, open_ship: 1 }, '物流配送'],
  [{ self_send: 0, site_send: 0, allow_fetch: 1, open_ship: 1 }, '自取'],
  [{ self_send: 0, site_send: 1 }, '专送'],
  [{ self_send: '1', site_send: 0 }, '商家'],
  [{}, ''],
])('names how %j delivers: %s', (record, mode) => {
  // Shipping isn't among these names: its text is fixed, and the rows expect it only where the
  // shop's other ways are all switched off.
  const names = {
    platform_fetch_name: '自取',
    platform_delivery_name: '专送',
    shop_self_send_name: '商家',
  }
  expect(deliveryMode({ ...shop, ...record }, names)).toBe(mode)
})

// At noon the opening at 17:00 is still ahead. The same hour is worded as the start of business,
// or as the start of delivery if the shop takes orders in advance. Without hours the text is
// empty, and a runner's shop has no rest at all.
it('says when a resting shop opens or delivers', () => {
  const resting = { ...shop, status: 1, open_hours: [{ start_at: '17:00', end_at: '21:00' }] }
  expect(rest(resting)).toMatchObject({ word: '休息中', opens: '17:00营业' })
  expect(rest({ ...resting, is_contract: 1 })).toMatchObject({
    word: '支持预约',
    opens: '17:00配送',
  })
  expect(rest({ ...resting, open_hours: [] })?.opens).toBe('')
  expect(rest({ ...resting, ...proxy })).toBeUndefined()
})

// The setting hides even the warning that a shop is out of range, and runners' shops never show
// that warning.
it.each<[Partial<ListedShop>, Settings, string]>([
  [{}, {}, '距我1.11km'],
  [{ coordinate: '' }, {}, ''],
  [{ is_exceed_distance_range: 1 }, {}, '超出配送范围'],
  [{ is_exceed_distance_range: 1, ...proxy }, {}, ''],
  [{ is_exceed_distance_range: 1 }, { show_index_shop_distance: 0 }, ''],
])('tells how far %j is with %j: %s', (record, settings, text) => {
  expect(away({ ...shop, ...record }, settings)).toBe(text)
})

it.each([
  [-1, ''],
  ['0', '免配送费'],
  ['2.5', '配送¥2.5起'],
])('tells of a fee of %s: %s', (delivery_fee, text) => {
  expect(deliveryFee({ ...shop, delivery_fee })).toBe(text)
})

// Both ways of delivery must be switched off explicitly to drop the promise; fields that are
// merely absent keep it.
it.each([
  [{}, '30分钟内送达'],
  [{ self_send: 0, site_send: '0' }, ''],
])('promises of a shop with %j: %s', (record, text) => {
  expect(deliveryTime({ ...shop, send_limit: 30, ...record })).toBe(text)
})

it('lists the promotions in their order, none where a runner buys', () => {
  // The two rates differ in scale: 8.8 is already in tenths of the price, whereas 80 is a
  // percentage and becomes 8.0.
  const promoted: ListedShop = {
    ...shop,
    shop_discount_status: 1,
    shop_discount: 8.8,
    max_dump_rate: 80,
    reduce_ridefee_max: '2',
    break: { rules: [{ min: 30, money: 5 }] },
    groupon_count: 1,
  }
  const texts = promotions(promoted).map(({ text }) => text)
  expect(texts).toEqual(['全店8.8折起', '8.0折起', '配送费减免', '30减5', '正在拼团'])
  expect(promotions({ ...promoted, ...proxy })).toEqual([])
})

// `Number` turns null and '' into 0 but undefined into NaN, so an unguarded rate could pass for a
// price of nothing. The cast is needed because `extra` can't be a string.
it.each([undefined, null, ''])('promises nothing where the server leaves rates at %j', none => {
  const record = {
    ...shop,
    extra: none,
    max_dump_rate: none,
    max_shop_vip_rate: none,
  } as ListedShop
  expect([promotions(record), memberRate(record), cardDiscount(record)]).toEqual([[], 0, 0])
})

// A special price beats the market price even where it is higher, 8 against 7. Type 6 leaves the
// ordinary price, while the unknown type 99 still takes the market price. Rows without a word pass
// because `toEqual` treats an undefined property as absent.
it.each([
  [{ is_dump: 1, dump_money: '8', market_type: 3, market_price: '7' }, '8', '10'],
  [{ market_type: 3, market_price: '7' }, '7', '10'],
  [{ market_type: 6, market_price: '7' }, '10', ''],
  [{ market_type: 99, market_price: '7' }, '7', '10'],
  [{ market_type: '7', market_price: '7' }, '7', '10', '最低'],
])('prices %j', (record, now, before, word?: string) => {
  expect(listedPrice({ ...goods, ...record })).toEqual({ now, before, word })
})

it('opens shops and goods on the screens that sell them', () => {
  const other = { ...shop, ...proxy }
  expect([shopRoute(shop), shopRoute(other)]).toEqual([
    '/pages/shop/shop?shop_id=1',
    '/pages/shop/shop-proxy?shop_id=1&type_id=9',
  ])
  const detail = '/pages/shop/goods?vfrom=shop-search&good_id=5'
  const flashSale = { ...goods, market_type: 3, seckill: { seckill_id: 7 } }
  expect(goodsRoute(shop, goods)).toBe(detail)
  expect(goodsRoute(shop, flashSale)).toBe(detail + '&seckill_id=7')
  expect(goodsRoute(shop, { ...goods, market_type: '4' })).toBe(detail + '&is_gether=1')
  // The runner's screen gets no deal fields, so the `seckill_id` of the same goods is left out.
  expect(goodsRoute(other, flashSale)).toBe('/pages/shop/goods-proxy?good_id=5&type_id=9')
})

it('asks for shops with cheaper delivery only when ordering by it', () => {
  // The path is an array because a string with brackets would be read as a nested property.
  expect(sortQuery('status asc,sub_deliver_min desc')).toHaveProperty(['should_sub_max[gt]'], 0)
  expect(sortQuery('status asc')).toEqual({ _sort_by: 'status asc' })
})

it('keeps the first place of a shop that comes again', () => {
  // The ids 1 and '1' count as the same shop, so "again" is dropped. The shop with id 2 stays,
  // though it has the same name.
  const again = { ...shop, id: '1', name: 'again' }
  expect(joinNew([shop], [{ ...shop, id: 2 }, again]).map(({ name }) => name)).toEqual([
    '面馆',
    '面馆',
  ])
})

it('offers rounds of deliveries only where the operator shows them, with the time left', () => {
  const shift = { order: '17:30', limit_timestamp: 10_000 }
  const settings = { reserve_order_open: 1, reserve_order_time_list: [shift] }
  expect(shiftsOf(settings)).toEqual([])
  expect(shiftsOf({ ...settings, zone_promise_is_show_near_shop: 1 })).toEqual([shift])
  // The deadline passed 30 seconds ago, and the negative rest is raised to 0.
  expect(untilCutOff(shift, 10_030)).toBe('距离截单00时00分')
  // 93,900 seconds are left: 26 whole hours, which don't wrap at 24, and 300 seconds, which make 5
  // minutes.
  expect(untilCutOff(shift, 10_000 - 3_600 * 26 - 300)).toBe('距离截单26时05分')
})
