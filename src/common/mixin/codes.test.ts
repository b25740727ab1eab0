/*
 * Feeds scanned codes and shared-shop links through the mixin and checks the two effects of each:
 * the zone and inviter that are stored, and the screen that is opened. Only navigation is mocked
 * here, so every case must start from cleared storage and cleared call records.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { clearData, getData, saveData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import { goto, rgoto } from '../fun/navigation'
import { isJumpPages, mixinHandleCommonSceneQrcode } from './codes'

// The rest of the module stays real. `rgoto` must return true, because `openCode` reports success
// only for exactly that value.
vi.mock('../fun/navigation', async load => ({
  ...(await load<object>()),
  goto: vi.fn(),
  rgoto: vi.fn(() => true),
}))

const host = 'https://share.example/rule/buyer/a77?'
const scan = (query: string) => isJumpPages({ q: host + query })

beforeEach(() => {
  clearData()
  vi.clearAllMocks()
})

it('keeps the zone and the inviter of a code, whatever it opens', () => {
  // No screen is registered for this type, so the result is false, yet storing has already
  // happened by then.
  expect(scan('type=unknown&zone_id=9&market_invite_uid=5')).toBe(false)
  expect(goto).not.toHaveBeenCalled()
  expect([getData('zone_id'), getData('market_invite_uid')]).toEqual(['9', '5'])
})

it('takes nothing from a code that should be an id and is none', () => {
  keep({ zone_id: 1 })
  saveData('market_invite_uid', 5)
  // The zone ends in an encoded "。", so 1 stays; the same mark in `table_id` leaves it blank.
  scan('type=shop&id=12&table_id=3。&zone_id=9%E3%80%82&market_invite_uid=undefined')
  expect([getData('zone_id'), getData('market_invite_uid')]).toEqual([1, 5])
  expect(goto).toHaveBeenCalledWith('/pages/shop/shop?shop_id=12&table_id=&scene=scanCode')
})

it('leaves the zone to the top-up screen', () => {
  keep({ zone_id: 1 })
  mixinHandleCommonSceneQrcode(host + 'zone_id=9&page=%252FpagesRecharge%252Fapp-recharge')
  expect(getData('zone_id')).toBe(1)
})

// The cases are a query encoded as a whole, a lone "%", and a repeated key, where the last one
// wins and text after a second "=" is dropped.
it.each([
  ['type%3Dgood%26id%3D5', { type: 'good', id: '5' }],
  ['type=good&id=5&note=50%', { type: 'good', id: '5', note: '50%' }],
  ['id=5=6&id=7=8&&empty', { id: '7', empty: '' }],
])('reads %s', (query, code) => {
  expect(mixinHandleCommonSceneQrcode(host + query)).toEqual(code)
})

// `Rice%2526Co` is decoded down to `Rice&Co`, then encoded once for the new URL.
it.each([
  ['type=shop&id=12&table_id=3', '/pages/shop/shop?shop_id=12&table_id=3&scene=scanCode'],
  ['type=shop&id=12', '/pages/shop/shop?shop_id=12&table_id=&scene=scanCode'],
  ['type=bargainTask&bargain_open_id=4', '/pagesBargain/bargain-task?bargain_open_id=4'],
  ['type=luckyWheel', '/pagesLuckyWheel/lucky-wheel/lucky-wheel'],
  [
    'type=offlineCodePay&shop_id=8&shop_name=Rice%2526Co',
    '/pagesPay/offline-code-pay?shop_name=Rice%26Co&shop_id=8',
  ],
  [
    'type=offlineCodePay&shop_id=8&shop_name=%E6%BB%A1100%%E9%80%81',
    `/pagesPay/offline-code-pay?shop_name=${encodeURIComponent('满100%送')}&shop_id=8`,
  ],
])('opens the screen of %s', (query, url) => {
  expect(scan(query)).toBe(true)
  expect(goto).toHaveBeenCalledExactlyOnceWith(url)
})

it.each([
  [
    'a page beats the kind',
    'type=good&id=5&page=%252Fpages%252Fa',
    '/pages/a?type=good&id=5&page=%2Fpages%2Fa',
  ],
  [
    'a shop group beats the page',
    'type=shopgroup&group_mark=g1&page=/pages/a',
    '/pages/shop/group-shop-list?group_mark=g1',
  ],
])('begins anew where %s', (_, query, url) => {
  scan(query)
  expect(rgoto).toHaveBeenCalledExactlyOnceWith(url)
  expect(goto).not.toHaveBeenCalled()
})

it('goes on to a shared shop', () => {
  // Without `q`, only the jump type "shop" leads anywhere.
  expect(isJumpPages({ jumpType: 'shop', shop_id: '7' })).toBe(true)
  expect(goto).toHaveBeenCalledWith('/pages/shop/shop?shop_id=7')
  expect(isJumpPages({ jumpType: 'other' })).toBe(false)
})
