import type { Code } from '@/store/types'

declare module '@/store/types' {
  interface Settings {
    /** 0: options don't show their extra price. */
    size_taste_addition_show?: Code
  }
}

/** A spec or taste that a customer chooses, with what it adds to the price. */
export interface Spec {
  id: Code
  name: string
  price?: Code
  label?: string
}

export interface Taste extends Spec {
  group_id: Code
}

interface TasteGroup {
  name?: string
  /** 1: several tastes of the group may be chosen. */
  is_mul?: Code
  /** 1: one of them must stay chosen. */
  is_require?: Code
  /** The most that may be chosen of a group with several; 0 for any number. */
  taste_limit?: Code
}

/** An item of a set meal, either fixed or optional. */
export interface MealItem {
  id: Code
  good_id: Code
  good: { id?: Code; title: string; image?: string; unit?: string; status?: Code }
  /** How many come with the meal. */
  quantity?: Code
  /** What each one chosen adds to the price. */
  add_price?: Code
  /** How many the customer has chosen. */
  checked_count?: number
}

export interface MealGroup {
  id: Code
  /** Items that always come, or items to choose from. */
  type: 'FIX' | 'FREEDOM'
  name: string
  /** How many must be chosen; 0 for any number. */
  freedom_count?: Code
  group_items: MealItem[]
  sum_checked_count?: number
}

/** As the server tells it: goods that the shop has deleted may be missing. */
export interface SentMealGroup extends Omit<MealGroup, 'group_items'> {
  group_items?: (Omit<MealItem, 'good'> & { good?: MealItem['good'] | null })[] | null
}

/** The items of a set meal that still exist. */
export const mealItems = (group?: SentMealGroup) =>
  (group?.group_items ?? []).filter((item): item is MealItem => Boolean(item.good))

export interface BuyMoreRule {
  /** The quantity from which the rule applies. */
  count: Code
  /** The unit price at that quantity. */
  price: Code
  /** The unit price as a fraction of the full price, such as 0.85. */
  discount: Code
}

interface Deal {
  id?: Code
  /** 1 while the deal runs. */
  status?: Code
  price?: Code
}

export interface LocalGroup extends Deal {
  /** 2: the deal has a stock of its own. */
  stock_mode?: Code
  stocks?: Code
  effect_days?: Code
  limit_date?: Code[] | null
}

/** How a customer buys the goods, set by the goods screen for one purchase. */
export interface BuyMode {
  /** The goods are bought at the ordinary price, although they have a deal. */
  is_alone_buy?: Code | boolean
  is_open_groupon?: Code | boolean
  /** The group joined; 0 for a new one. */
  groupon_open_id?: Code
  is_open_gather?: Code | boolean
  is_open_local_group?: Code | boolean
  is_open_seckill?: Code | boolean
  is_open_bargain?: Code | boolean
  people_count?: Code
  leader_address_info?: Record<string, unknown> | null
}

/** A group that several customers fill together. */
interface GroupDeal extends Deal {
  people_count?: Code
  /** 2: the customer who opens the group chooses its size. */
  group_mode?: Code
  /** 1: buying enough pieces completes the group. */
  is_multi_success?: Code
  is_common_address?: Code
  pdb_status?: Code
}

interface FlashDeal extends Deal {
  seckill_id?: Code
  in_hour?: Code | boolean
  start_at?: Code
  end_at?: Code
}

/** The fields that goods have both in a menu and in a cart. */
export interface GoodsRecord extends BuyMode {
  id: Code
  shop_id?: Code
  cate_id?: Code
  title: string
  label?: string
  short?: string
  image?: string
  unit?: string
  /** 0 on sale, 1 off the shelf, 2 sold out. */
  status?: Code
  /** In yuan. */
  price: Code
  /** "GROUP" a set meal; see `isLocalDeal` for a local group deal. */
  type?: string
  /** Read with `dealOf` and `marketOf`. */
  market_type?: Code
  /** The price in that deal, where a list tells it. */
  market_price?: Code
  /** A deal's price that is shown although the goods are sold at their ordinary one. */
  deal_price?: Code
  monthly_sales?: Code
  total_sales?: Code
  /** The packing fee for each piece. */
  packfee?: Code

  /** 1: there is a special price for a limited number of pieces. */
  is_dump?: Code
  dump_money?: Code
  /** The special price in percent of the ordinary one. */
  dump_rate?: Code
  /** The most pieces at the special price; 0 for any number. */
  dump_limit?: Code
  /** 1: the limit holds for each order, else for all of a customer's orders together. */
  dump_order?: Code
  /** How many the customer has had in other orders, once the server has counted them. */
  dump_buys?: Code | null
  dump_starts?: Code
  dump_stocks?: Code
  dump_disabled?: Code
  shop_vip_money?: Code
  /**
   * Two flags. If the first is 0, everybody sees the members' price; if the second is 1, only
   * members may buy.
   */
  shop_vip_property?: Code[] | null
  buyMoreDiscount?: { discount_rules?: BuyMoreRule[] | null } | null

  /** The minimum quantity when the goods are first added. */
  good_starts?: Code
  good_stocks?: Code
  /** 1: the stock is counted. */
  open_good_stocks?: Code
  /** 1: sold in certain hours only. */
  is_sale_time?: Code
  in_sale_time?: Code
  /** 1: for new customers only. */
  is_new_buy?: Code
  is_required?: Code
  /** 1: not delivered when ordered alone. */
  is_single_no_send?: Code
  /** 1: these goods can be ordered without anything from the shop's required categories. */
  exclude_required_cates?: Code
  /** Takes no part in the shop's full reduction. */
  special_good?: boolean | Code
  not_print_label?: Code
  upc_code?: string
  /** 1: comes from an earlier order. */
  againOrder?: Code

  groupon?: GroupDeal | null
  seckill?: FlashDeal | null
  gather_discount?: Deal | null
  bargain?: { id?: Code; min_price?: Code; minutes?: Code; bargain_open?: Deal | null } | null
  /**
   * The local group deal. Lists send it as `local_group`, the goods' own record as
   * `local_group_good`.
   */
  local_group?: LocalGroup | null
  local_group_good?: LocalGroup | null
  local_group_fetch_type?: Code[] | null
}

/** Goods as the server sends them. An empty map may come as an empty list. */
export interface Goods extends GoodsRecord {
  specs?: Spec[] | null
  /** Keyed by the id of the taste group. */
  tastes?: Record<string, Taste[]> | null
  taste_groups?: Record<string, TasteGroup> | null
  /** What a set meal consists of. */
  group?: SentMealGroup[] | null
}

const size = (rows?: object | null) => Object.keys(rows ?? {}).length

export const hasChoices = ({ specs, tastes }: Goods) => size(specs) + size(tastes) > 0

export const isSetMeal = ({ type }: Pick<Goods, 'type'>) => type === 'GROUP'

/** Whether the customer has to choose something before it goes into the cart. */
export const needsPicker = (goods: Goods) => hasChoices(goods) || isSetMeal(goods)
