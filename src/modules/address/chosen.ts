import type { DeliveryPointPick } from '../preset-points'
import type { Address } from './address'

/** What a chooser hands back: an entry of the address book, or one of the operator's points. */
export type ChosenAddress = Address | DeliveryPointPick

declare module '@/platform/stack/methods' {
  interface ScreenMethods {
    /** `slot` tells a form with several addresses which one is meant. */
    setAddress: (address: ChosenAddress, slot?: string) => void
  }
}
