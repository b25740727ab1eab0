/*
 * Moves the checkout between its tabs and, for fetched orders, between ways to eat. Both kinds of
 * switch run on a draft inside `change`, and both take the times again before they replace the
 * cart. What the customer picked is also written to `draft.chosen`, beside the fields that the
 * order uses.
 */
import { useSheet } from '@/common/screen'
import { code } from '@/common/values'
import { showModal, showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { Context } from './context'
import type { DineWay, ShopTable } from './dine-way'
import { storedCart } from './read-cart'
import { DELIVERY, FETCH, isLocalGroup, type Draft, type Tab } from './state'
import type { AddressChoice } from './use-address'
import { clearCouponInfo } from './use-coupons'
import type { Times } from './use-times'

/** How the order reaches its buyer: delivered, shipped, or fetched and perhaps eaten at a table. */
export function useWays({ checkout, change }: Context, times: Times, address: AddressChoice) {
  const tables = useSheet()

  async function takeTab(draft: Draft, tab: Tab) {
    // Fills in the user's mobile only where the phone is empty, so a number already in the draft
    // survives a change of tabs.
    if (tab === FETCH) draft.fetch_phone ||= useStore().userInfo.mobile || ''
    // When the tab stays the same, the coupon info is kept, but the times and the cart are still
    // taken again below.
    if (tab !== draft.TabCur) {
      draft.TabCur = tab
      clearCouponInfo(draft)
    }
    await times.takeAgain(draft)
    draft.cart = storedCart(draft)
    if (tab !== FETCH) address.takeAddress(draft)
  }

  const dineWayConfirm = (way: DineWay, table?: ShopTable) =>
    change(async draft => {
      if (table) draft.tableInfo = draft.chosen.table = table
      draft.extract = draft.chosen.dineWay = way
      await times.getReserveTimeList(draft)
      await times.takeAgain(draft)
      draft.isRefreshCoupon = true
      draft.cart = storedCart(draft)
    })

  return {
    takeTab,
    tabSelect(tab: Tab) {
      // With `isChangeTabSelect` off, delivery alone gets past this check, and with
      // `isCanChangeAddress` off no tab does.
      const isFree = checkout.isChangeTabSelect || tab === DELIVERY
      if (!isFree || !checkout.isCanChangeAddress) return showToast('共用团长地址只允许配送上门')
      if (tab === checkout.TabCur) return
      if (isLocalGroup(checkout) && tab !== FETCH) {
        const content = '本地团购商品仅限在店堂食自取，无法选择其他就餐方式'
        return showModal({ title: '提示', content, showCancel: false })
      }
      return change(draft => {
        draft.chosen.tab = tab
        return takeTab(draft, tab)
      })
    },

    tables,
    changeDineWay(way: DineWay) {
      const hasTables = checkout.shopInfo?.tables?.length && !isLocalGroup(checkout)
      // The draft stays untouched here, as `dineWayConfirm` takes the way together with a table.
      if (code(way.fetch_type) === 0 && hasTables) return tables.open()
      return dineWayConfirm(way)
    },
    dineWayConfirm,
  }
}

export type Ways = ReturnType<typeof useWays>
