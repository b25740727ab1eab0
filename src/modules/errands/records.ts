import type { QueryOf } from '@/common/route'
import type { Code, Position } from '@/store/types'
import type { ReturnRule } from '../storefront'
import type { SurchargeGroup } from '../surcharges'
import type { ReserveShift } from '../time-slots'

/** One field of an errand's form, as the operator defined it. */
export interface RunFormItem {
  id: Code
  /** What kind of field it is. */
  type: string
  /** Which value of the order it edits. */
  form_name: string
  label_name: string
  /** The hint shown while the field is empty. */
  tips_text: string
  is_required?: Code
  value?: Code
  /** What a time field shows while no time is chosen. */
  first_text?: string
  /** The options of a menu, one a line. */
  field?: string | null
}

/** A surcharge group, of which the customer picks one choice. */
interface RunChargeGroup extends SurchargeGroup {
  /** 0: nothing is chosen at first. */
  default_first?: Code
}

/** A vehicle with its surcharge `p` in yuan. Without `c` it is not offered. */
interface RunTool {
  n: string
  p: Code
  i?: string
  c?: Code | boolean
}

/** The price `p` in yuan of the first `m` metres, or of each further kilometre. */
export interface RangeRule {
  m: Code
  p: Code
}

/** A fee `n` of `p` yuan, explained by `d`. */
export interface ServiceFee {
  n: string
  d?: string
  p: Code
}

export interface RunTypeCosts {
  tool_cars?: RunTool[] | null
  customize_fee?: RunChargeGroup[] | null
  delive_ranges?: RangeRule[] | null
  /** In place of `delive_ranges` where the customer rides along. */
  drive_ranges?: RangeRule[] | null
  delive_weights?: WeightRule[] | null
  [services: `${string}service_bases${string}`]: ServiceFee[] | null | undefined
}

/** A group of price rules, such as those for distance. */
export interface FeeRuleGroup {
  title: string
  rules?: { name: string; p: Code; unit: string }[] | null
}

type FeeRules = FeeRuleGroup[] | Record<string, FeeRuleGroup>

/** A type of errand, with the form that orders it. */
export interface RunType {
  id: Code
  type_id: Code
  name: string
  kind: string
  en_name?: string
  image?: string
  forms?: RunFormItem[] | null
  /** Values that the operator has fixed, whatever the customer enters. */
  fields_parsed?: { key: string; value: unknown }[] | null
  fee_rules?: { rules?: FeeRules | null } | null
  costs?: RunTypeCosts | null
  quick_remarks?: string[] | null
  goodcode?: Code
  service_exclusive?: Code
}

/** The types of errand that belong together, such as all that buy something. */
export interface RunKind {
  kind: string
  name: string
  tips?: string
  list?: RunType[] | null
}

/** A picture above the errands. Only kind 1 is shown. */
export interface Slide {
  kind?: Code
  image: string
  link?: string
}

/** A station where parcels wait to be fetched. One that the customer typed has only a name. */
export interface ExpressSite {
  id?: Code
  name: string
  address?: string
  position?: Position
}

/** A size of parcel, with its price `p` in yuan. */
export interface ParcelSize {
  n: string
  p: Code
}

export interface ExpressParcel {
  expressSitesItem: ExpressSite
  pickupCode: string
  /** The last digits of the phone number; empty where the operator doesn't ask for them. */
  mobileNumber: string
  priceRuleItem: Partial<ParcelSize>
  imageList: string[]
}

export interface ParcelRules {
  rule?: ParcelSize[] | null
  default_mobile_last?: Code
  default_select_first?: Code
  courier_fee_page_tips?: string
  courier_fee_upload_img_count_limit?: Code
  open_courier_fee_upload_img?: Code
}

/** An address that was completed before the form opened. */
export interface PerfectAddressEntry {
  addressTitle: string
  area: string
  content: string
  name: string
  phone: string
  /** The value of the operator's own address field. */
  addition_text?: string
  position: Position
  isRequiredPhone: boolean
  isRequiredName: boolean
}

export interface PerfectAddress {
  rider: PerfectAddressEntry
  receive: PerfectAddressEntry
}

export interface RiderSkill {
  name: string
  /** In yuan. */
  fee: Code
}

/** The runner that the customer has chosen. */
export interface SelectRiderInfo {
  uid?: Code
  name?: string
  skillList?: RiderSkill[]
  /** Whom the errand has of its own, while somebody who is wanted for the next order stands in. */
  own?: OwnRider
}

/** A runner with what the customer has chosen for them. */
export interface OwnRider extends SelectRiderInfo {
  skill?: RiderSkill
  tips?: number
}

type RepeatedField =
  | 'weight'
  | 'weight_index'
  | 'name'
  | 'phone'
  | 'address'
  | 'position'
  | 'pick_dealer'
  | 'pick_name'
  | 'pick_tail'
  | `ride_${'type' | 'box' | 'device' | 'name' | 'phone' | 'address' | 'position'}`

/** The errand that the next form repeats. */
export interface AgainOrder {
  id: Code
  created_at?: Code
  images?: string[] | null
  content?: string
  price?: Code
  preinstall_address_id?: Code
  goodcode?: Code
  fields?: Partial<Record<RepeatedField, Code | null>> | null
}

declare module '@/api/replies' {
  interface Replies {
    '/home/getSlides': Slide[] | null
    '/home/getRunTypesV2': RunKind[] | null
    '/home/getRunTypeOne': RunType | null
    '/home/runExpressSitesList': ExpressSite[] | null
    '/express/getPriceRule': ParcelRules | null
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    again_order: AgainOrder
    /** The parcels of the form that is being filled in, newest first. */
    cacheExpressList: ExpressParcel[]
    /** The addresses last completed, by the errand's type. */
    runPerfectAddress: Record<string, PerfectAddress>
    /** The runner who is wanted for the next order, whichever that is. Empty once that was placed. */
    selectRiderInfo: SelectRiderInfo
    /** The errand for which a runner is being chosen. */
    riderErrand: Pick<QueryOf<'/pages/rider/form'>, 'id' | 'of'>
    /** The last price in lines: discounts and fees, then tip and budget. */
    rider_detail_list: RunFeeDetailLine[]
    rider_detail_list1: RunFeeDetailLine[]
    fee_rules: FeeRules
    rider_costs: RunTypeCosts
  }
}

export interface RunFeeDetailLine {
  /** In yuan, negative for a discount. */
  price: Code
  description: string
  unit: string
}

declare module '@/store/types' {
  interface Settings {
    /** 1: the customer may choose the runner. */
    open_user_run_assign_rider?: Code
    /** Minutes after which an errand that no runner has taken is called off. */
    cancel_round_run_accept?: Code
    /** 1: delivery in fixed rounds. */
    reserve_run_open?: Code
    /** 1: addresses are completed before the form opens. */
    run_order_process_mode?: Code
    /** 1 for the kinds that are picked up at one of the operator's addresses. */
    valide_cate?: Partial<Record<string, Code>> | null
    /** 0 hides the invitation to become a runner. */
    open_miniapp_rider_enter?: Code
    show_run_fee_rule?: Code
    rule_explain?: string
  }
}

/** In these kinds the customer rides along. */
export const isDriving = (kind?: string) => kind === 'drive' || kind === 'call_car'

/** The price of an errand as it stands. Amounts are in yuan. */
export interface RunPriceQuote {
  /** The amount to pay. */
  actual: Code
  /** A second total, which goes back to the server with the order. */
  amount?: Code
  /** The price before coupons. */
  prefee?: Code
  tips?: Code
  /** The budget, or the price of the prints. */
  price?: Code
  is_first?: Code | boolean
  first_discount?: Code
  coupon_discount?: Code
  member_store_value_discount?: Code
  service_exclusive_fee?: Code
  template_id?: Code
  member_give_amount?: Code
  agency_order_pay_return_coupons?: { name: string; num: Code }[] | null
  /** "done": the coupons come once the errand is completed, otherwise once it is paid. */
  agency_order_pay_return_type?: string
  fee_rules?: { rules?: FeeRules | null } | null
  literal?: { n: string; p: Code }[] | null
}

/** The price `p` of a weight from `s` to `e` kilograms. */
export interface WeightRule {
  s: Code
  e: Code
  p: Code
}

/** What the goods cost that a runner buys. */
export interface ProxyGoodsPrice {
  total: Code
  price?: Code
  pack_fee?: Code
}

export interface RunPayReturnConfig {
  rules?: ReturnRule[] | null
  /** The kinds of order that it holds for; "0" stands for errands. */
  order_types?: Code[] | null
}

declare module '@/api/replies' {
  interface Replies {
    '/run/calculate_price': RunPriceQuote
    /** Any field may be missing until `place` has checked for the id. */
    '/run/create': { id: Code; actual: Code }
    '/home/getRunTypeRules': { weight?: WeightRule[] | null } | null
    '/customer2/calculateGoodsPrice': ProxyGoodsPrice
    '/customer/getRunPayReturnConfig': RunPayReturnConfig | null
    '/run_type/getSendPrintSetting': { print?: { l: string; p: Code }[] | null } | null
    '/customer2/reserveTimeListRun': ReserveShift[] | null
  }
}
