import type { DeliveryPointPick } from '../preset-points'
import type { Address } from './address'

/** What an address picker returns: a saved address, or one of the operator's delivery points. */
export type ChosenAddress = Address | DeliveryPointPick

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What an order shows that was never saved, for the form that saves it. */
    shownAddress: Partial<Address>
  }
}

declare module '@/platform/stack/methods' {
  interface ScreenMethods {
    /** `slot` tells a form with several addresses which one is meant. */
    setAddress: (address: ChosenAddress, slot?: string) => void
  }
}
