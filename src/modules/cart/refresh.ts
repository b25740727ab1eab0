import { getGoodInfo } from '@/api/api-list'
import { goodsFields } from '@/api/goods-fields'
import { unasked } from '@/api/service'
import { agreed, busy } from '@/common/action'
import { dataOf } from '@/common/loading'
import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import type { Goods, Shop } from '../goods'
import { inPockets } from './in-pockets'
import { beyond } from './pieces'
import { atPresentPrices, atShopTerms, goneFrom, mayChange } from './present'
import type { Cart } from './records'
import { allowanceOf, askUncached } from './special'
import type { Carts } from './store'
import { takeaway } from './takeaway'
import { isDuoMaiDiscount } from './tiers'
import { linesOf, subtotalPrice } from './totals'

/** Goods as they are sold to this customer now. Nobody has asked for them, so no failure is told. */
async function askGoods(id: Code, areRefused: boolean): Promise<Goods | undefined> {
  const reply = await unasked(() => getGoodInfo(goodsFields({}, id)))
  // Neither sold nor known: the shop has deleted them.
  if (areRefused && reply.status === 0) return { id, title: '', price: '', status: 2 }
  const goods = dataOf(reply)
  if (!goods || !allowanceOf(goods).isCountedByServer) return goods
  const counted = dataOf(await unasked(() => askUncached(id)))
  return counted && { ...goods, ...counted }
}

const askWithout = (names: string) =>
  agreed(`${names}已经买不到了，要从购物车里去掉吗？`, { confirmText: '去掉' })

/** The open question: a checkout whose first price is refused finds twice what is gone. */
let asking: ReturnType<typeof askWithout> | undefined

const profileOf = (shop: Shop, kind = takeaway) =>
  kind.mayHavePockets && isOne(shop.open_car_pocket) ? inPockets(kind) : kind

/** Takes what has been ordered out of its cart. What was added since is for the next order. */
export function takeOrdered(carts: Carts, ordered: Cart, kind = takeaway) {
  carts.renew()
  const cart = carts.of(ordered.id)
  if (!cart) return
  const profile = profileOf(cart, kind)
  const rest = beyond(cart, ordered)
  const goodslist = Object.fromEntries(rest.map(line => [line.uuid, line]))
  const left: Cart = { ...cart, goodslist }
  const tiered = rest.reduce((cart, line) => isDuoMaiDiscount(cart, line, profile), left)
  carts.keep({ ...subtotalPrice(tiered, profile), orderRemark: undefined })
}

/**
 * Brings a stored cart up to what the shop sells now. What is gone is taken out if the customer agrees to
 * that; otherwise the action ends. Gives the prices that have changed, in words for the customer.
 *
 * After a refusal of the goods, `explain` tells it, unless it turns out which of them are gone. An order that
 * `isSent` by then keeps its prices.
 */
export async function refreshCart(
  carts: Carts,
  shop: Shop,
  isSent: () => boolean,
  explain?: () => unknown,
) {
  const ids = new Set(
    linesOf(carts.of(shop.id))
      .filter(mayChange)
      .map(({ id }) => id),
  )
  const ask = (id: Code) => askGoods(id, Boolean(explain)).catch(() => undefined)
  const read = () => Promise.all([...ids].map(ask))
  const goods = (await (explain ? busy('计算中...', read) : read())).flatMap(one => one ?? [])

  if (isSent()) return []
  const gone = goneFrom(carts.of(shop.id), goods)
  const names = [...new Set(gone.map(({ name }) => name))].join('、')
  if (names) await (asking ??= askWithout(names).finally(() => (asking = undefined)))
  else await explain?.()

  // The customer may have changed the cart meanwhile.
  const cart = carts.of(shop.id)
  if (!cart) return []
  const rest = linesOf(cart).filter(line => !gone.some(({ uuid }) => uuid === line.uuid))
  const goodslist = Object.fromEntries(rest.map(line => [line.uuid, line]))
  const profile = profileOf(cart)
  const present = atPresentPrices(atShopTerms({ ...cart, goodslist }, shop), goods, profile)
  if (names || present.changes.length) carts.keep(present.cart)
  return present.changes
}
