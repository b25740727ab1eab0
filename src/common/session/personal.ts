import { getData, removeData, saveData, type Stored } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { take, type HandOvers } from '../hand-over'
import { same } from '../values'

declare module '@/platform/storage' {
  interface Stored {
    /** The customer whose records the phone holds. */
    recordsOf: Code
    /** A list of texts, as JSON text. */
    historyhSearchWords: string
    /** A list of texts, as JSON text. */
    historyOrderRemark: string
    emergencyContactPhone: string
    driveSubmitData: Record<string, unknown>
  }
}

// The screens that use these will know what they hold.
declare module '@/common/hand-over' {
  interface HandOvers {
    runPerfectAddress: unknown
    cacheExpressList: unknown
    rider_orderInfo: unknown
    complaintInfo: unknown
  }
}

/** Records that tell of a person: what they buy and look for, their contacts and addresses. */
const personal: (keyof Stored)[] = [
  'shoppingCart',
  'shoppingCartCount',
  'shoppingCartProxy',
  'historyhSearchWords',
  'wmUsedPreAddressList',
  'orderPresetList',
  'runPresetList',
  'runFetchPresetList',
  'runDeliveryAddress',
  'historyOrderRemark',
  'emergencyContactPhone',
  'driveSubmitData',
]

const personalHandOvers: (keyof HandOvers)[] = [
  'runPerfectAddress',
  'cacheExpressList',
  'selectRiderInfo',
  'rider_orderInfo',
  'complaintInfo',
]

let shownTo: Code = ''

/** The customer of whom the open screens may show something, even after their login has run out. */
export const ownerOfScreens = () => shownTo

/** The customer has signed out and their screens close. Their records wait for them on the phone. */
export function hidePerson() {
  shownTo = ''
  // The home's layout stays, and it holds the shops where they bought.
  for (const { component, value } of useStore().pageConfig.components ?? []) {
    if (component === 'boughtShop') Object.assign(value, { list: [], show: 0 })
  }
}

export function forgetPerson() {
  hidePerson()
  removeData('recordsOf', ...personal)
  personalHandOvers.forEach(take)
  // The settings hold the contacts of the preset addresses too.
  useStore().setSettings(getData('settings') || {})
}

/** Somebody is signed in: they find what they left, or gathered as a visitor, and nothing of others. */
export function keepRecordsOf(uid: Code = '') {
  const owner = getData('recordsOf')
  if (owner && !same(owner, uid)) forgetPerson()
  saveData('recordsOf', uid)
  shownTo = uid
}
