import { cents, same, yuan } from '@/common/values'
import type { Code } from '@/store/types'
import {
  dealKinds,
  mealItems,
  type Goods,
  type GoodsRecord,
  type SentMealGroup,
  type Shop,
} from '../goods'
import { dropSpecialPrice } from './addition'
import { decidedAnew } from './pieces'
import { freedomCents, good_dump } from './price'
import type { CartProfile } from './profile'
import { exceedsStock } from './quantity'
import type { Cart, CartLine, CartShopEntry } from './records'
import { isDuoMaiDiscount } from './tiers'
import { linesOf, pieces, subtotalPrice } from './totals'

/** What decides the price of goods, besides their options. */
const priceTerms = [
  'price',
  'packfee',
  'is_dump',
  'dump_money',
  'dump_limit',
  'dump_order',
  'dump_buys',
  'dump_starts',
  'dump_stocks',
  'dump_disabled',
  'shop_vip_money',
  'shop_vip_property',
  'buyMoreDiscount',
] as const satisfies (keyof GoodsRecord)[]

/** What the shop has to say about it. */
const shopTerms = ['open_shop_vip', 'is_shop_vip', 'dump_good_limit_buy_num'] as const

/** A cart, or what begins one, at the terms that the shop has for this customer now. */
export const atShopTerms = <Begun extends Shop>(cart: Begun, shop: Partial<Shop>): Begun => ({
  ...cart,
  ...Object.fromEntries(shopTerms.map(term => [term, shop[term]])),
})

/** The names of what was chosen in a line and is no longer offered. */
function droppedFrom({ specs, tastes, good_groups }: CartLine, now: Goods) {
  const isDropped = (offers: { id: Code }[]) => (chosen: { id: Code }) =>
    chosen.id && !offers.some(({ id }) => same(id, chosen.id))
  const items = (now.group ?? []).flatMap(mealItems).filter(({ good }) => !Number(good.status))
  const picked = (good_groups?.FREEDOM ?? []).flatMap(({ group_items }) =>
    group_items.filter(({ checked_count }) => checked_count),
  )
  return [
    ...specs.filter(isDropped(now.specs ?? [])),
    ...Object.values(tastes).filter(isDropped(Object.values(now.tastes ?? {}).flat())),
    ...picked.filter(isDropped(items)).map(({ good }) => ({ name: good.title })),
  ].map(({ name }) => name)
}

/** What a cart holds that can't be had any more: the keys of its lines, with names for the customer. */
export const goneFrom = (cart: Cart | undefined, found: Goods[]) =>
  linesOf(cart).flatMap(line => {
    const now = found.find(({ id }) => same(id, line.id))
    if (!now) return []
    const { uuid, title } = line
    if (Number(now.status) || exceedsStock(now, 1)) return { uuid, name: `「${title}」` }
    const dropped = droppedFrom(line, now).join('、')
    return dropped ? { uuid, name: `「${title}（${dropped}）」` } : []
  })

/** An option as it is offered now. */
const offered = <Option extends { id: Code }>(chosen: Option, now?: Partial<Option>[] | null) => ({
  ...chosen,
  ...now?.find(({ id }) => same(id, chosen.id)),
})

function mealNow({ good_groups }: CartLine, groups?: SentMealGroup[] | null) {
  const FREEDOM = (good_groups?.FREEDOM ?? []).map(group => {
    const now = groups?.find(({ id }) => same(id, group.id))
    return { ...group, group_items: group.group_items.map(item => offered(item, mealItems(now))) }
  })
  return { good_groups: { ...good_groups, FREEDOM }, freedomPrice: freedomCents(FREEDOM) / 100 }
}

function lineNow(line: CartLine, now: Goods, cart: Cart, profile: CartProfile) {
  const tastes = Object.values(now.tastes ?? {}).flat()
  const chosen = Object.entries(line.tastes)
  const present = {
    ...line,
    ...Object.fromEntries(priceTerms.map(term => [term, now[term]])),
    ...(line.good_groups && mealNow(line, now.group)),
    specs: line.specs.map(spec => offered(spec, now.specs)),
    tastes: Object.fromEntries(chosen.map(([key, taste]) => [key, offered(taste, tastes)])),
    original_price: undefined,
    specs_tastes_Price: undefined,
  }
  dropSpecialPrice(present, profile)
  return good_dump(present, cart, line.dump, profile)
}

const dealIn = (line: CartLine) => Object.values(dealKinds).find(({ flag }) => line[flag])

/**
 * Of goods in a deal, only the end of its time is looked for. The price is part of the deal, and may
 * even be the customer's own.
 */
export function mayChange(line: CartLine) {
  const deal = dealIn(line)
  return !deal || Boolean(deal.isOpen)
}

/** Once the time of their deal is over, goods are bought on their own. */
function presentLine(line: CartLine, now: Goods, cart: Cart, profile: CartProfile) {
  const deal = dealIn(line)
  if (!deal) return lineNow(line, now, cart, profile)
  const isOn = deal.isOpen?.(now) && deal.isRunning?.(now) !== false
  return isOn ? line : lineNow({ ...line, [deal.flag]: 0, is_alone_buy: 1 }, now, cart, profile)
}

const costOf = (lines: CartLine[]) =>
  lines.reduce((sum, { cuPrice, count }) => sum + cents(cuPrice) * count, 0)

/** What goods cost now in a cart, in words for the customer, if that has changed. */
function changeOf(id: string, carts: [before: Cart, now: Cart]) {
  const [old, now] = carts.map(cart => linesOf(cart).filter(line => same(line.id, id)))
  if (costOf(old) === costOf(now)) return []
  return `「${old[0].title}」×${pieces(old)}：¥${yuan(costOf(old))} → ¥${yuan(costOf(now))}`
}

/** A cart at the prices of the goods as they are sold now, and what has changed by that. */
export function atPresentPrices(cart: Cart, found: Goods[], profile: CartProfile) {
  const goods = found.filter(({ price }) => parseFloat(String(price)) >= 0)
  const lines = linesOf(cart).map(line => {
    const now = goods.find(({ id }) => same(id, line.id))
    return now ? presentLine(line, now, cart, profile) : line
  })
  const goodslist = Object.fromEntries(lines.map(line => [line.uuid, line]))
  const decided = decidedAnew({ ...cart, goodslist }, profile)
  const tiered = goods.reduce((cart, now) => isDuoMaiDiscount(cart, now, profile), decided)
  const present: CartShopEntry = subtotalPrice(tiered, profile)
  // The special price of some goods may also have made room for that of others.
  const ids = new Set(lines.map(({ id }) => String(id)))
  return { cart: present, changes: [...ids].flatMap(id => changeOf(id, [cart, present])) }
}
