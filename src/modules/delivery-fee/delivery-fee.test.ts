/*
 * Checks the lines of a delivery fee, the distance shown with it and the cards of rules that
 * explain it. Lines and cards are flattened to short texts first, so that a case shows order, sign
 * and note at once.
 */
import { expect, it } from 'vitest'
import { distanceOf, feeLines, ruleCards, type FeeDetail } from '.'

const surcharges = {
  period_hour: { price: '2.00', start_at: '22:00', end_at: '06:00' },
  promote: { price: '3.00' },
}
const gate = { preinstall_address_name: '北门', preinstall_address_price: 1.5 }

// The second case has prices for both surcharges, but neither is switched on, and its distance fee
// of '0.00' is dropped. In the third both are switched on, but no price came with them.
it.each<[FeeDetail, string[]]>([
  [
    {
      roads: {
        summary: {
          ...surcharges,
          distance_fee: '1.00',
          basic_send_price: 4,
          open_period_hours: '1',
          open_price_promote: 1,
          preinstall_address_price: '0.50',
          sub_deliver_money: '2.50',
        },
        tips: [{ title: '雨天', fee: 1 }],
      },
      preinstallAddress: gate,
    },
    [
      '里程费 1.00',
      '基础配送费 4',
      '雨天 1',
      '时段加价 2.00（22:00-06:00）',
      '商品价格加价 3.00',
      '配送额外费用 0.50',
      '满减配送费 -2.50',
      '北门 1.5',
    ],
  ],
  [{ roads: { summary: { ...surcharges, distance_fee: '0.00', open_period_hours: '0' } } }, []],
  [{ roads: { summary: { open_period_hours: 1, open_price_promote: 1, promote: {} } } }, []],
  [{ roads: { summary: null, tips: null }, preinstallAddress: gate }, ['北门 1.5']],
])('lists only what is charged, case %#', (detail, lines) => {
  const read = feeLines(detail).map(
    ({ label, amount, isOff, note = '' }) => `${label} ${isOff ? '-' : ''}${amount}${note}`,
  )
  expect(read).toEqual(lines)
})

// The first part's 99 is never shown: the second part's 2500 metres give 2.50km, and without a
// second part the text is empty.
it.each([
  [[{ distances: 99 }, { distances: '2500' }], '2.50km'],
  [[{ distances: 99 }], ''],
])('tells the distance from the shop to the customer: %j', (parts, text) => {
  expect(distanceOf({ roads: { parts } })).toBe(text)
})

/**
 * Splitting at "\r" and "\n" leaves empty and blank pieces here, which must not show up as rules.
 */
const settings = {
  app_priceshow: ['甲\r\n\r\n乙', ' \n丙'],
  app_shop_priceshow: ['服务费'],
  open_shop_order_rule: '1',
  except_shop_order_ship_ids: [8],
}
const byShop = { self_send: '1', open_self_send_ridefee: '1', shop_id: '7' }

// Shop 8 is excepted, so the operator's rules for shops are left out, yet special rules still
// appear for it. They replace the operator's usual rules, not the shop's own.
it.each([
  [{ self_send: '0' }, {}, [], '平台收取:甲,乙,丙'],
  [{ self_send: '0' }, {}, ['特别'], '平台收取:特别'],
  [{}, { app_priceshow: undefined }, [], ''],
  [byShop, {}, [], '商家收取:起步,加价 平台收取:服务费'],
  [{ ...byShop, open_self_send_ridefee: '0' }, {}, [], '平台收取:服务费'],
  [{ ...byShop, shop_id: '8' }, {}, [], '商家收取:起步,加价'],
  [byShop, { open_shop_order_rule: 0 }, [], '商家收取:起步,加价'],
  [{ ...byShop, shop_id: '8' }, {}, ['特别'], '商家收取:起步,加价 平台收取:特别'],
])('shows the rules for %j, settings %j, special rules %j', (query, changed, special, shown) => {
  const detail = { roads: { order_costs_diy_rule: special }, selfSendRidefeeRules: '起步\n\n加价' }
  const cards = ruleCards(detail, query, { ...settings, ...changed })
  expect(cards.map(({ tag, rules }) => `${tag}:${rules}`).join(' ')).toBe(shown)
})
