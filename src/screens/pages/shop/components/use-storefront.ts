import { ref, shallowRef } from 'vue'
import {
  evaluateShopGetShopEvaluateCount,
  getShopCateList,
  getShopInfo,
  getShopRequiredGoods,
} from '@/api/api-list'
import { sendEarly } from '@/api/line'
import { pause } from '@/common/action'
import { getData } from '@/common/fun'
import { latest } from '@/common/loading'
import { useEvent } from '@/common/screen'
import { code, same } from '@/common/values'
import { myMixinDeleteMarketGoods } from '@/modules/cart'
import type { Goods } from '@/modules/goods'
import { flatten, useMenu, type Storefront } from '@/modules/storefront'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

interface Options {
  hasMenu: boolean
  /** The category that the menu begins with. */
  cateId?: Code
  /** Each time the shop's record has come. */
  onShop: (shop: Storefront) => void
}

/** What the server knows of a shop. Its record is read anew at each load, its menu only when it is stale. */
export function useStorefront(shop_id: string, { hasMenu, cateId, onShop }: Options) {
  const store = useStore()
  const shopInfo = shallowRef<Storefront>()
  const requiredGoods = shallowRef<Goods[]>([])
  const evaluateCount = ref(0)
  const menu = useMenu()
  /** The categories have been asked for, whatever came of it. */
  const isShowFood = ref(false)
  /** The last load has ended without all that the screen needs. */
  const failed = ref(false)

  let needsMenu = hasMenu
  useEvent('refreshShop', () => (needsMenu = hasMenu))

  const newest = latest()

  async function load() {
    const isNewest = newest()
    failed.value = false
    const reply = getShopInfo({ _id: shop_id })
    // The categories are read after the shop, but needn't wait for it to set out.
    if (needsMenu) sendEarly('/home/getShopCateList', { shop_id })
    let isWhole = false
    try {
      const { status, data } = await reply
      const shop = status === 1 ? data : shopInfo.value
      if (!shop || !isNewest()) return
      const categories = !needsMenu || loadCategories(shop)
      // Drawing the shop takes a while, in which its first goods can be on their way.
      await Promise.race([Promise.allSettled([categories]), pause(50)])
      if (status === 1) take(shop)
      isWhole = await categories
    } finally {
      if (isNewest()) {
        failed.value = !isWhole
        isShowFood.value = hasMenu && !!shopInfo.value
      }
    }
  }

  function take(shop: Storefront) {
    shopInfo.value = shop
    myMixinDeleteMarketGoods(shop)
    if (shop.requires?.length) loadRequiredGoods()
    onShop(shop)
  }

  /** Gives false where the server refuses. */
  async function loadCategories(shop: Storefront) {
    const { status, data } = await getShopCateList({ shop_id })
    if (status !== 1) return false
    const all = flatten(data ?? [])
    const list = getData('hideTuiJIan') ? all.filter(({ name }) => name !== '推荐') : all
    needsMenu = !list.length
    const first = list.findIndex(({ id }) => same(id, cateId))
    menu.begin(list, shop, first)
    return true
  }

  async function loadRequiredGoods() {
    const { status, data } = await getShopRequiredGoods({ shop_id })
    if (status === 1) requiredGoods.value = data.flatMap(({ goods }) => goods ?? [])
  }

  async function loadEvaluateCount() {
    if (code(store.settings.show_order_comment) === 0) return
    const { status, data } = await evaluateShopGetShopEvaluateCount({
      _: 'getShopEvaluateCount',
      shop_id,
    })
    if (status === 1) evaluateCount.value = Number(data)
  }

  return {
    shopInfo,
    requiredGoods,
    evaluateCount,
    menu,
    isShowFood,
    failed,
    load,
    loadEvaluateCount,
    forgetCategory: () => (cateId = undefined),
  }
}
