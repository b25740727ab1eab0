import { onUnmounted } from 'vue'
import { assureZone, getShopInfo } from '@/api/api-list'
import { serverTime } from '@/api/server-clock'
import { dataOf } from '@/common/loading'
import type { Context } from './context'
import type { Draft } from './state'
import { clearCouponInfo } from './use-coupons'
import { offeredTabs } from './ways'

/** Loads the shop as it is at the chosen time. */
export function useShop({ optional }: Context) {
  // The shop may be in another zone than the customer.
  onUnmounted(() => assureZone())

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
    // Only the price waits for it.
    assureZone(shop.zone_id)
  }
}
