/*
 * Checks what stays on a phone when its customer signs out, returns, closes the account or gives
 * way to another. The cases drive keepRecordsOf, hidePerson, forgetPerson and passTab in different
 * orders and then look at storage, the hand-overs and the store. The outcome turns on two stored
 * uids: recordsOf, which outlives a sign-out, and visitor, which hidePerson removes.
 */
import { beforeEach, expect, it } from 'vitest'
import { clearData, getData, saveData, type Stored } from '@/platform/storage'
import { useStore } from '@/store'
import { give, peek, type HandOvers } from '../hand-over'
import { forgetPerson, hidePerson, keepRecordsOf, passTab } from './personal'

const search = () => getData('historyhSearchWords')

beforeEach(clearData)

it('hands a phone on without what the former customer left', () => {
  saveData('historyhSearchWords', '["奶茶"]')
  keepRecordsOf(1)
  expect(search(), 'gathered before the login').toEqual('["奶茶"]')
  // The uid arrives as text this time, and 1 and '1' must count as one customer, or the words
  // would be deleted.
  keepRecordsOf('1')
  expect(search(), 'the same customer again').toEqual('["奶茶"]')
  keepRecordsOf(2)
  expect(search(), 'another customer').toBe('')
})

/** What a customer leaves on the phone, and whether the next one still finds it. */
it.each<[keyof Stored | keyof HandOvers, unknown, boolean]>([
  ['shoppingCart', [], false],
  ['runComfirmAddressId', { pid: 2, sid: 21 }, false],
  ['orderInfo', { id: 5, shops: [] }, false],
  ['rider_orderInfo', { id: 5, actual: 1, fields: {} }, false],
  ['refundListParams', { id: 5, shopId: 7 }, false],
  ['shopInfo', { shop_info: { id: 7 }, ofOrder: 5 }, false],
  ['remarkInfo', { textRemark: '放前台' }, false],
  ['rider_detail_list', [{ price: 5, description: '小费' }], false],
  ['openUrl', 'https://join.example/?token=t', false],

  ['userLocation', '121.4,31.2', true],
  ['isMyAddress', true, true],
  ['hideTuiJIan', true, true],
  ['cacheOpenCouponNum', 3, true],
  ['market_invite_uid', 9, true],
  ['wmCurUsedAddressInfo', { 101: { pid: 2, sid: 21 } }, true],
  ['seats', [{ shop_id: 5, table_id: 3, since: 0 }], true],
  ['outsideOrder', { payment: { pay_money: 100 } }, true],
])('of a former customer, %s is %j: it stays for the next one: %j', (key, value, stays) => {
  const isThere = () => `tovira.${key}` in localStorage
  keepRecordsOf(1)
  localStorage.setItem('tovira.' + key, JSON.stringify(value))
  hidePerson()
  // Signing in again also sets visitor back to 1, so the sign-in of 2 runs hidePerson as well as
  // forgetRecords.
  keepRecordsOf(1)
  expect(isThere()).toBe(true)
  keepRecordsOf(2)
  expect(isThere()).toBe(stays)
})

it.each([
  ['a visitor who has signed in', 0, 1, true],
  ['the same customer', 1, '1', true],
  ['another one', 1, 2, false],
  ['a visitor, after a customer', 1, 0, false],
])('leaves the open screens to %s: %j', (_, former, next, stay) => {
  keepRecordsOf(former)
  // A stored uid of 0 is still a uid, so passTab doesn't fall back to recordsOf: former 1 against
  // 0 gives false.
  saveData('userInfo', { uid: Number(next) })
  expect(passTab()).toBe(stay)
})

it('leaves the phone of a closed account to whoever comes next', () => {
  keepRecordsOf(1)
  // This must clear recordsOf too. If it still held 1, keepRecordsOf(2) would delete the words
  // saved below.
  forgetPerson()
  saveData('historyhSearchWords', '["面条"]')
  keepRecordsOf(2)
  expect(search()).toEqual('["面条"]')
})

it('leaves what a visitor has entered to whoever signs in then', () => {
  keepRecordsOf(1)
  // With visitor gone, keepRecordsOf(2) skips its own hidePerson, which would drop the draft given
  // next.
  hidePerson()
  give('identityDrafts', { '': { realname: '云小澜', phone: '13800002024' } })
  keepRecordsOf(2)
  expect(peek('identityDrafts')).toBeDefined()
})

it('keeps no application of a customer who signs out', () => {
  keepRecordsOf(1)
  give('identityDrafts', { '': { realname: '云小澜', phone: '13800002024' } })
  hidePerson()
  expect(peek('identityDrafts')).toBeUndefined()
})

it.each([
  ['they sign out', hidePerson],
  ['another person signs in', () => keepRecordsOf(2)],
])("shows a customer's shops, file to print and address no more once %s", (_, leave) => {
  const store = useStore()
  // Makes 1 both owner and visitor, so that the sign-in of 2 reaches hidePerson through
  // keepRecordsOf.
  keepRecordsOf(1)
  store.setPrintFileInfo({ fileName: '简历.pdf', serverPath: '/uploads/1.pdf' })
  store.setLocationTitle('书院坊「501」')
  store.setIndexPageConfig({
    components: [{ component: 'boughtShop', value: { show: 1, list: [{ title: '药房' }] } }],
  })
  leave()
  expect(store.pageConfig.components![0].value).toEqual({ show: 0, list: [] })
  expect(store.printFileInfo).toEqual({})
  expect(store.locationTitle).toBe('')
})
