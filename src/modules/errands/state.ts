import type { Picture } from '@/common/pictures'
import { isOne } from '@/common/values'
import type { Code, Settings } from '@/store/types'
import type { CartShopEntry } from '../cart'
import type { OrderCoupon } from '../coupons'
import type { SurchargeGroup } from '../surcharges'
import type { DateInfo, ReserveShift } from '../time-slots'
import { noEnd, type EndState } from './addresses'
import type { End } from './ends'
import type { Form } from './form'
import type { RunOption, ToolOption } from './options'
import {
  isDriving,
  type ExpressSite,
  type ProxyGoodsPrice,
  type RiderSkill,
  type RunPayReturnConfig,
  type RunPriceQuote,
  type RunType,
  type SelectRiderInfo,
} from './records'
import { newSubmitData, type SubmitData } from './submit-data'

/** An errand that the customer is putting together. */
export interface Errand {
  typeInfo?: RunType
  /** What the fields of the form switch on. */
  form: Form
  settingsInfo: Settings
  submit_data: SubmitData
  /** The order that this one repeats. */
  againOrderId: Code

  ends: Record<End, EndState>
  /** The operator's delivery point that was chosen last. */
  preinstallAddressId: Code
  runExpressSitesList: ExpressSite[]
  fromMerchantCode: boolean

  imageList: Picture[]
  dateInfo: DateInfo
  /** The time windows of a simple time field. */
  dateSimpleInfo: Partial<DateInfo> & { rightTitle?: string }
  /** Fixed delivery rounds, which replace the time. */
  reserveTimeList: ReserveShift[]
  reserveTimeIndex: number

  delive_weights: RunOption[]
  tool_cars: ToolOption[]
  customize_fee: SurchargeGroup[]
  selectRiderInfo: SelectRiderInfo
  checkedRiderSkill?: RiderSkill

  /** The shop where the runner buys, with the goods in its cart. */
  shopId: Code
  proxyShoppingShopInfo?: CartShopEntry
  proxyShoppingCalcPrice?: ProxyGoodsPrice
  sendPrintSetting: { l: string; p: Code }[]

  /** The last price; undefined after a refusal. */
  quote?: RunPriceQuote
  /** The server has refused to price the errand for lack of an address. */
  noAddress: boolean
  coupon?: OrderCoupon
  handleCouponList: OrderCoupon[]
  isAvailableCoupon: boolean
  agencyRunPayReturnConfig: RunPayReturnConfig
  /** The customer's stored value, in yuan. */
  rechargeBalance: number
  checkedRecharge: boolean
  payTypeValue: number
}

export const newErrand = (): Errand => ({
  form: {},
  settingsInfo: {},
  submit_data: newSubmitData(),
  againOrderId: '',

  ends: { rider: noEnd(), receive: noEnd() },
  preinstallAddressId: 0,
  runExpressSitesList: [],
  fromMerchantCode: false,

  imageList: [],
  dateInfo: {
    firstDateText: '立即送达',
    dateTitle: '请选择送达时间',
    time: 0,
    leftCurIndex: 0,
    rightCurIndex: 0,
    scrollIntoView: 'index-0',
  },
  dateSimpleInfo: {},
  reserveTimeList: [],
  reserveTimeIndex: 0,

  delive_weights: [],
  tool_cars: [],
  customize_fee: [],
  selectRiderInfo: {},

  shopId: '',
  sendPrintSetting: [],

  noAddress: false,
  handleCouponList: [],
  isAvailableCoupon: false,
  agencyRunPayReturnConfig: {},
  rechargeBalance: 0,
  checkedRecharge: false,
  payTypeValue: 0,
})

export function takeTool({ submit_data, tool_cars }: Errand, { index, title }: ToolOption) {
  submit_data.indexes.ride_device = index
  submit_data.fields.ride_device = title || '-'
  for (const tool of tool_cars) tool.checked = tool.index === index
}

/** Whether the customer may say who runs the errand. The operator finds the drivers itself. */
export const mayChooseRider = ({ settingsInfo, typeInfo }: Errand) =>
  isOne(settingsInfo.open_user_run_assign_rider) && !isDriving(typeInfo?.kind)

export const chosenRound = ({ reserveTimeList, reserveTimeIndex }: Errand) =>
  reserveTimeList.length ? reserveTimeList[reserveTimeIndex] : undefined

/** The time as requests take it, empty for as soon as possible. */
export const chosenTime = (errand: Errand) =>
  chosenRound(errand)?.value ?? (Number(errand.submit_data.delivery_time) || '')
