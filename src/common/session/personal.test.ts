import { beforeEach, expect, it } from 'vitest'
import { clearData, getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { forgetPerson, hidePerson, keepRecordsOf } from './personal'

const search = () => getData('historyhSearchWords')

beforeEach(clearData)

it('hands a phone on without what the former customer left', () => {
  saveData('historyhSearchWords', '["奶茶"]')
  keepRecordsOf(1)
  expect(search(), 'gathered before the login').toEqual('["奶茶"]')
  keepRecordsOf('1')
  expect(search(), 'the same customer again').toEqual('["奶茶"]')
  keepRecordsOf(2)
  expect(search(), 'another customer').toBe('')
})

it('leaves the phone of a closed account to whoever comes next', () => {
  keepRecordsOf(1)
  forgetPerson()
  saveData('historyhSearchWords', '["面条"]')
  keepRecordsOf(2)
  expect(search()).toEqual('["面条"]')
})

it('keeps no application of a customer who signs out', () => {
  keepRecordsOf(1)
  saveData('driveSubmitData', { phone: '13800002024' })
  saveData('driveDraft', { id_card: '990101199001010014' })
  hidePerson()
  expect([getData('driveSubmitData'), getData('driveDraft')]).toEqual(['', ''])
})

it.each([
  ['they sign out', hidePerson],
  ['another person signs in', () => keepRecordsOf(2)],
])("shows neither a customer's shops nor their file to print once %s", (_, leave) => {
  const store = useStore()
  keepRecordsOf(1)
  store.setPrintFileInfo({ fileName: '简历.pdf', serverPath: '/uploads/1.pdf' })
  store.setIndexPageConfig({
    components: [{ component: 'boughtShop', value: { show: 1, list: [{ title: '药房' }] } }],
  })
  leave()
  expect(store.pageConfig.components![0].value).toEqual({ show: 0, list: [] })
  expect(store.printFileInfo).toEqual({})
})
