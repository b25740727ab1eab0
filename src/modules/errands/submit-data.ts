import type { Code, Position } from '@/store/types'
import type { ExpressParcel, RunType } from './records'

/** The values that the customer and the operator have set for an errand, as the server names them. */
export interface SubmitData {
  content: string
  /** The budget for what the runner buys, in yuan. */
  price: Code
  /** The tip, which contains the parcels' fee and that of the runner's skill. */
  tips: number
  /** In Unix seconds, 0 for as soon as possible. */
  delivery_time: Code
  template_id: Code
  fields: SubmitFields
  /** Which weight and which vehicle of their lists are chosen. */
  indexes: { weight: number; ride_device: number }
  print: { page_counts: number; color: 0 | 1; page: 0 | 1 }
}

export interface SubmitFields {
  name: string
  phone: string
  address: string
  addition_text: string
  position: Position
  /** 0: the runner buys near the customer. 1: the runner starts from the address below. */
  ride_type: 0 | 1
  ride_name: string
  ride_phone: string
  ride_address: string
  ride_addition_text: string
  ride_position: Position
  goodcode: 0 | 1
  ride_box: Code
  service_exclusive: 0 | 1
  pick_dealer: string
  pick_name: string
  pick_tail: string
  weight: string
  ride_device: string
  customize_fee: string
  gender: Code
  form_good_code: string
  express_info: ExpressParcel[]
}

export const newSubmitData = (): SubmitData => ({
  content: '',
  price: 0,
  tips: 0,
  delivery_time: 0,
  template_id: 0,
  fields: {
    name: '',
    phone: '',
    address: '',
    addition_text: '',
    position: '',
    ride_type: 0,
    ride_name: '',
    ride_phone: '',
    ride_address: '',
    ride_addition_text: '',
    ride_position: '',
    goodcode: 0,
    ride_box: 0,
    service_exclusive: 0,
    pick_dealer: '',
    pick_name: '',
    pick_tail: '',
    weight: '',
    ride_device: '',
    customize_fee: '',
    gender: '',
    form_good_code: '',
    express_info: [],
  },
  indexes: { weight: 0, ride_device: 0 },
  print: { page_counts: 1, color: 0, page: 0 },
})

/** The part of the order that has a value of this name; undefined if there is none. */
function holderOf(data: SubmitData, name: string) {
  const isGroup = ['fields', 'indexes', 'print'].includes(name)
  const holder = [data, data.fields, data.print].find(part => Object.hasOwn(part, name))
  return isGroup ? undefined : (holder as Record<string, unknown> | undefined)
}

/** The value that a field of the form edits. */
export const valueOf = (data: SubmitData, name: string) => holderOf(data, name)?.[name]

/** A field whose name the order doesn't know is kept nowhere. */
export function setValue(data: SubmitData, name: string, value: unknown) {
  const holder = holderOf(data, name)
  if (holder) holder[name] = value
}

const initial = newSubmitData()

/** Whether a value is a number, however a server writes it. */
const isNumber = (name: string) => typeof valueOf(initial, name) === 'number'

/** Lays the operator's fixed values over the order. How a file is printed is for the customer to say. */
export function fix(data: SubmitData, fixed: RunType['fields_parsed']) {
  for (const { key, value } of fixed ?? []) {
    if (Object.hasOwn(data.print, key)) continue
    setValue(data, key, isNumber(key) ? Number(value) || 0 : value)
  }
}

/** What a row shows: nothing for a missing value or the number 0. The text "0000" is a value. */
export function shownValue(data: SubmitData, name: string) {
  const value = valueOf(data, name)
  return isNumber(name) && !Number(value) ? '' : String(value ?? '')
}
