/*
 * Describes the calls that the checkout can make on its sheets and its phone field, as types
 * alone.
 */
import type { Code } from '@/store/types'
import type { OrderCoupon } from '../coupons'
import type { SurchargeGroup } from '../surcharges'
import type { DateInfo, ServerSlot } from '../time-slots'
import type { DineWay, ShopTable } from './dine-way'
import type { OrderAddress } from './state'

/** The sheets that the checkout opens. */
export interface CheckoutSheets {
  shifts: { initDate: (labels: string[], index: number) => void; showModal: () => void }
  serverSlots: {
    initDate: (slots: ServerSlot[], day: number) => void
    hideToday: () => void
    hideModal: () => void
    /**
     * This is a flag, while `shifts` has a method of the same name, so the two sheets can't stand
     * in for each other.
     */
    showModal: boolean
    show: (dateInfo: DateInfo, status: Code) => void
  }
  localSlots: { show: (dateInfo: DateInfo) => void }
  dineWay: {
    /**
     * The lists are readonly, so a sheet typed this way can't sort or change them in place.
     */
    show: (tables: readonly ShopTable[], way: DineWay, types: readonly Code[]) => void
    autoChecked: (way: DineWay, table: ShopTable) => void
  }
  fees: { show: (group: SurchargeGroup) => void }
  coupons: { show: (list: readonly OrderCoupon[], id: Code) => void }
  presets: { init: (type: 'order') => void }
  contact: { showInputFun: (contact: OrderAddress) => void }
}

export interface CheckoutWidgets extends CheckoutSheets {
  focusPhone: () => void
}
