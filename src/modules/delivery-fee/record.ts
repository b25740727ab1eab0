import { take } from '@/common/hand-over'
import type { Code } from '@/store/types'

/** The route of a delivery, and how its fee is made up. Amounts are in yuan. */
export interface Roads {
  /** The second part leads from the shop to the customer. */
  parts?: ({ distances?: Code } | null)[] | null
  summary?: {
    distance_fee?: Code
    basic_send_price?: Code
    open_period_hours?: Code
    period_hour?: { price?: Code; start_at?: string; end_at?: string } | null
    open_price_promote?: Code
    promote?: { price?: Code } | null
    preinstall_address_price?: Code
    sub_deliver_money?: Code
  } | null
  tips?: { title: string; fee: Code }[] | null
  /** Rules for this order, in place of the operator's usual ones. */
  order_costs_diy_rule?: string[] | null
}

/** The checkout hands each of these over under its own key. */
export interface FeeDetail {
  roads?: Roads
  sumRiderFee?: Code
  preinstallAddress?: { preinstall_address_name?: string; preinstall_address_price?: Code }
  /** The rules of a shop that delivers by itself, one a line. */
  selfSendRidefeeRules?: string
}

declare module '@/common/hand-over' {
  interface HandOvers extends Required<FeeDetail> {
    /** The figures on the open screen. */
    feeDetail: FeeDetail
  }
}

/** Takes what the checkout handed over; undefined if there is nothing. */
export function takeFeeDetail(): FeeDetail | undefined {
  const detail = {
    roads: take('roads'),
    sumRiderFee: take('sumRiderFee'),
    preinstallAddress: take('preinstallAddress'),
    selfSendRidefeeRules: take('selfSendRidefeeRules'),
  }
  return Object.values(detail).some(value => value !== undefined) ? detail : undefined
}
