/*
 * Checks the wording and choices of the storefront's pure functions by giving them literal shops,
 * settings and coupons and comparing the results. Tables spread a few fields over one shared base
 * shop, and lists are often joined into one string so that order is checked along with content.
 * Peak hour cases pass their own clock time, so no result depends on when the tests run. Numbers
 * and numeric strings are mixed on purpose, since both forms must read alike.
 */
import { describe, expect, it } from 'vitest'
import { offerLines, offerTags } from './offers'
import { papersOf, picturesIn } from './papers'
import { peakWarning } from './peak-hours'
import { deliveryName } from './place'
import { shopCouponWords, type ShopCoupon } from './shop-coupon'
import { firstDelivery, shopState } from './state'
import type { Storefront } from './storefront'
import { shopTabs } from './tabs'

/**
 * Status 0 counts as open and as a status that can show a peak warning, and no offer field is set,
 * so whatever a case shows comes from its own fields.
 */
const plain = { id: 1, name: '面馆', status: 0 }

// The kind decides which amounts are read: 2 takes the discount, and other kinds take the money,
// where "5.00" becomes 5. Kind 0 has no minimum at all, and its condition text leaves the amount
// out.
it.each([
  [
    { kind: 2, discount: '8.5', min_money: '30.00', expired_at: 0 },
    '8.5折|满30元，打8.5折|永久有效',
  ],
  [{ kind: 1, money: '5.00', min_money: '20.00', lifetime: 7 }, '¥5|满¥20使用|有效期：7天'],
  [{ kind: 0, money: '3.50', expired_at: null, lifetime: 3 }, '¥3.5|无门槛抵扣券|有效期：3天'],
])('a coupon %j reads %s', (coupon, words) => {
  // The joined text follows the order in which shopCouponWords lists its properties: value,
  // condition, validity. Reordering them there breaks this.
  expect(Object.values(shopCouponWords(coupon as unknown as ShopCoupon)).join('|')).toBe(words)
})

// Both ends are exclusive, so 11:00:00 and 13:00:00 are not busy. A range from 22:00 to 02:00 runs
// over midnight and must hold at 23:00 as well as at 01:00 of the same date.
it.each([
  ['11:00', '13:00', '12:00:00', true],
  ['11:00', '13:00', '11:00:00', false],
  ['11:00', '13:00', '13:00:00', false],
  ['22:00', '02:00', '23:00:00', true],
  ['22:00', '02:00', '01:00:00', true],
  ['22:00', '02:00', '03:00:00', false],
])('from %s to %s, %s is busy: %s', (start_at, end_at, clock, isBusy) => {
  const shop = { ...plain, peak_hours: [{ start_at, end_at }] }
  // With no message from shop or settings the warning is still the bare prefix, so a non-empty
  // text is enough to mean busy.
  expect(peakWarning(shop, {}, new Date(`2026-05-01T${clock}`)) !== '').toBe(isBusy)
})

it.each([
  [{ peak_message: '出餐慢' }, '高峰时段出餐慢'],
  [{ peak_message: '', status: '6' }, '高峰时段请耐心等待'],
  [{ status: 2 }, ''],
  [{ peak_hours: null }, ''],
])('at noon a shop with %j says "%s"', (more, text) => {
  // The case's fields come last so that they can replace the status and even the peak hours, as
  // the null row does.
  const shop = { ...plain, peak_hours: [{ start_at: '11:00', end_at: '13:00' }], ...more }
  const noon = new Date('2026-05-01T12:00')
  expect(peakWarning(shop as Storefront, { app_peakshow: '请耐心等待' }, noon)).toBe(text)
})

// The scene matters only if there are deals: with 0 of them, "localGroup" still gives the menu
// tab, while with 3 the deals take its place.
it.each([
  [0, '', {}, '点餐 评价 商家'],
  [3, '', { client_goods_list_title: '选购' }, '选购 团购 评价 商家'],
  [3, 'localGroup', {}, '团购 评价 商家'],
  [0, 'localGroup', { show_order_comment: '0' }, '点餐 商家'],
])('with %i deals in scene "%s" and %j the tabs are %s', (deals, scene, settings, names) => {
  const tabs = shopTabs({ ...plain, local_group_count: deals }, settings, scene)
  expect(tabs.map(({ name }) => name).join(' ')).toBe(names)
})

describe('the offers of a shop', () => {
  const lines = (shop: object) =>
    offerLines(shop as Storefront).map(({ tag, text }) => `${tag}|${text}`)

  it('are told in short and at length, each in its order', () => {
    // Leaving out the goods of the group at 20 yuan gives it no gift names, so only the group at
    // 40 produces a line.
    const gift = (title: string) => ({ good: { title, unit: '份' }, quantity: 1 })
    const coupons = (...names: string[]) => names.map(name => ({ coupon: { name }, num: 2 }))
    const shop = {
      ...plain,
      shop_discount_status: '1',
      shop_discount: 8.8,
      shop_gift_status: 1,
      shop_gift_groups: [{ min_money: 20 }, { min_money: 40, goods: [gift('蛋'), gift('汤')] }],
      first_discount: '5.00',
      max_dump_rate: 85,
      break: {
        rules: [
          { min: 45, money: 8 },
          { min: 25, money: 3 },
        ],
        limit_order_types: ['3', '4'],
      },
      sub_delivers: [{ min: 30, money: 2 }],
      reduce_ridefees: [{ min: 50, money: 1 }],
      agency_shop_pay_return_config: { rules: [{ money: 30, coupons: coupons('午餐券', '茶券') }] },
      shop_pay_return_config: { rules: [{ money: 60, coupons: coupons('回头券') }] },
      extra: {
        open_agency_pay_return_coupon: 1,
        open_shop_pay_return_coupon: 1,
        month_card_max_discount: 6,
      },
    }
    // Each reduction rule has a tag of its own here, whereas offerLines joins both rules into one
    // line. The two delivery reductions, in contrast, share one tag but take two lines.
    expect(offerTags(shop).join(' ')).toBe(
      '全店8.8折起 满赠商品 平台返券 店铺返券 首单立减5 8.5折起 45减8 25减3 配送费减免',
    )
    expect(lines(shop)).toEqual([
      '折|全店8.8折起',
      '赠|满40元，赠送蛋1份；汤1份',
      '首|首单立减5元',
      '折|折扣商品8.5折起',
      '减|满45减8，满25减3',
      '|生效类型：打包带走、到店堂食',
      '减|配送费：满30减2',
      '减|站点补贴配送费：满50减1',
      '省|开通省钱卡，下单立减6元',
      '返|下单满30元，返午餐券2张，茶券2张',
      '返|下单满60元，返回头券2张',
    ])
  })

  // The rates 0 and 100 lie just outside the open range that counts as a discount. offerLines
  // builds its texts before it drops those that don't hold, so missing and null fields must not
  // make it throw.
  it.each<object>([
    { max_dump_rate: 0, first_discount: '0.00', break: [] },
    { max_dump_rate: 100, shop_pay_return_config: { rules: [{ money: 1, coupons: [] }] } },
    { sub_delivers: null, reduce_ridefees: null, shop_gift_groups: null, break: null },
  ])('are none with %j', more => {
    const shop = { ...plain, ...more }
    expect([...offerTags(shop), ...lines(shop)]).toEqual([])
  })
})

// Status 0 wins over is_contract, and status 1 is bookable only with is_contract 1. Status 6 has
// no label, so there is no state object at all.
it.each([
  [0, 1, '营业中', ''],
  [1, 1, '可预约', '17:45'],
  [1, 0, '休息中', ''],
  [3, 1, '整顿中', ''],
  [6, 1, undefined, ''],
])('a shop in state %s/%s is %s', (status, is_contract, word, first) => {
  // The delivery time is set in each case, which shows that the status and is_contract alone
  // decide whether it is told.
  const shop = { id: 1, name: '面馆', status, is_contract, fast_order_delivery_time: '17:45' }
  expect(shopState(shop)?.word).toBe(word)
  expect(firstDelivery(shop)).toBe(first)
})

// self_send is checked first, so 1 hides site_send. A missing self_send is not taken for 0 and
// gives no name.
it.each([
  [{ self_send: '0', site_send: 0 }, '自取'],
  [{ self_send: 0, site_send: 1 }, '专送'],
  [{ self_send: 1, site_send: 0 }, '商家'],
  [{}, ''],
])('a shop with %j delivers by "%s"', (ways, name) => {
  const names = {
    platform_fetch_name: '自取',
    platform_delivery_name: '专送',
    shop_self_send_name: '商家',
  }
  expect(deliveryName({ ...plain, ...ways }, names)).toBe(name)
})

it.each([
  ['facade', 'a.png b.png'],
  ['license', 'c.png'],
  ['', 'c.png'],
])('the papers "%s" of a shop are %s', (type, paths) => {
  // Splitting this gives four parts, two of them blank because of the double and the trailing
  // comma; picturesIn must drop those.
  const extra = { facade_urls: 'a.png,,b.png,' }
  const shop = { ...plain, extra, licences: [{ image: 'c.png' }, { image: '' }] }
  expect(picturesIn(papersOf(shop, type)).join(' ')).toBe(paths)
  // Null pictures of either type become an empty list instead of failing.
  expect(
    picturesIn(papersOf({ ...plain, extra: { facade_urls: null }, licences: null }, type)),
  ).toEqual([])
})
