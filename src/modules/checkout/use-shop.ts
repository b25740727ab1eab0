import { onUnmounted } from 'vue'
import { apiZoneChange, getShopInfo } from '@/api/api-list'
import { serverTime } from '@/api/server-clock'
import { dataOf } from '@/common/loading'
import { same } from '@/common/values'
import { useStore } from '@/store'
import type { Context } from './context'
import type { Draft } from './state'
import { clearCouponInfo } from './use-coupons'
import { offeredTabs } from './ways'

/** Loads the shop as it is at the chosen time. */
export function useShop({ checkout, optional }: Context) {
  /** For a shop in another zone, the server is switched to that zone while the checkout is open. */
  const isElsewhere = () =>
    Boolean(checkout.shopInfo?.zone_id) && !same(checkout.shopInfo?.zone_id, useStore().zone_id)

  onUnmounted(() => isElsewhere() && optional(apiZoneChange()))

  return async function getShopInfoFun(draft: Draft) {
    const asking = getShopInfo({ _id: draft.shopId, promise_time: draft.dateInfo.time })
    const shop = dataOf(await optional(asking))
    if (!shop) return
    draft.shopInfo = shop
    draft.shopLoadedAt = serverTime()
    const tabs = offeredTabs(shop)
    if (tabs.length && !tabs.includes(draft.TabCur)) {
      draft.TabCur = tabs[0]
      clearCouponInfo(draft)
    }
    if (isElsewhere()) await optional(apiZoneChange(shop.zone_id))
  }
}
