import { beforeEach, expect, it } from 'vitest'
import { clearData, getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { forgetPerson, keepRecordsOf } from './personal'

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

it('leaves a signed-out phone to whoever comes next', () => {
  keepRecordsOf(1)
  forgetPerson()
  saveData('historyhSearchWords', '["面条"]')
  keepRecordsOf(2)
  expect(search()).toEqual('["面条"]')
})

it('takes the shops where somebody bought off the home when another person signs in', () => {
  const store = useStore()
  keepRecordsOf(1)
  store.setIndexPageConfig({
    components: [{ component: 'boughtShop', value: { show: 1, list: [{ title: '药房' }] } }],
  })
  keepRecordsOf(2)
  expect(store.pageConfig.components![0].value).toEqual({ show: 0, list: [] })
})
