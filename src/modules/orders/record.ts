import type { GrouponOpen } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import type { Code, Position } from '@/store/types'
import type { Roads } from '../delivery-fee'
import type { Goods, MealGroup, Shop, Spec, Taste } from '../goods'
import type { TipOffer } from './tip'

interface Chosen {
  specs?: Spec[] | null
  tastes?: Taste[] | Record<string, Taste> | null
}

/** What was ordered from a group of a set meal. */
export interface OrderedGroup extends Pick<MealGroup, 'type' | 'name'> {
  group_items?:
    | {
        /** An errand names the item itself. */
        title?: string
        /** May be missing once the shop has deleted the goods. */
        good?: { title: string } | null
        quantity?: Code
        add_price?: Code
      }[]
    | null
}

export interface OrderLine extends Chosen {
  id: Code
  good_id?: Code
  title: string
  image?: string
  /** In yuan, like all amounts of an order. */
  price: Code
  quantity: Code
  /** "GROUP" a set meal, "LOCAL_GROUP" a local group deal. */
  type?: string
  groups?: OrderedGroup[] | null
  /** The chosen options, for goods in a pocket. */
  params?: Chosen | null
  /** 1: the goods are gone from the shop. */
  is_removed?: Code
  market_type?: Code
  shop_vip_money?: Code
  dump_starts?: Code
  local_group_items?: { name: string; quantity: Code; unit?: string; price: Code }[] | null
  /** The goods as they are sold now. */
  good_info?: Goods | null
}

/** Fields that come as a number or as its text, and are numbers once the order is read. */
type Read<T, K extends keyof T> = Omit<T, K> & Record<K, number>

interface OrderShopReply {
  shop_id: Code
  shop_info: Shop & { send_limit?: Code; min_send_limit?: Code }
  /** The shop's part: 0 not accepted, 10 accepted, 20 on its way, 25 done. */
  status: Code
  /** 0 none, 10 asked for, 11 and 20 granted, 12 refused. */
  refund_status?: Code
  refund?: { reason?: Code; message?: string } | null
  readied_at?: Code
  meal_number?: string
  pay_money: Code
  packfee?: Code
  total_shop_ridefee?: Code
  discount?: Code
  discounts?: Partial<Record<Discount, Code>> | null
  /** The rate of a discount coupon; 0 for a coupon of a fixed amount. */
  coupon_item?: { discount?: Code } | null
  customize_fee_tags?: { g: string; i: string; p: Code }[] | null
  remarks?: string
  is_part?: Code
  is_car_pocket?: Code
  pocket?: { pockets?: { name: string; goods?: OrderLine[] | null }[] | null } | null
  goods?: OrderLine[] | null
  table_id?: Code
  table?: { name?: string } | null
  show_buyer_can_receive?: Code
  show_refund_btn?: Code
}

export type Discount =
  | 'groupon_pdb_amount'
  | 'coupon_discount'
  | 'first_discount'
  | 'bargain_discount'
  | 'break_discount'
  | 'vip_level_good_fee_discount'
  | 'vip_level_rider_fee_discount'

export interface Rider {
  uid?: Code
  position?: Position
  avatar_url?: string
  realname?: string
  nick_name?: string
  mobile?: string
}

interface ReturnCoupon {
  name: string
  num: Code
}

/** When coupons are given: at the payment, or once the order is completed. */
type GivenAt = 'pay' | 'done'

/** The coupons that the operator and the shop give back for a payment. */
export interface PayReturn {
  agency?: readonly ReturnCoupon[] | null
  shop?: readonly ReturnCoupon[] | null
  agency_order_pay_return_type?: GivenAt
  shop_order_pay_return_type?: GivenAt
}

interface OrderGift {
  good_id: Code
  quantity: Code
  /** May be missing once the shop has deleted the goods. */
  good?: { image?: string; unit?: string; title: string } | null
}

/** The group that an order belongs to. */
interface OrderGroup extends GrouponOpen {
  id?: Code
  good_id?: Code
  good?: { title?: string; image?: string } | null
  status?: Code
  good_quantity?: Code
  /** Seconds left. */
  ended_at_timer?: Code
}

/** An order as the server sends it, with its shops as a list. Times are Unix seconds, 0 for not yet. */
export interface OrderReply {
  id: Code
  /** The order number shown to the customer. */
  order_id: string
  pay_id: Code
  status: Code
  pay_status: Code
  /** 0: paid through the messenger. */
  pay_type: Code
  /** 1 delivered by a runner, 2 delivered by the shop, 3 picked up, 4 dine-in, 5 shipped. */
  order_type: Code
  /** 2: the shop is delivering the order itself. */
  od_mode: Code
  /** 100: ordered at a brand's own channel. */
  market_type: Code
  /** 1: the shop delivers with its own people. */
  self_send?: Code
  /** 0: placed with this operator, not passed on by another platform. */
  open_source?: Code
  total_price: Code
  created_at: Code
  pay_time?: Code
  completed_at?: Code
  /** The time asked for; 0: as soon as possible. */
  promise_time?: Code
  et_time?: Code
  /** Seconds left to pay. */
  remain_time?: Code
  name?: string
  phone?: string
  address?: string
  position?: Position
  can_change_address?: Code

  rider?: Rider | null
  sec_rider?: Rider | null
  third_rider?: Rider | null
  rider_private_phone?: string
  rider_private_phone_2?: string
  rider_private_phone_3?: string
  business_private_phone?: string
  /** The shop has cancelled the runner it had called, and delivers the order itself. */
  platform_run_cancel?: Code
  platform_run_id?: Code
  rider_give_reward?: TipOffer | null
  extra?: { rider_complete_images?: string } | null

  rider_fee?: Code
  rider_discount?: Code
  ship_fee?: Code
  preinstall_address_price?: Code
  preinstall_address_name?: string
  member_store_value_discount?: Code
  roads?: Roads | null
  ship?: {
    ship_province_name?: string
    ship_city_name?: string
    ship_company_name?: string
    ship_no?: string
  } | null

  shop_gift_goods?: OrderGift[] | null
  pay_return_coupon?: PayReturn | null
  /** In the archive: the refund of the only shop's part. */
  refund_status?: Code
  refund?: OrderShopReply['refund'] | null
  order_refund_money?: { total_refund_additional?: Code; total_refund_price?: Code } | null
  /** 2: a part of the goods was refunded. */
  show_refund_details?: Code
  show_complaint_btn?: Code
  has_complaint?: Code
  show_delete?: Code
  is_show_remind?: Code
  qr_code_show?: Code

  is_local_group?: Code
  local_group_order?: {
    limit_date?: Code[] | null
    is_limit_effect?: Code
    effected_at?: Code
    effected_at_text?: string
  } | null
  groupon_good_id?: Code
  groupon_open?: OrderGroup | null
  brand_channel?: {
    take_info?: { take_code?: string; take_phone?: string; qrdata?: string }[] | null
  } | null
  shops: OrderShopReply[]
}

declare module '@/api/replies' {
  interface Replies {
    /**
     * An order from a single shop may bring that shop in `order_shop` and `shop_info` instead of
     * `shops`. The archive also keeps the shop's goods at the top level.
     */
    '/customer2/getOrderDetail': OrderReply & {
      order_shop?: Omit<OrderShopReply, 'shop_info'> | null
      shop_info?: OrderShopReply['shop_info'] | null
    } & Pick<OrderShopReply, 'goods' | 'pocket'>
    '/customer2/getHistoryOrderDetails': Replies['/customer2/getOrderDetail']
  }
}

export type OrderShop = Read<OrderShopReply, 'status' | 'refund_status'>

const codes = ['status', 'pay_status', 'pay_type', 'order_type', 'od_mode', 'market_type'] as const

export interface Order extends Read<OrderReply, (typeof codes)[number]> {
  shops: OrderShop[]
}

export function readOrder(reply: OrderReply): Order {
  const shops = reply.shops.map((shop, index) => ({
    ...shop,
    status: code(shop.status),
    refund_status: code(shop.refund_status ?? 0),
    shop_info: {
      ...shop.shop_info,
      phone: (!index && reply.business_private_phone) || shop.shop_info?.phone,
    },
  }))
  const read = Object.fromEntries(codes.map(key => [key, code(reply[key])]))
  return { ...reply, ...(read as Record<(typeof codes)[number], number>), shops }
}

export const isUnpaid = ({ status }: Order) => status === 0

/** Whether the order is paid but not yet completed. */
export const isRunning = ({ status, pay_status }: Order) => pay_status === 1 && status < 30

/** Whether a runner or the shop delivers the order. It says nothing of the order's progress. */
export const isDelivered = ({ order_type }: Order) => order_type === 1 || order_type === 2

export const isFetched = ({ order_type }: Order) => order_type === 3 || order_type === 4

export const isShipped = ({ order_type }: Order) => order_type === 5

export const isPocketOrder = ({ shops }: Order) => isOne(shops[0].is_car_pocket)

export const isBrandOrder = ({ market_type }: Order) => market_type === 100
