import { expect, it } from 'vitest'
import type { Settings } from '@/store/types'
import { placeAt, tapOn, valuesAt, type ErrandAddress } from './addresses'
import { newChoices, type Choices } from './state'

const points: Settings = {
  open_run_default_address: 1,
  run_delivery_address: [{ id: 1, name: '', address_pos: '' }],
}
const presets: Settings = { open_run_default_address: 1, run_default_address_pos: ['1,1'] }
const fetched: Settings = {
  valide_cate: { fetch: 1 },
  open_run_default_fetch_address: 1,
  run_default_fetch_address_pos: ['1,1'],
}

it.each<[string, string, Settings, { usual?: boolean; stations?: boolean; locked?: boolean }]>([
  ['points', 'receive', { ...points, ...presets }, { usual: true }],
  ['presets', 'receive', presets, {}],
  ['map', 'receive_simple', points, {}],
  ['fetch-presets', 'rider_simple', fetched, { stations: true }],
  ['stations', 'rider', {}, { stations: true, locked: true }],
  ['locked', 'rider', {}, { locked: true }],
  ['editor', 'receive', {}, { locked: true, stations: true }],
  ['saved', 'rider', {}, { usual: true }],
  ['editor', 'rider', points, {}],
])(
  'opens the %s for "%s"',
  (tap, form, settings, { usual = false, stations = false, locked = false }) =>
    expect(
      tapOn(form, usual, { settings, kind: 'fetch', hasStations: stations, isLocked: locked }),
    ).toBe(tap),
)

const addressOf = (chosen: Choices) => valuesAt(chosen, 'rider').ride_address

it('takes the door along with the place, and leaves the contact of a simple address', () => {
  const chosen = newChoices()
  const place = (address: ErrandAddress) => placeAt(chosen, address, 'rider_simple')
  place({ area: '书店', position: '1,1' })
  Object.assign(chosen.ends.rider!, { content: '二楼', name: '林小满' })
  place({ area: '花店', position: '2,2' })
  expect(addressOf(chosen)).toBe('花店')
  place({ area: '驿站', content: '东门', position: '3,3' })
  expect([addressOf(chosen), chosen.ends.rider!.name]).toEqual(['驿站「东门」', '林小满'])
})

it.each([
  ['鼓楼街407号', '老街糕团', '鼓楼街407号(老街糕团)「3号铺」'],
  ['', '老街糕团', '老街糕团「3号铺」'],
  ['鼓楼街407号', '', '鼓楼街407号「3号铺」'],
])('joins the place "%s" and its name "%s"', (area, addressTitle, text) => {
  const chosen = newChoices()
  placeAt(chosen, { area, addressTitle, content: '3号铺', position: '1,1' }, 'rider')
  expect(addressOf(chosen)).toBe(text)
})
