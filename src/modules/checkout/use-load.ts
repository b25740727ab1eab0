import { ref } from 'vue'
import { getAddition, grouponGetConfig } from '@/api/api-list'
import { asNow } from '@/api/service'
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
import { storedCart } from './read-cart'
import { DELIVERY, FETCH, isLocalGroup, noAddress, soonest, type Draft, type Tab } from './state'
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

/** The ways in which this order can reach its buyer. */
function possibleTabs(draft: Draft, shop: Storefront): Tab[] {
  if (isLocalGroup(draft)) return [FETCH]
  return draft.isChangeTabSelect ? offeredTabs(shop) : [DELIVERY]
}

/** Loads all that an order needs. Each load takes what the customer has chosen, and works out the rest anew. */
export function useLoad(
  { optional }: Context,
  { getShopInfoFun, times, address, ways, fees, coupons }: Subjects,
) {
  const during = useVisit()
  const skeletonShow = ref(true)

  async function load(draft: Draft) {
    const send = asNow()
    const settings = await during(getSettings({ shop_id: draft.shopId }, false, 'checkout'))
    // Not before this reply, which also tells whether the phone's clock has been set meanwhile.
    saveData('calcPriceTime', serverTime())
    draft.settingsInfo = settings ?? useStore().settings
    const addition = optional(getAddition())
    address.askDefault(draft)
    coupons.getMonthCardConfig()
    times.forget(draft)
    await send(() => Promise.all([fees.getBalance(draft), getShopInfoFun(draft)]))
    if (!draft.shopInfo) return

    await send(() => times.load(draft))
    draft.cart = storedCart(draft)
    const surcharges = fees.getCustomizeFeeCost(draft)
    await handleGrouponInfo(draft)
    if (draft.isCanChangeAddress) await beginWay(draft, draft.shopInfo)
    await surcharges
    draft.additionInfo = (await addition)?.data ?? draft.additionInfo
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
      // The round that the leader has chosen doesn't close for those who join.
      draft.dateInfo = { ...soonest(), time: Number(leader.promise_time) || 0 }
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

  /** A guest stays at their table, unless they have chosen another way. */
  async function beginWay(draft: Draft, shop: Storefront) {
    const { chosen } = draft
    const tabs = possibleTabs(draft, shop)
    if (!tabs.length) return
    // Who can only fetch the order needs no address, nor the phone that belongs to one.
    if (tabs.some(tab => tab !== FETCH)) await address.renew(draft)

    const isSeated = tabs.includes(FETCH) && onlyWay(draft) !== 1 && tableAt(draft.shopId)
    const tableId = chosen.table?.id ?? isSeated
    draft.tableInfo = shop.tables?.find(({ id }) => same(id, tableId)) ?? {}
    const usual = { fetch_type: isSeated || onlyWay(draft) === 0 ? 0 : 1 }
    draft.extract = chosen.dineWay ?? usual
    const wanted = chosen.tab ?? (isSeated ? FETCH : tabs[0])
    await ways.takeTab(draft, tabs.includes(wanted) ? wanted : tabs[0])
  }

  return { skeletonShow, load }
}
