import type { QueryOf } from '@/common/route'
import { readPoint, writePoint } from '@/platform/map-view/point'
import type { Code, RiderLocationInfo } from '@/store/types'
import { addressWords } from '../address'
import { endAt, placeAt } from './addresses'
import { bothEnds, ownEnd, type End, type EndItem } from './ends'
import { isDriving, type PerfectAddress, type PerfectAddressEntry } from './records'
import type { Choices } from './state'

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

/** What belongs together in an address: the customer has chosen all of it, or nothing. */
const parts: Exclude<keyof PerfectAddressEntry, keyof Needs>[][] = [
  ['addressTitle', 'area', 'position'],
  ['content'],
  ['name'],
  ['phone'],
]

const textOf = (entry: Partial<PerfectAddressEntry>, names = parts.flat()) =>
  JSON.stringify(names.map(name => entry[name]))

export const isSameCompletion = (one: PerfectAddress, other: PerfectAddress) =>
  bothEnds.every(end => textOf(one[end]) === textOf(other[end]))

/** The addresses of an errand that is being made: what has been chosen of them, over what is known now. */
export function addressesOf(chosen: Choices, known: PerfectAddress): PerfectAddress {
  const entryAt = (end: End): PerfectAddressEntry => {
    const own = endAt(chosen, end)
    const isUnchosen = own.isUsual || !parts.flat().some(name => own[name])
    const then = own.known ?? (isUnchosen ? own : {})
    const names = parts.filter(part => textOf(own, part) !== textOf(then, part)).flat()
    return { ...known[end], ...Object.fromEntries(names.map(name => [name, own[name]])) }
  }
  return { rider: entryAt('rider'), receive: entryAt('receive') }
}

/** Takes completed addresses over. */
export function complete(chosen: Choices, addresses: PerfectAddress, known: PerfectAddress) {
  const { position } = addresses.rider
  // Otherwise the runner would buy near the customer, not where the customer has just said.
  if (position && position !== endAt(chosen, 'rider').position) chosen.values.ride_type = 1
  const before = addressesOf(chosen, known)
  for (const end of bothEnds) {
    const [now, was, usual] = [addresses, before, known].map(of => textOf(of[end]))
    // What was chosen on the form stays as it is, such as a saved address.
    if (now === was && now !== usual && !chosen.ends[end]?.known) continue
    placeAt(chosen, { ...addresses[end], known: known[end] }, end)
  }
}

/** What nobody has chosen of completed addresses follows what is known now. */
export function followKnown(chosen: Choices, known: PerfectAddress) {
  const now = addressesOf(chosen, known)
  for (const end of bothEnds) {
    if (chosen.ends[end]?.known) placeAt(chosen, { ...now[end], known: known[end] }, end)
  }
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
