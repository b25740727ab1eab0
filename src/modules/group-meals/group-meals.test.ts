/*
 * Checks the short texts that describe shops and group meals, then the query that the channel's
 * controls lead to. Shop cases add a few fields to a bare shop, and the fee cases also vary the
 * platform's settings. Channel cases apply a series of changes to a copy of the fresh wish and
 * read the result from `goodsQuery`, so the order of the steps is part of what they test.
 */
import { describe, expect, it } from 'vitest'
import type { Settings } from '@/store/types'
import {
  changes,
  deliveryFrom,
  freshWish,
  goodsQuery,
  groupSize,
  mealFacts,
  restFacts,
  shopOffers,
  type GrouponShop,
  type Wish,
} from '.'

/**
 * The id matters: the settings spare shop '7', so a number here has to match a string there.
 */
const shop = (fields: Partial<GrouponShop>): GrouponShop => ({ id: 7, name: '', ...fields })

const byRunner = { self_send: '0', reduce_ridefee_max: 2 }
const byShop = { self_send: 1, open_self_send_ridefee: 1, self_send_ridefee_rules: '' }
/**
 * The table is JSON in a string. Only its first row, 3, shows up in the expected fees; the 9 does
 * not.
 */
const ownTable = { ...byShop, self_send_ridefee_rules: '{"plt_price":[{"p":"3"},{"p":9}]}' }
const settings: Settings = {
  plt_price: [{ p: '5' }],
  plt_shop_price: [{ p: 1 }],
  open_shop_order_rule: 1,
}

// A fee that the shop names wins, even 0. With a runner, 5 less 2 and 1 leaves 2.00, and less 2
// and 3 leaves nothing. A shop that delivers itself adds its 3 to the platform's 1, or charges 3
// alone when spared. A table that can't be parsed leaves just the platform's 1.
it.each<[string, Partial<GrouponShop>, Settings, string]>([
  ['that the shop names', { ...ownTable, delivery_fee: '1.5' }, settings, '配送¥1.5起'],
  ['of nothing, whatever else is charged', { ...ownTable, delivery_fee: 0 }, settings, '免配送费'],
  ['less what is taken off', { ...byRunner, sub_deliver_max: 1 }, settings, '配送¥2.00起'],
  ['that is taken off whole', { ...byRunner, sub_deliver_max: '3' }, settings, '免配送费'],
  ['that can’t be reckoned', byRunner, settings, '免配送费'],
  ['of a shop and the platform', ownTable, settings, '配送¥4.00起'],
  [
    'of a shop that the platform spares',
    ownTable,
    { ...settings, except_shop_order_ship_ids: ['7'] },
    '配送¥3.00起',
  ],
  ['of the platform alone', { self_send: 1 }, settings, '配送¥1.00起'],
  ['without any rule', { self_send: 1 }, {}, '免配送费'],
  ['by an empty table', byShop, settings, '配送¥1.00起'],
  ['by a broken table', { ...byShop, self_send_ridefee_rules: '{"plt' }, settings, '配送¥1.00起'],
  ['by a table without rows', { ...byShop, self_send_ridefee_rules: '[]' }, {}, '免配送费'],
])('tells a delivery fee %s', (_, fields, current, text) => {
  expect(deliveryFrom(shop(fields), current)).toBe(text)
})

it('lists what a shop offers, in order', () => {
  const rules = [
    { min: 30, money: 5 },
    { min: 60, money: 12 },
  ]
  // A rate of 80 percent reads '8.0折起', and each reduction rule gets its own words in the order
  // given.
  const all = { first_discount: 8, max_dump_rate: '80', sub_deliver_min: 2, break: { rules } }
  const words = ['首单立减8', '8.0折起', '满减配送费', '30减5', '60减12', '正在拼团']
  expect(shopOffers(shop(all))).toEqual(words)
  // A first discount of 0 and a rate of 100 take nothing off, so neither is listed; the group
  // words stay regardless.
  expect(shopOffers(shop({ first_discount: 0, max_dump_rate: 100 }))).toEqual(['正在拼团'])
})

it('tells of a resting shop whether and when it delivers', () => {
  // The start is shown without its seconds, and only for a resting shop that takes orders ahead.
  const open_hours = [{ start_at: '10:00:00', end_at: '10:00:01' }]
  expect(restFacts(shop({ status: 1, is_contract: 1, open_hours }))).toEqual([
    '支持预约',
    '10:00配送',
  ])
  expect(restFacts(shop({ status: '1' }))).toEqual(['不支持预约'])
  expect(restFacts(shop({ status: 0, open_hours }))).toEqual([])
})

describe('a group meal', () => {
  const meal = { good: { id: 1, title: '', price: 9 }, price: 6, people_count: 3 }

  // `min_send_limit` goes before `send_limit` unless it is 0, so 20 wins over 25. Stock is told
  // only in mode 2 and above 0.
  it.each([
    [{ stock_mode: 2, stocks: '5' }, { min_send_limit: 0, send_limit: 25 }, '25分钟内送达 剩余5份'],
    [{ stock_mode: 2, stocks: '0' }, { min_send_limit: 20, send_limit: 25 }, '20分钟内送达'],
    [{ stock_mode: 1, stocks: 5 }, { send_limit: 0 }, ''],
    [{}, null, ''],
  ])('%o of a shop with %o', (stock, shop, words) => {
    // With no words expected the template ends in a space, which `trim` removes.
    expect(mealFacts({ ...meal, ...stock, shop }, 12).join(' ')).toBe(`已拼12份 ${words}`.trim())
  })

  it('names the size of its groups, unless buyers choose it', () => {
    expect([groupSize(meal), groupSize({ ...meal, group_mode: '2' })]).toEqual(['3人团', '自选团'])
  })
})

describe('the channel', () => {
  const { tab, category, sort, type, refresh } = changes
  // Each expected text is category, sort and word; a trailing space means that the word was
  // cleared. A word survives only if typed after the last change of tab, category or sort, while
  // pulling to refresh keeps it.
  it.each<[string, Partial<Wish>[], string]>([
    ['searches within a category and an order', [category(3), sort(2), type('面')], '3 price 面'],
    [
      'forgets the word for another category',
      [sort(1), type('面'), category(4)],
      '4 success_count ',
    ],
    ['forgets the word for another order', [category(4), type('面'), sort(3)], '4 people_count '],
    [
      'keeps all but the word across tabs',
      [category(4), sort(2), type('面'), tab(1), tab(0)],
      '4 price ',
    ],
    [
      'drops only the category when pulled',
      [category(4), sort(2), type('面'), refresh()],
      '0 price 面',
    ],
  ])('%s', (_, steps, asked) => {
    // Steps are merged from left to right, so later ones win. The spread keeps them from altering
    // the shared `freshWish`. This `sort` is the query's value and hides the control of the same
    // name.
    const { cate_id, sort, keyword } = goodsQuery(Object.assign({ ...freshWish }, ...steps), 1)
    expect([cate_id, sort, keyword].join(' ')).toBe(asked)
  })
})
