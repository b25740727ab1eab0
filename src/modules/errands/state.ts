import type { Picture } from '@/common/pictures'
import { isOne, same } from '@/common/values'
import type { Code, PrintFile, Settings } from '@/store/types'
import type { CartShopEntry } from '../cart'
import type { OrderCoupon } from '../coupons'
import type { Fixed } from '../placing'
import type { SurchargeGroup } from '../surcharges'
import type { DateInfo, ReserveShift } from '../time-slots'
import { noEnd, type EndState } from './addresses'
import type { End } from './ends'
import type { Field } from './form'
import { feeOfParcels, type RunOption, type ToolOption } from './options'
import {
  isDriving,
  type AgainOrder,
  type ExpressSite,
  type ProxyGoodsPrice,
  type RiderSkill,
  type RunPayReturnConfig,
  type RunPriceQuote,
  type RunType,
  type SelectRiderInfo,
} from './records'
import { newSubmitData, type SubmitData } from './submit-data'
import type { ErrandWindow } from './windows'

/** What the customer has chosen. All of it outlives the form (kept.ts). */
export interface Choices {
  /** The form has loaded before, and filled in what the operator provides for a new errand. */
  isBegun: boolean
  /** The earlier errand that this one repeats. */
  again: AgainOrder | undefined
  submit_data: SubmitData

  ends: Record<End, EndState>
  /** The operator's delivery point that was chosen last. */
  preinstallAddressId: Code

  imageList: Picture[]
  printFile: Partial<PrintFile>
  /** The customer's own choice of a time, a window or a round; 0 for the first one. */
  time: Code

  /** Whether the vehicle is the customer's own choice. */
  isOwnTool: boolean
  customize_fee: SurchargeGroup[]
  selectRiderInfo: SelectRiderInfo
  checkedRiderSkill: RiderSkill | undefined
  /** The shop where the runner buys, with the goods in its cart. */
  proxyShoppingShopInfo: CartShopEntry | undefined

  /** The customer's own choice of a coupon, 0 for none; undefined while the form chooses. */
  ownCoupon: Code | undefined
  /** Whether the customer wants to pay with stored value; undefined while the form decides. */
  checkedRecharge: boolean | undefined
  payTypeValue: number
}

/** What the operator offers for the errand, and what the server makes of it. */
interface Offers {
  typeInfo?: RunType
  /** The fields of its form, in groups that stand on one card each. */
  cards: Field[][]
  settingsInfo: Settings
  fromMerchantCode: boolean
  runExpressSitesList: ExpressSite[]
  /** The chosen time as the form shows it, and the window of a simple time field. */
  dateInfo: DateInfo
  dateSimpleInfo: Partial<ErrandWindow>
  /** Fixed delivery rounds, which replace the time. */
  reserveTimeList: ReserveShift[]
  delive_weights: RunOption[]
  tool_cars: ToolOption[]
  sendPrintSetting: { l: string; p: Code }[]

  proxyShoppingCalcPrice?: ProxyGoodsPrice

  /** The last price; undefined after a refusal. */
  quote?: RunPriceQuote
  /** The server has refused to price the errand for lack of an address. */
  noAddress: boolean
  /** The price before coupons for which the coupon was chosen. */
  noUseCouponPrice: number
  coupon?: OrderCoupon
  handleCouponList: OrderCoupon[]
  isAvailableCoupon: boolean
  agencyRunPayReturnConfig: RunPayReturnConfig
  /** The customer's stored value, in yuan. */
  rechargeBalance: number
}

/** An errand that the customer is putting together. */
export interface ErrandDraft extends Choices, Offers {}

/** The errand as everybody sees it outside a change. */
export type Errand = Fixed<ErrandDraft>

export const newChoices = (): Choices => ({
  isBegun: false,
  again: undefined,
  submit_data: newSubmitData(),

  ends: { rider: noEnd(), receive: noEnd() },
  preinstallAddressId: 0,

  imageList: [],
  printFile: {},
  time: 0,

  isOwnTool: false,
  customize_fee: [],
  selectRiderInfo: {},
  checkedRiderSkill: undefined,
  proxyShoppingShopInfo: undefined,

  ownCoupon: undefined,
  checkedRecharge: undefined,
  payTypeValue: 0,
})

export const newOffers = (): Offers => ({
  cards: [],
  settingsInfo: {},
  fromMerchantCode: false,
  runExpressSitesList: [],
  dateInfo: { time: 0, leftCurIndex: 0, rightCurIndex: 0 },
  dateSimpleInfo: {},
  reserveTimeList: [],
  delive_weights: [],
  tool_cars: [],
  sendPrintSetting: [],

  noAddress: false,
  noUseCouponPrice: 0,
  handleCouponList: [],
  isAvailableCoupon: false,
  agencyRunPayReturnConfig: {},
  rechargeBalance: 0,
})

/** What the parcels cost, in yuan. The tip contains it. */
export const fixedFee = ({ submit_data }: Errand) => feeOfParcels(submit_data.fields.express_info)

export function takeTool(errand: ErrandDraft, tool: ToolOption, isOwn = true) {
  const { fields, indexes } = errand.submit_data
  errand.isOwnTool = isOwn
  indexes.ride_device = tool.index
  fields.ride_device = tool.title || '-'
}

export function takeWeight({ submit_data, delive_weights }: ErrandDraft, index: number) {
  submit_data.indexes.weight = index
  submit_data.fields.weight = delive_weights[index]?.title ?? ''
}

/** Whether the customer may say who runs the errand. The operator finds the drivers itself. */
export const mayChooseRider = ({ settingsInfo, typeInfo }: Errand) =>
  isOne(settingsInfo.open_user_run_assign_rider) && !isDriving(typeInfo?.kind)

export const chosenRound = ({ reserveTimeList, time }: Errand) =>
  reserveTimeList.find(({ value }) => same(value, time)) ?? reserveTimeList.at(0)

export const usesStoredValue = ({ checkedRecharge = true, rechargeBalance }: Errand) =>
  checkedRecharge && rechargeBalance > 0

/** The time as requests take it, empty for as soon as possible. */
export const chosenTime = (errand: Errand) =>
  chosenRound(errand)?.value ?? (Number(errand.submit_data.delivery_time) || '')
