/*
 * Turns a past order into the shop's cart and opens the checkout. `prepare` loads the order's
 * goods and the shop as it is now, applies the checks of `refusals`, and has `rebuild` fill a cart
 * in memory. The action then shows the notes and asks before it replaces other goods. The stored
 * carts change only after all of that, so a refusal on the way leaves them as they were.
 */
import { watch } from 'vue'
import { getShopInfo, tempGetWithShops } from '@/api/api-list'
import { accepted, agreed, busy, need, told, useAction } from '@/common/action'
import { alert, goto1, saveData } from '@/common/fun'
import { dataOf } from '@/common/loading'
import { route } from '@/common/route'
import { useOneTimeQuery, useScreen, useVisit } from '@/common/screen'
import { getProfile } from '@/common/session'
import { isOne } from '@/common/values'
import { top } from '@/platform/stack/stack'
import { isStorable } from '@/platform/storage'
import type { Code } from '@/store/types'
import { atShopTerms, cartsOf, contentsOf, linesOf, pieces, takeaway } from '../cart'
import { forgetChoices } from '../checkout'
import type { Order } from '../orders'
import { rebuild } from './rebuild'
import { barred, gone, hasQuantity, lacksRequired, type ShopNow } from './refusals'

const because = (reason: string) => `${reason}，无法再来一单`

/**
 * Orders the same again: the goods of a past order become the shop's cart, and the checkout replaces
 * the screen. With `againOrders` in the screen's query, this starts as soon as the order has loaded.
 */
export function useReorder(_id: Code, order: () => Order | undefined) {
  const screen = useScreen()
  const visit = useVisit()

  async function prepare(shopId: Code) {
    const [source] = accepted(await visit(tempGetWithShops({ _id, hasRoads: 0 }))).shops
    const lines = source?.goods ?? []
    need(lines.length, because('没有可购买的商品'))
    // This must come before `rebuild`: its loop would add nothing for a quantity that is not a
    // number, and the line would vanish without a word.
    need(lines.every(hasQuantity), because('订单信息有误'))

    const reply = await visit(getShopInfo({ _id: shopId, againOrder: true }))
    // With an empty shop, no goods are required and no promotion limit holds, so the reorder goes
    // on with the checks that need only the goods.
    const now: ShopNow = dataOf(reply) ?? {}
    need(!lacksRequired(lines, now), because('店铺有必选商品'))

    const hasNewBuy = lines.some(({ good_info }) => isOne(good_info?.is_new_buy))
    // The profile is requested only if some goods are for new customers.
    const bar = barred(lines, now, hasNewBuy && isOne((await visit(getProfile())).is_first))
    need(!bar, because(bar))

    const missing = gone(lines)
    if (missing) return alert(because(missing))

    const { shop_info, remarks, reduce_ridefees, sub_delivers } = source
    const shop = {
      ...shop_info,
      ...(remarks && { orderRemark: remarks }),
      reduce_ridefees,
      sub_delivers,
      start_price: now.start_price,
    }
    return rebuild(atShopTerms(shop, now), lines, goods => visit(takeaway.askAllowance(goods)))
  }

  const againOrder = useAction(async () => {
    // The order must have loaded before this runs.
    const { shops } = order()!
    need(shops.length === 1, '含有多店铺商品无法再来一单')
    const { shop_id } = shops[0]
    const rebuilt = await busy('正在创建订单', () => prepare(shop_id))
    if (!rebuilt) return
    const { cart, notes } = rebuilt
    // There is no cart if each line was refused; the last note then gives the reason.
    need(cart, notes.at(-1) ?? because('没有可购买的商品'))
    // Checked while the old cart is still stored, so a cart that can't be saved replaces nothing.
    need(isStorable('shoppingCart', [cart]), because('订单信息有误'))
    for (const note of notes) await visit(told(note, { mask: true, duration: 3000 }))

    // The notes take seconds to show, and the customer may have moved to another screen meanwhile.
    if (top.value !== screen) return
    const carts = cartsOf('shoppingCart')
    const present = carts.of(shop_id)
    const isSame = present && contentsOf(present) === contentsOf(cart)
    const question = `「${cart.name}」的购物车里还有别的商品，再来一单会替换它们，确定吗？`
    if (present && !isSame) await visit(agreed(question))
    // With the same goods, it is still the order that the customer may have begun to fill in.
    if (!isSame) {
      carts.remove(shop_id)
      forgetChoices(shop_id)
    }
    // Read again after the removal above. With the same goods, the fields that only the stored
    // cart has survive the merge.
    carts.keep({ ...carts.of(shop_id), ...cart })
    saveData('shoppingCartCount', pieces(linesOf(cart)))
    told('创建订单成功')
    goto1(route('/pages/orders/settlement/settlement', { shop_id }))
  })

  if (isOne(useOneTimeQuery('againOrders'))) {
    // `once` keeps a later reload of the order from ordering again.
    watch(order, () => top.value === screen && againOrder(), { once: true })
  }

  return againOrder
}
