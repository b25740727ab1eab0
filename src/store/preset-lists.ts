import { getData } from '@/platform/storage'
import type { Position, PresetAddress, Settings } from './types'

const entry = (area: string, position: Position): PresetAddress => ({
  name: '',
  phone: '',
  area,
  position,
  content: '',
  addition_text: '',
  is_default: false,
})

/** Some servers write a name of digits only as a number. */
const named = (list: PresetAddress[]) =>
  list.map(address => ({ ...address, area: String(address.area) }))

/**
 * Adds the preset address lists to the settings: for each of the operator's places, the address
 * that the customer saved there, or a blank one.
 */
export function withPresetLists(settings: Settings): Settings {
  const build = (
    open: unknown,
    positions: Position[] | null | undefined,
    names: string[] | null | undefined,
    saved: PresetAddress[] | '',
  ) =>
    Number(open) === 1 && positions?.length
      ? positions.map(
          (position, i) =>
            (saved || []).find(address => address.position === position) ??
            entry(names?.[i] ?? '', position),
        )
      : undefined

  const order = build(
    settings.open_order_default_address,
    settings.order_default_address_pos,
    settings.order_default_address_name,
    getData('orderPresetList'),
  )
  const run = build(
    settings.open_run_default_address,
    settings.run_default_address_pos,
    settings.run_default_address_name,
    getData('runPresetList'),
  )
  // Pick-up places always show the operator's current name for them, not a saved one.
  const fetch = build(
    settings.open_run_default_fetch_address,
    settings.run_default_fetch_address_pos,
    settings.run_default_fetch_address_name,
    getData('runFetchPresetList'),
  )?.map((address, i) => ({ ...address, area: settings.run_default_fetch_address_name?.[i] ?? '' }))

  return {
    ...settings,
    ...(order && { lh_order_preset_list: named(order) }),
    ...(run && { lh_run_preset_list: named(run) }),
    ...(fetch && { lh_run_fetch_preset_list: named(fetch) }),
  }
}
