import { expect, it, vi } from 'vitest'
import { openUrl } from '@/common/fun'
import { saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { openWebPage } from './web-pages'

vi.mock('@/common/fun', async load => ({ ...(await load<object>()), openUrl: vi.fn() }))

it.each([
  ['rider-enter', 'https://join.example/?as=rider&', '入驻', {}],
  ['business-enter', 'https://join.example/?as=shop&', '入驻', {}],
  ['timetable', '/data/h5/timetable?', '课程表', { mark: 'a1', zone_id: '7', is_test: 'false' }],
] as const)('tells the page "%s" who is looking', (name, address, title, values) => {
  const token = 'a&b+c'
  const store = useStore()
  store.$patch({ userInfo: { token }, zone_id: 7 })
  store.settings = {
    enter_rider_link: 'https://join.example/?as=rider',
    enter_business_link: 'https://join.example/?as=shop',
  }
  saveData('auth_id', 'a1')

  openWebPage(name)
  const [url, shown] = vi.mocked(openUrl).mock.lastCall!
  expect([url.includes(address), shown]).toEqual([true, title])
  expect(Object.fromEntries(new URL(url).searchParams)).toMatchObject({ ...values, token })
})
