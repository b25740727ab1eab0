import { expect, it } from 'vitest'
import type { Settings } from '@/store/types'
import { fillEnd, noEnd, tapOn, typeDetail } from './addresses'
import { newSubmitData } from './submit-data'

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

it('keeps a typed detail when the place changes, unless the new place has its own', () => {
  const { fields } = newSubmitData()
  const state = noEnd()
  fillEnd(fields, state, 'rider_simple', { area: '书店', position: '1,1' })
  typeDetail(fields, state, 'rider', '二楼')
  fillEnd(fields, state, 'rider_simple', { area: '花店', position: '2,2' })
  expect([fields.ride_address, fields.ride_position, state.detail]).toEqual([
    '花店「二楼」',
    '2,2',
    '二楼',
  ])
  fillEnd(fields, state, 'rider_simple', { area: '驿站', content: '东门', position: '3,3' })
  expect([fields.ride_address, state.detail]).toEqual(['驿站「东门」', '东门'])
})

it.each([
  ['鼓楼街407号', '老街糕团', '鼓楼街407号(老街糕团)「3号铺」'],
  ['', '老街糕团', '老街糕团「3号铺」'],
  ['鼓楼街407号', '', '鼓楼街407号「3号铺」'],
])(
  'joins the place "%s" and its name "%s", and its detail stays to be changed',
  (area, addressTitle, text) => {
    const rider = { area, addressTitle, content: '3号铺', name: '', phone: '', position: '1,1' }
    const { fields } = newSubmitData()
    const state = noEnd()
    fillEnd(fields, state, 'rider', rider)
    expect([fields.ride_address, state.detail]).toEqual([text, '3号铺'])
  },
)
