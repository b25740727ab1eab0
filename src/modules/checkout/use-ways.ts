import { addressGetDefault, canDelivery } from '@/api/api-list'
import { deepCopy, getData, goto } from '@/common/fun'
import { latest } from '@/common/loading'
import { mixinHandleIsOrder, mixinMatchingPreAddress } from '@/common/mixin'
import { route } from '@/common/route'
import { useVisit } from '@/common/screen'
import { code, isOne } from '@/common/values'
import { hideToast, showModal, showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import { asPick } from '../preset-points'
import type { DineChoice, DineWay } from './dine-way'
import { readCart } from './read-cart'
import {
  DELIVERY,
  FETCH,
  isLocalGroup,
  noAddress,
  SHIPPING,
  type Checkout,
  type OrderAddress,
  type Tab,
} from './state'
import type { Pricing } from './use-pricing'
import type { Times } from './use-times'
import { optional } from './optional'
import type { CheckoutWidgets } from './widgets'

/** The choice between delivery, pickup and shipping, with the address or table for each. */
export function useWays(
  checkout: Checkout,
  widgets: () => CheckoutWidgets,
  { calculationDeliveryPrice, clearCouponInfo, dropPrice }: Pricing,
  { getReserveTimeList }: Times,
) {
  const during = useVisit()
  const newestWay = latest()
  const newestPlace = latest()
  const toPoints = () => isOne(checkout.settingsInfo.open_order_default_address)

  async function tabSelect(tab: Tab, mode?: 'refresh') {
    const isFree = checkout.isChangeTabSelect || tab === DELIVERY
    if (!isFree || !checkout.isCanChangeAddress) return showToast('共用团长地址只允许配送上门')
    if (tab === checkout.TabCur && mode !== 'refresh') return
    if (isLocalGroup(checkout) && tab !== FETCH) {
      const content = '本地团购商品仅限在店堂食自取，无法选择其他就餐方式'
      return showModal({ title: '提示', content, showCancel: false })
    }
    const isNewest = newestWay()
    checkout.TabCur = tab
    clearCouponInfo()
    checkout.isRequestedShopBusinessTimeList = false
    if (tab === FETCH) {
      checkout.fetch_phone ||= getData('fetchPhone') || useStore().userInfo.mobile || ''
    }
    await getReserveTimeList()
    if (!isNewest()) return
    readCart(checkout)
    if (tab !== FETCH && !takeAddressOf(tab)) return dropPrice()
    await priceWay()
  }

  /**
   * With delivery points, delivery and shipping keep separate addresses. Returns false if the tab
   * has no address yet.
   */
  function takeAddressOf(tab: Tab) {
    if (!toPoints() || tab === SHIPPING) checkout.preinstallAddressId = 0
    if (!toPoints()) return true
    if (tab === SHIPPING) {
      checkout.addressInfo = { ...(checkout.shipAddressInfo ?? noAddress()) }
    } else if (checkout.settingsInfo.wm_delivery_address?.length) {
      const point = chosenPoint()
      checkout.addressInfo = point ?? noAddress()
      checkout.preinstallAddressId = point?.preinstallAddressId ?? 0
    } else {
      return true
    }
    return Boolean(checkout.addressInfo.position)
  }

  /** The point that the customer has chosen in this zone, if the shop delivers there. */
  function chosenPoint() {
    const point = mixinMatchingPreAddress('wm')
    if (!point) return undefined
    const { disabled } = mixinHandleIsOrder(point, checkout.dateInfo.time, checkout.shopId)
    return disabled ? undefined : asPick(point)
  }

  async function setAddress(address?: OrderAddress, mode?: string) {
    if (!address?.position && !address?.area) return
    if (address.preinstallAddressId) checkout.preinstallAddressId = address.preinstallAddressId
    if (isLocalGroup(checkout)) return
    hideToast()
    checkout.addressInfo = address
    if (checkout.TabCur === SHIPPING) checkout.shipAddressInfo = deepCopy(address)
    if (address.position && mode !== 'noneCalc') await priceWay()
  }

  /** Prices the order. For shipping, it first checks that the shop ships to the address. */
  async function priceWay() {
    const isShipped = checkout.TabCur === SHIPPING && checkout.addressInfo.position
    if (!isShipped || (await shipIsCanCalcFun())) await calculationDeliveryPrice()
  }

  async function shipIsCanCalcFun() {
    const isNewest = newestPlace()
    dropPrice()
    // With the price empty, the pay button repeats this check and shows its message again.
    checkout.priceErrAllData = {}
    checkout.shipIsCanCalc = false
    const request = { shop_id: checkout.shopId, position: checkout.addressInfo.position }
    const reply = await during(optional(canDelivery(request)))
    if (!isNewest()) return false
    checkout.shipIsCanCalc = reply?.status === 1 || Boolean(reply?.msg?.includes('api请求频繁'))
    return checkout.shipIsCanCalc
  }

  async function dineWayConfirm({ dineInfo, tableInfo }: DineChoice) {
    if (tableInfo.id) checkout.tableInfo = tableInfo
    checkout.extract = dineInfo
    await getReserveTimeList()
    checkout.isRefreshCoupon = true
    readCart(checkout)
    await calculationDeliveryPrice()
  }

  return {
    tabSelect,
    priceWay,
    chosenPoint,
    setAddress,
    dineWayConfirm,

    async getDefault() {
      const { status, data, msg } = await during(addressGetDefault())
      if (status !== 1) {
        if (msg && !msg.includes('未设置')) showToast(msg)
        return
      }
      checkout.fetch_phone ||= data?.phone ?? ''
      await setAddress(data ?? undefined)
    },

    changeDineWay(way: DineWay) {
      const tables = checkout.shopInfo?.tables ?? []
      const isDineIn = code(way.fetch_type) === 0
      if (!isDineIn || !tables.length || isLocalGroup(checkout)) {
        return dineWayConfirm({ dineInfo: way, tableInfo: {} })
      }
      checkout.extract = way
      widgets().dineWay.show(tables, way, ['0'])
    },

    /** Opens the address book or the list of delivery points. */
    used() {
      if (!checkout.isCanChangeAddress) return showToast('共用团长地址不允许自行修改地址')
      const { shopInfo, shopId, dateInfo, settingsInfo, TabCur } = checkout
      const hasPoints = toPoints() && settingsInfo.wm_delivery_address?.length
      if (TabCur === SHIPPING || !hasPoints) {
        return goto(route('/pages/user/address/new-address', { from: 'deliveryOrder' }))
      }
      goto(
        route('/pages/user/address/pre-address', {
          from: 'deliveryOrder',
          self_send: shopInfo?.self_send,
          shop_id: shopId,
          time: dateInfo.time,
        }),
      )
    },
  }
}

export type Ways = ReturnType<typeof useWays>
