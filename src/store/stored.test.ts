// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { clearData, followOtherTabs, getData, removeData, saveData } from '@/platform/storage'
import { useStore } from '.'
import { stored } from './stored'

const store = useStore()

function storeElsewhere(key: string, value: unknown) {
  localStorage.setItem('tovira.' + key, JSON.stringify(value))
  dispatchEvent(new StorageEvent('storage', { key: 'tovira.' + key }))
}

followOtherTabs('curShop')
beforeEach(() => {
  clearData()
  store.setUserInfo({ uid: 7 })
})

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

it('follows another tab in what both share, and keeps its own customer', () => {
  const shop = stored('curShop', 0)
  storeElsewhere('curShop', 9)
  expect(shop.value).toBe(9)
  storeElsewhere('curShop', [9])
  expect(shop.value).toBe(0)
  storeElsewhere('userInfo', { uid: 8 })
  expect(store.userInfo.uid).toBe(7)
})
