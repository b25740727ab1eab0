import { getData, saveData } from '@/common/fun'
import { useStore } from '@/store'
import type { PresetAddress } from '@/store/types'
import type { Addition } from './address'
import { missingAddition } from './contact-check'

/** The operator's lists of fixed addresses: for takeaway, and for an errand's delivery and pickup. */
const lists = {
  order: { field: 'lh_order_preset_list', key: 'orderPresetList', action: 'changeOrderPresetList' },
  run: { field: 'lh_run_preset_list', key: 'runPresetList', action: 'changeRunPresetList' },
  fetch: {
    field: 'lh_run_fetch_preset_list',
    key: 'runFetchPresetList',
    action: 'changeRunFetchPresetList',
  },
} as const

export type PresetType = keyof typeof lists

export const presetsOf = (type: PresetType) => useStore().settings[lists[type].field] ?? []

/** Changes a list until the settings are loaded again. */
export const changePresets = (type: PresetType, list: PresetAddress[]) =>
  useStore()[lists[type].action](list)

/** Makes a list last. Each zone has its own places, so contacts saved for other places are kept. */
export function savePresets(type: PresetType) {
  const list = presetsOf(type)
  const elsewhere = (getData(lists[type].key) || []).filter(
    saved => !list.some(({ position }) => position === saved.position),
  )
  saveData(lists[type].key, [...list, ...elsewhere])
}

/** Whether an entry can be ordered to. The form "rider_simple" asks for its contact by itself. */
export const isComplete = (entry: PresetAddress, addition: Addition, formName?: string) =>
  Boolean(formName === 'rider_simple' || (entry.name && entry.phone && entry.content)) &&
  !missingAddition(entry, addition)
