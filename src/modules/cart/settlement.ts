import type { Ref } from 'vue'
import { StepEnded } from '@/api/service'
import { signedIn, useAction } from '@/common/action'
import { has_login } from '@/common/fun'
import { showModal } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import { isCartClosed, needsPicker, type Goods, type Shop } from '../goods'
import type { CartProfile } from './profile'
import type { CartShopEntry } from './records'

interface Steps {
  shopInfo: () => Shop | undefined
  /** Waits for the additions that are under way. */
  complete: () => Promise<void>
  cart: () => CartShopEntry | undefined
  add: (goods: Goods) => Promise<void>
  /** Leads to the options of required goods. */
  choose: (goods: Goods) => unknown
  /** Leads to a required category. */
  jumpCate: (cateId: Code) => void
  /** Called when the cart is below the minimum order. */
  goOnShopping: () => void
  openCheckout: (cart: CartShopEntry) => void
}

/**
 * If some required goods can't be added, the rest are still offered, unless the customer is signed
 * out.
 */
function passOver(error: unknown) {
  if (!(error instanceof StepEnded && has_login())) throw error
}

/** The buy button: leads to the checkout, or to what is still missing. */
export function useSettlement(profile: Ref<CartProfile>, steps: Steps) {
  /** Offers to add the missing required goods. Returns true only if none were missing. */
  async function requiredGood(missing: Goods[]) {
    for (const goods of missing) {
      const content = `【 ${goods.title} 】是必选商品`
      if (needsPicker(goods)) {
        const { confirm } = await showModal({
          content: content + '，请先手动选择',
          showCancel: false,
        })
        if (confirm) steps.choose(goods)
        break
      }
      const { confirm } = await showModal({ title: '提示', content })
      if (confirm) await steps.add(goods).catch(passOver)
    }
    return !missing.length
  }

  function requiredCateGoods(missing?: Code) {
    if (missing) steps.jumpCate(missing)
    return !missing
  }

  return useAction(async () => {
    await steps.complete()
    const shop = steps.shopInfo()
    if (shop && isCartClosed(shop)) return profile.value.openSimilar(shop)
    const before = steps.cart()
    if (!before) return
    const { goods, cate, company, count } = profile.value.lacks(before)
    if (profile.value.showsAllLacks && goods.length) requiredCateGoods(cate)
    const isComplete = (await requiredGood(goods)) && requiredCateGoods(cate) && !company

    const cart = steps.cart()
    if (!cart) return
    if (Number(cart.start_price_cha) > 0) return steps.goOnShopping()
    if (count) return
    await signedIn()
    if (isComplete) steps.openCheckout(cart)
  })
}
