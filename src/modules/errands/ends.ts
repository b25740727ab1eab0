import { peek } from '@/common/hand-over'
import { useStore } from '@/store'
import type { Position, RiderLocationInfo } from '@/store/types'
import { isDriving, type RunFormItem, type RunType } from './records'

declare module '@/common/hand-over' {
  interface HandOvers {
    /**
     * The place that the customer has left on an errand's map, and where their phone was then, if elsewhere.
     * The phone's own place may get its name later.
     */
    leftPlace: { place: Partial<RiderLocationInfo>; phone: Position }
  }
}

/** The two addresses of an errand. "receive" is the customer's own, as a rule. */
export type End = 'rider' | 'receive'

/** Where the errand begins. What a customer sends begins at their own address. */
export const startsAt = (kind?: string): End => (kind === 'send' ? 'receive' : 'rider')

export interface EndItem extends RunFormItem {
  form_name: End
}

export const bothEnds = ['rider', 'receive'] as const

/** The address fields of a form in its order. Variants such as "rider_simple" count as their end. */
export const endItems = ({ forms }: Pick<RunType, 'forms'>): EndItem[] =>
  (forms ?? []).flatMap(item => {
    const end = bothEnds.find(name => item.form_name.includes(name))
    return end ? { ...item, form_name: end } : []
  })

/** The address that the customer's own place fills in, if there is one. */
export function ownEnd(kind: string, items: EndItem[]) {
  if (items.length === 1) return items[0].form_name
  const end = isDriving(kind) ? 'rider' : 'receive'
  return items.length === 2 && items.some(item => item.form_name === end) ? end : undefined
}

/** Where the customer is, once the app has found out what the place is called. */
export function ownPlace() {
  const place = useStore().riderLocationInfo
  return place.addressTitle ? place : {}
}

/**
 * Where the customer is, for the screens after an errand's map. The app may have looked up the phone's place
 * again since, but the pin still stands elsewhere. Nothing if there was no map.
 */
export function pinPlace() {
  const left = peek('leftPlace')
  if (!left) return undefined
  const place = ownPlace()
  return place.location === left.phone ? left.place : place
}
