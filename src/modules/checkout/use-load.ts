import { ref } from 'vue'
import { getAddition, grouponGetConfig } from '@/api/api-list'
import { serverTime } from '@/api/server-clock'
import { saveData } from '@/common/fun'
import { dataOf } from '@/common/loading'
import { getSettings } from '@/common/records'
import { useVisit } from '@/common/screen'
import { code, isOne, same } from '@/common/values'
import { useStore } from '@/store'
import { linesOf, tableAt } from '../cart'
import type { Storefront } from '../storefront'
import type { Context } from './context'
import { dealLine, joinsLeader } from './entry'
import { earlierOf } from './kept'
import { storedCart } from './read-cart'
import { DELIVERY, FETCH, isLocalGroup, noAddress, type Draft, type Earlier } from './state'
import type { AddressChoice } from './use-address'
import type { Coupons } from './use-coupons'
import type { Fees } from './use-fees'
import type { Times } from './use-times'
import type { Ways } from './use-ways'
import { offeredTabs } from './ways'

interface Subjects {
  getShopInfoFun: (draft: Draft) => Promise<void>
  times: Times
  address: AddressChoice
  ways: Ways
  fees: Fees
  coupons: Coupons
}

/** How a voucher can be used, if it is either for eating at the shop or for taking away only. */
function onlyWay(draft: Draft) {
  const line = linesOf(draft.cart).findLast(({ local_group_fetch_type }) => local_group_fetch_type)
  const ways = isLocalGroup(draft) ? line?.local_group_fetch_type : undefined
  return ways?.length === 1 ? code(ways[0]) : undefined
}

/** Loads all that an order needs. A later load keeps the customer's choices. */
export function useLoad(
  { optional }: Context,
  { getShopInfoFun, times, address, ways, fees, coupons }: Subjects,
) {
  const during = useVisit()
  const skeletonShow = ref(true)

  async function load(draft: Draft) {
    if (draft.isLoaded) draft.earlier = earlierOf(draft)
    const settings = await during(getSettings({ shop_id: draft.shopId }, false, 'checkout'))
    // Not before this reply, which also tells whether the phone's clock has been set meanwhile.
    saveData('calcPriceTime', serverTime())
    draft.settingsInfo = settings ?? useStore().settings
    const addition = optional(getAddition())
    address.askDefault(draft)
    coupons.getMonthCardConfig()
    times.forget(draft)
    await Promise.all([fees.getBalance(draft), getShopInfoFun(draft)])
    if (!draft.shopInfo) return

    await times.getReserveTimeList(draft)
    draft.cart = storedCart(draft)
    if (isLocalGroup(draft)) await beginVoucher(draft)
    const surcharges = fees.getCustomizeFeeCost(draft)
    await handleGrouponInfo(draft)
    if (draft.isCanChangeAddress && !draft.earlier) await beginWay(draft, draft.shopInfo)
    skeletonShow.value &&= Boolean(draft.earlier)
    await surcharges
    if (draft.earlier) await takeAgain(draft, draft.earlier)
    skeletonShow.value = false
    draft.additionInfo = (await addition)?.data ?? draft.additionInfo
  }

  /** Takes what the customer had chosen before. */
  async function takeAgain(draft: Draft, earlier: Earlier) {
    await address.takeAgain(draft)
    await times.takeAgain(draft)
    fees.takeAgain(draft, earlier)
  }

  async function beginVoucher(draft: Draft) {
    if (onlyWay(draft) === 0) draft.extract = { fetch_type: 0 }
    await ways.takeTab(draft, FETCH)
  }

  async function handleGrouponInfo(draft: Draft) {
    const line = draft.entry.deals.includes('groupon') && dealLine(draft, 'groupon')
    if (!line) return
    const { groupon, groupon_open_id } = line
    const leader = line.leader_address_info ?? {}
    if (joinsLeader(line)) {
      const { name, phone, position, address } = leader as Record<string, string>
      draft.isCanChangeAddress = false
      draft.addressInfo = { ...noAddress(), name, phone, position, area: address }
      draft.dateInfo = { ...draft.dateInfo, time: Number(leader.promise_time) || 0 }
    } else if (isOne(groupon?.is_common_address)) {
      draft.isChangeTabSelect = false
    }
    const isShort = Number(draft.entry.grouponGoodCount) < Number(groupon?.people_count)
    if (!isOne(groupon?.pdb_status) || Number(groupon_open_id) || !isShort) return
    const config = dataOf(await optional(grouponGetConfig()))
    if (!config) return
    draft.pdbServiceInfo = config.pdb_service_info?.trim() ?? ''
    await fees.getPdbAmount(draft)
  }

  /** Preselects the address, and the table or the way. */
  async function beginWay(draft: Draft, shop: Storefront) {
    const tabs = offeredTabs(shop)
    const isDelivered = tabs.includes(DELIVERY)
    // A guest at a table may still want a delivery.
    if (isDelivered) await address.takeFirstAddress(draft)

    const tableId = onlyWay(draft) !== 1 && tableAt(draft.shopId)
    if (tableId && tabs.includes(FETCH) && draft.isChangeTabSelect) {
      draft.tableInfo = shop.tables?.find(({ id }) => same(id, tableId)) ?? draft.tableInfo
      draft.extract = { fetch_type: 0 }
      return ways.takeTab(draft, FETCH)
    }
    if (!isDelivered && tabs.length) return ways.takeTab(draft, draft.TabCur)
  }

  return { skeletonShow, load }
}
