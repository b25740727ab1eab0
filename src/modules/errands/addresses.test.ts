/*
 * Checks what a tap on an address opens, as `tapOn` decides it from the form's name, the
 * operator's settings and the kind of errand. Several rows satisfy more than one condition at
 * once, which pins down the order of precedence.
 */
import { expect, it } from 'vitest'
import type { Settings } from '@/store/types'
import { tapOn } from './addresses'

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

// A row gives the expected tap, the form, the settings, the flags and the kind, "fetch" by
// default. With both points and presets set, "receive" opens "points", but for "drive" the same
// settings are passed over and it opens "map".
it.each<
  [string, string, Settings, { usual?: boolean; stations?: boolean; locked?: boolean }, string?]
>([
  ['points', 'receive', { ...points, ...presets }, { usual: true }],
  ['presets', 'receive', presets, {}],
  ['map', 'receive_simple', points, {}],
  ['fetch-presets', 'rider_simple', fetched, { stations: true }],
  ['stations', 'rider', {}, { stations: true, locked: true }],
  ['locked', 'rider', {}, { locked: true }],
  ['editor', 'receive', {}, { locked: true, stations: true }],
  ['saved', 'rider', {}, { usual: true }],
  ['editor', 'rider', points, {}],
  ['map', 'receive', { ...points, ...presets }, {}, 'drive'],
  ['saved', 'receive', {}, { usual: true }, 'drive'],
  ['editor', 'rider', {}, {}, 'drive'],
])(
  'opens the %s for "%s"',
  (tap, form, settings, { usual = false, stations = false, locked = false }, kind = 'fetch') =>
    expect(tapOn(form, usual, { settings, kind, hasStations: stations, isLocked: locked })).toBe(
      tap,
    ),
)
