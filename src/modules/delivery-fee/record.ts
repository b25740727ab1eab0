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

/** What the checkout knows of the fee. */
export interface FeeDetail {
  roads?: Roads | null
  sumRiderFee?: Code
  preinstallAddress?: { preinstall_address_name?: string; preinstall_address_price?: Code }
  /** The rules of a shop that delivers by itself, one a line. */
  selfSendRidefeeRules?: string
}

declare module '@/common/hand-over' {
  interface HandOvers {
    feeDetail: FeeDetail
  }
}
