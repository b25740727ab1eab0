import { onUnmounted, reactive } from 'vue'
import {
  apiZoneChange,
  getAddition,
  getShopInfo,
  grouponGetConfig,
  monthCardConfig,
  rechargeBalance,
} from '@/api/api-list'
import { busy } from '@/common/action'
import { saveData } from '@/common/fun'
import { peek } from '@/common/hand-over'
import { dataOf, unlessEnded, useRecord } from '@/common/loading'
import { getSettings } from '@/common/records'
import { onShow, useVisit } from '@/common/screen'
import { code, isOne, same } from '@/common/values'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import { emptyShoppingCart1, linesOf } from '../cart'
import type { Storefront } from '../storefront'
import type { CustomizeFeeGroup } from './custom-fees'
import { dealLine, isForDeal, joinsLeader, type CheckoutQuery } from './entry'
import { gifts } from './notices'
import { readCart } from './read-cart'
import { giftRulesText } from './rewards'
import { DELIVERY, FETCH, isLocalGroup, newCheckout, noAddress } from './state'
import { useLinks } from './use-links'
import { useOrder } from './use-order'
import { usePricing } from './use-pricing'
import { useTimes } from './use-times'
import { optional } from './optional'
import { useWays } from './use-ways'
import { offeredTabs } from './ways'
import type { CheckoutWidgets } from './widgets'

/** The checkout's state and actions, from reading the cart to paying. */
export function useCheckout(query: CheckoutQuery, widgets: () => CheckoutWidgets) {
  const checkout = reactive(newCheckout(query))
  const pricing = usePricing(checkout, {
    add: () => links.gotoAddGoods(),
    selectTime: () => times.selectTime(),
    selectAddress: () => ways.used(),
    initData,
  })
  const times = useTimes(checkout, widgets, pricing, getShopInfoFun)
  const ways = useWays(checkout, widgets, pricing, times)
  const order = useOrder(checkout, widgets, pricing, times, ways)
  const links = useLinks(checkout, pricing, getMonthCardConfig)
  const { calculationDeliveryPrice } = pricing
  const during = useVisit()

  /** Reloads everything, keeping the customer's choices. */
  async function initData() {
    try {
      await busy('加载中...', load)
    } finally {
      checkout.skeletonShow = false
    }
  }

  async function load() {
    const isRefresh = Boolean(checkout.shopInfo)
    saveData('calcPriceTime', Date.now() / 1000)
    const settings = await during(getSettings({ shop_id: checkout.shopId }, false, 'checkout'))
    checkout.settingsInfo = settings ?? useStore().settings
    checkout.extract = { fetch_type: 1, title: checkout.settingsInfo.platform_package_name }
    loadAddition()
    if (systemService.isMonthCard) getMonthCardConfig()
    await Promise.all([loadBalance(), getShopInfoFun()])
    if (!checkout.shopInfo) return

    readCart(checkout)
    checkout.skeletonShow = false
    if (isLocalGroup(checkout)) beginVoucher()
    await times.getCustomizeFeeCost()
    await handleGrouponInfo()
    if (checkout.isCanChangeAddress) beginAddress(checkout.shopInfo, isRefresh)
  }

  async function loadAddition() {
    const reply = await getAddition()
    if (reply) checkout.additionInfo = reply.data
  }

  async function loadBalance() {
    if (!isOne(checkout.settingsInfo.member_store_value_config?.order_status)) return
    const reply = await during(optional(rechargeBalance()))
    checkout.rechargeBalance = Number(dataOf(reply)?.amount) || 0
    checkout.checkedRecharge = checkout.rechargeBalance > 0
  }

  async function getMonthCardConfig() {
    const card = dataOf(await monthCardConfig())
    checkout.monthCardConfigInfo = Number(card?.is_vip) ? undefined : card
  }

  const shopRecord = useRecord(() =>
    getShopInfo({ _id: checkout.shopId, promise_time: checkout.dateInfo.time }),
  )

  async function getShopInfoFun() {
    const data = await during(shopRecord.load().catch(unlessEnded))
    if (!data) return
    checkout.shopInfo = data
    checkout.shopLoadedAt = Date.now() / 1000
    const tabs = offeredTabs(data)
    if (!tabs.includes(checkout.TabCur)) checkout.TabCur = tabs[0] ?? checkout.TabCur
    if (isElsewhere()) await during(optional(apiZoneChange(data.zone_id)))
    await times.getReserveTimeList()
  }

  /** For a shop in another zone, the server is switched to that zone while the checkout is open. */
  const isElsewhere = () =>
    Boolean(checkout.shopInfo?.zone_id) && !same(checkout.shopInfo?.zone_id, useStore().zone_id)

  function beginVoucher() {
    const types = linesOf(checkout.cart).findLast(line => line.local_group_fetch_type)
    if (types?.local_group_fetch_type?.map(String).join() === '0') {
      checkout.extract = { fetch_type: 0, title: '在店堂食' }
    }
    ways.tabSelect(FETCH)
  }

  async function handleGrouponInfo() {
    const line = checkout.entry.deals.includes('groupon') && dealLine(checkout, 'groupon')
    if (!line) return
    const { groupon, groupon_open_id } = line
    const leader = line.leader_address_info ?? {}
    if (joinsLeader(line)) {
      const { name, phone, position, address } = leader as Record<string, string>
      checkout.isCanChangeAddress = false
      checkout.addressInfo = { ...noAddress(), name, phone, position, area: address }
      checkout.dateInfo.time = Number(leader.promise_time) || 0
      calculationDeliveryPrice()
    } else if (isOne(groupon?.is_common_address)) {
      checkout.isChangeTabSelect = false
    }
    const isShort = Number(checkout.entry.grouponGoodCount) < Number(groupon?.people_count)
    if (!isOne(groupon?.pdb_status) || Number(groupon_open_id) || !isShort) return
    const config = dataOf(await during(optional(grouponGetConfig())))
    if (!config) return
    checkout.pdbServiceInfo = config.pdb_service_info?.trim() ?? ''
    await times.getPdbAmount()
  }

  /** Preselects the table, delivery point or address. */
  function beginAddress(shop: Storefront, isRefresh: boolean) {
    const { settingsInfo, addressInfo } = checkout
    const tableId = peek('table_id')
    if (tableId && isOne(shop.allow_fetch)) {
      checkout.tableInfo = shop.tables?.find(({ id }) => same(id, tableId)) ?? checkout.tableInfo
      checkout.extract = { fetch_type: 0, title: settingsInfo.platform_dinner_name }
      const { id, name } = checkout.tableInfo
      if (id && name) widgets().dineWay.autoChecked(checkout.extract, { id, name })
      return ways.tabSelect(FETCH, 'refresh')
    }
    // Pickup and shipping must be priced even when there is no delivery address.
    if (isRefresh && checkout.TabCur !== DELIVERY) return ways.priceWay()
    const tabs = offeredTabs(shop)
    if (!tabs.includes(DELIVERY)) return tabs.length && ways.tabSelect(tabs[0], 'refresh')
    const toPoints = isOne(settingsInfo.open_order_default_address)
    if (toPoints) checkout.shipAddressInfo = undefined
    const point = toPoints && ways.chosenPoint()
    if (point) return ways.setAddress(point)
    if (addressInfo.position) return calculationDeliveryPrice()
    if (!toPoints) return ways.getDefault()
  }

  onShow(() => {
    checkout.selectRiderInfo = peek('selectRiderInfo') || checkout.selectRiderInfo
    // The customer may have changed the cart on another screen.
    const isReady = checkout.shopInfo && !checkout.skeletonShow && !checkout.orderId
    if (!isReady || !readCart(checkout)) return
    pricing.clearCouponInfo()
    return checkout.cart ? calculationDeliveryPrice() : pricing.dropPrice()
  })

  onUnmounted(() => {
    if (isElsewhere()) optional(apiZoneChange())
    if (isForDeal(checkout.entry) || checkout.backIsEmptyShoppingCart) {
      emptyShoppingCart1(checkout.shopId)
    }
  })

  return {
    ...times,
    ...ways,
    ...order,
    ...links,
    checkout,
    initData,
    selectMyCoupon: pricing.selectMyCoupon,
    /** Call this after any choice that affects the price. */
    reprice: () => calculationDeliveryPrice(),
    changeRecharge(isOn: boolean) {
      checkout.checkedRecharge = isOn
      return calculationDeliveryPrice()
    },
    changePDB(isOn: boolean) {
      checkout.checkedPDB = isOn
      return calculationDeliveryPrice()
    },

    showFee: (group: CustomizeFeeGroup) => widgets().fees.show(group),
    useCoupon() {
      if (code(checkout.priceErrAllData.can_use_coupon) === 0) return
      widgets().coupons.show(checkout.handleCouponList, checkout.usedCouponInfo.id ?? 0)
    },
    giftRules: () => pricing.tell(gifts, giftRulesText(checkout.priceErrAllData.shop_gift_groups)),
  }
}

export type CheckoutOrder = ReturnType<typeof useCheckout>
