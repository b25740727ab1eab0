import { StepEnded } from '@/api/service'
import { useVisit } from '@/common/screen'
import { hideLoading } from '@/platform/dialog/dialog'
import {
  linesOf,
  orderPage,
  pieces,
  refusal,
  specialOver,
  usePurchase,
  type Allowance,
  type CartProfile,
  type CartShopEntry,
} from '../cart'
import type { Goods, Shop } from '../goods'
import type { SourceLine } from './copy'

/**
 * Returns a function that fills a new cart with the lines of a past order. The stored carts are not
 * touched, so a reorder that ends half way loses nothing. What the cart has to tell the customer
 * comes back as `notes`, because each toast would replace the one before.
 */
export function useRebuild() {
  const visit = useVisit()
  let shop: Shop
  let cart: CartShopEntry | undefined
  let allowance: Allowance
  const notes = new Set<string>()

  const profile: CartProfile = {
    ...orderPage,
    askAllowance: async () => allowance,
    tellAdded: (decision, goods) => decision.refusedBy && notes.add(refusal(decision, goods)),
    tellsSpecialOver(goods) {
      if (orderPage.tellsSpecialOver(goods)) notes.add(specialOver)
      return false
    },
  }
  const { add, add_uuid } = usePurchase(profile, {
    shop_id: () => shop.id,
    shop: () => shop,
    carts: { of: () => cart, keep: changed => (cart = changed) },
  })

  /** The first add of some goods brings their minimum quantity, so pieces are counted, not adds. */
  async function addLine(goods: Goods, line: SourceLine) {
    const specs = line.specs?.slice(0, 1) ?? []
    const tastes = Object.values(line.tastes ?? {})
    const wanted = pieces(linesOf(cart)) + Number(line.quantity)
    while (pieces(linesOf(cart)) < wanted) {
      if (specs.length || tastes.length) {
        await add_uuid(goods, { specs, tastes: Object.fromEntries(tastes.entries()) })
      } else await add(goods)
    }
  }

  function noteRefusal(error: unknown) {
    if (!(error instanceof StepEnded)) throw error
    notes.add(String(error.reason))
  }

  return async (record: Shop, lines: SourceLine[]) => {
    shop = record
    cart = undefined
    notes.clear()
    for (const line of lines) {
      const goods = { ...line.good_info!, againOrder: line.good_info!.againOrder ? 1 : 0 }
      // A failed request ends the reorder, while a line that the cart refuses is only left out.
      allowance = await visit(orderPage.askAllowance(goods)).finally(hideLoading)
      await addLine(goods, line).catch(noteRefusal)
    }
    return { cart: cart as CartShopEntry | undefined, notes: [...notes] }
  }
}
