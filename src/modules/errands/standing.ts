import { getDistanceGPS, isNear } from '@/common/fun'
import { isOne } from '@/common/values'
import type { Code, MapPin, Place, RiderLocationInfo } from '@/store/types'
import { addressNow, splitOrderAddress, type Address } from '../address'
import { isFromList, lastPoint, prefix, type ErrandAddress } from './addresses'
import { ownEnd, type End } from './ends'
import { isDriving, type AgainOrder, type RunType } from './records'
import type { Choices, Unvalued } from './state'
import { asksAddresses } from './target'

/** What the customer has given of an end of an errand. */
export interface Given {
  /**
   * An address that was chosen as a whole, or that stood there when a door was typed. A saved one is known by its id
   * alone, and one that the phone had found by its source.
   */
  place?: Standing
  /**
   * What was typed beside it. `content` is the door, `doorOf` the position of the place that it was typed for, and
   * `doorAt` the name of that place if the phone had found it.
   */
  typed?: { name?: string; phone?: string; content?: string; doorOf?: string; doorAt?: string }
}

/** What the app knows by itself. */
export interface Known {
  /** Where the customer has put the pin of the map. */
  pin?: MapPin
  /** Where the phone is. */
  here?: RiderLocationInfo
  /** When the phone was found there. */
  since?: number
  /** Where the customer has said on the home that they are. */
  home?: Place
  /** The saved addresses, once they have loaded. */
  book?: Address[]
  /** Those that the customer has chosen or saved just now, which the book may not have yet. */
  saved?: Address[]
  mobile?: Code
  /** The shop of a merchant's code, where the runner starts. */
  shop?: Partial<ErrandAddress>
}

/** All that tells where an errand begins and ends. */
export type Site = Pick<
  Unvalued,
  'typeInfo' | 'settingsInfo' | 'fromMerchantCode' | 'chosen' | 'known'
>

/** Where an address comes from. "given": entered for this errand. "chosen": on the home, or by a merchant's code. */
type Source = 'given' | 'pin' | 'chosen' | 'here' | 'usual'

type Standing = Partial<ErrandAddress> & { source?: Source }

const nowhere = {
  ...{ addressTitle: '', area: '', content: '', name: '', phone: '' },
  ...{ addition_text: '', position: '' },
}

const parts = [
  ...['id', 'addressTitle', 'area', 'position', 'content', 'addition_text'],
  ...['name', 'phone', 'preinstallAddressId', 'since'],
] as (keyof ErrandAddress)[]

const pick = (address: object, names: readonly string[]) =>
  Object.fromEntries(
    Object.entries(address).filter(
      ([name, value]) => names.includes(name) && value !== undefined && value !== null,
    ),
  ) as Partial<ErrandAddress>

/** Of a saved address only the id is kept. The rest is read from the book wherever it is shown. */
const asGiven = (address: Partial<ErrandAddress>) =>
  pick(address, Number(address.id) ? ['id', 'since'] : parts)

/** An end of the earlier errand that is repeated. One for something that was bought nearby had no start. */
function repeatedAt({ fields, preinstall_address_id }: AgainOrder, end: End) {
  if (end === 'rider' && !isOne(fields?.ride_type)) return undefined
  const [text, name, phone, position] = (['address', 'name', 'phone', 'position'] as const).map(
    part => String(fields?.[`${prefix[end]}${part}`] ?? ''),
  )
  const { address: area, content, additionText: addition_text = '' } = splitOrderAddress(text)
  const preinstallAddressId = end === 'receive' ? preinstall_address_id || 0 : 0
  return { area, content, addition_text, name, phone, position, preinstallAddressId }
}

/** Whether the customer completes the addresses before the form opens. */
const isCompleted = ({ typeInfo, settingsInfo, fromMerchantCode }: Site) =>
  fromMerchantCode || asksAddresses(typeInfo!, settingsInfo)

/** Whether an end is the customer's own place, which follows the phone and the pin of the map. */
export function isOnMap(site: Site, end: End) {
  const { typeInfo, settingsInfo: settings } = site
  if (!typeInfo) return false
  const { kind, forms } = typeInfo
  const field = forms?.find(({ form_name }) => form_name.includes(end))
  return (
    ownEnd(typeInfo) === end &&
    (isDriving(kind) || isCompleted(site)) &&
    !isFromList(field!.form_name, { settings, kind })
  )
}

/** The address of a place on the map. Until its name is known, it has none. */
export const spot = ({ location, formattedAddress, addressTitle }: Partial<RiderLocationInfo>) =>
  addressTitle ? { addressTitle, area: formattedAddress, position: location } : {}

const inBook = ({ saved = [], book = [] }: Known, id?: Code) =>
  addressNow({ id }, [...saved, ...book])

/** The address that the customer has chosen on the home. A saved one that was deleted since counts as none. */
function homeOf(known: Known) {
  const { addressId, title, address, location } = known.home ?? {}
  if (Number(addressId)) return known.book ? inBook(known, addressId) : {}
  return location ? { addressTitle: title, area: address, position: location } : undefined
}

const asksAddress = ({ forms }: RunType, name: End) =>
  forms?.some(({ type, form_name }) => type === 'address' && form_name === name)

/**
 * The customer's default address or, where the operator has delivery points, the last one. Once a form has shown
 * one of them, or none, another default doesn't take its place.
 */
function usualAt({ typeInfo, settingsInfo, chosen: { usual }, known }: Site, end: End) {
  if (end !== 'receive' || isDriving(typeInfo?.kind) || !asksAddress(typeInfo!, end))
    return undefined
  if (isOne(settingsInfo.open_run_default_address))
    return usual === 0 ? undefined : lastPoint(settingsInfo, usual)
  if (usual !== undefined) return inBook(known, usual)
  return known.book?.find(({ is_default }) => isOne(is_default))
}

/** Earlier versions of the app have stored the address itself, and not as `place`. */
function givenAt({ ends }: Choices, end: End): Given {
  const given = ends[end] ?? {}
  return 'position' in given ? { place: given as Entered } : given
}

/** The address that stands at an end, without what was typed beside it. */
function placeAt(site: Site, end: End): [source?: Source, place?: object] {
  const { typeInfo, chosen, known } = site
  const { place } = givenAt(chosen, end)
  if (place && !Number(place.id)) return [place.source ?? 'given', place]
  if (place) {
    const saved = inBook(known, place.id)
    // A saved address that was deleted since counts as none.
    return ['given', saved ? { ...saved, since: place.since } : known.book ? {} : place]
  }
  if (chosen.again) {
    // Whoever repeats a ride may be elsewhere by now. The time of the former ride marks its start as old, so they
    // are asked about it.
    const isRide = isDriving(typeInfo?.kind) && isOnMap(site, end)
    const since = isRide ? Number(chosen.again.created_at) * 1000 : undefined
    return ['given', { ...repeatedAt(chosen.again, end), since }]
  }
  if (end === 'rider' && known.shop) return ['chosen', known.shop]
  if (!isOnMap(site, end)) {
    const usual = typeInfo && usualAt(site, end)
    return usual ? ['usual', usual] : []
  }
  if (known.pin && !site.fromMerchantCode)
    return ['pin', { ...spot(known.pin), since: known.pin.at }]
  const home = isDriving(typeInfo?.kind) ? undefined : homeOf(known)
  if (home) return ['chosen', home]
  return known.here ? ['here', { ...spot(known.here), since: known.since }] : []
}

/**
 * What stands at an end of an errand, wherever it is shown, priced or ordered: what the customer has given of it,
 * or else what is known.
 */
export function endAt(site: Site, end: End) {
  const [source, found = {}] = placeAt(site, end)
  const { doorOf, doorAt, ...typed } = givenAt(site.chosen, end).typed ?? {}
  const place: ErrandAddress & typeof nowhere = {
    ...nowhere,
    // At the customer's own place, the number to call is their own until they give another.
    ...(isOnMap(site, end) && { phone: String(site.known.mobile ?? '') }),
    ...pick(found, parts),
  }
  // The door of one place leads nowhere at another. But indoors, a phone can find itself a street away, so a door
  // that was typed at the phone's place stays while the place of the same name isn't far off.
  const ofDoor = { position: doorOf, addressTitle: source === 'here' ? doorAt : '' }
  // One that was typed before any place was known isn't that of a saved address.
  const isElsewhere = doorOf ? !isSame(place, ofDoor) : place.position && place.content
  if (isElsewhere) delete typed.content
  return { ...place, ...typed, source }
}

/** From so many metres on, a phone is elsewhere. Indoors, it can find itself some streets away. */
export const far = 500

/** Whether a place is where the phone has found itself, and where it still is. */
const isStillHere = ({ known: { here } }: Site, { source, position }: Standing) =>
  source === 'here' && !(getDistanceGPS(here?.location, position) > far)

/** Whether two places are the same. One that was found by the phone has the phone's position, some way off. */
export const isSame = (one: Standing, { position, addressTitle }: Entered) =>
  isNear(one.position, position) ||
  (Boolean(one.since && addressTitle) &&
    addressTitle === one.addressTitle &&
    getDistanceGPS(one.position, position) < far)

/** The place that a typed door belongs to. */
const placeOfDoor = ({ position = '', addressTitle = '', source }: Standing) => ({
  doorOf: position,
  doorAt: source === 'here' ? addressTitle : '',
})

/** Whether the address at an end was found by the map or the phone, or is still to be found by the phone. */
export function isLocated(site: Site, end: End) {
  const { since, source } = endAt(site, end)
  return Boolean(since) || (!source && isOnMap(site, end))
}

/** What a customer can enter of an address: its place, its door and its contact. */
export type Entered = Partial<ErrandAddress>

/** The customer chooses an address as a whole, with its door and its contact. */
export function chooseAt(site: Site, end: End, address: Entered) {
  const { ends, values } = site.chosen
  const shown = endAt(site, end)
  // Whoever saves the place that the phone has found, to correct its contact, hasn't said that they are still there. It
  // keeps the time at which the phone was found there.
  const isNew = !addressNow(address, site.known.book ?? [])
  const since = isNew && isNear(shown.position, address.position) ? shown.since : undefined
  ends[end] = { place: asGiven({ ...address, since }) }
  // With 0, the runner would buy near the customer, and not where the customer has just said.
  if (end === 'rider') values.ride_type = 1
}

/**
 * The customer types something at an end, or finds another place for it. With another place, what they have typed
 * stays, except for the door of a place that they had chosen. What came with a saved address goes with that.
 */
export function enterAt(site: Site, end: End, entered: Entered) {
  const { ends, values } = site.chosen
  const follows = isDriving(site.typeInfo?.kind)
  const shown = endAt(site, end)
  const { name, phone, content, ...place } = entered
  const given = { ...givenAt(site.chosen, end) }
  given.typed = { ...given.typed, ...pick({ name, phone, content }, parts) }
  if (content !== undefined) Object.assign(given.typed, placeOfDoor(shown))
  const { position } = place
  if (position !== undefined) {
    // An earlier errand doesn't tell whether its contact was typed or came with the address. It stays, as if typed.
    if (site.chosen.again && !given.place)
      given.typed = { ...pick(shown, ['name', 'phone']), ...given.typed }
    const isSamePlace = !shown.position || isSame(shown, place)
    const isTyped = shown.content === given.typed.content
    const isDoorLeft = isTyped && (isSamePlace || isStillHere(site, shown))
    if (content === undefined && !isDoorLeft) delete given.typed.content
    Object.assign(given.typed, placeOfDoor(place))
    const kept = ['content', 'addition_text', 'name', 'phone', 'since']
    given.place = { ...(isSamePlace && pick(shown, kept)), ...pick(place, parts) }
    if (end === 'rider' && position) values.ride_type = 1
  } else if (content && shown.position && shown.source !== 'given' && !follows) {
    // Whoever types a door has said where they are. Only a ride goes on following the phone.
    const [source, found = {}] = placeAt(site, end)
    given.place = { ...asGiven(found), ...(source === 'here' && { source }) }
    if (end === 'rider') values.ride_type = 1
  }
  ends[end] = given
}

/** The customer agrees to what is shown at an end. Only a ride that begins at the phone goes on following it. */
export function confirmAt(site: Site, end: End) {
  const { ends, values } = site.chosen
  const shown = endAt(site, end)
  const { place, typed } = givenAt(site.chosen, end)
  const follows = shown.source === 'here' && isDriving(site.typeInfo?.kind)
  const isChosen = place && !place.source
  const given = isChosen || !shown.position || follows ? place : asGiven(shown)
  // A pasted name or number can have spaces around it.
  const tidy = Object.entries(typed ?? {}).map(([part, text]) => [part, text.trim()])
  // A door that was typed before anybody knew the place belongs to this one.
  const door = typed?.content && { content: shown.content.trim(), ...placeOfDoor(shown) }
  if (given || typed) ends[end] = { place: given, typed: { ...Object.fromEntries(tidy), ...door } }
  if (end === 'rider' && given && !place) values.ride_type = 1
}

/** The customer moves the map's pin, or has the phone look for them again. What they have typed stays. */
export function leaveAt({ ends }: Choices, end: End) {
  const { typed } = ends[end] ?? {}
  if (typed) ends[end] = { typed }
  else delete ends[end]
}
