import { addressGetDefault } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import { unasked, type ApiReply } from '@/api/service'
import { getData, goto } from '@/common/fun'
import { peek } from '@/common/hand-over'
import { changeSavedContact, mixinHandleIsOrder, mixinMatchingPreAddress } from '@/common/mixin'
import { route } from '@/common/route'
import { useSheet } from '@/common/screen'
import { isOne } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { addressNow, readBook, useAddressBook, usualIn, type Address } from '../address'
import { asPick, type PointContact } from '../preset-points'
import type { Context } from './context'
import {
  DELIVERY,
  FETCH,
  noAddress,
  SHIPPING,
  type Checkout,
  type Draft,
  type OrderAddress,
} from './state'
import { offeredTabs } from './ways'

const toPoints = ({ settingsInfo }: Checkout) => isOne(settingsInfo.open_order_default_address)

/** The point that is in use in this zone, if the shop delivers there. */
function pointInUse({ dateInfo, shopId }: Checkout) {
  const point = mixinMatchingPreAddress('wm')
  return point && !mixinHandleIsOrder(point, dateInfo.time, shopId).disabled
    ? asPick(point)
    : undefined
}

const isToPoint = (checkout: Checkout) =>
  toPoints(checkout) &&
  checkout.TabCur !== SHIPPING &&
  Boolean(checkout.settingsInfo.wm_delivery_address?.length)

/** Where points are delivered to, parcels have an address of their own. */
const addressTab = (checkout: Checkout) =>
  toPoints(checkout) && checkout.TabCur === SHIPPING ? SHIPPING : DELIVERY

const chosenAddress = (checkout: Checkout) => checkout.chosen.addresses?.[addressTab(checkout)]

function choose(draft: Draft, address: OrderAddress) {
  if (isToPoint(draft)) return
  draft.chosen.addresses = { ...draft.chosen.addresses, [addressTab(draft)]: address }
}

/** Where the order goes: from the address book, or to one of the operator's points or addresses. */
export function useAddress({ checkout, change, hold, optional }: Context) {
  const presets = useSheet()
  const contact = useSheet()
  /** The address that the customer has chosen on the home, or else their usual one. */
  let usual: OrderAddress | undefined

  /** The point in use is the zone's, not the order's: the home names it, and other screens change it. */
  function takeAddress(draft: Draft) {
    if (!draft.isCanChangeAddress) return
    const address = isToPoint(draft) ? pointInUse(draft) : (chosenAddress(draft) ?? usual)
    draft.addressInfo = address ?? noAddress()
    draft.preinstallAddressId = draft.addressInfo.preinstallAddressId ?? 0
  }

  let defaultAddress: Promise<ApiReply<Address | null> | undefined> | undefined

  /** Asks for the default address, so that it is there by the time the order is shown. */
  function askDefault(draft: Draft) {
    if (!toPoints(draft) && !chosenAddress(draft)) defaultAddress = optional(addressGetDefault())
  }

  async function takeDefault(draft: Draft) {
    const reply = await defaultAddress
    usual = undefined
    const hasNone = reply && reasonOf(reply) === 'noDefaultAddress'
    draft.isAddressUnknown = Boolean(defaultAddress) && reply?.status !== 1 && !hasNone
    if (reply?.status === 1) {
      draft.fetch_phone ||= reply.data?.phone ?? ''
      if (reply.data?.position || reply.data?.area) usual = reply.data
    } else if (reply?.msg && !hasNone) {
      showToast(reply.msg)
    }
  }

  async function takeUsual(draft: Draft) {
    await takeDefault(draft)
    const id = peek('homeAddress')?.addressId
    const isChosen = Number(id) > 0
    const isKnown = usual || draft.isAddressUnknown
    if ((isKnown && !isChosen) || toPoints(draft)) return
    // Without the book, whoever has chosen no address does so now.
    const book = await optional(isChosen ? readBook() : unasked(readBook))
    draft.isAddressUnknown = isChosen && !book
    usual = book && (addressNow({ id }, book) ?? usual ?? usualIn(book, getData('lastAddress')))
  }

  /**
   * Takes the address as it is now: the customer may have corrected or removed it in their book. While that
   * can't be read, nobody knows where the order should go.
   */
  async function renew(draft: Draft) {
    const chosen = Object.entries(draft.chosen.addresses ?? {})
    const isSaved = chosen.some(([, { id }]) => Number(id))
    const book = isSaved ? await optional(readBook()) : []
    draft.isAddressUnknown = !book
    const now = ({ id }: OrderAddress) => addressNow({ id }, book ?? []) ?? { ...noAddress(), id }
    const renewed = chosen.map(([tab, address]) => [
      tab,
      Number(address.id) ? now(address) : address,
    ])
    draft.chosen.addresses = Object.fromEntries(renewed)
    const isSent = draft.shopInfo && offeredTabs(draft.shopInfo).some(tab => tab !== FETCH)
    if (isSent && !chosenAddress(draft)) await takeUsual(draft)
    takeAddress(draft)
  }

  function askAgain(draft: Draft) {
    askDefault(draft)
    return renew(draft)
  }
  useAddressBook(hold, () => change(askAgain))

  return {
    askDefault,
    askAgain,
    renew,
    takeAddress,

    presets,
    used() {
      if (!checkout.isCanChangeAddress) return showToast('共用团长地址不允许自行修改地址')
      const { shopInfo, shopId, dateInfo, settingsInfo, TabCur } = checkout
      if (isToPoint(checkout)) {
        return goto(
          route('/pages/user/address/pre-address', {
            from: 'deliveryOrder',
            self_send: shopInfo?.self_send,
            shop_id: shopId,
            time: dateInfo.time,
          }),
        )
      }
      const isPreset = toPoints(checkout) && TabCur !== SHIPPING
      if (isPreset && settingsInfo.order_default_address_pos?.length) return presets.open()
      goto(route('/pages/user/address/new-address', { from: 'deliveryOrder' }))
    },
    setAddress: (address: OrderAddress) =>
      change(draft => {
        choose(draft, address)
        takeAddress(draft)
      }),

    contact,
    /** Takes the recipient at a delivery point, for this order and the next ones. */
    setContact(entered: PointContact) {
      const { name: userName, ...contact } = entered
      changeSavedContact(checkout.addressInfo, { userName, ...contact })
      return change(draft => {
        choose(draft, { ...draft.addressInfo, ...entered })
        takeAddress(draft)
      })
    },
  }
}

export type AddressChoice = ReturnType<typeof useAddress>
