import { cents, same } from '@/common/values'
import {
  dropSpecialPrice,
  flawOf,
  linesOf,
  outOfStock,
  pieces,
  refusal,
  specialOver,
  takeaway,
  withAddition,
  type CartShopEntry,
} from '../cart'
import { dealKindOf, type Goods, type Shop } from '../goods'
import type { SourceLine } from './copy'

const choiceOf = ({ specs, tastes }: SourceLine) => ({
  specs: specs?.slice(0, 1) ?? [],
  tastes: Object.fromEntries(Object.values(tastes ?? {}).entries()),
})

/**
 * Fills a new cart with the lines of a past order. The stored carts are not touched, so a reorder
 * that ends half way loses nothing. What the cart has to tell the customer comes back as `notes`,
 * because each toast would replace the one before.
 */
export async function rebuild(shop: Shop, lines: SourceLine[], ask = takeaway.askAllowance) {
  let cart: CartShopEntry | undefined
  const notes = new Set<string>()

  /** Returns the reason if the cart refuses the line, or the rest of it. */
  async function addLine(goods: Goods, line: SourceLine) {
    if (dropSpecialPrice(goods, takeaway)) notes.add(specialOver)
    const choice = choiceOf(line)
    const addition = { goods, choice, way: 'plain', allowance: await ask(goods) } as const
    // The first addition of some goods brings their minimum quantity, so pieces are counted.
    const wanted = pieces(linesOf(cart)) + Number(line.quantity)
    while (pieces(linesOf(cart)) < wanted) {
      const added = withAddition(cart ?? { ...shop, goodslist: {} }, addition, takeaway)
      if (!added) return outOfStock
      if (added.decision.refusedBy) notes.add(refusal(added.decision, goods))
      cart = added.cart
    }
    const deal = dealKindOf(goods)
    const price = linesOf(cart).findLast(({ id }) => same(id, goods.id))?.cuPrice
    const more = cents(price) - cents(line.price)
    const saving = cents(goods.price) - cents(deal?.price(goods) ?? goods.price)
    // An order doesn't say whether it had the deal. Prices change, but they stay near to the one it had.
    if (deal && more > 0 && 2 * more >= saving) {
      notes.add(`「${goods.title}」再来一单不享受${deal.tag}，按原价¥${price}购买`)
    }
  }

  for (const line of lines) {
    const goods = { ...line.good_info!, againOrder: line.good_info!.againOrder ? 1 : 0 }
    const refused = flawOf(shop, goods) ?? (await addLine(goods, line))
    if (refused) notes.add(refused)
  }
  return { cart, notes: [...notes] }
}
