import { getData } from '@/common/fun'
import { isOne, same } from '@/common/values'
import type { Code, Position, Settings } from '@/store/types'
import { withDetail, type BookMark } from '../address'
import { asPick, errand } from '../preset-points'
import type { End } from './ends'
import type { Choices } from './state'
import type { SubmitFields } from './submit-data'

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
}

/** How each end of an errand was filled in. */
export interface EndState extends BookMark {
  /** The address without its detail, and the detail that the customer typed beside it. */
  area: string
  detail: string
  /** What stands in brackets at the end of `area`. */
  addressTitle?: string
}

export const noEnd = (): EndState => ({ id: 0, area: '', detail: '' })

const names = {
  receive: {
    name: 'name',
    phone: 'phone',
    address: 'address',
    addition: 'addition_text',
    position: 'position',
  },
  rider: {
    name: 'ride_name',
    phone: 'ride_phone',
    address: 'ride_address',
    addition: 'ride_addition_text',
    position: 'ride_position',
  },
} as const

export type ContactPart = 'name' | 'phone'

/** The name under which the order keeps a part of an address. */
export const fieldOf = <Part extends keyof (typeof names)['receive']>(end: End, part: Part) =>
  names[end][part]

export const addressAt = (fields: SubmitFields, end: End) => ({
  name: fields[fieldOf(end, 'name')],
  phone: fields[fieldOf(end, 'phone')],
  address: fields[fieldOf(end, 'address')],
  addition: fields[fieldOf(end, 'addition')],
  position: fields[fieldOf(end, 'position')],
})

/** Fills in one end of an errand. A place without a detail of its own keeps the one that was typed. */
export function fillEnd(
  fields: SubmitFields,
  state: EndState,
  form: AddressForm,
  address: ErrandAddress,
) {
  const { id = 0, isUsual, content, name = '', phone = '', addition_text, position } = address
  const { area, addressTitle } = address
  const end = endOf(form)
  const simple = isSimple(form)
  state.detail = content || (simple ? state.detail : '')
  Object.assign(state, { isUsual, addressTitle })
  if (!simple) {
    state.id = id
    fields[fieldOf(end, 'name')] = name
    fields[fieldOf(end, 'phone')] = phone
  }
  state.area = area && addressTitle ? `${area}(${addressTitle})` : area || (addressTitle ?? '')
  fields[fieldOf(end, 'address')] = withDetail(state.area, state.detail)
  fields[fieldOf(end, 'addition')] = addition_text || ''
  fields[fieldOf(end, 'position')] = position
}

/** An address of a form that no errand has is kept nowhere. */
export function placeAt(errand: Choices, address: ErrandAddress, form: string) {
  if (!isForm(form)) return
  if (endOf(form) === 'receive') errand.preinstallAddressId = address.preinstallAddressId ?? 0
  fillEnd(errand.submit_data.fields, errand.ends[endOf(form)], form, address)
}

/** Rebuilds an address from its place and the detail that is being typed. */
export function typeDetail(fields: SubmitFields, state: EndState, end: End, detail: string) {
  Object.assign(state, { detail, isUsual: false })
  fields[fieldOf(end, 'address')] = withDetail(state.area, detail)
}

const has = (list?: readonly unknown[] | null) => Boolean(list?.length)

/** What a tap on an address opens. */
export type AddressTap =
  'points' | 'presets' | 'fetch-presets' | 'stations' | 'locked' | 'map' | 'saved' | 'editor'

interface AddressTerms {
  settings: Settings
  kind: string
  hasStations: boolean
  /** The pickup address comes from a merchant's code. */
  isLocked: boolean
}

/** The first row that fits decides. */
export function tapOn(form: string, usual: boolean, terms: AddressTerms): AddressTap {
  const { settings, kind, hasStations, isLocked } = terms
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
