import type { QueryOf } from '@/common/route'
import { readPoint, writePoint } from '@/platform/map-view/point'
import type { Code, RiderLocationInfo } from '@/store/types'
import { addressWords } from '../address'
import { ownEnd, type EndItem } from './ends'
import { isDriving, type PerfectAddress, type PerfectAddressEntry } from './records'

type Needs = Pick<PerfectAddressEntry, 'isRequiredPhone' | 'isRequiredName'>

const blank = (needs: Needs): PerfectAddressEntry => ({
  addressTitle: '',
  area: '',
  content: '',
  name: '',
  phone: '',
  position: '',
  ...needs,
})

interface Known {
  place: Partial<RiderLocationInfo>
  mobile?: Code
  /** The shop of a merchant's code, where the runner starts. */
  shop?: QueryOf<'/pages/rider/perfect-address'>
}

/** The addresses of an errand with what is known of them, before the customer has entered anything. */
export function knownAddresses(
  kind: string,
  items: EndItem[],
  { place, mobile = '', shop }: Known,
): PerfectAddress {
  const isNeeded = !isDriving(kind)
  const addresses = {
    rider: blank({ isRequiredPhone: true, isRequiredName: false }),
    receive: blank({ isRequiredPhone: isNeeded, isRequiredName: isNeeded }),
  }
  const own = ownEnd(kind, items)
  if (own) {
    Object.assign(addresses[own], {
      addressTitle: place.addressTitle ?? '',
      area: place.formattedAddress ?? '',
      phone: String(mobile),
      position: place.location ?? '',
    })
  }
  if (shop) {
    const point = readPoint(shop.coordinate)
    Object.assign(addresses.rider, {
      addressTitle: shop.shop_name ?? '',
      area: shop.formattedAddress ?? '',
      content: shop.address ?? '',
      phone: shop.phone ?? '',
      position: point ? writePoint(point) : '',
    })
  }
  return addresses
}

/** What an address lacks: "phone" if only its number is wrong. */
export function gapOf(entry: PerfectAddressEntry) {
  const { position, name, phone, isRequiredName, isRequiredPhone } = entry
  if (!position || (isRequiredName && !name) || (isRequiredPhone && !phone)) return 'something'
  return isRequiredPhone && !addressWords.isPhone(phone) ? 'phone' : undefined
}

/** The first of two addresses that lacks something. An errand with only one takes it as it is. */
export function firstGap(items: EndItem[], addresses: PerfectAddress) {
  if (items.length !== 2) return undefined
  return items
    .map(({ form_name }, index) => ({ index, gap: gapOf(addresses[form_name]) }))
    .find(({ gap }) => gap)
}

/** Takes off the spaces that a pasted name or number brings. */
export const tidy = ({ content, name, phone, ...entry }: PerfectAddressEntry) => ({
  ...entry,
  content: content.trim(),
  name: name.trim(),
  phone: phone.trim(),
})
