import { getData, removeData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { same } from '../values'

declare module '@/platform/storage' {
  interface Stored {
    /** The customer whose records the phone holds. */
    recordsOf: Code
  }
}

/** Records that tell of a person: what they buy and look for, their contacts and addresses. */
const personal = [
  'shoppingCart',
  'shoppingCartCount',
  'shoppingCartProxy',
  'historyhSearchWords',
  'wmUsedPreAddressList',
  'orderPresetList',
  'runPresetList',
  'runFetchPresetList',
  'runDeliveryAddress',
  'runPerfectAddress',
  'cacheExpressList',
  'selectRiderInfo',
  'rider_orderInfo',
  'historyOrderRemark',
  'emergencyContactPhone',
  'driveSubmitData',
  'complaintInfo',
]

export function forgetPerson() {
  removeData('recordsOf', ...personal)
  // The settings hold the contacts of the preset addresses too.
  useStore().setSettings(getData('settings') || {})
  // The home's layout stays, and it holds the shops where they bought.
  for (const { component, value } of useStore().pageConfig.components ?? []) {
    if (component === 'boughtShop') Object.assign(value, { list: [], show: 0 })
  }
}

/** Somebody is signed in: they find what they left, or gathered as a visitor, and nothing of others. */
export function keepRecordsOf(uid: Code = '') {
  const owner = getData('recordsOf')
  if (owner && !same(owner, uid)) forgetPerson()
  saveData('recordsOf', uid)
}
