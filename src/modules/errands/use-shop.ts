import { calculateGoodsPrice } from '@/api/api-list'
import { goto } from '@/common/fun'
import { dataOf, unlessEnded } from '@/common/loading'
import { route } from '@/common/route'
import { onShow } from '@/common/screen'
import { same } from '@/common/values'
import type { Code } from '@/store/types'
import { cartsOf, linesOf, proxyCart, takeOrdered, type CartShopEntry } from '../cart'
import type { Context } from './context'
import { goodsOf } from './request'
import { chooseAt } from './standing'
import { noteGone, type ErrandDraft } from './state'

/** The shop where the runner buys, and the goods in its cart. */
export function useShop({ errand, formId, change, set, hold }: Context) {
  const carts = cartsOf('shoppingCartProxy')
  const shopId = () => errand.chosen.proxyShoppingShopInfo?.id ?? ''

  const hasGoods = () => linesOf(errand.chosen.proxyShoppingShopInfo).length > 0
  const lacksPrice = () => hasGoods() && !errand.proxyShoppingCalcPrice

  async function priceGoods() {
    const question = { shop_id: shopId(), goods: goodsOf(errand) }
    const price = dataOf(await calculateGoodsPrice(question).catch(unlessEnded))
    if (!price) return false
    await change(errand => (errand.proxyShoppingCalcPrice = price))
    return true
  }

  /** Prices the goods, if there are any, and with them the errand. */
  const renewPrice = () =>
    hold(async () => (hasGoods() && (await priceGoods())) || (await change()))

  /** The runner buys what lies in the shop's cart. */
  async function takeGoods(id = shopId()) {
    const before = errand.chosen.proxyShoppingShopInfo
    const shop = carts.of(id)
    const hasChanged = JSON.stringify(shop) !== JSON.stringify(before)
    if (hasChanged) set(errand => takeShop(errand, shop))
    if (hasChanged || lacksPrice()) await renewPrice()
  }

  // More may have been put into the cart from the shop, which lies over the form.
  onShow(() => errand.typeInfo && takeGoods())

  return {
    lacksPrice,
    priceGoods,
    renewPrice,
    begin(id?: Code) {
      const before = errand.chosen.proxyShoppingShopInfo
      const taken = takeGoods(id)
      if (before && !errand.chosen.proxyShoppingShopInfo) set(errand => noteGone(errand, '商品'))
      return taken
    },
    emptyCart: () =>
      errand.chosen.proxyShoppingShopInfo &&
      takeOrdered(carts, errand.chosen.proxyShoppingShopInfo, proxyCart(formId)),
    gotoProxyShopping: () => goto(route('/pages/rider/proxy-shop-list', { type_id: formId })),
    gotoShopDetail: () =>
      goto(route('/pages/shop/shop-proxy', { shop_id: shopId(), type_id: formId })),
  }
}

function takeShop(errand: ErrandDraft, shop?: CartShopEntry) {
  const { chosen } = errand
  const isOther = shop && !same(shop.id, chosen.proxyShoppingShopInfo?.id)
  chosen.proxyShoppingShopInfo = shop
  errand.proxyShoppingCalcPrice = undefined
  if (!isOther) return
  // The runner starts at the shop.
  const { name, phone, address: area = '', coordinate: position = '' } = shop
  chooseAt(errand, 'rider', { name, phone, area, position })
}

export type ErrandShop = ReturnType<typeof useShop>
