// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { clearData, getData, type Stored } from './storage'

/**
 * Writes past `saveData`, straight under the prefixed key. `getData` would prefer a copy in memory
 * or sessionStorage, so `clearData` must have removed those before each case.
 */
function read(key: keyof Stored, value: unknown) {
  localStorage.setItem('tovira.' + key, JSON.stringify(value))
  return getData(key)
}

/**
 * These three are sound as they stand. The tables spread them and spoil one part, so that this
 * part alone explains why a variant is refused.
 */
const line = { id: '7', count: 1, cPrice: '9.00', image: null, specs: [], tastes: [] }
const cart = { id: 3, cPrice: '9.00', goodslist: { 7: line }, break: [], special_goods: null }
const contact = { pid: 2, sid: '', userName: '云小澜' }

beforeEach(clearData)

// A malformed `zone_id` costs `zoneInfo` the whole record, whereas `userInfo` in the last table
// loses just that field.
it.each<[keyof Stored, unknown]>([
  ['userInfo', null],
  ['userInfo', { login: true, token: '令牌' }],
  ['userInfo', { login: true, token: 'a\nb' }],
  ['settings', null],
  ['settings', []],
  ['zone_id', '101。'],
  ['zoneInfo', { zone_id: '101。', name: '老城' }],
  ['shoppingCart', {}],
  ['tabbarList', {}],
  ['tabbarList', [null]],
  ['userLocation', '未知'],
])('%s counts as absent when it holds %j', (key, value) => {
  expect(read(key, value)).toBe('')
})

it.each<[keyof Stored, unknown]>([
  ['userInfo', { login: false, token: '', uid: 0 }],
  ['userInfo', { login: 1, token: 'eyJ.a-b_c=', zone_id: '101', gender: null }],
  ['zone_id', 101],
  ['zone_id', '101'],
  ['settings', { od_allow: '1', wm_delivery_address: [{ id: 1, son: null, open_hours: '' }] }],
  ['tabbarList', [{ field_name: 'wm', url: null, logo_init: '' }]],
  ['shoppingCart', [cart]],
  ['shoppingCart', [{ ...cart, goodslist: { 7: { ...line, tastes: [{ id: 4 }] } } }]],
])('%s is read as it is when it holds %j', (key, value) => {
  expect(read(key, value)).toEqual(value)
})

it.each<[keyof Stored, unknown, unknown]>([
  ['shoppingCart', [{}, cart, null, { ...cart, goodslist: { 7: null } }], [cart]],
  ['shoppingCart', [{ ...cart, requires: [null] }, { ...cart, packfee_scenes: 5 }, cart], [cart]],
  ['wmUsedPreAddressList', [null, contact, { ...contact, phone: {} }], [contact]],
  ['wmCurUsedAddressInfo', { 101: null, 102: contact }, { 102: contact }],
  [
    'settings',
    { od_allow: 1, od_allow_tips: 5, wm_delivery_address: [null, {}] },
    { od_allow: 1, wm_delivery_address: [{}] },
  ],
  ['userInfo', { token: 't', zone_id: '101。' }, { token: 't' }],
])('of %s the sound parts stay', (key, value, kept) => {
  expect(read(key, value)).toEqual(kept)
})
