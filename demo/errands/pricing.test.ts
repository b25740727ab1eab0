/*
 * Checks what the operator quotes for an errand and why it refuses to quote one. Most cases go
 * through price, which sends only the fields that matter to the case, and compare the total or the
 * message. The last two tests look at what the customer can choose from: coupons and delivery
 * rounds.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { writePosition } from '../maps/position'
import { toPosition } from '../maps/streets'
import { uploads } from '../uploads/records'

/** Metres along one straight street. */
const at = (along: number) => writePosition(toPosition(along, 300))
const home = at(2250)
const near = { 'fields[position]': home }
/**
 * From 2250 to -2250 along the street makes 4500 metres. A ride_type of 1 demands a start of its
 * own, while near has none and so no way to charge for.
 */
const far = { ...near, 'fields[ride_type]': 1, 'fields[ride_position]': at(-2250) }
const lightest = { 'indexes[weight]': 0, 'indexes[ride_device]': 1 }
/**
 * With goods in the errand, their total replaces this budget of 1 yuan.
 */
const shop = { 'fields[shop_id]': 1207, price: 1 }
const goods = (...rows: object[]) => ({ ...shop, 'fields[goods]': JSON.stringify(rows) })
const snack = { id: 12_070_001, quantity: 2, spec_id: 0, taste_ids: [], dump: 0 }
const file = { 'print[url]': '/uploads/a.pdf' }

let demo: ReturnType<typeof callOperator>
let me: Awaited<ReturnType<typeof demo.signIn>>
beforeEach(async () => {
  demo = callOperator()
  me = await demo.signIn()
  // A print is priced only if its path is among the uploads, so this has to be the path in file.
  uploads(demo.operator).set('/uploads/a.pdf', new File(['text'], 'a.pdf'))
})

const price = (type_id: number, fields: object, cookie = '') =>
  demo.ask('/run/calculate_price', { type_id, ...fields }, { ...me, cookie })

// The first errand is 3 yuan cheaper.
it.each<[string, number, object, string]>([
  ['nearby, with a budget and a tip', 11, { ...near, price: 30, tips: 2.5 }, '35.50'],
  ['4.5 km, 2 of them beyond the start fee', 21, { ...far, ...lightest }, '7.00'],
  [
    '11 kg in a car, with a cake and insurance, for a runner who carries nothing else',
    21,
    {
      ...far,
      'indexes[weight]': 3,
      'indexes[ride_device]': 2,
      'fields[customize_fee]': '1-2,2-2,3-1',
      'fields[service_exclusive]': 1,
    },
    '32.00',
  ],
  [
    'at night',
    31,
    { ...near, ...lightest, delivery_time: Date.parse('2026-06-09T23:00+08:00') / 1000 },
    '4.00',
  ],
  ['to a delivery point', 11, { ...near, preinstall_address_id: 13 }, '4.50'],
  ['parcels, whose fee is in the tip', 33, { ...near, tips: 5.5 }, '8.50'],
  [
    'three copies in colour on both sides',
    51,
    { ...near, ...file, 'print[page_counts]': 3, 'print[color]': 1, 'print[page]': 1 },
    '18.00',
  ],
  ['goods at the price of their shop, packed', 12, { ...near, ...goods(snack) }, '24.00'],
  ['goods that reach a reduction', 12, { ...near, ...goods({ ...snack, quantity: 6 }) }, '59.00'],
  ['with a coupon', 11, { ...near, coupon_item_id: 20_001_001 }, '1.00'],
  ['with a discount on the whole fee', 61, { ...far, coupon_item_id: 20_001_002 }, '29.30'],
])('prices an errand %s', async (_, type, fields, actual) => {
  const { data } = await price(type, fields)
  expect(data.actual).toBe(actual)
  const sum = (names: string[]) => names.reduce((sum, name) => sum + Number(data[name]), 0)
  const fees = data.literal.reduce((sum: number, { p }: { p: string }) => sum + Number(p), 0)
  const off = sum(['first_discount', 'coupon_discount', 'member_store_value_discount'])
  // The parts that the app lists must add up to the total it shows. In the first case that is 6 -
  // 3 + 2.5 + 30 = 35.50. The sums are floating point, hence the rounding to two digits.
  expect((fees - off + sum(['tips', 'price'])).toFixed(2)).toBe(actual)
})

it.each<[string, number, object, string]>([
  ['no address', 11, {}, '坐标不能为空'],
  ['no start', 21, { ...near, 'fields[ride_type]': 1 }, '坐标不能为空'],
  ['too far', 21, { ...far, 'fields[ride_position]': at(-3900) }, '超出服务范围<br>'],
  ['another city', 11, { 'fields[position]': '116.4,39.9' }, '还没有开通服务<br>'],
  ['too dear', 11, { ...near, price: 2000.01 }, '最多垫付2000元<br>'],
  ['a coupon for longer ways', 11, { ...near, coupon_item_id: 20_001_003 }, '不满足使用金额'],
  ['a vehicle that is not offered', 21, { ...far, 'indexes[ride_device]': 0 }, '配送工具'],
  [
    'a round that has left',
    11,
    { ...near, delivery_time: 2e9, delivery_time_limit: 1e9 },
    '已截止',
  ],
  ['too heavy', 31, { ...near, 'indexes[weight]': 23 }, '物品重量'],
  ['a tip below nothing', 11, { ...near, tips: -1 }, '金额不正确'],
  ['no file', 51, { ...near, 'print[page_counts]': 1 }, '重新上传'],
  ['goods that are gone', 12, { ...near, ...goods({ ...snack, id: 5 }) }, '已售罄'],
  ['unreadable goods', 12, { ...near, ...shop, 'fields[goods]': '[' }, '无法识别'],
])('refuses to price %s', async (_, type, fields, message) => {
  // The defaults come first, so a case can still choose an impossible weight or vehicle. In the
  // case of the round only the deadline, 1e9, has passed; the delivery time, 2e9, is still to
  // come, which shows that the deadline decides.
  const { status, msg } = await price(type, { ...lightest, ...fields })
  expect(status).toBe(0)
  expect(msg).toContain(message)
})

it('splits the coupons by what an errand costs', async () => {
  const split = async (money: number) => {
    const { data } = await demo.ask('/coupon/showUserRunCoupons', { money }, me)
    // Several coupons can share a reason, so the set below keeps one of each.
    const reasons = data.unusable.map(({ msg }: { msg: string }) => msg)
    return [data.usable.length, [...new Set(reasons)]]
  }
  expect(await split(12)).toEqual([2, ['仅限外卖订单使用', '满60元可用', '满20元可用']])
  // 60 yuan is enough for a coupon that starts at 60, so the limit itself counts. Only the coupons
  // for takeaway orders stay unusable, as no sum can change that.
  expect(await split(60)).toEqual([4, ['仅限外卖订单使用']])
})

it('offers rounds, with their day, only where errands go out in rounds', async () => {
  const rounds = async (cookie: string) => {
    const sent = { run_kind: 'buy' }
    const { data } = await demo.ask('/customer2/reserveTimeListRun', sent, { ...me, cookie })
    return data.map(({ text }: { text: string }) => text)
  }
  expect(await rounds('')).toEqual([])
  // The cookie picks an operator with rounds; without it the same request gives an empty list, not
  // a refusal.
  expect((await rounds('operator=rounds'))[0]).toBe('今天 19:00-20:00')
})
