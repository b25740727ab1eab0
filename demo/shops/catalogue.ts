/*
 * Turns the short seeds of shops and goods into the full records that the app receives.
 * `shopRecord` places the shop on its street, numbers its goods and hands each row to
 * `goodRecord`, which fills in every field the seed leaves out. Figures about the whole shop, such
 * as its best discount, are then taken from the finished goods. The lists of seeds are joined and
 * converted when the records of `shops` are made, and the types are derived from the two
 * functions.
 */
import { addressOf } from '../maps/city'
import { writePosition } from '../maps/position'
import { besideStreet, streets } from '../maps/streets'
import { dealsOf } from '../deals/offers'
import { records, type Operator } from '../protocol/operator'
import { boughtForYou } from './bought-for-you'
import { choicesOf, mealOf } from './choices'
import { daily } from './daily'
import { drinks } from './drinks'
import { gathered } from './gathered'
import { market } from './market'
import { meals } from './meals'
import { outings } from './outings'
import { particular } from './particular'
import { saleTimesOf } from './sale-times'
import { noRewards, ordinary, type GoodSeed, type ShopSeed, type Spot } from './seed'
import { shelvesOf } from './shelves'
import { showcase } from './showcase'
import { showy } from './showy'
import { surchargesOf } from './surcharges'
import { tagNamed } from './tags'
import { unusual } from './unusual'

/** The codes that tell the app when to open the details of a shop's offers. */
const OFFERS_OPEN = { 'at a tap': 0, 'at once': 1, never: 2 }

/**
 * Writes no fixed decimals: 12.5 gives '12.5' and 0 gives '0'. Code that compares these prices has
 * to turn them back into numbers, as the goods search does.
 */
const yuan = (amount: number) => String(amount)

/** The default stock at a special price, which is more than a day's sales. */
const PLENTY = 999

/**
 * Expects prices in yuan as numbers and returns them as text. A special price of 0 means there is
 * none: the rate is then 100 and the stock 0. For a bouquet at 39 with a special price of 29, the
 * rate is 74 and the stock 999. A good both sold out and off the shelf counts as sold out, status
 * 2, so the goods search, which drops only status 1, would still show it.
 */
function goodRecord(seed: GoodSeed, id: number, shop_id: number, cate_id: number) {
  // Default sales depend on the id and lie between 30 and 222. Good 18060001 leaves no remainder
  // by 17, so it gets 30, and 270 in total.
  const { dump = 0, sales = 30 + (id % 17) * 12, unit = '份', holds } = seed
  return {
    id,
    shop_id,
    cate_id,
    title: seed.title,
    label: seed.label ?? '',
    short: seed.short ?? (holds ? `每${unit}${holds}` : ''),
    image: `/goods/${seed.slug}.png`,
    image_share: seed.hasCard ? `/cards/${seed.slug}.png` : '',
    params: seed.params?.map(([key, value]) => ({ key, value })),
    unit,
    holds,
    status: seed.soldOut ? 2 : seed.offShelf ? 1 : 0,
    price: yuan(seed.price),
    packfee: '0.5',
    type: seed.meal ? 'GROUP' : seed.localDeal ? 'LOCAL_GROUP' : 'NORMAL',
    ...choicesOf(id, seed.choices),
    group: seed.meal ? mealOf(id, seed.meal) : [],
    good_starts: seed.starts ?? 0,
    open_good_stocks: seed.stock === undefined ? 0 : 1,
    good_stocks: seed.stock ?? 0,
    is_new_buy: seed.newcomersOnly ? 1 : 0,
    is_single_no_send: seed.notAlone ? 1 : 0,
    is_required: seed.needed ? 1 : 0,
    shop_vip_money: yuan(seed.memberPrice ?? 0),
    shop_vip_property: [0, seed.membersOnly ? 1 : 0],
    exclude_required_cates: seed.standsAlone ? 1 : 0,
    ...saleTimesOf(seed.sold),
    buyMoreDiscount: {
      discount_rules: (seed.buyMore ?? []).map(([count, price]) => ({
        count,
        price: yuan(price),
        discount: price / seed.price,
      })),
    },
    is_dump: dump ? 1 : 0,
    dump_stocks: seed.dumpStock ?? (dump ? PLENTY : 0),
    dump_starts: seed.dumpStarts ?? 0,
    dump_order: seed.dumpEachOrder ? 1 : 0,
    dump_money: yuan(dump),
    dump_rate: dump ? Math.round((dump / seed.price) * 100) : 100,
    dump_limit: seed.dumpLimit ?? 0,
    dump_disabled: seed.dumpOff ? 1 : 0,
    monthly_sales: sales,
    total_sales: sales * 9,
    ...dealsOf(id, seed),
  }
}

export type Good = ReturnType<typeof goodRecord>

/**
 * Used for the shop itself and for its pick-up points, so both get their address from their
 * position and the two can't disagree.
 */
function placeOf([name, along, side]: Spot) {
  // The `!` trusts the seed: the name must be that of a street in `streets`.
  const street = streets.find(street => street.name === name)!
  const position = besideStreet(street, along, side)
  return { position: writePosition(position), address: `云澜市${addressOf(position)}` }
}

/**
 * The order of the spreads decides who wins. `seed.more` comes after the usual values and can
 * replace any field above it, but `is_part` and `extra` follow it and can't be changed that way.
 * Rewards work alike: the seed's replace those of `noRewards`.
 */
function shopRecord({ slug, menu, look = {}, ...seed }: ShopSeed) {
  const { position, address } = placeOf(seed.at)
  // Shelves have to come back in the order of the menu's keys and under the same names, because
  // the next steps pair them with the rows by position.
  const cates = shelvesOf(seed.id, Object.keys(menu), seed.shelves)
  const rows = Object.values(menu).flat()
  // Repeats each shelf's id once per good on it, so that `cateOf[index]` belongs to `rows[index]`.
  // A shelf with three goods puts its id there three times.
  const cateOf = cates.flatMap(({ id, name }) => menu[name].map(() => id))
  // Ids come from the shop and the place in the menu: the first good of 1801 is 18010001. Putting
  // a good in front shifts the ids after it, and the default sales with them. Beyond 10,000 goods,
  // a shop would run into the ids of the next.
  const goods = rows.map((row, index) =>
    goodRecord(row, seed.id * 10_000 + index + 1, seed.id, cateOf[index]),
  )
  return {
    id: seed.id,
    zones: seed.zones ?? [101],
    name: seed.name,
    image_url: `/shops/${slug}.png`,
    tags: seed.tags.map(tagNamed),
    cates,
    collected: seed.collected ?? [],
    goods,
    open_hours: [{ start_at: seed.hours?.[0] ?? '00:00', end_at: seed.hours?.[1] ?? '23:59' }],
    coordinate: position,
    address,
    phone: `099086${seed.id}`,
    halted: seed.halted ?? 0,
    tables: (seed.tables ?? []).map((name, index) => ({ id: seed.id * 100 + index, name })),
    fetch_address: (seed.fetchedAt ?? []).map(placeOf),
    customize_fee: surchargesOf(seed.id, seed.surcharges),
    match_score: seed.score,
    monthly_sales: seed.sales,
    total_sales: seed.sales * 11,
    send_limit: seed.minutes,
    start_price: seed.start,
    delivery_fee: seed.fee,
    labels: seed.labels ?? [],
    max_dump_rate: Math.min(100, ...goods.map(({ dump_rate }) => dump_rate)),
    groupon_count: goods.filter(({ groupon }) => groupon).length,
    local_group_count: goods.filter(({ local_group }) => local_group).length,
    break: { rules: (seed.off ?? []).map(([min, money]) => ({ min, money })) },
    special_goods: goods.filter((_, index) => rows[index].unreduced).map(({ id }) => id),
    ...ordinary,
    ...seed.more,
    is_part: seed.proxyType ? 2 : 0,
    extra: {
      bg_image_url: look.cover ? `/covers/${look.cover}.png` : '',
      show_goods_month_sale: look.hidesSales ? 0 : 1,
      open_fetch_address: seed.fetchedAt ? 1 : 0,
      shop_base_config: {
        proxy_shopping_cate_id: seed.proxyType ?? 0,
        is_popup_discount_info: OFFERS_OPEN[look.offersOpen ?? 'at a tap'],
      },
      ...noRewards,
      ...seed.rewards,
    },
  }
}

export type ShopRecord = ReturnType<typeof shopRecord>

/** The shops with their goods. Prices of orders come from here. */
export const shops = records('shops', () =>
  [
    ...meals,
    ...drinks,
    ...daily,
    market,
    ...unusual,
    ...particular,
    ...showy,
    showcase,
    ...boughtForYou,
    ...outings,
    ...gathered,
  ].map(shopRecord),
)

/**
 * The array is new on each call, but the goods in it are the shops' own objects, so changing one
 * changes it in its shop.
 */
export const allGoods = (operator: Operator) => shops(operator).flatMap(shop => shop.goods)
