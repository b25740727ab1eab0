import { serverTime } from '@/api/server-clock'
import { getData, removeData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { take } from '../hand-over'
import { isPlaceOld } from '../place'
import { dropEntered, openForms } from '../screen/entered'

declare module '@/platform/storage' {
  interface Stored {
    /** When the customer went away, in Unix seconds, and the forms that were open then. */
    absence: { since: number; open: string[] }
  }
}

/** Whoever comes back later has other plans. A phone keeps its tabs for weeks. */
const longest = 5 * 3600

const orders = ['checkoutChoices', 'errandDrafts', 'parcelDrafts'] as const

export const goAway = () => saveData('absence', { since: serverTime(), open: openForms() })

/** Where the phone was hours ago says nothing about now. */
function forgetOldPlace() {
  const found = Number(getData('measuredAt'))
  const isOld = found > 0 && Date.now() - found >= longest * 1000
  if (!isOld || !getData('appGetLocation')) return
  removeData('riderLocationInfo')
  isPlaceOld.value = true
}

/** Ends the orders that were left unfinished long ago, unless they are still open. */
function endOldOrders() {
  const { since, open = [] } = getData('absence', true)
  if (since === undefined || serverTime() - since < longest) return
  for (const key of orders) dropEntered(key, open)
  take('selectRiderInfo')
  take('knownPlaces')
  useStore().setMapPin()
  // An open order may have begun with it, or the home may still show it.
  const isOpen = open.some(name => orders.some(key => name.startsWith(key)))
  if (!isOpen && !getData('isMyAddress')) take('homeAddress')
}

/** Drops what no longer holds after hours. */
export function comeBack() {
  endOldOrders()
  forgetOldPlace()
}
