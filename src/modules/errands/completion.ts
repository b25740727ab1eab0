import type { QueryOf } from '@/common/route'
import { readPoint, writePoint } from '@/platform/map-view/point'
import type { Code, RiderLocationInfo } from '@/store/types'
import { addressWords } from '../address'
import type { ErrandAddress } from './addresses'
import { ownEnd, type End, type EndItem } from './ends'
import { isDriving, type PerfectAddress, type PerfectAddressEntry } from './records'
import type { Choices } from './state'

const blank = {
  ...{ addressTitle: '', area: '', position: '', content: '' },
  ...{ name: '', phone: '' },
}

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
    rider: { ...blank, isRequiredPhone: true, isRequiredName: false },
    receive: { ...blank, isRequiredPhone: isNeeded, isRequiredName: isNeeded },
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

/** The two parts of an address. The customer sets all of one, or nothing: another place has another door. */
const place = ['addressTitle', 'area', 'position', 'content', 'addition_text'] as const
const contact = ['name', 'phone'] as const

export type Entered = Partial<Pick<ErrandAddress, (typeof place | typeof contact)[number]>>

const pick = (entry: Entered, names: readonly (keyof Entered)[]): Entered =>
  Object.fromEntries(names.flatMap(name => (name in entry ? [[name, entry[name]]] : [])))

/** What the customer has set at an end. Their default address stands there by itself, or its contact. */
function setAt({ ends }: Choices, end: End): Partial<ErrandAddress> {
  const { isUsual, isLent, name, phone, ...others } = ends[end] ?? {}
  if (isUsual) return {}
  return isLent || name === undefined ? others : { ...others, name, phone }
}

export const contactAt = (chosen: Choices, end: End) => pick(setAt(chosen, end), contact)

/** The addresses of an errand: what the customer has set of them, over what is known. */
export function addressesOf(chosen: Choices, known: PerfectAddress): PerfectAddress {
  const entryAt = (end: End) => ({
    ...known[end],
    ...pick(setAt(chosen, end), [...place, ...contact]),
  })
  return { rider: entryAt('rider'), receive: entryAt('receive') }
}

/** The customer enters something at an end, which sets the rest of that part as it was shown. */
export function enterAt(chosen: Choices, end: End, shown: Entered, entered: Entered) {
  const { position = shown.position } = entered
  // A door that was typed before there was a place belongs to the one that comes now.
  const isElsewhere = position !== shown.position && shown.position !== ''
  const now = { ...shown, ...(isElsewhere && { content: '', addition_text: '' }), ...entered }
  const sets = (part: readonly (keyof Entered)[]) => part.some(name => name in entered)
  chosen.ends[end] = {
    ...{ ...setAt(chosen, end), id: undefined },
    ...(isElsewhere && { preinstallAddressId: undefined }),
    ...(sets(place) && { ...pick(now, place), pointedAt: Date.now(), pin: undefined }),
    ...(sets(contact) && pick(now, contact)),
  }
  // Otherwise the runner would buy near the customer, not where the customer has just said.
  if (end === 'rider' && sets(place) && now.position) chosen.values.ride_type = 1
}

/** Sets an end to what was shown. A saved address stays one. */
export function confirmAt(chosen: Choices, end: End, shown: PerfectAddressEntry) {
  const before = setAt(chosen, end)
  const now = tidy(shown)
  chosen.ends[end] = {
    ...{ ...before, ...pick(now, contact) },
    ...(now.position && { ...pick(now, place), pointedAt: Date.now(), pin: undefined }),
  }
  if (end === 'rider' && now.position && !before.position) chosen.values.ride_type = 1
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
    .map(({ form_name }, index) => ({ index, gap: gapOf(tidy(addresses[form_name])) }))
    .find(({ gap }) => gap)
}

/** Takes off the spaces that a pasted name or number brings. */
function tidy(entry: PerfectAddressEntry): PerfectAddressEntry {
  const text = (part: 'content' | 'name' | 'phone') => String(entry[part] ?? '').trim()
  return { ...entry, content: text('content'), name: text('name'), phone: text('phone') }
}
