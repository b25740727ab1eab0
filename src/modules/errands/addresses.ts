import { getData } from '@/common/fun'
import { isOne, same } from '@/common/values'
import type { Code, Position, Settings } from '@/store/types'
import { asPick, errand } from '../preset-points'
import type { End } from './ends'
import { isDriving } from './records'
import type { Values } from './values'

/** The address fields of a form. A simple one asks for its contact and detail on the form itself. */
export type AddressForm = End | 'rider_simple' | 'receive_simple'

const forms = ['receive', 'rider', 'receive_simple', 'rider_simple']
export const isForm = (form: string): form is AddressForm => forms.includes(form)

export const endOf = (form: string): End => (form.includes('rider') ? 'rider' : 'receive')
export const isSimple = (form: string) => form.endsWith('_simple')

/** An address of any source: a saved one, one of the operator's, a place on the map or a station. */
export interface ErrandAddress {
  /** That of a saved address. */
  id?: Code
  area: string
  /** The name of the place, if `area` lacks it. */
  addressTitle?: string
  content?: string
  name?: string
  phone?: string
  addition_text?: string
  position: Position
  preinstallAddressId?: Code
  /** For a place that came from the map or the phone: when that was, in milliseconds. */
  since?: number
}

export const placeText = ({ area, addressTitle }: ErrandAddress) =>
  area && addressTitle ? `${area}(${addressTitle})` : area || (addressTitle ?? '')

/** The names under which an order keeps an address begin so. */
export const prefix = { receive: '', rider: 'ride_' } as const

export const addressAt = (values: Values, end: End) => ({
  name: values[`${prefix[end]}name`],
  phone: values[`${prefix[end]}phone`],
  address: values[`${prefix[end]}address`],
  addition: values[`${prefix[end]}addition_text`],
  position: values[`${prefix[end]}position`],
})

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
  // What is delivered goes to the operator's points. Whoever rides along goes anywhere.
  const usesPoints =
    form === 'receive' && isOne(settings.open_run_default_address) && !isDriving(kind)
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
    // Nobody is called where a ride ends, and the editor asks for a contact.
    ['map', isDriving(kind) && !isStart],
  ]
  return taps.find(([, fits]) => fits)?.[0] ?? 'editor'
}

/** Whether an address is chosen from the operator's lists, and not on the map. */
export const isFromList = (form: string, terms: AddressTerms) =>
  ['points', 'presets', 'fetch-presets'].includes(tapOn(form, false, terms))

export const hasPoint = (settings: Settings, id: Code) =>
  errand
    .points(settings, {})
    .some(place => [place, ...(place.son ?? [])].some(point => same(point.id, id)))

/** The delivery point that was shown, or else that of the last errand, if it still exists and has a contact. */
export function lastPoint(settings: Settings, shown?: Code): ErrandAddress | undefined {
  const { pid, sid } = getData('runComfirmAddressId') ?? {}
  const places = errand.points(settings, {})
  const place = places.find(point => pid && same(point.pid, pid))
  const last = sid && place?.son?.length ? place.son.find(part => same(part.sid, sid)) : place
  const all = places.flatMap(point => [point, ...(point.son ?? [])])
  const point = all.find(({ id }) => Number(shown) && same(id, shown)) ?? last
  return point?.userName && point.address_pos ? asPick(point) : undefined
}
