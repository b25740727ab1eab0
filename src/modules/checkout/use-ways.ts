import { addressGetDefault, canDelivery } from '@/api/api-list'
import { deepCopy, goto } from '@/common/fun'
import { latest } from '@/common/latest'
import { mixinHandleIsOrder, mixinMatchingPreAddress } from '@/common/mixin'
import { route } from '@/common/route'
import { code, isOne } from '@/common/values'
import { getData } from '@/platform/storage'
import { hideLoading, showModal, showToast } from '@/platform/dialog/dialog'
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
import type { CheckoutWidgets } from './widgets'

/** How the order reaches its buyer: the way, the address, the table. */
export function useWays(
  checkout: Checkout,
  widgets: () => CheckoutWidgets,
  { calculationDeliveryPrice, clearCouponInfo }: Pricing,
  { getReserveTimeList }: Times,
) {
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
    if (tab !== FETCH && !takeAddressOf(tab)) return
    readCart(checkout)
    await calculationDeliveryPrice()
  }

  /** Where the operator delivers to points, each way has its own address. Says whether there is one. */
  function takeAddressOf(tab: Tab) {
    if (!toPoints() || tab === SHIPPING) checkout.preinstallAddressId = 0
    if (!toPoints()) return true
    if (tab === SHIPPING) {
      checkout.addressInfo = { ...(checkout.shipAddressInfo ?? noAddress()) }
      return Boolean(checkout.addressInfo.position)
    }
    if (!checkout.settingsInfo.wm_delivery_address?.length) return true
    checkout.addressInfo = noAddress()
    handlePreAddress()
    return false
  }

  /** Takes the point that the customer has chosen in this zone, if the shop delivers there. */
  function handlePreAddress() {
    const point = mixinMatchingPreAddress('wm')
    if (!point) return
    const { disabled } = mixinHandleIsOrder(point, checkout.dateInfo.time, checkout.shopId)
    if (!disabled) return setAddress(asPick(point))
  }

  async function setAddress(address?: OrderAddress, mode?: string) {
    if (!address?.position && !address?.area) return
    if (address.preinstallAddressId) checkout.preinstallAddressId = address.preinstallAddressId
    if (isLocalGroup(checkout)) return
    hideLoading()
    checkout.addressInfo = address
    if (checkout.TabCur === SHIPPING) {
      checkout.shipAddressInfo = deepCopy(address)
      if (!(await shipIsCanCalcFun())) return
    }
    if (address.position && mode !== 'noneCalc') await calculationDeliveryPrice()
  }

  /** Whether parcels go there. Says whether the answer still matters. */
  async function shipIsCanCalcFun() {
    const isNewest = newestPlace()
    checkout.shipIsCanCalc = false
    const { position } = checkout.addressInfo
    const { status, msg } = await canDelivery({ shop_id: checkout.shopId, position })
    if (!isNewest()) return false
    checkout.shipIsCanCalc = status === 1 || Boolean(msg?.includes('api请求频繁'))
    return true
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
    handlePreAddress,
    setAddress,
    dineWayConfirm,

    async getDefault() {
      const { status, data, msg } = await addressGetDefault<OrderAddress>()
      if (status !== 1) {
        if (msg && !msg.includes('未设置')) showToast(msg)
        return
      }
      checkout.fetch_phone ||= data.phone ?? ''
      await setAddress(data)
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

    /** Opens what the customer chooses the address from. */
    used() {
      if (!checkout.isCanChangeAddress) return showToast('共用团长地址不允许自行修改地址')
      const { shopInfo, shopId, dateInfo, settingsInfo, TabCur } = checkout
      const hasPoints = toPoints() && settingsInfo.wm_delivery_address?.length
      if (TabCur === SHIPPING || !hasPoints) {
        return goto('/pages/user/address/new-address?from=deliveryOrder')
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
