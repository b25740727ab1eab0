import { getData, removeData, saveData } from '@/platform/storage'
import { valuesOf } from '@/platform/stored-shapes'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { handOversOf } from '../hand-over/shapes'
import { dropEntered } from '../screen/entered'
import { same } from '../values'

declare module '@/platform/storage' {
  interface Stored {
    /** The uid of the customer whose personal data is stored on this phone. */
    recordsOf: Code
    /** The uid of the customer whose data the open screens may show. */
    visitor: Code
    /** A list of texts, as JSON text. */
    historyhSearchWords: string
    /** A list of texts, as JSON text. */
    historyOrderRemark: string
    emergencyContactPhone: string
  }
}

/** The uid of the customer whose data the open screens may show, even after their login has expired. */
export const ownerOfScreens = () => getData('visitor')

/**
 * Hands the tab over to whoever uses the app now. Returns false if it is another customer's, as when the
 * browser has brought it back. A login that has run out names nobody, unlike one that was ended.
 */
export function passTab() {
  const former = ownerOfScreens()
  const uid = getData('userInfo').uid ?? getData('recordsOf')
  const isTheirs = !Number(former) || same(former, uid)
  if (isTheirs) saveData('visitor', uid)
  return isTheirs
}

/**
 * Removes a signed-out customer's data from view. Most of their stored data is kept for their next
 * login.
 */
export function hidePerson() {
  removeData('visitor')
  const store = useStore()
  store.setPrintFileInfo({})
  store.setMapPin()
  for (const owner of ['visit', 'writer'] as const)
    handOversOf(owner).forEach(key => dropEntered(key))
  // The home may still name one of their addresses.
  store.setLocationTitle()
  // The home's layout stays in the store, and it lists the shops that the customer bought from.
  for (const { component, value } of store.pageConfig.components ?? []) {
    if (component === 'boughtShop') Object.assign(value, { list: [], show: 0 })
  }
}

function forgetRecords() {
  removeData(...valuesOf('customer'))
  for (const owner of ['screen', 'customer'] as const)
    handOversOf(owner).forEach(key => dropEntered(key))
  // The settings in the store hold their addresses too.
  useStore().rebuildPresetLists()
}

export function forgetPerson() {
  hidePerson()
  forgetRecords()
}

/**
 * On sign-in, keeps the stored personal data if it is this customer's or a visitor's, else deletes
 * it.
 */
export function keepRecordsOf(uid: Code = '') {
  const owner = getData('recordsOf')
  if (owner && !same(owner, uid)) {
    // What a visitor has entered since the last customer signed out is the newcomer's own.
    if (Number(ownerOfScreens())) hidePerson()
    forgetRecords()
  }
  saveData('recordsOf', uid)
  saveData('visitor', uid)
}
