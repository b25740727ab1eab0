import { addressGetDefault } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import type { ApiReply } from '@/api/service'
import { goto } from '@/common/fun'
import { changeSavedContact, mixinHandleIsOrder, mixinMatchingPreAddress } from '@/common/mixin'
import { route } from '@/common/route'
import { useSheet } from '@/common/screen'
import { isOne } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { addressNow, readBook, useAddressBook, type Address } from '../address'
import { asPick, type PointContact } from '../preset-points'
import type { Context } from './context'
import {
  DELIVERY,
  isLocalGroup,
  lacksAddress,
  noAddress,
  SHIPPING,
  type Checkout,
  type Draft,
  type OrderAddress,
} from './state'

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
export function takeAddressOfTab(draft: Draft) {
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

/** Where the order goes: from the address book, or to one of the operator's points or addresses. */
export function useAddress({ checkout, change, hold, optional }: Context) {
  const presets = useSheet()
  const contact = useSheet()

  useAddressBook(hold, () =>
    change(draft => {
      askDefault(draft)
      return takeAgain(draft)
    }),
  )

  let defaultAddress: Promise<ApiReply<Address | null> | undefined> | undefined

  /** Asks for the default address, so that it is there by the time the order is shown. */
  function askDefault(draft: Draft) {
    if (!toPoints(draft) && !draft.addressInfo.position) {
      defaultAddress = optional(addressGetDefault())
    }
  }

  /** Preselects the delivery point, or else the default address. */
  async function takeFirstAddress(draft: Draft) {
    if (toPoints(draft)) {
      draft.shipAddressInfo = undefined
      return takeAddress(draft, chosenPoint(draft))
    }
    if (draft.addressInfo.position) return
    const reply = await defaultAddress
    if (reply?.status === 1) {
      draft.fetch_phone ||= reply.data?.phone ?? ''
      takeAddress(draft, reply.data && { ...reply.data, isUsual: true })
    } else if (reply?.msg && reasonOf(reply) !== 'noDefaultAddress') {
      showToast(reply.msg)
    }
  }

  /** Follows what has become of the address in the book. */
  async function takeAgain(draft: Draft) {
    if (draft.TabCur === DELIVERY && lacksAddress(draft)) return takeFirstAddress(draft)
    const book = Number(draft.addressInfo.id) && (await optional(readBook()))
    if (book) takeAddress(draft, addressNow(draft.addressInfo, book) ?? noAddress())
  }

  return {
    askDefault,
    takeFirstAddress,
    takeAgain,

    presets,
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
      if (isToPoint && settingsInfo.order_default_address_pos?.length) return presets.open()
      goto(route('/pages/user/address/new-address', { from: 'deliveryOrder' }))
    },
    setAddress: (address: OrderAddress) => change(draft => takeAddress(draft, address)),

    contact,
    /** Takes the recipient at a delivery point, for this order and the next ones. */
    setContact(entered: PointContact) {
      const { name: userName, phone, content, addition_text } = entered
      changeSavedContact(checkout.addressInfo, { userName, phone, content, addition_text })
      return change(draft => (draft.addressInfo = { ...draft.addressInfo, ...entered }))
    },
  }
}

export type AddressChoice = ReturnType<typeof useAddress>
