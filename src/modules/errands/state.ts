import { computed, reactive } from 'vue'
import type { Picture } from '@/common/pictures'
import { isOne, same } from '@/common/values'
import type { Code, PrintFile, Settings } from '@/store/types'
import type { CartShopEntry } from '../cart'
import type { OrderCoupon } from '../coupons'
import type { Fixed } from '../placing'
import type { DateInfo, ReserveShift } from '../time-slots'
import { bothEnds, type End } from './ends'
import type { Field } from './form'
import type { RunOption } from './options'
import {
  isDriving,
  type AgainOrder,
  type ExpressParcel,
  type ExpressSite,
  type ProxyGoodsPrice,
  type RiderSkill,
  type RunPayReturnConfig,
  type RunPriceQuote,
  type RunType,
  type SelectRiderInfo,
} from './records'
import type { Given, Known } from './standing'
import { valuesOf, type Values } from './values'
import type { ErrandWindow } from './windows'

/** What the customer has chosen by hand, and what its form has shown. All else is worked out anew as it loads. */
export interface Choices {
  /** The earlier errand that this one repeats. */
  again?: AgainOrder
  /** What has been entered on the form. The tip is without the parcels' fee. */
  values: Partial<Values>
  print: { page_counts: number; color: 0 | 1; page: 0 | 1 }
  /** Where it begins and ends, as far as the customer has given that. */
  ends: Partial<Record<End, Given>>
  /** The default address or last delivery point that its form has shown, or 0 for none. */
  usual?: Code
  /** The chosen item of each group. */
  surcharges: Partial<Record<string, { name: string; i: Code }>>
  /** Newest first. */
  parcels: ExpressParcel[]
  pictures?: Picture[]
  printFile?: Partial<PrintFile>
  /** A time, a window or a round; 0 for the first one. */
  time?: Code
  /** The window or round that its form has shown where the customer has chosen none. */
  shownTime?: Code
  rider?: SelectRiderInfo
  checkedRiderSkill?: RiderSkill
  /** The shop where the runner buys, with the goods in its cart. */
  proxyShoppingShopInfo?: CartShopEntry
  /** 0 for none. */
  ownCoupon?: Code
  storedValue?: boolean
  payType?: number
  /** What was dropped of all this, because it no longer holds. The customer has yet to hear of it. */
  gone?: string[]
}

/** What the operator offers for the errand, and what the server makes of it. */
interface Offers {
  /** What the app knows of the customer, wherever the errand is for. */
  known: Known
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
  sendPrintSetting: { l: string; p: Code }[]

  proxyShoppingCalcPrice?: ProxyGoodsPrice

  /** The last price; undefined after a refusal. */
  quote?: RunPriceQuote
  /** That of the last price, also after a refusal. */
  template_id: Code
  /** It has no price for lack of an address, as any errand at first. */
  noAddress: boolean
  /** The price before coupons for which the coupon was chosen. */
  noUseCouponPrice: number
  coupon?: OrderCoupon
  handleCouponList: OrderCoupon[]
  isAvailableCoupon: boolean
  agencyRunPayReturnConfig: RunPayReturnConfig
  /** The customer's stored value, in yuan. */
  rechargeBalance: number
  /** The chosen one, if it is offered. */
  payTypeValue: number
}

/** An errand without what follows from all of it. */
export interface Unvalued extends Offers {
  chosen: Choices
}

/** An errand that the customer is putting together. */
export interface ErrandDraft extends Unvalued {
  readonly values: Values
}

/** The errand as everybody sees it outside a change. */
export type Errand = Fixed<ErrandDraft>

export const newChoices = (): Choices => ({
  values: {},
  print: { page_counts: 1, color: 0, page: 0 },
  ends: {},
  surcharges: {},
  parcels: [],
})

const newOffers = (): Offers => ({
  known: {},
  cards: [],
  settingsInfo: {},
  fromMerchantCode: false,
  runExpressSitesList: [],
  dateInfo: { time: 0, leftCurIndex: 0, rightCurIndex: 0 },
  dateSimpleInfo: {},
  reserveTimeList: [],
  delive_weights: [],
  sendPrintSetting: [],

  template_id: 0,
  noAddress: true,
  noUseCouponPrice: 0,
  handleCouponList: [],
  isAvailableCoupon: false,
  agencyRunPayReturnConfig: {},
  rechargeBalance: 0,
  payTypeValue: 0,
})

export function newErrand(chosen = newChoices()): ErrandDraft {
  const errand: Unvalued = reactive({ chosen, ...newOffers() })
  return Object.assign(errand, { values: computed(() => valuesOf(errand)) }) as never
}

/**
 * What tells an errand from another: all that the customer has given, but for its time, which can pass while they wait
 * to hear of it. The same door can be typed once more.
 */
export function givenIn({ ends, ...others }: Fixed<Choices>) {
  const noted = { time: undefined, shownTime: undefined, usual: undefined, gone: undefined }
  const given = bothEnds.map(end => {
    const { place, typed: { name, phone, content } = {} } = ends[end] ?? {}
    return { place, name, phone, content }
  })
  return { ...others, ...noted, ends: given }
}

/** Notes what was dropped of the customer's choices, until they hear of it on the form. */
export function noteGone({ chosen }: ErrandDraft, ...names: string[]) {
  if (names.length) chosen.gone = [...new Set([...names, ...(chosen.gone ?? [])])]
}

export function takeWeight({ chosen, delive_weights }: ErrandDraft, index: number) {
  const weight = delive_weights[index]?.title ?? ''
  Object.assign(chosen.values, { weight, weight_index: index })
}

/** Whether the customer may say who runs the errand. The operator finds the drivers itself. */
export const mayChooseRider = ({ settingsInfo, typeInfo }: Errand) =>
  isOne(settingsInfo.open_user_run_assign_rider) && !isDriving(typeInfo?.kind)

/** The chosen time, or else the one that the form has shown: only "as soon as possible" moves by itself. */
export const heldTime = ({ time, shownTime }: Fixed<Choices>) => (Number(time) ? time : shownTime)

export const chosenRound = ({ reserveTimeList, chosen }: Errand) =>
  reserveTimeList.find(({ value }) => same(value, heldTime(chosen))) ?? reserveTimeList.at(0)

/** The time as requests take it, empty for as soon as possible. */
export const chosenTime = (errand: Errand) =>
  chosenRound(errand)?.value ?? (Number(errand.values.delivery_time) || '')

/** The time as its field shows it, with the day of a window apart. */
export function timeText(errand: Errand, soonest = ''): { tag?: string; text?: string } {
  const { dateInfo, dateSimpleInfo: window } = errand
  const round = chosenRound(errand)
  if (round) return { text: round.text }
  if (window.time) return { tag: window.leftName, text: `${window.rightTitle} ${window.rightName}` }
  return { text: Number(dateInfo.time) ? `${dateInfo.leftName} ${dateInfo.rightName}` : soonest }
}
