import type { Deal } from '../deals/pricing'
import { isMember } from '../membership/records'
import { refuse, type Call } from '../protocol/call'
import type { Good, ShopRecord } from '../shops/catalogue'
import { specialPrice, whyNot } from '../shops/terms'
import { signedIn } from '../users/records'
import { specialsBought, stockLeft } from './records'

/** Money is counted in cents; the app gets and sends yuan. */
export const cents = (yuan: string | number) => Math.round(Number(yuan) * 100)
/** What a customer has typed, or 0 if that is no exact amount. */
export const typedCents = (yuan = '') => (/^\d+(\.\d{1,2})?$/.test(yuan) ? cents(yuan) : 0)
export const yuan = (amount: number) => (amount / 100).toFixed(2)
export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)

/** A line of an order as the app asks for it. */
export interface Asked {
  id: number
  quantity: number
  spec_id: number | string
  taste_ids: (number | string)[]
  dump: number
  groups?: { item_id: number; quantity: number }[]
  pocket?: number
}

export interface Line {
  good: Good
  quantity: number
  /** The price of one piece in cents, including the chosen options. */
  price: number
  /** Sold at a special price. */
  special: boolean
  specs: { name: string; price: string }[]
  tastes: { name: string; price: string }[]
  groups: Good['group']
  /** The position of its pocket, from 0, if the order is packed in pockets. */
  pocket?: number
}

/** The status codes with which an order is refused. The app handles each in its own way. */
export const refusal = {
  belowStart: -199,
  goodsGone: -200,
  resting: -201,
  badTime: -202,
  stale: -203,
}

/** Codes come back as the operator has written them: as numbers or as text. */
export const asLines = (rows: Asked[]) =>
  rows.map(row => ({ ...row, id: Number(row.id), dump: Number(row.dump) }))

export function readAsked({ fields }: Call, shop: ShopRecord): Asked[] {
  if (fields.goods) return asLines(JSON.parse(fields.goods))
  const pockets: { goods: Asked[] }[] = JSON.parse(fields.goods_pockets ?? '[]')
  if (pockets.length && !shop.open_car_pocket) refuse('该店铺不支持分袋打包')
  return pockets
    .filter(({ goods }) => goods.length)
    .flatMap(({ goods }, pocket) => asLines(goods).map(row => ({ ...row, pocket })))
}

/** The number of lines in each pocket; undefined for an order without pockets. */
export function pocketSizes(lines: Line[]) {
  const last = lines.at(-1)?.pocket
  if (last === undefined) return undefined
  return Array.from(
    { length: last + 1 },
    (_, at) => lines.filter(({ pocket }) => pocket === at).length,
  )
}

const idIn = (ids: (number | string)[]) => (row: { id: number }) => ids.map(Number).includes(row.id)

/** A set meal's contents: the fixed items, plus the required number from each group of choices. */
function chosenOf({ group }: Good, picked: Asked['groups'] = []) {
  return group.map(part => {
    if (part.type === 'FIX') return part
    const group_items = part.group_items.flatMap(item => {
      const quantity = picked.find(({ item_id }) => Number(item_id) === item.id)?.quantity ?? 0
      return quantity ? [{ ...item, quantity }] : []
    })
    const count = group_items.reduce((sum, { quantity }) => sum + quantity, 0)
    if (part.freedom_count && count !== part.freedom_count) refuse(`请选择${part.name}`)
    return { ...part, group_items }
  })
}

/** The unit price at this quantity, for goods that get cheaper in bulk. */
function tierPrice({ buyMoreDiscount, price }: Good, count: number) {
  const reached = buyMoreDiscount.discount_rules.filter(rule => count >= rule.count)
  return reached.at(-1)?.price ?? price
}

/**
 * The lines of an order at the prices of the catalogue or of a deal; the app's own prices don't
 * count.
 */
export function basketOf(call: Call, shop: ShopRecord, asked: Asked[], deal?: Deal): Line[] {
  const { uid, is_first } = signedIn(call)
  const buyer = { is_first, isMember: isMember(call.operator, shop, uid) }
  const countOf = (id: number) => sum(asked.filter(row => row.id === id).map(row => row.quantity))
  /** How many more pieces of each product may be had at the special price. */
  const specialsLeft = new Map<number, number>()
  let capLeft = shop.dump_good_limit_buy_num || Infinity

  return asked.flatMap(row => {
    const good = shop.goods.find(({ id }) => id === row.id)
    const isGone = good?.status && !deal?.places?.joined
    if (!good || isGone || !(row.quantity > 0))
      return refuse(`「${good?.title ?? '商品'}」已售罄，请重新选择`, refusal.goodsGone)
    const stock = stockLeft(call.operator, good)
    if (good.open_good_stocks && countOf(good.id) > stock) {
      const rest = stock ? `只剩${stock}${good.unit}了` : '已售罄，请重新选择'
      refuse(`「${good.title}」${rest}`, refusal.goodsGone)
    }
    const barred = whyNot(good, buyer, call.operator.now())
    if (barred) refuse(`「${good.title}」${barred}`, refusal.goodsGone)

    const specs = good.specs.filter(idIn([row.spec_id]))
    const tastes = Object.values(good.tastes).flat().filter(idIn(row.taste_ids))
    const groups = chosenOf(good, row.groups)
    const chosen = groups.flatMap(({ type, group_items }) =>
      type === 'FIX' ? [] : group_items.map(item => cents(item.add_price) * item.quantity),
    )
    const extra = sum([...[...specs, ...tastes].map(({ price }) => cents(price)), ...chosen])
    const line = { good, specs, tastes, groups, pocket: row.pocket }
    const dealt = deal && !deal.cut ? deal.price : tierPrice(good, countOf(good.id))
    const ordinary = cents(dealt) + extra

    const limit =
      good.dump_limit - (good.dump_order ? 0 : specialsBought(call.operator, uid, good.id))
    const left = specialsLeft.get(good.id) ?? (good.dump_limit ? Math.max(0, limit) : Infinity)
    const isOffered = row.dump && good.is_dump && !good.dump_disabled
    const specials = isOffered ? Math.min(row.quantity, left, capLeft, good.dump_stocks) : 0
    specialsLeft.set(good.id, left - specials)
    capLeft -= specials
    const special = cents(specialPrice(good, buyer.isMember)) + extra
    return [
      { ...line, quantity: specials, price: special, special: true },
      { ...line, quantity: row.quantity - specials, price: ordinary, special: false },
    ].filter(({ quantity }) => quantity)
  })
}
