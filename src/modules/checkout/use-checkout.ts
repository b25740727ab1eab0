import { computed, onUnmounted, reactive } from 'vue'
import {
  apiZoneChange,
  getAddition,
  getShopInfo,
  grouponGetConfig,
  monthCardConfig,
  rechargeBalance,
} from '@/api/api-list'
import { busy } from '@/common/action'
import { getData, goto, goto1, saveData } from '@/common/fun'
import { getSettings } from '@/common/records'
import { route } from '@/common/route'
import { onShow, useAnswer } from '@/common/screen'
import { code, isOne, same } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import type { Addition } from '../address'
import { emptyShoppingCart1, linesOf } from '../cart'
import type { CustomizeFeeGroup } from './custom-fees'
import { dealLine, isForDeal, joinsLeader, type CheckoutQuery } from './entry'
import { readCart } from './read-cart'
import {
  DELIVERY,
  FETCH,
  isLocalGroup,
  newCheckout,
  noAddress,
  SHIPPING,
  type CheckoutShop,
  type MonthCard,
  type RemarkInfo,
} from './state'
import { useOrder } from './use-order'
import { usePricing } from './use-pricing'
import { useTimes } from './use-times'
import { useWays } from './use-ways'
import { offeredTabs } from './ways'
import type { CheckoutWidgets } from './widgets'

declare module '@/platform/events' {
  interface AppEvents {
    /** A coupon was expanded. */
    updateSubmit: void
    /** The customer comes back from the savings card. */
    refreshCoupon: void
  }
}

/** One order in the making, from the cart to its payment. */
export function useCheckout(query: CheckoutQuery, widgets: () => CheckoutWidgets) {
  const checkout = reactive(newCheckout(query))
  const pricing = usePricing(checkout, {
    add: gotoAddGoods,
    selectTime: () => times.selectTime(),
    selectAddress: () => ways.used(),
    initData,
  })
  const times = useTimes(checkout, widgets, pricing, getShopInfoFun)
  const ways = useWays(checkout, widgets, pricing, times)
  const order = useOrder(checkout, widgets, pricing, times)
  const { calculationDeliveryPrice } = pricing

  const delivers = computed(
    () => checkout.shopInfo && offeredTabs(checkout.shopInfo).includes(DELIVERY),
  )

  /** Loads everything anew; what the customer has chosen stays. */
  async function initData() {
    try {
      await busy('加载中...', load)
    } finally {
      checkout.skeletonShow = false
    }
  }

  async function load() {
    saveData('calcPriceTime', Date.now() / 1000)
    const settings = await getSettings({ shop_id: checkout.shopId }, false, 'checkout')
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
    if (checkout.isCanChangeAddress) beginAddress(checkout.shopInfo)
  }

  async function loadAddition() {
    const reply = await getAddition()
    if (reply) checkout.additionInfo = reply.data as Addition
  }

  async function loadBalance() {
    if (!isOne(checkout.settingsInfo.member_store_value_config?.order_status)) return
    const reply = await rechargeBalance<{ amount: string }>().catch(() => undefined)
    checkout.rechargeBalance = reply?.status === 1 ? Number(reply.data.amount) || 0 : 0
    checkout.checkedRecharge = checkout.rechargeBalance > 0
  }

  async function getMonthCardConfig() {
    const { status, data } = await monthCardConfig<MonthCard>()
    checkout.monthCardConfigInfo = status === 1 && !Number(data.is_vip) ? data : undefined
  }

  async function getShopInfoFun() {
    const { status, data } = await getShopInfo<CheckoutShop>({
      _id: checkout.shopId,
      promise_time: checkout.dateInfo.time,
    })
    if (status !== 1) return
    checkout.shopInfo = data
    const tabs = offeredTabs(data)
    if (!tabs.includes(checkout.TabCur)) checkout.TabCur = tabs[0] ?? checkout.TabCur
    if (isElsewhere()) await apiZoneChange(data.zone_id).catch(() => undefined)
    await times.getReserveTimeList()
  }

  /** The server prices in the shop's zone for as long as the checkout is open. */
  const isElsewhere = () =>
    Boolean(checkout.shopInfo?.zone_id) && !same(checkout.shopInfo?.zone_id, getData('zone_id'))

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
    const { groupon, groupon_open_id, leader_address_info: leader = {} } = line
    if (joinsLeader(line)) {
      const { name, phone, position, address } = leader as Record<string, string>
      checkout.isCanChangeAddress = false
      checkout.addressInfo = { ...noAddress(), name, phone, position, area: address }
      checkout.dateInfo.time = Number(leader.promise_time) || 0
      await calculationDeliveryPrice()
    } else if (isOne(groupon?.is_common_address)) {
      checkout.isChangeTabSelect = false
    }
    const isShort = Number(checkout.entry.grouponGoodCount) < Number(groupon?.people_count)
    if (!isOne(groupon?.pdb_status) || Number(groupon_open_id) || !isShort) return
    const { status, data } = await grouponGetConfig<{ pdb_service_info?: string }>()
    if (status === 1) checkout.pdbServiceInfo = data.pdb_service_info?.trim() ?? ''
    await times.getPdbAmount()
  }

  /** The table, the point or the address that the order begins with. */
  function beginAddress(shop: CheckoutShop) {
    const { settingsInfo } = checkout
    const tableId = getData('table_id')
    const toPoints = isOne(settingsInfo.open_order_default_address)
    if (tableId && isOne(shop.allow_fetch)) {
      checkout.tableInfo = shop.tables?.find(({ id }) => same(id, tableId)) ?? {}
      checkout.extract = { fetch_type: 0, title: settingsInfo.platform_dinner_name }
      const { id, name } = checkout.tableInfo
      if (id && name) widgets().dineWay.autoChecked(checkout.extract, { id, name })
      return ways.tabSelect(FETCH, 'refresh')
    }
    if (toPoints && delivers.value) {
      checkout.shipAddressInfo = undefined
      return ways.handlePreAddress()
    }
    if (checkout.addressInfo.position) return calculationDeliveryPrice()
    if (delivers.value) return ways.getDefault()
    if (isOne(shop.allow_fetch)) return ways.tabSelect(FETCH, 'refresh')
    if (isOne(shop.open_ship)) return ways.tabSelect(SHIPPING, 'refresh')
  }

  /** The shop takes the checkout's place. */
  function gotoAddGoods() {
    goto1(route('/pages/shop/shop', { shop_id: checkout.shopId }))
  }

  const afterExpansion = useAnswer('updateSubmit')
  const afterCard = useAnswer('refreshCoupon')
  function refreshCoupons() {
    checkout.isRefreshCoupon = true
    return calculationDeliveryPrice()
  }

  onShow(() => {
    checkout.selectRiderInfo = getData('selectRiderInfo') || checkout.selectRiderInfo
    // The customer may have been in the shop again.
    const isReady = checkout.cart && !checkout.orderId
    if (isReady && readCart(checkout) && checkout.cart) return calculationDeliveryPrice()
  })

  onUnmounted(() => {
    if (isElsewhere()) apiZoneChange().catch(() => undefined)
    if (isForDeal(checkout.entry) || checkout.backIsEmptyShoppingCart) {
      emptyShoppingCart1(checkout.shopId)
    }
  })

  return {
    ...times,
    ...ways,
    ...order,
    checkout,
    initData,
    gotoAddGoods,
    selectMyCoupon: pricing.selectMyCoupon,
    /** For switches and choices that cost something. */
    reprice: () => calculationDeliveryPrice(),

    showFee: (group: CustomizeFeeGroup) => widgets().fees.show(group),
    useCoupon() {
      if (code(checkout.priceErrAllData.can_use_coupon) === 0) return
      widgets().coupons.show(checkout.handleCouponList, checkout.usedCouponInfo.id ?? 0)
    },
    gotoExpansionList() {
      afterExpansion(refreshCoupons)
      goto('/pagesCoupon/swell-coupon?from=take')
    },
    gotoOpenMonthCard() {
      afterCard(() => {
        getMonthCardConfig()
        return refreshCoupons()
      })
      goto('/pagesMember/open-member/open-member?from=order')
    },
    openOrderRemark() {
      const textRemark = checkout.cart?.orderRemark
      saveData('remarkInfo', checkout.remarkInfo ?? { kind: 'text', textRemark })
      goto('/pages/shop/remark')
    },
    setOrderRemark(remark: RemarkInfo) {
      if (checkout.cart) checkout.remarkInfo = remark
      else showToast('设置备注失败！')
    },
  }
}

export type CheckoutOrder = ReturnType<typeof useCheckout>
