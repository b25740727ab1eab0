/*
 * Opens each web page with `openUrl` mocked and checks the address, the title and the query it was
 * given. Parsing the query back shows that the token survives the encoding.
 */
import { expect, it, vi } from 'vitest'
import { openUrl } from '@/common/fun'
import { saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { openBusinessEnter, openRiderEnter, openTimetable } from './web-pages'

vi.mock('@/common/fun', async load => ({ ...(await load<object>()), openUrl: vi.fn() }))

it.each([
  [openRiderEnter, 'https://join.example/?as=rider&', '入驻', {}],
  [openBusinessEnter, 'https://join.example/?as=shop&', '入驻', {}],
  [openTimetable, '/data/h5/timetable?', '课程表', { mark: 'a1', zone_id: '7', is_test: 'false' }],
] as const)('tells web page %# who is looking', (open, address, title, values) => {
  // Unescaped, the & would cut the value down to 'a' and the + would read back as a space.
  const token = 'a&b+c'
  const store = useStore()
  Object.assign(store, { userInfo: { token }, zone_id: 7 })
  store.settings = {
    enter_rider_link: 'https://join.example/?as=rider',
    enter_business_link: 'https://join.example/?as=shop',
  }
  saveData('auth_id', 'a1')

  open()
  // The mock keeps the calls of earlier rows, so only the last one belongs to this row.
  const [url, shown] = vi.mocked(openUrl).mock.lastCall!
  expect([url.includes(address), shown]).toEqual([true, title])
  expect(Object.fromEntries(new URL(url).searchParams)).toMatchObject({ ...values, token })
})
