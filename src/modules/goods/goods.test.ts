/*
 * Small records run through the module's checks for buying, price, labels, tags and display facts.
 * Each case spreads a few fields over the same base goods and shop into new objects, so cases
 * share data without changing it and can run in any order. Numbers and numeric strings are mixed
 * on purpose, since a field may hold either. Many expected texts come from the locale, so they
 * hold only while its language is Chinese.
 */
import { describe, expect, it } from 'vitest'
import type { Goods, Shop } from '.'
import {
  dealsOf,
  goodsFacts,
  myMixinBuyBtnName,
  myMixinBuyBtnNameProxy,
  myMixinComputedDumoMoney,
  myMixinHandleOrderType,
  myMixinIsCanBuy,
  myMixinIsCanBuyProxy,
  myMixinTagName,
  withoutIdleDeal,
} from '.'

/**
 * Sellable as it stands: no stock, member or sale hour fields are set. The price is a string
 * because unreduced goods must show it as it came, "10.00" and not 10.
 */
const goods: Goods = { id: 1, title: '面', price: '10.00', status: 0 }
const shop: Shop = { id: 2, name: '面馆', status: 0 }
const spec = { id: 1, name: '大' }
const group = { status: 1, price: 6, people_count: 3 }

// Ids are looked up as object keys, so '3' and 4 both match. A list of five counts as no limit and
// gives an empty text.
it.each([
  [undefined, ''],
  [['3', 4], '打包带走、到店堂食'],
  [['1', '2', '3', '4', '5'], ''],
])('names the kinds of orders %j', (limit_order_types, text) => {
  expect(myMixinHandleOrderType({ limit_order_types })).toBe(text)
})

// Stock of 0 blocks a sale only when `open_good_stocks` is 1. The second flag of
// `shop_vip_property` shuts out non-members. Taking orders ahead rescues a resting shop (status 1)
// but not a closed one (status 4).
it.each<[string, Partial<Goods>, Partial<Shop>, boolean]>([
  ['ordinary goods', {}, {}, true],
  ['goods without stock', { open_good_stocks: '1', good_stocks: '0' }, {}, false],
  ['goods whose stock does not count', { good_stocks: 0 }, {}, true],
  ['goods for members', { shop_vip_property: [0, 1] }, { open_shop_vip: 1 }, false],
  ['goods for a member', { shop_vip_property: [0, 1] }, { open_shop_vip: 1, is_shop_vip: 1 }, true],
  ['goods off the shelf', { status: 1 }, {}, false],
  ['breakfast at noon', { is_sale_time: 1, in_sale_time: 0 }, {}, false],
  ['from a resting shop', {}, { status: 1, is_contract: 0 }, false],
  ['ahead, from a resting shop', {}, { status: '1', is_contract: '1' }, true],
  ['from a closed shop', {}, { status: 4, is_contract: 1 }, false],
])('sells %s: %#', (_, record, state, canBuy) => {
  expect(myMixinIsCanBuy({ ...goods, ...record }, { ...shop, ...state })).toBe(canBuy)
})

// The special price goes before a deal, so 8.5 is shown and not the group's 6. A local group deal
// counts only with status 1, else the price falls back to 10. A bargain's lowest price is never
// the one shown here.
it.each<[Partial<Goods>, number]>([
  [{}, 10],
  [{ is_dump: 1, dump_money: '8.50', market_type: 2, groupon: group }, 8.5],
  [{ market_type: '2', groupon: group }, 6],
  [{ type: 'LOCAL_GROUP', local_group: { status: 1, price: 7 } }, 7],
  [{ type: 'LOCAL_GROUP', local_group_good: { status: 0, price: 7 } }, 10],
  [{ market_type: 7, bargain: { min_price: 1 } }, 10],
])('shows the price of %j', (record, price) => {
  expect(myMixinComputedDumoMoney({ ...goods, ...record })).toBe(price)
})

describe('the buy button', () => {
  // The last two columns are the labels for "icon" and "default". A list puts the deal first, the
  // goods screen the choice: a bargain with specs gives '去砍价' and '选规格'. Within the choice, a
  // minimum quantity hides the specs until one piece is in the cart.
  it.each<[Partial<Goods>, number, string, string]>([
    [{}, 0, '', '+加入购物车'],
    [{}, 1, '', ''],
    [{ specs: [spec] }, 1, '选规格', '选规格'],
    [{ type: 'GROUP', specs: [spec] }, 0, '选套餐', '选套餐'],
    [{ market_type: 7, specs: [spec] }, 0, '去砍价', '选规格'],
    [{ market_type: 3 }, 1, '去秒杀', '立即购买'],
    [{ market_type: 2, groupon: group }, 1, '3人成团', '去开团'],
    [{ market_type: 2, groupon: { group_mode: 2 } }, 0, '自选团', '去开团'],
    [{ type: 'LOCAL_GROUP' }, 0, '去抢购', '+加入购物车'],
    [{ dump_starts: 2, is_dump: 1, specs: [spec] }, 0, '2份起购', '2份起购'],
    [{ dump_starts: 2, is_dump: 1, specs: [spec] }, 1, '选规格', '选规格'],
    [{ dump_starts: 0, good_starts: 3 }, 0, '3份起购', '3份起购'],
  ])('of %j with %i in the cart', (record, inCart, icon, other) => {
    // `as const` keeps the modes as literals, which the `mode` parameter demands; their order must
    // match the two expected columns.
    const names = (['icon', 'default'] as const).map(mode =>
      myMixinBuyBtnName({ ...goods, ...record }, inCart, mode),
    )
    expect(names).toEqual([icon, other])
  })
})

it('lets a runner buy without deals, members or sale hours, but only from an open shop', () => {
  const deal = { ...goods, market_type: 3, shop_vip_property: [0, 1], is_sale_time: 1 }
  // The first shop is for members, which a runner's purchase ignores. The second would sell ahead
  // to an ordinary customer, but here only status 0 will do.
  const states = [{ open_shop_vip: 1 }, { status: 1, is_contract: 1 }]
  expect(states.map(state => myMixinIsCanBuyProxy(deal, { ...shop, ...state }))).toEqual([
    true,
    false,
  ])
  expect(myMixinBuyBtnNameProxy(deal, 0, 'icon')).toBe('')
  expect([0, 1].map(inCart => myMixinBuyBtnNameProxy(deal, inCart))).toEqual(['+加入购物车', ''])
})

// Only the bargain's tag goes before the one for new customers; a flash deal's tag gives way to
// it.
it.each([
  [{ market_type: 7, is_new_buy: 1 }, '砍一刀'],
  [{ market_type: 3, is_new_buy: 1 }, '限新用户'],
  [{ market_type: 4 }, '聚优惠'],
  [{ market_type: 0 }, ''],
])('tags %j', (record, tag) => {
  expect(myMixinTagName({ ...goods, ...record })).toBe(tag)
})

// A deal whose record is missing or has status 0 turns into type 0, while a bargain keeps 7
// without a record. The string '2' must come out as a number, as `toBe` is strict.
it.each([
  [{ market_type: '2', groupon: group }, 2],
  [{ market_type: 2 }, 0],
  [{ market_type: 3, seckill: { status: 0 } }, 0],
  [{ market_type: 7 }, 7],
])('takes the market type of %j for %i', (record, type) => {
  expect(withoutIdleDeal({ ...goods, ...record }).market_type).toBe(type)
})

it('knows that a local group deal may come with another one', () => {
  const both = { market_type: '3', type: 'LOCAL_GROUP' }
  expect([both, { ...both, market_type: 0 }, { market_type: 1 }].map(dealsOf)).toEqual([
    ['seckill', 'localGroup'],
    ['localGroup'],
    [],
  ])
})

// A visible members' price sets the discount: 7 of 10 gives '7.0折', although 8 is the price shown.
// Otherwise special goods use `dump_rate`, so 85 gives '8.5折'. A price of 0 or 0.01 is still a
// reduction but names no discount. The last rule gives the lowest price for buying more, and 10 is
// the highest stock that counts as low.
it.each<[string, Partial<Goods>, Partial<Shop>, object]>([
  [
    'a special price',
    { is_dump: 1, dump_money: 8.5, dump_rate: 85 },
    {},
    { price: 8.5, formerPrice: '10.00', discount: '8.5折' },
  ],
  [
    'a price for members',
    { is_dump: 1, dump_money: 8, shop_vip_money: 7, shop_vip_property: [0] },
    { open_shop_vip: 1 },
    { price: 8, memberPrice: 7, discount: '7.0折' },
  ],
  [
    'a deal that costs nothing',
    { market_type: 3, seckill: { status: 1, price: 0 } },
    {},
    { price: 0, formerPrice: '10.00', discount: '' },
  ],
  [
    'deals that cost next to nothing',
    { market_type: 3, seckill: { status: 1, price: 0.01 } },
    {},
    { price: 0.01, discount: '' },
  ],
  ['no reduction', {}, {}, { price: '10.00', formerPrice: '', discount: '', notes: [] }],
  [
    'pieces that get cheaper',
    {
      buyMoreDiscount: {
        discount_rules: [
          { count: 2, discount: 0.9, price: 9 },
          { count: 3, discount: 0.8, price: 8 },
        ],
      },
    },
    {},
    { lowest: { buyMore: '最低8.0折', bargain: '' } },
  ],
  ['little stock', { open_good_stocks: 1, good_stocks: 10 }, {}, { stock: '库存仅剩10' }],
  ['enough stock', { open_good_stocks: 1, good_stocks: 11 }, {}, { stock: '' }],
])('tells of %s', (_, record, state, facts) => {
  expect(goodsFacts({ ...goods, ...record }, { ...shop, ...state }, {})).toMatchObject(facts)
})

it('tells a search result’s stock plainly, and no price for members', () => {
  // On the shop's own screen this member would see 7 and its discount. A search result drops that
  // price, so the discount falls back to `dump_rate`: 80 gives '8折'.
  const found = { ...goods, is_dump: 1, dump_money: 8, dump_rate: 80, shop_vip_money: 7 }
  const low = { open_good_stocks: 1, good_stocks: 3 }
  expect(
    goodsFacts({ ...found, ...low }, { ...shop, open_shop_vip: 1, is_shop_vip: 1 }, {}, true),
  ).toMatchObject({ stock: '库存3', memberPrice: '', discount: '8折' })
})
