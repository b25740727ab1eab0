import { code, parseJson } from '@/common/values'
import type { Code, Position } from '@/store/types'
import type { ExpressParcel } from '../errands'
import type { OrderLine, PayReturn, Rider } from '../orders'

/** The names of the kinds of errands, by their codes. */
export type RunKindNames = Partial<Record<string, { name?: string } | null>>

/** What makes up an errand's delivery fee, each with its name `n` and price `p` in yuan. */
interface RunOrderFees {
  literal?: { n: string; p: Code }[] | null
  prefees?: { sum_fee?: Code } | null
}

interface RunFields {
  /** Where a sent parcel is picked up, and where anything else is brought. */
  name?: string
  phone?: string
  address?: string
  position?: Position
  /** The other end. */
  ride_name?: string
  ride_phone?: string
  ride_address?: string
  ride_position?: Position
  /** 0: no address was given for the other end. */
  ride_type?: Code
  ride_box?: Code
  ride_device?: string
  pick_dealer?: string
  pick_name?: string
  pick_tail?: Code
  form_good_code?: Code
  /** The parcels as JSON text. */
  express_info?: string
  /** Pictures that the runner took. */
  rider_pickup_images?: string[] | string | null
  rider_complete_images?: string[] | string | null
}

/** The goods that a runner buys for the customer. */
export interface BoughtGoods {
  shop_id: Code
  name?: string
  goods_list?: OrderLine[] | null
  pack_fee?: Code
  price?: Code
  total?: Code
}

/** An errand as the server sends it. Amounts are in yuan, times are Unix seconds, 0 for not yet. */
interface RunOrderReply {
  id: Code
  /** The order number shown to the customer. */
  long_id: Code
  status: Code
  /** 1: paid. */
  pay_status?: Code
  /** 0: paid through the messenger. */
  pay_type?: Code
  kind: string
  /** 1: prints. */
  run_kind?: Code
  /** 0: placed with this operator, not passed on by another platform. */
  open_source?: Code
  type_id?: Code
  type_name?: string
  /** Seconds left to pay. */
  remain_time?: Code
  /** Seconds left for a runner to take it. -1 once it has run out, until the money is back. */
  remain_takeout?: Code
  fields?: RunFields | null
  /** The names of the two addresses as JSON text. */
  params?: string | null
  extra?: { proxy_purchase_goods?: BoughtGoods | [] | null } | null
  rider?: Rider | [] | null
  rider_private_phone?: string
  rider_time?: Code
  created_at?: Code
  pay_time?: Code
  delivery_time?: Code
  completed_at?: Code
  images?: string[] | null
  content?: string
  goodcode?: Code
  amount?: Code
  prefee?: Code
  price?: Code
  tips?: Code
  actual: Code
  discounts?: Partial<
    Record<'coupon_discount' | 'first_discount' | 'member_store_value_discount', Code>
  > | null
  fees?: RunOrderFees | null
  pay_return_coupon?: PayReturn | null
  run_print?: {
    file?: string
    file_name?: string
    page_counts?: Code
    /** 1: on both sides. */
    page?: Code
    /** 1: in colour. */
    color?: Code
  } | null
  /** What the customer owes a runner who has set out, if they take the money back. */
  cancel_duty?: Code
  /** 10 and 20: asked for, 11 and 21: granted, 12 and 22: refused. From 20 on it is a partial one. */
  refund_status?: Code
  has_refund?: Code
  has_complaint?: Code
  show_complaint_btn?: Code | boolean
  show_delete?: Code
  show_refund_btn?: Code | boolean
  show_link_btn?: Code | boolean
  can_change_address?: Code
}

export interface RunOrder extends Omit<RunOrderReply, 'status' | 'params' | 'fields'> {
  status: number
  fields: RunFields
  params: { address_name?: string; ride_address_name?: string }
}

/** The customer's pictures of an errand, for the screen that edits them. */
export interface RunImages {
  images: string[]
  /** The errand. */
  related_id: Code
  can_upload: true
  upload_type: 'rider'
  max_images_num: number
}

/** What the editor is handed, but for the errand and its pictures. */
export const noImages: RunImages = {
  images: [],
  related_id: '',
  can_upload: true,
  upload_type: 'rider',
  max_images_num: 3,
}

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getRunOrderDetail': RunOrderReply
    '/customer2/getHistoryRunDetails': RunOrderReply
    /** The lists of the customer's errands. */
    '/customer2/getRunOrders': RunOrderReply[] | null
    '/customer2/getPendingRunOrders': RunOrderReply[] | null
    '/customer2/getCompletedRunOrders': RunOrderReply[] | null
    '/customer2/getCancelRunOrders': RunOrderReply[] | null
    '/customer2/getRefundRunOrders': RunOrderReply[] | null
    '/customer2/getHistoryRunList': RunOrderReply[] | null
    '/home/getRunTypesName': RunKindNames | null
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    rider_fees: RunOrderFees
    riderImagesInfo: RunImages
    /** The whole errand, for the refund request. */
    rider_orderInfo: RunOrder
  }
}

export const readRunOrder = (reply: RunOrderReply): RunOrder => ({
  ...reply,
  status: code(reply.status),
  // An errand without fields may come with an empty list of them.
  fields: { ...reply.fields },
  params: Object(parseJson<unknown>(reply.params, {})),
})

export const readRunOrders = (rows: RunOrderReply[] | null) => (rows ?? []).map(readRunOrder)

export function parcelsOf({ fields }: RunOrder) {
  const parcels = parseJson<unknown>(fields.express_info, [])
  return Array.isArray(parcels) ? (parcels as Partial<ExpressParcel>[]) : []
}

/** The goods that the runner buys; undefined for any other errand. */
export function boughtGoods({ extra }: RunOrder) {
  const goods = extra?.proxy_purchase_goods
  return goods && 'shop_id' in goods ? goods : undefined
}

/** The runner; undefined while nobody has taken the errand. */
export const runnerOf = ({ rider }: RunOrder) =>
  rider && !Array.isArray(rider) ? rider : undefined

/** The end that the form calls "ride". */
export const otherEnd = ({ fields }: RunOrder) => ({
  name: fields.ride_name,
  phone: fields.ride_phone,
  address: fields.ride_address,
  position: fields.ride_position,
})

/** Where the runner picks up, and who gets the goods. A drive goes from one to the other. */
export function endsOf(order: RunOrder) {
  const [own, other] = [order.fields, otherEnd(order)]
  return order.kind === 'send' ? { pickup: own, receiver: other } : { pickup: other, receiver: own }
}
