/*
 * Checks how goods of a deal are marked for a purchase, offered in the two-part bar, read from a
 * reply and described by their sale times and local terms. The fixtures grow out of `plain` by
 * spreading and are shared by the tables, so the functions under test must not change their input.
 * Results are boiled down to short texts or lists before they are compared, which keeps a row to
 * its input and what matters of the output.
 */
import { describe, expect, it } from 'vitest'
import {
  dealBar,
  localTerms,
  markedFor,
  needsSize,
  readGoods,
  saleTimes,
  type GoodsDetail,
  type OpenGroup,
  type Wish,
} from '.'

const plain: GoodsDetail = { id: 5, title: '面', price: '12.8' }
/**
 * Status 1 lets the deal run, and 9 differs from the ordinary 12.8, so an expected price tells
 * which of the two was used.
 */
const on = { status: 1, price: 9 }
const meal = { ...plain, market_type: 2, groupon: { ...on, people_count: 3, group_mode: 1 } }
const chosen = { ...meal, groupon: { ...meal.groupon, group_mode: 2 } }
/**
 * `in_hour` may be text because "0" has to count as closed, although a non-empty string is truthy
 * in JavaScript.
 */
const sale = (in_hour: boolean | string) => ({
  ...plain,
  market_type: 3,
  seckill: { ...on, in_hour },
})
/**
 * The status sits on `bargain_open`, as that is where a bargain is found open (1) or not. The
 * price of 6 is neither the ordinary 12.8 nor the lowest 3.
 */
const cut = (status: number) => ({
  ...plain,
  market_type: 7,
  bargain: { min_price: 3, bargain_open: { id: 8, status, price: 6 } },
})

/**
 * Size 4 and price 7 differ from the meal's own 3 and 9, so a row shows whose terms were taken.
 */
const groups: OpenGroup[] = [
  { id: 41, people_count: 4, good_quantity: 1, price: 7, leader_address_info: { area: '桥头' } },
]

/** The marks of a purchase that are set, and the group's terms. */
function marks(goods: GoodsDetail, wish: Wish = {}) {
  const marked = markedFor(goods, wish, groups)
  // Cleared marks stay in the goods as keys with the value undefined, hence the test for 1. In
  // this callback `on` is the value of a mark, not the fixture above.
  const flags = Object.entries(marked).filter(([name, on]) => name.startsWith('is_') && on === 1)
  const { people_count, groupon_open_id, groupon } = marked
  const group = groupon_open_id !== undefined && [groupon_open_id, people_count, groupon?.price]
  return [...flags.map(([name]) => name), ...(group ? [group] : [])]
}

describe('a purchase', () => {
  // A new group gives [0, undefined, 9]: without a chosen size the outer `people_count` is left
  // out, and the meal's 3 stays inside `groupon`. Group 42 is not in `groups`, so its id is kept
  // but the price falls back to the meal's 9.
  it.each<[string, GoodsDetail, Wish, unknown[]]>([
    ['ordinary goods', plain, {}, []],
    ['a new group', meal, {}, ['is_open_groupon', [0, undefined, 9]]],
    ['a group joined', meal, { openId: 41 }, ['is_open_groupon', [41, 4, 7]]],
    ['a group that is gone', meal, { openId: 42 }, ['is_open_groupon', [42, undefined, 9]]],
    ['a group of a chosen size', chosen, { size: 5, price: 6 }, ['is_open_groupon', [0, 5, 6]]],
    ['a group meal alone', meal, { alone: true }, ['is_alone_buy']],
    ['a flash sale', sale(true), {}, ['is_open_seckill']],
    ['a flash sale before its hour', sale(false), {}, ['is_alone_buy']],
    ['a flash sale before its hour, told as text', sale('0'), {}, ['is_alone_buy']],
    ['a gather discount', { ...plain, market_type: '4' }, {}, ['is_open_gather']],
    ['a running bargain', cut(1), {}, ['is_open_bargain']],
    ['a bargain that is over', cut(2), {}, ['is_alone_buy']],
    ['a local deal', { ...plain, type: 'LOCAL_GROUP' }, {}, ['is_open_local_group']],
  ])('marks %s', (_, goods, wish, expected) => expect(marks(goods, wish)).toEqual(expected))

  // Goods that were marked once can be marked again. If the old marks weren't cleared first,
  // `is_open_bargain` would still be set beside `is_alone_buy`.
  it('forgets the marks of the one before', () => {
    const before = markedFor(cut(1), {}, groups)
    expect(marks(before, { alone: true })).toEqual(['is_alone_buy'])
  })

  it("brings the leader's address where all members share it", () => {
    const shared = { ...meal, groupon: { ...meal.groupon, is_common_address: 1 } }
    const address = (goods: GoodsDetail) =>
      markedFor(goods, { openId: 41 }, groups).leader_address_info
    expect([address(meal), address(shared)]).toEqual([undefined, { area: '桥头' }])
  })

  // A chosen size, a group to join or a purchase alone each settles the question. `meal` has group
  // mode 1, where the size is fixed.
  it('asks for a size only where the leader of a new group chooses it', () => {
    const wishes: Wish[] = [{}, { size: 5 }, { openId: 41 }, { alone: true }]
    expect(wishes.map(wish => needsSize(chosen, wish))).toEqual([true, false, false, false])
    expect(needsSize(meal, {})).toBe(false)
  })
})

// The bargain not begun passes through `readGoods`, which gives it an empty `bargain_open`; having
// no price of its own, it shows the ordinary 12.8.
it.each([
  ['a group meal', meal, '12.8 单独购买', '9 我要开团', false],
  ['a flash sale', sale(true), '12.8 直接购买', '9 立即秒杀', false],
  ['a coming flash sale', sale(false), '12.8 直接购买', '9 距离秒杀开始', true],
  ['a flash sale that is coming by text', sale('0'), '12.8 直接购买', '9 距离秒杀开始', true],
  ['a running bargain', cut(1), '12.8 直接购买', '6 当前活动价', false],
  [
    'a bargain not begun',
    readGoods({ ...plain, market_type: 7 }),
    '12.8 直接购买',
    '12.8 当前活动价',
    false,
  ],
])('offers %s in a bar', (_, goods, alone, deal, isComing) => {
  const bar = dealBar(goods)!
  expect([bar.alone, bar.deal].map(({ price, text }) => `${price} ${text}`)).toEqual([alone, deal])
  // One expected value serves both checks, since a deal that is still coming only informs and has
  // no wish.
  expect([Boolean(bar.isComing), !bar.deal.wish]).toEqual([isComing, isComing])
})

// Zero is a real price, as a number or as text, and must not fall back to 12.8. Only empty text
// and null count as missing; they also drop the note, which leaves the trailing space.
it.each([
  [6, 3, '6 邀请好友砍价，最低3购买'],
  [0, 0, '0 邀请好友砍价，最低0购买'],
  ['0.00', '0', '0.00 邀请好友砍价，最低0购买'],
  ['', '', '12.8 '],
  [null, null, '12.8 '],
])('offers a bargain at %j of which %j is the lowest price', (price, min_price, told) => {
  const goods = { ...cut(1), bargain: { min_price, bargain_open: { status: 1, price } } }
  const { deal } = dealBar(goods as GoodsDetail)!
  expect(`${deal.price} ${deal.note ?? ''}`).toBe(told)
})

// The clock stands at 100. A sale outside its hour is past once `end_at` is 100 or less, so 101 is
// still coming, while a running one keeps its type 3 even at 100.
it.each([
  ['running', true, 100, 3],
  ['coming', false, 101, 3],
  ['past', false, 100, 0],
  ['past', '0', 100, 0],
])('reads a %s flash sale', (_, in_hour, end_at, market_type) => {
  const goods = { ...plain, market_type: 3, seckill: { ...on, in_hour, end_at } }
  expect(readGoods(goods, 100)).toMatchObject({ market_type })
})

// All seven weekdays leave out the line of days, and a type other than 0 or 1 gives no lines, not
// even the hours.
it.each([
  ['0', [1, 3, 7], ['每周一、三、日', '售卖时间:07:00 - 10:00 17:00 - 20:00']],
  ['0', [1, 2, 3, 4, 5, 6, 7], ['售卖时间:07:00 - 10:00 17:00 - 20:00']],
  [1, [1, 15], ['每月1、15号', '售卖时间:07:00 - 10:00 17:00 - 20:00']],
  ['2', [1], []],
])('writes sale times of type %s on %j', (type, day, expected) => {
  const open_hours = [
    { start_at: '07:00', end_at: '10:00' },
    { start_at: '17:00', end_at: '20:00' },
  ]
  expect(saleTimes({ sale_times: { type, day, open_hours } })).toEqual(expected)
})

it('names the ways, days and validity of a local deal', () => {
  const settings = {
    platform_fetch_type_name: '就餐方式',
    platform_dinner_name: '堂食',
    platform_package_name: '带走',
  }
  const deal = { status: 1, effect_days: 30, limit_date: [6, 7] }
  const goods = {
    ...plain,
    type: 'LOCAL_GROUP',
    local_group_fetch_type: [0, 1],
    local_group_good: deal,
  }
  expect(localTerms(goods, settings)).toEqual([
    ['就餐方式', '堂食/带走'],
    ['有效期限', '自购买日起30天有效'],
    ['可用日期', '周六、日可用'],
  ])
  // Without the local type only the validity is left, because that term depends on the deal alone.
  expect(localTerms({ ...plain, local_group_good: deal }, settings)).toHaveLength(1)
})
