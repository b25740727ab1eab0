/*
 * Runs `identify` and `launch` in the order that the app needs, and checks what is left in
 * storage, in the hand-overs and in `runMode`. A visit is marked in `sessionStorage`, so opening
 * twice in a test stands for a reload, and clearing that storage in between begins a new visit.
 * `runMode` is a shared object, which is why it is reset after each test along with the storage.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { modals } from '@/platform/dialog/dialog'
import { runMode } from '@/platform/run-mode'
import type { Query } from '@/platform/stack/url'
import { clearData, getData, saveData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import { getAppId } from '../fun'
import { give, peek } from '../hand-over'
import { identify } from './identify'
import { launch, offerRetry } from './launch'

vi.mock('@/platform/device/network', async load => ({
  ...(await load<object>()),
  // `launch` checks the network after a second. With 'none' it would open the retry dialog, which
  // the count of dialogs below would pick up.
  networkType: async () => 'wifi',
}))

function openWith(query: Query) {
  identify(query)
  launch({ query })
}

// The edition has to be on record before `identify` compares it, or even the same edition would
// count as another one and lose its data.
beforeEach(() => void getAppId())
afterEach(() => {
  clearData()
  sessionStorage.clear()
  Object.assign(runMode, { debug: 0, debugInfo: {} })
})

// Only the first row keeps uid 7. A stored `appId` of 'wx0' differs from the present one, and
// `isOpenDebug` without `runMode.debug` is left from debug mode, so both clear the storage. The
// lone % in the code's text is malformed encoding, which must not stop zone 3 from being read.
it.each([
  ['the same edition', {}, 7],
  ['another edition', { appId: 'wx0' }, undefined],
  ["a tester's run", { isOpenDebug: true }, undefined],
])('after %s the customer is %s', (_, stored, uid) => {
  keep({ userInfo: { uid: 7 }, showTokenLose: true, ...stored })
  openWith({ q: 'https://share.example/?zone_id=3&name=100%' })
  expect(getData('userInfo').uid).toBe(uid)
  expect(getData('showTokenLose')).toBe('')
  expect(getData('zone_id')).toBe('3')
  expect(getData('dnu')).toMatch(/^[0-9a-f]{32}$/)
})

const carts = [
  { id: 1, cPrice: '9.00', goodslist: { a: { id: 7, count: 1, cPrice: '9.00', specs: [] } } },
]

it.each([
  [{ open_shopping_cart: 1 }, carts],
  [{ open_shopping_cart: 0 }, ''],
  [null, carts],
])('keeps no carts where the operator is known to want none (%j)', (settings, kept) => {
  keep({ settings, shoppingCart: carts })
  openWith({})
  expect(getData('shoppingCart')).toEqual(kept)
})

// The first launch marks the visit, so in the next two only `passTab` decides whether `beginVisit`
// returns early. The cart outlives the second launch, with the same customer, but not the third,
// with uid 8.
it('leaves the cart of a tab to nobody who has signed in elsewhere, whatever zone the tab is in', () => {
  keep({ settings: { open_shopping_cart: 0 }, userInfo: { uid: 7 } })
  openWith({})
  keep({ settings: { open_shopping_cart: 1 }, shoppingCart: carts })
  openWith({})
  expect(getData('shoppingCart')).toEqual(carts)
  saveData('userInfo', { uid: 8 })
  openWith({})
  expect(getData('shoppingCart')).toBe('')
})

it('keeps the runner that was chosen for the next order until the visit ends', () => {
  openWith({})
  give('selectRiderInfo', { uid: 30 })
  openWith({})
  expect(peek('selectRiderInfo')).toEqual({ uid: 30 })
  // The runner is given again after the clearing, so that it is the launch that has to remove it.
  sessionStorage.clear()
  give('selectRiderInfo', { uid: 30 })
  openWith({})
  expect(peek('selectRiderInfo')).toBeUndefined()
})

// Without `is_debug` the record is ignored. With it, the preset is copied to `runMode`, and the
// stored one is gone afterwards, so a later run can't pick it up again.
it("uses a tester's record once, and only when asked to", () => {
  keep({ debugInfo: { zone_id: 5 } })
  openWith({})
  expect(runMode.debug).toBe(0)
  openWith({ is_debug: '1' })
  expect(runMode).toMatchObject({ debug: 1, debugInfo: { zone_id: 5 } })
  expect(getData('debugInfo')).toBe('')
})

// The calls aren't awaited, because the first stays pending until its dialog is closed. It sets
// `offered` before it waits, so the second returns at once.
it('offers one retry, however many notice that the line is dead', () => {
  offerRetry()
  offerRetry()
  expect(modals.value).toHaveLength(1)
})

it('removes what a former build has stored by a name that nobody knows any more', () => {
  localStorage.setItem('tovira.applicationOf2025', '{"idNumber":"330"}')
  localStorage.setItem('another.app', '1')
  openWith({})
  expect(localStorage.getItem('another.app')).toBe('1')
  expect(localStorage.getItem('tovira.applicationOf2025')).toBeNull()
  // The launch leaves the other app's entry alone, so the test has to remove it.
  localStorage.clear()
})
