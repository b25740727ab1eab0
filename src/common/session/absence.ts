import { serverTime } from '@/api/server-clock'
import { getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { take } from '../hand-over'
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

/** Ends the orders that were left unfinished long ago, unless they are still open. */
export function comeBack() {
  const { since, open = [] } = getData('absence', true)
  if (since === undefined || serverTime() - since < longest) return
  for (const key of orders) dropEntered(key, open)
  take('selectRiderInfo')
  // An open order may have begun with it, or the home may still show it.
  const isOpen = open.some(name => orders.some(key => name.startsWith(key)))
  if (isOpen) return
  useStore().setMapPin()
  if (!getData('isMyAddress')) take('homeAddress')
}
