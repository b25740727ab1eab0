import { getData } from '@/common/fun'
import { isOne, same } from '@/common/values'
import type { Code, Position, Settings } from '@/store/types'
import { asForm, splitOrderAddress, withDetail, type BookMark } from '../address'
import { asPick, errand } from '../preset-points'
import type { End } from './ends'
import type { AgainOrder } from './records'
import type { Choices } from './state'
import type { Values } from './values'

/** The address fields of a form. A simple one asks for its contact and detail on the form itself. */
export type AddressForm = End | 'rider_simple' | 'receive_simple'

const forms = ['receive', 'rider', 'receive_simple', 'rider_simple']
const isForm = (form: string): form is AddressForm => forms.includes(form)

export const endOf = (form: string): End => (form.includes('rider') ? 'rider' : 'receive')
export const isSimple = (form: string) => form.endsWith('_simple')

/** An address of any source: a saved one, one of the operator's, a place on the map or a station. */
export interface ErrandAddress extends BookMark {
  area: string
  /** The name of the place, if `area` lacks it. */
  addressTitle?: string
  content?: string
  name?: string
  phone?: string
  addition_text?: string
  position: Position
  preinstallAddressId?: Code
  /** When the customer has pointed at the place. The last one counts, on the map or anywhere else. */
  pointedAt?: number
  /** The same of a pin on the map, which the place goes with until it is confirmed. */
  pin?: number
  /** The app has added the contact to a place that the customer has only pointed at. */
  isLent?: boolean
}

const nowhere = {
  ...{ addressTitle: '', area: '', content: '', name: '', phone: '' },
  ...{ addition_text: '', position: '' },
}

/** The names under which an order keeps an address begin so. */
const prefix = { receive: '', rider: 'ride_' } as const

/** An earlier errand for something that was bought nearby had no start. */
function repeatedAt({ fields, preinstall_address_id }: AgainOrder, end: End) {
  if (end === 'rider' && !isOne(fields?.ride_type)) return undefined
  const [text, name, phone, position] = (['address', 'name', 'phone', 'position'] as const).map(
    part => String(fields?.[`${prefix[end]}${part}`] ?? ''),
  )
  const { address: area, content, additionText: addition_text = '' } = splitOrderAddress(text)
  const preinstallAddressId = preinstall_address_id || 0
  return { area, content, addition_text, name, phone, position, preinstallAddressId }
}

/** One end of an errand, as it was filled in. */
export const endAt = ({ ends, again }: Choices, end: End): ErrandAddress & typeof nowhere => ({
  ...nowhere,
  ...(ends[end] ?? (again && repeatedAt(again, end))),
})

export const placeText = ({ area, addressTitle }: ErrandAddress) =>
  area && addressTitle ? `${area}(${addressTitle})` : area || (addressTitle ?? '')

/** An end of an errand, as its order says it. */
export function valuesAt(chosen: Choices, end: End): Partial<Values> {
  const place = endAt(chosen, end)
  const text = placeText(place)
  return {
    [`${prefix[end]}name`]: place.name,
    [`${prefix[end]}phone`]: place.phone,
    [`${prefix[end]}address`]: text && withDetail(text, place.content),
    [`${prefix[end]}addition_text`]: place.addition_text,
    [`${prefix[end]}position`]: place.position,
  }
}

export const addressAt = (values: Values, end: End) => ({
  name: values[`${prefix[end]}name`],
  phone: values[`${prefix[end]}phone`],
  address: values[`${prefix[end]}address`],
  addition: values[`${prefix[end]}addition_text`],
  position: values[`${prefix[end]}position`],
})

/** Fills in one end of an errand. An address of a form that no errand has is kept nowhere. */
export function placeAt(chosen: Choices, address: ErrandAddress, form: string) {
  if (!isForm(form)) return
  const before = endAt(chosen, endOf(form))
  const { id, addressTitle = '', preinstallAddressId, isUsual, pin } = address
  const { pointedAt = before.pointedAt } = address
  const { area, content, name, phone, addition_text, position } = asForm(address)
  chosen.ends[endOf(form)] = {
    ...{ area, addressTitle, content, addition_text, position },
    ...{ preinstallAddressId, isUsual, pointedAt, pin },
    ...(isSimple(form) ? { name: before.name, phone: before.phone } : { id, name, phone }),
  }
}

/** For an address that is gone. An errand that repeats another one must not fall back to what that had. */
export function emptyEnd({ ends, again }: Choices, end: End) {
  if (again) ends[end] = { position: '' }
  else delete ends[end]
}

const has = (list?: readonly unknown[] | null) => Boolean(list?.length)

/** What a tap on an address opens. */
export type AddressTap =
  'points' | 'presets' | 'fetch-presets' | 'stations' | 'locked' | 'map' | 'saved' | 'editor'

interface AddressTerms {
  settings: Settings
  kind: string
  hasStations?: boolean
  /** The pickup address comes from a merchant's code. */
  isLocked?: boolean
}

/** The first row that fits decides. */
export function tapOn(form: string, usual: boolean, terms: AddressTerms): AddressTap {
  const { settings, kind, hasStations = false, isLocked = false } = terms
  const isStart = endOf(form) === 'rider'
  const usesPoints = form === 'receive' && isOne(settings.open_run_default_address)
  const taps: [AddressTap, boolean][] = [
    ['points', usesPoints && has(settings.run_delivery_address)],
    ['presets', usesPoints && has(settings.run_default_address_pos)],
    [
      'fetch-presets',
      isStart &&
        isOne(settings.valide_cate?.[kind]) &&
        isOne(settings.open_run_default_fetch_address) &&
        has(settings.run_default_fetch_address_pos),
    ],
    ['stations', isStart && hasStations],
    ['locked', isStart && isLocked],
    ['map', isSimple(form)],
    ['saved', usual],
  ]
  return taps.find(([, fits]) => fits)?.[0] ?? 'editor'
}

export const hasPoint = (settings: Settings, id: Code) =>
  errand
    .points(settings, {})
    .some(place => [place, ...(place.son ?? [])].some(point => same(point.id, id)))

/** The delivery point of the last errand, if it still exists and has a contact. */
export function lastPoint(settings: Settings): ErrandAddress | undefined {
  const { pid, sid } = getData('runComfirmAddressId') ?? {}
  const place = errand.points(settings, {}).find(point => pid && same(point.pid, pid))
  const point = sid && place?.son?.length ? place.son.find(part => same(part.sid, sid)) : place
  return point?.userName && point.address_pos ? { ...asPick(point), isUsual: true } : undefined
}
