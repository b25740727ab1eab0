/*
 * Opens the pages around the checkout and takes back the remark written on one of them. Data for
 * the remark and fee pages is handed over with give before goto, so that it is there when the page
 * opens.
 */
import { goto } from '@/common/fun'
import { give } from '@/common/hand-over'
import { route } from '@/common/route'
import { isOne } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { Context } from './context'
import { cartsFor, storedCart } from './read-cart'
import { remarkOf, SHIPPING, type RemarkInfo } from './state'

declare module '@/platform/stack/methods' {
  interface ScreenMethods {
    setOrderRemark: (remark: RemarkInfo) => void
  }
}

/** Leads to the menu, the remark and the rules of the delivery fee, and takes the remark. */
export function useLinks({ checkout, choose }: Context) {
  return {
    gotoAddGoods: () => goto(route('/pages/shop/shop', { shop_id: checkout.shopId })),

    openOrderRemark() {
      // The order of the spread matters: a remark chosen earlier overrides the kind 'text', while
      // remarkOf has the last word on the text.
      give('remarkInfo', {
        kind: 'text',
        ...checkout.chosen.remark,
        textRemark: remarkOf(checkout),
      })
      goto('/pages/shop/remark')
    },
    setOrderRemark(remark: RemarkInfo) {
      const cart = storedCart(checkout)
      // Without a stored cart, neither the choice nor the cart changes.
      if (!cart) return showToast('设置备注失败！')
      choose({ remark })
      cartsFor(checkout).keep({ ...cart, orderRemark: remark.textRemark })
    },

    viewDeliveryPrice() {
      const { TabCur, priceErrAllData: price, shopInfo, settingsInfo, addressInfo } = checkout
      if (TabCur === SHIPPING || !shopInfo) return
      const { id: shop_id, self_send, open_self_send_ridefee } = shopInfo
      const { open_shop_order_rule } = settingsInfo
      // With self_send 1, either of the other two switches is enough. With self_send 0, neither
      // counts.
      const isByShop =
        isOne(self_send) && [open_self_send_ridefee, open_shop_order_rule].some(isOne)
      // Only a fee that isn't set by the shop's own rules needs a position here.
      if (!isByShop && !addressInfo.position) return showToast('请选择收货地址')
      const { preinstall_address_name, preinstall_address_price } = price
      give('feeDetail', {
        roads: price.roads,
        sumRiderFee: price.sum_rider_fee ?? 0,
        preinstallAddress: { preinstall_address_name, preinstall_address_price },
        selfSendRidefeeRules: shopInfo.self_send_ridefee_rules?.app_priceshow,
      })
      // Spreading false adds nothing, so otherwise the route carries self_send alone.
      const rules = isByShop && { open_self_send_ridefee, open_shop_order_rule, shop_id }
      goto(route('/pages/orders/settlement/deliveryPrice', { self_send, ...rules }))
    },
  }
}
