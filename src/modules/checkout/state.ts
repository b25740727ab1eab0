import { getData } from '@/common/fun'
import type { Code, Settings } from '@/store/types'
import type { Addition, Address } from '../address'
import type { CartShopEntry } from '../cart'
import type { OrderCoupon } from '../coupons'
import type { SelectRiderInfo } from '../errands'
import type { Storefront } from '../storefront'
import type { DateInfo, ReserveShift } from '../time-slots'
import type { CustomizeFeeGroup } from './custom-fees'
import type { DineWay, ShopTable } from './dine-way'
import { readEntry, type CheckoutQuery, type Entry } from './entry'
import type { PriceReply } from './price'

declare module '@/store/types' {
  interface Settings {
    open_today_promise_contact_order?: Code
    member_store_value_config?: {
      order_status?: Code
      run_status?: Code
      my_show_status?: Code
    } | null
    order_others_pay_switch?: Code
    client_order_submit_tips?: string
    order_page_tips?: string
    platform_fetch_address_name?: string
    is_campus_mode?: Code
    open_shop_order_rule?: Code
    show_order_default_address_fee?: Code
  }
}

declare module '@/platform/storage' {
  interface Stored {
    /** When the checkout was last loaded, in Unix seconds. */
    calcPriceTime: number
    /** The number that was given for the last order to fetch. */
    fetchPhone: string
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    remarkInfo: RemarkInfo
  }
}

/** Where an order goes: an entry of the address book, or one of the operator's points. */
export type OrderAddress = Pick<Address, 'area' | 'content' | 'name' | 'phone' | 'position'> &
  Partial<Pick<Address, 'addition_text' | 'gender'>> &
  Pick<Address, 'id'> & {
    pid?: Code
    sid?: Code
    preinstallAddressId?: Code
  }

export const noAddress = (): OrderAddress => ({
  area: '收货地址',
  content: '',
  name: '',
  phone: '',
  position: '',
})

export interface RemarkInfo {
  kind: string
  textRemark?: string
}

/** The chosen time. `limit` and `text` are set only for a delivery round. */
interface ChosenTime extends DateInfo {
  limit?: Code
  text?: string
}

export const soonest = (): ChosenTime => ({
  firstDateText: '尽快送达',
  dateTitle: '请选择送达时间',
  time: 0,
  leftCurIndex: 0,
  rightCurIndex: 0,
})

/** The ways in which an order reaches its buyer. */
export const DELIVERY = 0
export const FETCH = 1
export const SHIPPING = 2
export type Tab = typeof DELIVERY | typeof FETCH | typeof SHIPPING

declare module '@/api/replies' {
  interface Replies {
    '/customer2/reserveTimeList': ReserveShift[] | null
    '/groupon/getConfig': { pdb_service_info?: string } | null
    '/groupon/getPdbAmount': { pdb_amount?: Code } | null
  }
}

/** What the customer has chosen by hand, and what the checkout has shown. All else is worked out anew as it loads. */
export interface Choices {
  tab?: Tab
  dineWay?: DineWay
  table?: ShopTable
  /** Parcels may have an address of their own. */
  addresses?: Partial<Record<Tab, OrderAddress>>
  fetchPhone?: string
  fetchAddress?: string
  /** The last choice, by the scope of its way. It holds for the others, too: one that lacks it has the soonest here. */
  times?: Record<string, ChosenTime>
  /** The deadline of the round that the checkout has shown last. */
  shownLimit?: Code
  /** 0 for none. */
  ownCoupon?: Code
  remark?: RemarkInfo
  /** The chosen item of each group. */
  surcharges?: Partial<Record<string, Code>>
  storedValue?: boolean
  instantGroup?: boolean
  payType?: number
}

/** An order in the making, and what the server says of it. */
export interface Draft {
  shopId: Code
  entry: Entry
  settingsInfo: Settings
  shopInfo?: Storefront
  /** When the shop was loaded, in Unix seconds. */
  shopLoadedAt: number
  additionInfo: Addition
  cart?: CartShopEntry
  chosen: Choices
  /** The runner whom the customer wants for the next order. */
  rider?: SelectRiderInfo

  TabCur: Tab
  extract: Readonly<DineWay>
  tableInfo: Readonly<Partial<ShopTable>>
  addressInfo: Readonly<OrderAddress>
  preinstallAddressId: Code
  /** The phone of whoever fetches the order, unless the customer names another. */
  fetch_phone: string
  /** False in a group that orders to its leader's address. */
  isCanChangeAddress: boolean
  /** False for the leader of a group with a shared address, which allows delivery only. */
  isChangeTabSelect: boolean

  dateInfo: Readonly<ChosenTime>
  reserveTimeList: readonly ReserveShift[]

  /** Empty after the server has refused to price the order. */
  priceErrAllData: PriceReply
  /** Despite its name, true once a price has loaded. */
  is_amount_error: boolean
  usedCouponInfo: Readonly<Partial<OrderCoupon>>
  /** Coupons that the server has refused, although it lists them. */
  refusedCoupons: readonly Code[]
  handleCouponList: readonly OrderCoupon[]
  isAvailableCoupon: boolean
  /** The coupons are loaded after the next price that allows them. */
  isRefreshCoupon: boolean
  customizeFeeArr: readonly CustomizeFeeGroup[]
  /** The surcharges didn't come, so a mandatory one may be missing. */
  areFeesUnknown: boolean
  /** Neither the default address nor what has become of the chosen one is known. */
  isAddressUnknown: boolean

  rechargeBalance: number
  pdbAmount: number
  pdbServiceInfo: string
  isOthers: boolean
  /** The chosen one, if it is offered. */
  payTypeValue: number
}

/** The order as everybody sees it outside a change. */
export type Checkout = Readonly<Draft>

/** The price fields while there is nothing to price yet. */
export const unpriced = () => ({
  priceErrAllData: { discounts: {}, sum_order_fee: 0, sum_rider_fee: 0 },
  is_amount_error: false,
})

export const newCheckout = (query: CheckoutQuery): Draft => ({
  shopId: query.shop_id ?? 0,
  entry: readEntry(query),
  settingsInfo: {},
  shopLoadedAt: 0,
  additionInfo: {},
  chosen: {},
  TabCur: DELIVERY,
  extract: { fetch_type: 1 },
  tableInfo: {},
  addressInfo: noAddress(),
  preinstallAddressId: 0,
  fetch_phone: getData('fetchPhone') || '',
  isCanChangeAddress: true,
  isChangeTabSelect: true,
  dateInfo: soonest(),
  reserveTimeList: [],
  ...unpriced(),
  usedCouponInfo: { id: 0 },
  refusedCoupons: [],
  handleCouponList: [],
  isAvailableCoupon: false,
  isRefreshCoupon: true,
  customizeFeeArr: [],
  areFeesUnknown: false,
  isAddressUnknown: false,
  rechargeBalance: 0,
  pdbAmount: 0,
  pdbServiceInfo: '',
  isOthers: false,
  payTypeValue: 0,
})

export const lacksAddress = ({ TabCur, addressInfo }: Checkout) =>
  TabCur !== FETCH && !addressInfo.position

/** Whether the order goes nowhere only because its address didn't come. */
export const isAddressLost = (checkout: Checkout) =>
  checkout.isAddressUnknown && lacksAddress(checkout)

/** A cart outlasts the visit, with its remark. */
export const remarkOf = ({ chosen, cart }: Checkout) =>
  chosen.remark ? chosen.remark.textRemark : cart?.orderRemark

export const fetchPhoneOf = ({ chosen, fetch_phone }: Checkout) => chosen.fetchPhone ?? fetch_phone

/** Where the order is fetched, if the shop lets the customer choose. */
export const fetchAddressOf = ({ chosen, shopInfo }: Checkout) =>
  shopInfo?.fetch_address?.find(({ address }) => address === chosen.fetchAddress)

/** Whether the customer pays for a group that is complete at once. */
export const checkedPDB = ({ chosen, pdbAmount }: Checkout) =>
  pdbAmount > 0 && chosen.instantGroup === true

export const isLocalGroup = ({ entry }: Checkout) => entry.deals.includes('localGroup')

export const isReserveTime = ({ reserveTimeList }: Checkout) => reserveTimeList.length > 0
