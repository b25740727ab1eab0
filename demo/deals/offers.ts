/** Pieces for sale in a deal, and how many of them one customer may have. */
interface Limits {
  stocks?: number
  limit_buys?: number
}

/** The categories of group meals, each with the name of its picture. */
export const mealCates = {
  正餐便当: 'fast-food',
  粉面小吃: 'noodles',
  烧烤夜宵: 'barbecue',
  甜品水果: 'cake',
}

interface GroupMealSeed extends Limits {
  price: number
  /** 正餐便当 by default. */
  cate?: keyof typeof mealCates
  people_count: number
  /** Minutes in which a group must fill. */
  minutes?: number
  /** The sizes that whoever opens a group can choose from. */
  sizes?: { people_count: number; price: number; minute: number }[]
  /** Buying enough pieces fills a group, too. */
  byPieces?: boolean
  /** All orders of a group go to the address of whoever opened it. */
  toLeader?: boolean
  /** A group that runs out of time counts as full, instead of being refunded. */
  completesAnyway?: boolean
}

interface FlashSaleSeed extends Limits {
  price: number
  /** The minutes from and until which it runs in every round of so many minutes. */
  runs?: [from: number, until: number, round: number]
}

interface LocalDealSeed extends Limits {
  price: number
  /** The days of the week on which the deal is valid. */
  limit_date?: number[]
  /** Days from the purchase in which it must be used. */
  effect_days?: number
  tags?: string[]
  items?: [name: string, quantity: number, unit: string, price: number][]
  /** It can be eaten at the shop or fetched, unless only one is offered. */
  only?: 'eaten' | 'fetched'
}

interface GatherSeed extends Limits {
  price: number
  total_count: number
  tags?: string[]
  /** Its time is over. */
  ended?: boolean
}

interface BargainSeed extends Limits {
  min_price: number
  /** Minutes in which the price can be cut and the goods bought. */
  minutes?: number
  /** The category in which the list of bargains has it. */
  kind?: BargainKind
  /** So many cuts are sure to reach the lowest price; 0 promises nothing. */
  last_finish_count?: number
  /** 1: newcomers cut off more. */
  is_new_user_critical?: 0 | 1
  /** 1: only who is in the zone can help. */
  open_zone_limit?: 0 | 1
}

/** The deals in which goods can be sold beside their ordinary price. */
export interface DealSeeds {
  groupon?: GroupMealSeed
  seckill?: FlashSaleSeed
  gather?: GatherSeed
  bargain?: BargainSeed
  /** Paid for in the app, used at the shop. */
  localDeal?: LocalDealSeed
}

export const bargainKinds = ['美味正餐', '甜品饮料', '水果生鲜', '生活好物'] as const
type BargainKind = (typeof bargainKinds)[number]

const plainBargain = {
  minutes: 60,
  kind: bargainKinds[0] as BargainKind,
  last_finish_count: 0,
  is_new_user_critical: 0,
  open_zone_limit: 0,
}

/** The `market_type` of each kind of deal. */
const MARKET = { groupon: 2, seckill: 3, gather: 4, bargain: 7 }
const LOCAL = 5

/** All flash sales belong to one campaign. */
export const FLASH_SALES = 1

/** A deal has an id of its own, which is never that of its goods. */
const offered = (kind: number, good: number, { stocks, limit_buys = 0 }: Limits) => ({
  id: Number(`${kind}${good}`),
  status: 1,
  stock_mode: stocks === undefined ? 1 : 2,
  stocks: stocks ?? 0,
  is_limit_buy: limit_buys ? 2 : 1,
  limit_buys,
})

const groupMeal = (good: number, seed: GroupMealSeed) => ({
  ...offered(MARKET.groupon, good, seed),
  cate: seed.cate ?? '正餐便当',
  price: seed.price,
  people_count: seed.people_count,
  minutes: seed.minutes ?? 30,
  group_mode: seed.sizes ? 2 : 1,
  people_rules: seed.sizes ?? [],
  is_multi_success: seed.byPieces ? 1 : 0,
  is_common_address: seed.toLeader ? 1 : 0,
  fail_mode: seed.completesAnyway ? 1 : 0,
  /** 1: a customer can pay for completing a group at once. */
  pdb_status: 1,
})

const flashSale = (good: number, seed: FlashSaleSeed) => ({
  ...offered(MARKET.seckill, good, seed),
  seckill_id: FLASH_SALES,
  price: seed.price,
  runs: seed.runs ?? ([0, 120, 120] as const),
})

export type FlashSale = ReturnType<typeof flashSale>

const gatherDiscount = (good: number, { ended, tags = [], ...seed }: GatherSeed) => ({
  ...seed,
  tags,
  ...offered(MARKET.gather, good, seed),
  status: ended ? 2 : 1,
})

const localDeal = (
  good: number,
  { price, tags = [], effect_days = 0, ...seed }: LocalDealSeed,
) => ({
  ...offered(LOCAL, good, seed),
  price,
  tags,
  effect_days,
  is_limit_date: seed.limit_date ? 1 : 0,
  limit_date: seed.limit_date ?? [],
})

/** What goods have of their deals. */
export function dealsOf(
  good: number,
  { groupon, seckill, gather, bargain, localDeal: local }: DealSeeds,
) {
  const kind = groupon ? 'groupon' : seckill ? 'seckill' : gather ? 'gather' : bargain && 'bargain'
  return {
    market_type: kind ? MARKET[kind] : 0,
    market_price: String((groupon ?? seckill ?? gather)?.price ?? bargain?.min_price ?? 0),
    ...(groupon && { groupon: groupMeal(good, groupon) }),
    ...(seckill && { seckill: flashSale(good, seckill) }),
    ...(gather && { gather_discount: gatherDiscount(good, gather) }),
    ...(bargain && {
      bargain: {
        ...plainBargain,
        ...bargain,
        ...offered(MARKET.bargain, good, bargain),
      },
    }),
    ...(local && {
      local_group: localDeal(good, local),
      local_group_fetch_type: local.only ? [local.only === 'eaten' ? '0' : '1'] : ['0', '1'],
      local_group_items: (local.items ?? []).map(([name, quantity, unit, price]) => ({
        name,
        quantity,
        unit,
        price,
      })),
    }),
  }
}
