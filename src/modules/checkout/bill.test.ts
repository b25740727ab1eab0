/*
 * Checks the figures and texts of the checkout's bill, from sums and fees through discount and
 * coupon rows to rewards. Each case builds a checkout from the fixture, lays a server price and a
 * few changes over it, and passes it to a function that returns what the screen shows. The
 * expected values are mostly finished display texts, so rounding, signs and wording are covered
 * together with the arithmetic.
 */
import { describe, expect, it } from 'vitest'
import { couponRow, discountLines } from './discounts'
import { cartOf, checkoutWith, line, type Changes } from './fixture'
import { linePrice } from './line-price'
import { calcSubtotal, calcSumOrderFee, deliveryFees, packingFee, saved } from './price'
import { giftRulesText, monthCardOffer, returnOffers } from './rewards'
import { FETCH, noAddress, SHIPPING, type Checkout } from './state'

/**
 * The price reply goes in first, so a case names only the fields it depends on, and `more` can
 * change the rest of the checkout.
 */
const priced = (priceErrAllData: Checkout['priceErrAllData'], more: Changes = {}) =>
  checkoutWith({ priceErrAllData, ...more })

it('has a bill for a price whose discounts are null', () => {
  const price = { sum_order_fee: 25, sum_rider_fee: 0 }
  expect(discountLines(priced({ ...price, discounts: null }))).toEqual(discountLines(priced(price)))
})

describe('sums', () => {
  // The first total is 30 + 5 + 2 = 37, and the subtotal leaves out the rider's 5. With TabCur 2
  // the subtotal leaves out ship_fee instead, 50 - 8 = 42; without it, ship_fee changes neither
  // sum. An empty price gives '0' as total but '0.00' as subtotal.
  it.each([
    [priced({ sum_order_fee: 30, sum_rider_fee: 5, force_show_order_fee: 2 }), '37.00', '32.00'],
    [priced({ sum_order_fee: 50, sum_rider_fee: 0, ship_fee: 8 }, { TabCur: 2 }), '50.00', '42.00'],
    [priced({ sum_order_fee: 50, sum_rider_fee: 0, ship_fee: 8 }), '50.00', '50.00'],
    [priced({ sum_order_fee: 25 }), '25.00', '25.00'],
    [priced({}), '0', '0.00'],
  ])('total and subtotal, case %#', (checkout, total, subtotal) => {
    expect([calcSumOrderFee(checkout), calcSubtotal(checkout)]).toEqual([total, subtotal])
  })

  // 25 plus a text that is no number would be NaN, which must not reach the screen.
  it('shows a total that is no number as 0', () => {
    expect(calcSumOrderFee(priced({ sum_order_fee: 25, sum_rider_fee: '待定' as never }))).toBe('0')
  })

  // Stored value is the customer's own money, so 6 - 1 = 5 is what counts as saved.
  it('does not count stored value as saved', () => {
    expect(saved({ discounts: { member_store_value_discount: '1' } }, 6)).toBe('5.00')
    expect(saved({}, '6')).toBe('6.00')
  })

  // With open_car_pocket on, the two pocket fees add up to 1.5 + 0.5 = 2. Without it the same
  // price falls back to the fee in the shop's order_info, and a fee of zero gives no row at all.
  it('takes the packing of pockets only at a shop that has them', () => {
    const price = {
      car_pocket: { packfee: '1.5', packfee_additional: '0.5' },
      shops: [{ order_info: { packfee: 1 } }],
    }
    const inPockets = priced(price, { shop: { open_car_pocket: '1' } })
    expect(packingFee(inPockets)).toEqual({ label: '打包费', amount: '2.00' })
    expect(packingFee(priced(price))).toEqual({ label: '总打包费', amount: '1.00' })
    expect(packingFee(priced({ shops: [{ order_info: { packfee: '0.00' } }] }))).toBeUndefined()
  })
})

describe('delivery fees', () => {
  const rain = { title: '雨天', fee: 1 }
  const price = {
    sum_rider_fee: 4,
    ship_fee: 8,
    rider_discount: 2,
    roads: { tips: [rain] },
    preinstall_address_name: '3栋',
    preinstall_address_price: '1.5',
  }

  // Only the named parts are compared, which is why the first two cases can check the total and
  // the extras of the same checkout separately. The address surcharge disappears when its setting
  // is '0', and shipping charges ship_fee in place of the rider's fee.
  it.each<[Changes, object]>([
    [{}, { total: { label: '总配送费', amount: 4, note: '已减¥2配送费' } }],
    [{}, { extras: [rain, { title: '3栋', fee: '1.5' }] }],
    [{ settingsInfo: { show_order_default_address_fee: '0' } }, { extras: [rain] }],
    [{ TabCur: SHIPPING }, { total: { label: '快递费', amount: 8 } }],
  ])('are listed for %j', (changes, fees) => {
    expect(deliveryFees(priced(price, changes))).toMatchObject(fees)
  })

  // The second price still carries the rain tip of 1, yet the tip alone doesn't bring up the card.
  it('have no total for fetching, and no card where nothing is charged or taken off', () => {
    expect(deliveryFees(priced(price, { TabCur: FETCH }))).not.toHaveProperty('total')
    expect(deliveryFees(priced({ sum_rider_fee: 0, roads: price.roads }))).toBeUndefined()
  })
})

describe('discount lines', () => {
  // One rule serves all three shop reductions, so 满20减3 turns up in each of their rows.
  const rules = [{ min: 20, money: 3 }]
  const shop = { break: { rules }, sub_delivers: rules, reduce_ridefees: rules }
  // Joins a row into one string of label, amount and rules. A row without rules simply ends after
  // its amount.
  const told = (checkout: Checkout) =>
    discountLines(checkout).map(({ label, amount, rules }) => [label, amount, ...rules].join(' '))

  // The platform subsidy is '0.00' and still listed, as -¥0, because rows with shop rules depend
  // on the rules and not on the amount. The rows above it that have no shop rules are there
  // because their amounts are positive.
  it('come in their order, each with its rules', () => {
    const price = {
      show_break_discount: 1,
      discounts: {
        first_discount: 5,
        bargain_discount: 4,
        shop_break: 3,
        vip_level_good_fee_discount: 2,
      },
      vip_level_good_fee_rule: [{ min: 10, max: 50, discount: 2 }],
      vip_level_rider_fee_discount: 1,
      shop_sub_deliver_money: '1.50',
      agency_reduce_ridefee_money: '0.00',
    }
    expect(told(priced(price, { shop }))).toEqual([
      '首单立减 -¥5',
      '砍价优惠 -¥4',
      '满减优惠 -¥3 满20减3',
      '抵扣商品费 -¥2 满10-50减2',
      '抵扣配送费 -¥1',
      '店铺满减配送费 -¥1.50 满20减3',
      '平台补贴配送费 -¥0 满20减3',
    ])
  })

  // Fetching removes both delivery reductions although the shop has rules for them, so exactly one
  // row is left. A special-price line in the cart turns its -¥0 into the reason.
  it.each([
    [0, '满减优惠 -¥0 满20减3'],
    [1, '满减优惠 与折扣商品互斥 满20减3'],
  ])('say why a fetched order has no full reduction (special price: %s)', (is_dump, text) => {
    const cart = cartOf(line(7, { is_dump }))
    expect(told(priced({ show_break_discount: 1 }, { shop, cart, TabCur: FETCH }))).toEqual([text])
  })

  // The shop's rules alone would be enough for rows, but without a price there is no bill to put
  // them in.
  it('are gone after a refused price', () => {
    expect(told(priced({}, { shop }))).toEqual([])
  })
})

const held = { isAvailableCoupon: true, usedCouponInfo: { id: 9 } }
// The first case holds a usable coupon and still shows the refusal, which takes precedence. A used
// coupon without a discount in the price reads -¥0. A missing address matters only when the order
// isn't fetched.
it.each<[Changes, string]>([
  [{ ...held, priceErrAllData: { can_use_coupon: '0', disable_coupon_msg: '不同享' } }, '不同享'],
  [{ ...held, priceErrAllData: { discounts: { coupon_discount: '5.00' } } }, '-¥5.00'],
  [{ ...held, priceErrAllData: {} }, '-¥0'],
  [{ isAvailableCoupon: true }, '使用优惠券'],
  [{ addressInfo: noAddress() }, '请选择收货地址'],
  [{ addressInfo: noAddress(), TabCur: FETCH }, '无可用优惠券'],
  [{}, '无可用优惠券'],
])('the coupon row, case %#', (changes, text) => {
  expect(couponRow(checkoutWith(changes)).text).toBe(text)
})

const bargain = { query: { from: 'bargain' } }
const limited = { is_dump: '1', dump: 1, dump_limit: 2, unit: '碗' }
// 8.00 out of 10.00 gives 8.0折. Equal prices, 0.00 and 0.01 show no rate. The purchase limit needs
// `dump` as well as `dump_limit`. A line from a bargain shows the original 10.00 once the bill has
// a bargain discount of its own, and 8.00 otherwise.
it.each<[object, Checkout, object]>([
  [{ cuPrice: '10.00' }, checkoutWith(), { amount: '10.00' }],
  [limited, checkoutWith(), { amount: '8.00', rate: '8.0折', limit: '限购2碗' }],
  [{ ...limited, dump: 0 }, checkoutWith(), { amount: '8.00', rate: '8.0折' }],
  [{ cuPrice: '0.00' }, checkoutWith(), { amount: '0.00', rate: '' }],
  [{ cuPrice: '0.01' }, checkoutWith(), { amount: '0.01', rate: '' }],
  [{}, priced({ discounts: { bargain_discount: 2 } }, bargain), { amount: '10.00' }],
  [{}, priced({}, bargain), { amount: '8.00', rate: '8.0折' }],
])('the price of a line, case %#', (more, checkout, shown) => {
  const bought = line(7, { cuPrice: '8.00', original_total_price: '10.00', ...more })
  expect(linePrice(bought, checkout)).toEqual(shown)
})

describe('rewards', () => {
  it('spells out the gifts', () => {
    const gift = (title: string, quantity: number) => ({ good: { title, unit: '杯' }, quantity })
    const groups = [
      { min_money: 30, goods: [gift('可乐', 1)] },
      { min_money: 60, goods: [gift('可乐', 2), gift('红茶', 1)] },
    ]
    expect(giftRulesText(groups)).toBe('满30元，赠送可乐1杯；\n满60元，赠送可乐2杯，红茶1杯；\n')
  })

  // Each side has its own timing text: 'done' means after completion, and no type means after
  // payment. A difference of '4' is passed on as what is missing, while '0.00' with no coupons or
  // rules yields no offer.
  it('keeps the coupons of the operator and of the shop apart', () => {
    const rules = [{ money: 60, coupons: [] }]
    const coupons = [{ name: '红包', num: 2 }]
    const price = {
      agency_order_pay_return_coupons: coupons,
      agency_order_pay_return_type: 'done',
      shop_order_pay_return_diff_money: '4',
    }
    expect(returnOffers(priced(price, { shop: { shop_pay_return_config: { rules } } }))).toEqual([
      { label: '平台下单返券', coupons, when: '完成订单后返券', rules: [] },
      { label: '店铺下单返券', coupons: [], when: '支付成功后返券', missing: '4', rules },
    ])
    expect(returnOffers(priced({ shop_order_pay_return_diff_money: '0.00' }))).toEqual([])
  })

  // Amounts come in thousandths, so 990 is shown as 0.99. The first price holds only at a
  // buy_count of 0 and only if it isn't 0 itself; otherwise 1990 applies. custom_save_money
  // replaces save_money.
  it.each([
    [{ buy_count: 0 }, { costs: '0.99', saves: '30.00' }],
    [
      { buy_count: 1, custom_save_money: 50_000 },
      { costs: '1.99', saves: '50.00' },
    ],
    [{ buy_count: 0, first_pay_fee: 0 }, { costs: '1.99' }],
  ])('offers the savings card %j', (card, offer) => {
    const usual = { first_pay_fee: 990, pay_fee: 1990, save_money: 30_000 }
    expect(monthCardOffer({ ...usual, ...card })).toMatchObject(offer)
  })
})
