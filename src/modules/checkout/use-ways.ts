import { addressGetDefault } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import { getData, goto } from '@/common/fun'
import { mixinHandleIsOrder, mixinMatchingPreAddress } from '@/common/mixin'
import { route } from '@/common/route'
import { code, isOne, same } from '@/common/values'
import { showModal, showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import { useAddressBook } from '../address'
import { asPick } from '../preset-points'
import type { Context } from './context'
import type { DineChoice, DineWay } from './dine-way'
import { storedCart } from './read-cart'
import {
  DELIVERY,
  FETCH,
  isLocalGroup,
  noAddress,
  SHIPPING,
  type Checkout,
  type Draft,
  type OrderAddress,
  type Tab,
} from './state'
import { clearCouponInfo } from './use-pricing'
import type { Times } from './use-times'

const toPoints = ({ settingsInfo }: Checkout) => isOne(settingsInfo.open_order_default_address)

/** The point that the customer has chosen in this zone, if the shop delivers there. */
function chosenPoint({ dateInfo, shopId }: Checkout) {
  const point = mixinMatchingPreAddress('wm')
  return point && !mixinHandleIsOrder(point, dateInfo.time, shopId).disabled
    ? asPick(point)
    : undefined
}

function takeAddress(draft: Draft, address?: OrderAddress | null) {
  if (!address?.position && !address?.area) return
  if (address.preinstallAddressId) draft.preinstallAddressId = address.preinstallAddressId
  if (isLocalGroup(draft)) return
  draft.addressInfo = { ...address }
  if (draft.TabCur === SHIPPING) draft.shipAddressInfo = draft.addressInfo
}

/** With delivery points, delivery and shipping keep separate addresses. */
function takeAddressOfTab(draft: Draft) {
  const isShipped = draft.TabCur === SHIPPING
  if (!toPoints(draft) || isShipped) draft.preinstallAddressId = 0
  if (!toPoints(draft)) return
  if (isShipped) {
    draft.addressInfo = draft.shipAddressInfo ?? noAddress()
  } else if (draft.settingsInfo.wm_delivery_address?.length) {
    const point = chosenPoint(draft)
    draft.addressInfo = point ?? noAddress()
    draft.preinstallAddressId = point?.preinstallAddressId ?? 0
  }
}

/** The choice between delivery, pickup and shipping, with the address or table for each. */
export function useWays({ checkout, change, optional, widgets }: Context, times: Times) {
  async function takeTab(draft: Draft, tab: Tab) {
    draft.TabCur = tab
    clearCouponInfo(draft)
    if (tab === FETCH) {
      draft.fetch_phone ||= getData('fetchPhone') || useStore().userInfo.mobile || ''
    }
    await times.getReserveTimeList(draft, { isNewTab: true })
    draft.cart = storedCart(draft)
    if (tab !== FETCH) takeAddressOfTab(draft)
  }

  /** Preselects the delivery point, or else the default address. */
  async function takeFirstAddress(draft: Draft) {
    if (toPoints(draft)) {
      draft.shipAddressInfo = undefined
      return takeAddress(draft, chosenPoint(draft))
    }
    if (draft.addressInfo.position) return
    const reply = await optional(addressGetDefault())
    if (reply?.status === 1) {
      draft.fetch_phone ||= reply.data?.phone ?? ''
      takeAddress(draft, reply.data)
    } else if (reply?.msg && reasonOf(reply) !== 'noDefaultAddress') {
      showToast(reply.msg)
    }
  }

  const dineWayConfirm = ({ dineInfo, tableInfo }: DineChoice) =>
    change(async draft => {
      if (tableInfo.id) draft.tableInfo = tableInfo
      draft.extract = dineInfo
      await times.getReserveTimeList(draft)
      draft.isRefreshCoupon = true
      draft.cart = storedCart(draft)
    })

  useAddressBook((id, now) =>
    change(draft => same(draft.addressInfo.id, id) && takeAddress(draft, now ?? noAddress())),
  )

  return {
    takeTab,
    takeFirstAddress,

    actions: {
      tabSelect(tab: Tab) {
        const isFree = checkout.isChangeTabSelect || tab === DELIVERY
        if (!isFree || !checkout.isCanChangeAddress) return showToast('共用团长地址只允许配送上门')
        if (tab === checkout.TabCur) return
        if (isLocalGroup(checkout) && tab !== FETCH) {
          const content = '本地团购商品仅限在店堂食自取，无法选择其他就餐方式'
          return showModal({ title: '提示', content, showCancel: false })
        }
        return change(draft => takeTab(draft, tab))
      },
      setAddress: (address: OrderAddress) => change(draft => takeAddress(draft, address)),
      dineWayConfirm,

      changeDineWay(way: DineWay) {
        const tables = checkout.shopInfo?.tables ?? []
        const needsTable = code(way.fetch_type) === 0 && tables.length && !isLocalGroup(checkout)
        if (needsTable) return widgets().dineWay.show(tables, way, ['0'])
        return dineWayConfirm({ dineInfo: way, tableInfo: {} })
      },

      /** Opens the address book, or the operator's delivery points or addresses. */
      used() {
        if (!checkout.isCanChangeAddress) return showToast('共用团长地址不允许自行修改地址')
        const { shopInfo, shopId, dateInfo, settingsInfo, TabCur } = checkout
        const isToPoint = toPoints(checkout) && TabCur !== SHIPPING
        if (isToPoint && settingsInfo.wm_delivery_address?.length) {
          return goto(
            route('/pages/user/address/pre-address', {
              from: 'deliveryOrder',
              self_send: shopInfo?.self_send,
              shop_id: shopId,
              time: dateInfo.time,
            }),
          )
        }
        if (isToPoint && settingsInfo.order_default_address_pos?.length) {
          return widgets().presets.init('order')
        }
        goto(route('/pages/user/address/new-address', { from: 'deliveryOrder' }))
      },
    },
  }
}

export type Ways = ReturnType<typeof useWays>
