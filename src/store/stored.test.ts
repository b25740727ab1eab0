// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { clearData, followOtherTabs, getData, removeData, saveData } from '@/platform/storage'
import { useStore } from '.'

const store = useStore()

/**
 * Dispatches the event by hand, because a browser fires `storage` in the other tabs and not in the
 * one that wrote.
 */
function storeElsewhere(key: string, value: unknown) {
  localStorage.setItem('tovira.' + key, JSON.stringify(value))
  dispatchEvent(new StorageEvent('storage', { key: 'tovira.' + key }))
}

// Follows userInfo alone, so that zone_id can show below that an unfollowed key keeps its 101.
followOtherTabs('userInfo')
beforeEach(() => {
  clearData()
  store.setUserInfo({ uid: 7 })
})

// Each row changes the user by a different way in. Store and storage are read side by side, so a
// change that reaches just one of them fails the row.
it.each<[string, () => unknown, number | undefined]>([
  ['the store is set', () => store.setUserInfo({ uid: 8 }), 8],
  ['a part of the app stores it', () => saveData('userInfo', { uid: 8 }), 8],
  ['a value without its shape is set', () => store.setUserInfo({ token: '令牌' }), undefined],
  ['it is removed', () => removeData('userInfo'), undefined],
  ['all is removed', clearData, undefined],
])('the store and the storage have the same user after %s', (_, change, uid) => {
  expect(store.userInfo.uid).toBe(7)
  change()
  expect([store.userInfo.uid, getData('userInfo').uid]).toEqual([uid, uid])
})

it('follows another tab in what both share, and in nothing else', () => {
  storeElsewhere('userInfo', { uid: 8 })
  expect(store.userInfo.uid).toBe(8)
  // An array isn't a user, so the store must drop uid 8 instead of keeping it.
  storeElsewhere('userInfo', [9])
  expect(store.userInfo.uid).toBeUndefined()
  store.setZoneID(101)
  storeElsewhere('zone_id', 102)
  expect(store.zone_id).toBe(101)
})
