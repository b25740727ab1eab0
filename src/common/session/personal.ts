import { getData, removeData, saveData, type Stored } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { take, type HandOvers } from '../hand-over'
import { same } from '../values'

declare module '@/platform/storage' {
  interface Stored {
    /** The uid of the customer whose personal data is stored on this phone. */
    recordsOf: Code
    /** A list of texts, as JSON text. */
    historyhSearchWords: string
    /** A list of texts, as JSON text. */
    historyOrderRemark: string
    emergencyContactPhone: string
  }
}

/** The stored values that belong to one customer: carts, searches, contacts and addresses. */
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
  'fetchPhone',
  'unansweredRequests',
  'placedOrder',
  'reviewDraft',
  'chatOutbox',
  'emergencyContactPhone',
  'companyAddressInfo',
]

/** An application holds photos of an identity card, so it never waits for its owner's next login. */
const confidential: (keyof Stored)[] = ['driveSubmitData', 'driveDraft']

const personalHandOvers: (keyof HandOvers)[] = [
  'runPerfectAddress',
  'cacheExpressList',
  'selectRiderInfo',
  'again_order',
  'rider_orderInfo',
  'errandRefundForm',
  'riderImagesInfo',
  'complaintInfo',
  'remarkDraft',
  'refundForm',
  'refundRecords',
  'complaintDraft',
  'enterpriseDraft',
  'postDraft',
  'cashOutDraft',
  'withdrawalDraft',
  'feedbackDraft',
  'untoldDraw',
]

let shownTo: Code = ''

/** The uid of the customer whose data the open screens may show, even after their login has expired. */
export const ownerOfScreens = () => shownTo

/**
 * Removes a signed-out customer's data from view. Most of their stored data is kept for their next
 * login.
 */
export function hidePerson() {
  shownTo = ''
  removeData(...confidential)
  const store = useStore()
  store.setPrintFileInfo({})
  // The home's layout stays in the store, and it lists the shops that the customer bought from.
  for (const { component, value } of store.pageConfig.components ?? []) {
    if (component === 'boughtShop') Object.assign(value, { list: [], show: 0 })
  }
}

export function forgetPerson() {
  hidePerson()
  removeData('recordsOf', ...personal)
  personalHandOvers.forEach(take)
  // The settings in the store also hold the customer's preset addresses, so they are rebuilt.
  useStore().setSettings(getData('settings') || {})
}

/**
 * On sign-in, keeps the stored personal data if it is this customer's or a visitor's, else deletes
 * it.
 */
export function keepRecordsOf(uid: Code = '') {
  const owner = getData('recordsOf')
  if (owner && !same(owner, uid)) forgetPerson()
  saveData('recordsOf', uid)
  shownTo = uid
}
