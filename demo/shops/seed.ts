import type { DealSeeds } from '../deals/offers'
import type { ChoiceName, MealSeed } from './choices'
import type { SaleTime } from './sale-times'
import type { Collection, ShelfSeed } from './shelves'
import type { Surcharge } from './surcharges'
import type { TagName } from './tags'

/** The ways in which goods can be sold below their ordinary price. */
interface Deals extends DealSeeds {
  /** Special price, and how many pieces of it one customer may ever have. */
  dump?: number
  dumpLimit?: number
  /** The limit applies per order instead of per customer. */
  dumpEachOrder?: boolean
  /** The minimum quantity for the special price, and the stock at that price (plenty by default). */
  dumpStarts?: number
  dumpStock?: number
  /** The shop has switched the special price off. */
  dumpOff?: boolean
  /** The unit price from each quantity upwards. */
  buyMore?: [count: number, price: number][]
}

export interface GoodSeed extends Deals {
  title: string
  /** English words that name the picture. */
  slug: string
  price: number
  /** A label shown before the title. */
  label?: string
  short?: string
  /** Its share card has a picture of its own. */
  hasCard?: boolean
  params?: [key: string, value: string][]
  unit?: string
  /** What one of them is, if the name doesn't say: "500g" or "12只". */
  holds?: string
  sales?: number
  soldOut?: boolean
  offShelf?: boolean
  choices?: ChoiceName
  meal?: MealSeed
  /** Pieces in stock; unlimited by default. */
  stock?: number
  /** The minimum quantity that can be bought. */
  starts?: number
  /** Every order at this shop must include these goods. */
  needed?: boolean
  /** May be ordered without anything from the shop's required category. */
  standsAlone?: boolean
  /** At all times by default. */
  sold?: SaleTime[]
  membersOnly?: boolean
  newcomersOnly?: boolean
  notAlone?: boolean
  /** Doesn't count towards full reductions. */
  unreduced?: boolean
  memberPrice?: number
}

/** How a shop is run and promoted, unless its own row says otherwise. */
export const ordinary = {
  is_contract: 1,
  self_send: 0,
  site_send: 1,
  allow_fetch: 1,
  open_ship: 0,
  /** Delivers in a few rounds a day. */
  in_rounds: false,
  /** Left out of the zone's lists and searches. */
  unlisted: false,
  /** Requests for this shop's delivery times fail. */
  slots_down: false,
  packfee: '1',
  /** 1 for each order, 2 for each piece. */
  packfee_type: 1,
  packfee_scenes: ['platform', 'merchant', 'fetch-package'],
  /** 1: customers sort their order into pockets, which are packed one by one. */
  open_car_pocket: 0,
  /** 1: the fee for an order is due for each of its pockets. */
  open_car_pocket_addition_raise: 0,
  start_num: 0,
  /** The most pieces at a special price in one order; 0 means no limit. */
  dump_good_limit_buy_num: 0,
  open_shop_vip: 0,
  /** 1 hides the packing fee until the checkout. */
  shop_hide_packfee: 0,
  /** The order types that get the shop's full reductions; empty means all. */
  reduced_orders: [] as string[],
  /** The category from which every order must include something. */
  needed_cate: '',
  min_send_limit: 0,
  show_month_sale: 1,
  notice: '',
  top_ad: '',
  weight: 0,
  weight_name: '',
  shop_discount_status: 0,
  shop_discount: 0,
  shop_gift_status: 0,
  first_discount: 0,
  sub_deliver_min: 0,
  reduce_ridefee_max: 0,
  max_shop_vip_rate: 100,
  shop_vip_diy_name: '',
  /** The shop accepts new members. */
  takes_members: true,
  peak_hours: [] as { start_at: string; end_at: string }[],
  peak_message: '',
  open_popup_anounce: 0,
  popup_text: '',
  popup_image: '',
  cates_child_level: 0,
}

export const noRewards = {
  open_agency_pay_return_coupon: 0,
  open_shop_pay_return_coupon: 0,
  /** Yuan that a savings card takes off an order here. */
  month_card_max_discount: 0,
}

/** Street, metres along it from the city's middle, side. */
export type Spot = [street: string, along: number, side: 1 | -1]

export interface ShopSeed {
  id: number
  slug: string
  name: string
  tags: TagName[]
  at: Spot
  zones?: number[]
  /** From and until, HH:MM; always open by default. */
  hours?: [string, string]
  /** Closed at all hours: 2 paused, 3 suspended, 4 closed down. */
  halted?: 2 | 3 | 4
  score: number
  sales: number
  minutes: number
  start: number
  fee: number
  labels?: string[]
  /** Full reductions as [minimum total, amount off]. */
  off?: [number, number][]
  /** The kind of errand by which a runner buys here. */
  proxyType?: number
  /** The table names of a dine-in shop. */
  tables?: string[]
  /** Pick-up points, if orders aren't just collected at the shop. */
  fetchedAt?: Spot[]
  surcharges?: Surcharge[]
  rewards?: Partial<typeof noRewards>
  more?: Partial<typeof ordinary>
  look?: {
    /** English words that name the picture behind its card. */
    cover?: string
    /** When the details of the shop's offers open; by default at a tap. */
    offersOpen?: 'at once' | 'never'
    hidesSales?: boolean
  }
  collected?: Collection[]
  /** Further details of the menu's shelves, by shelf name. */
  shelves?: Record<string, ShelfSeed>
  menu: Record<string, GoodSeed[]>
}

export const good = (
  title: string,
  slug: string,
  price: number,
  more: Partial<GoodSeed> = {},
): GoodSeed => ({ title, slug, price, ...more })
