import { calculateGoodsPrice } from '@/api/api-list'
import { goto } from '@/common/fun'
import { dataOf, unlessEnded } from '@/common/loading'
import { route } from '@/common/route'
import { same } from '@/common/values'
import { cartsOf, linesOf, type CartShopEntry } from '../cart'
import type { Context } from './context'
import { goodsOf } from './request'

/** The shop where the runner buys, and the goods in its cart. */
export function useShop({ errand, formId, change, set }: Context) {
  const lacksPrice = () =>
    linesOf(errand.proxyShoppingShopInfo).length > 0 && !errand.proxyShoppingCalcPrice

  async function priceGoods() {
    const question = { shop_id: errand.shopId, goods: goodsOf(errand) }
    const price = dataOf(await calculateGoodsPrice(question).catch(unlessEnded))
    if (!price) return false
    await change(errand => {
      errand.proxyShoppingCalcPrice = price
      errand.submit_data.price = price.total
    })
    return true
  }

  return {
    lacksPrice,
    priceGoods,
    /** The runner starts at the shop. */
    async handleProxyShop() {
      const carts = cartsOf('shoppingCartProxy')
      const { proxyShoppingShopInfo: chosen, shopId } = errand
      // A restart empties the carts.
      const isEmptied = chosen && same(chosen.id, shopId) && !carts.of(shopId)
      if (isEmptied) carts.keep(chosen as CartShopEntry)
      const shop = carts.of(shopId)
      if (!shop) return
      set(errand => {
        errand.proxyShoppingShopInfo = shop
        Object.assign(errand.submit_data.fields, {
          ride_type: 1,
          ride_position: shop.coordinate ?? '',
          ride_address: shop.address ?? '',
          ride_name: shop.name ?? '',
          ride_phone: shop.phone ?? '',
        })
      })
      if (lacksPrice()) await priceGoods()
    },
    gotoProxyShopping: () => goto(route('/pages/rider/proxy-shop-list', { type_id: formId })),
    gotoShopDetail: () =>
      goto(route('/pages/shop/shop-proxy', { shop_id: errand.shopId, type_id: formId })),
  }
}

export type ErrandShop = ReturnType<typeof useShop>
