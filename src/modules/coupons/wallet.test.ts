/*
 * Checks what the wallet says of a coupon: where it can be spent, its scope, its note and validity
 * by tab, and what it can be expanded to. The cases are partial coupons, to which the tests add
 * the required `id`.
 */
import { expect, it } from 'vitest'
import { atMost } from './expansion'
import { useScopeText, walletTabs, whereToUse, type WalletCoupon } from './wallet'

const at = new Date(2026, 0, 5, 8, 3).getTime() / 1000
const shops = [{ shop_id: 5 }, { shop_id: 6 }]

// The checks run in order: errands win over a shop, and the coupon's own shop wins over `limits`.
// A `shop_id` of -1 or '' isn't above 0, so `limits` decides.
it.each<[Partial<WalletCoupon>, ReturnType<typeof whereToUse>]>([
  [{ uses: '1', shop_id: 12, limits: shops }, 'errands'],
  [{ shop_id: '12', limits: shops }, [{ shop_id: '12' }]],
  [{ shop_id: -1, limits: shops }, shops],
  [{ shop_id: '', limits: [] }, 'everywhere'],
])('%o is for %o', (coupon, place) => {
  expect(whereToUse({ id: 1, ...coupon })).toEqual(place)
})

it.each<[Partial<WalletCoupon>, string]>([
  [{ use_scope: ['PLATFORM', 'SHOP'], shop_id: 12 }, '仅平台配送，商家配送可用'],
  [{ use_scope: [], shop_id: 12 }, '仅面馆可用'],
  [{ shop_id: -1 }, ''],
])('%o says "%s"', (coupon, text) => {
  expect(useScopeText({ id: 1, shop: { name: '面馆' }, ...coupon })).toBe(text)
})

// An errand's number is read from `run` alone, so the fifth case, which has just an `order`, gets
// an empty note and its text begins with the space.
it.each<[tab: number, Partial<WalletCoupon>, string]>([
  [0, { expired_at: '0' }, '周末可用 永久有效'],
  [0, { expired_at: at }, '周末可用 有效期至：2026-01-05 08:03'],
  [1, { used_at: at, order: { order_id: 77 } }, '订单号：77 使用时间:2026-01-05 08:03'],
  [1, { used_at: at, uses: 1, run: { long_id: 88 } }, '订单号：88 使用时间:2026-01-05 08:03'],
  [1, { used_at: at, uses: 1, order: { order_id: 77 } }, ' 使用时间:2026-01-05 08:03'],
  [2, { expired_at: at }, '周末可用 失效时间:2026-01-05 08:03'],
])('under tab %i, %o reads %s', (tab, more, text) => {
  const coupon = { id: 1, describe: '周末可用', ...more }
  expect(`${walletTabs[tab].note(coupon)} ${walletTabs[tab].validity(coupon)}`).toBe(text)
})

// '0.00' is a non-empty text but not above 0 as a number, so `money_high` stays 9; without
// `open_min_money` the threshold stays 20, not 30.
it.each([
  [{ money_high: 9 }, { money: 9, min_money: 20, rises: false }],
  [
    { money_high: 9, show_money_high: '0.00', show_min_money_high: 30 },
    { money: 9, min_money: 20 },
  ],
  [
    { money_high: 9, show_money_high: 12, open_min_money: '1', show_min_money_high: 30 },
    { money: 12, min_money: 30, rises: true },
  ],
])('by the rule %o, a coupon from 20 yuan becomes %o', (content, most) => {
  expect(atMost({ id: 1, min_money: 20, expansion: { content } })).toMatchObject(most)
})
