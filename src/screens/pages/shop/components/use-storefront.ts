import { computed, toRef } from 'vue'
import { evaluateShopGetShopEvaluateCount, getShopRequiredGoods } from '@/api/api-list'
import { asNow } from '@/api/service'
import { accepted, pause } from '@/common/action'
import { getData } from '@/common/fun'
import { unlessEnded, useRecord } from '@/common/loading'
import { useEvent } from '@/common/screen'
import { code, same } from '@/common/values'
import type { Channel } from '@/modules/channel'
import { flatten, useMenu, type Category, type Storefront } from '@/modules/storefront'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

interface Options {
  channel: Channel
  hasMenu: boolean
  /** The category that the menu begins with. */
  cateId?: Code
  /** Called each time the shop has loaded. */
  onShop: (shop: Storefront) => void
}

/**
 * Loads a shop and its menu. Every load fetches the shop again, but the menu only if it is stale.
 */
export function useStorefront(shop_id: string, { channel, hasMenu, cateId, onShop }: Options) {
  const store = useStore()
  const menu = useMenu(channel.askCategory)

  let needsMenu = hasMenu
  useEvent('refreshShop', () => (needsMenu = hasMenu))

  const categories = useRecord((_: Storefront) => channel.askCategories(shop_id), {
    read(tree): Category[] {
      const all = flatten(tree ?? [])
      return getData('hideTuiJIan') ? all.filter(({ name }) => name !== '推荐') : all
    },
    onLoad(list, [shop]) {
      needsMenu = !list.length
      const first = list.findIndex(({ id }) => same(id, cateId))
      menu.begin(list, shop, first)
    },
  })
  let categoriesSettled: Promise<unknown> | undefined

  async function askShop() {
    const send = asNow()
    const asking = channel.askShop(shop_id)
    // The categories are used after the shop has loaded, but their request can start now.
    if (needsMenu) channel.prepareCategories(shop_id)
    const reply = await asking
    if (!needsMenu) return reply
    const shop = accepted(reply)
    categoriesSettled = send(() => categories.load(shop)).catch(unlessEnded)
    // A short wait lets the request for the first goods start before the slow render of the shop.
    await Promise.race([categoriesSettled, pause(50)])
    return reply
  }

  const shop = useRecord(askShop, {
    onLoad(fresh) {
      if (fresh.requires?.length) requiredGoods.load()
      onShop(fresh)
    },
  })

  const requiredGoods = useRecord(() => getShopRequiredGoods({ shop_id }), {
    read: groups => (groups ?? []).flatMap(({ goods }) => goods ?? []),
  })

  const evaluateCount = useRecord(
    () => evaluateShopGetShopEvaluateCount({ _: 'getShopEvaluateCount', shop_id }),
    { read: count => Number(count) || 0 },
  )

  return {
    shop,
    categories,
    menu,
    shopInfo: toRef(shop, 'value'),
    requiredGoods: computed(() => requiredGoods.value ?? []),
    evaluateCount: computed(() => evaluateCount.value ?? 0),
    async load() {
      await shop.load()
      await categoriesSettled
    },
    loadEvaluateCount: () => code(store.settings.show_order_comment) !== 0 && evaluateCount.load(),
    forgetCategory: () => (cateId = undefined),
  }
}
