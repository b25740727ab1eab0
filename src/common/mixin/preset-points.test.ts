/*
 * Follows a delivery point from a scan or an earlier choice through the operator's tree into three
 * stored records: the point in use per zone, the list of used points with their contacts, and the
 * point to restore. The cases also change the tree between calls, since names and positions must
 * come from its present state.
 */
import { beforeEach, expect, test } from 'vitest'
import { clearData, getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import {
  findPoint,
  mixinMatchingPreAddress,
  saveUsedPoint,
  withSavedContact,
} from './preset-points'

const position = '120.1,30.2'
const station = { id: 2, name: '东门', address_pos: position }
/**
 * Place 1 has sub-points and can only be chosen through one of them; place 2 has none and is
 * chosen itself, with a blank `sid`.
 */
const tree = [
  {
    id: 1,
    name: '北区',
    address_pos: position,
    son: [
      { id: 11, name: '1栋', address_pos: position },
      { id: 12, name: '2栋', address_pos: position },
    ],
  },
  station,
]
const contact = {
  userName: '李明',
  phone: '13800000000',
  gender: 1,
  content: '302',
  addition_text: '',
}

const inUse = () => getData('wmCurUsedAddressInfo')
const used = () => getData('wmUsedPreAddressList') || []

beforeEach(() => {
  clearData()
  // This flag is held by the store, so it is reset separately from storage.
  useStore().setShowPreAddressName(false)
  keep({ zone_id: 5 })
  keep({ settings: { wm_delivery_address: tree } })
  // The entry for zone 6 shows whether saving a choice for zone 5 leaves other zones alone.
  saveData('wmCurUsedAddressInfo', { 6: { pid: 9, sid: '', indexPageAddressName: '别处' } })
})

test('a scanned point comes into use in this zone and is put to the customer', () => {
  // A code carries ids as strings; the result takes the numeric ids of the tree.
  const point = mixinMatchingPreAddress('wm', { pid: '1', sid: '12' })
  expect(point).toMatchObject({ id: 12, pid: 1, sid: 12, area: '北区-2栋', gender: '0', phone: '' })
  expect(inUse()).toEqual({
    5: { pid: 1, sid: 12, indexPageAddressName: '北区-2栋' },
    6: { pid: 9, sid: '', indexPageAddressName: '别处' },
  })
  expect(used()).toMatchObject([{ pid: 1, sid: 12 }])
  expect(useStore().showPreAddressName).toBe(true)
})

test('the former point is kept for a customer who declines the scanned one', () => {
  mixinMatchingPreAddress('wm', { pid: 2, sid: '' })
  // The second scan finds place 2 in use and sets it aside before replacing it.
  mixinMatchingPreAddress('wm', { pid: 1, sid: 11 })
  expect(getData('cacheCurZoneUsedAddressObj')).toMatchObject({ pid: 2, sid: '' })
})

test.each([
  ['an unknown place', { pid: 3, sid: '' }],
  ['an unknown part of a place', { pid: 1, sid: 13 }],
  ['a place that is divided by now', { pid: 1, sid: '' }],
])('scanning %s changes nothing', (_, choice) => {
  // The lookup fails before anything is written, so the choice, the list and the flag must all
  // stay as they were.
  const before = inUse()
  expect(mixinMatchingPreAddress('wm', choice)).toBeUndefined()
  expect([inUse(), used(), useStore().showPreAddressName]).toEqual([before, [], false])
})

test('a point comes back with its present place and the contact entered there', () => {
  // The contact is saved first, so that the scan picks it up instead of blank details.
  saveUsedPoint({ ...findPoint(tree, { pid: 2, sid: '' })!, ...contact })
  mixinMatchingPreAddress('wm', { pid: '2', sid: '' })
  keep({ settings: { wm_delivery_address: [{ ...station, name: '南门', address_pos: '1,2' }] } })

  expect(mixinMatchingPreAddress('wm')).toMatchObject({
    ...contact,
    area: '南门',
    address_pos: '1,2',
  })
  expect(used()).toMatchObject([{ ...contact, area: '南门', address_pos: '1,2' }])
  expect(inUse()[5]).toEqual({ pid: 2, sid: '', indexPageAddressName: '南门' })
})

test('a point that has gone loses its name, not its place in the memory', () => {
  mixinMatchingPreAddress('wm', { pid: 2, sid: '' })
  keep({ settings: { wm_delivery_address: [] } })
  expect(mixinMatchingPreAddress('wm')).toBeUndefined()
  // Only the name is blanked. The ids stay, so the point can be found again if it returns to the
  // tree.
  expect(inUse()[5]).toEqual({ pid: 2, sid: '', indexPageAddressName: '' })
  expect(used()).toHaveLength(1)
})

test('a new contact takes the place of the old one', () => {
  const point = findPoint(tree, { pid: 2, sid: '' })!
  saveUsedPoint({ ...point, ...contact })
  saveUsedPoint({ ...point, ...contact, userName: '王芳' })
  // Entries are matched by `pid` and `sid`, not by contact, so the second save overwrites the
  // first.
  expect(used()).toHaveLength(1)
  expect(withSavedContact(point).userName).toBe('王芳')
})
