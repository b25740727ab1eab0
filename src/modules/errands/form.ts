import { isOne } from '@/common/values'
import type { RunFormItem, RunType } from './records'

/** How a field of the form is drawn. */
export type Look =
  | 'shop'
  | 'address'
  | 'simple-address'
  | 'kit'
  | 'input'
  | 'coupon'
  | 'textarea'
  | 'pictures'
  | 'time'
  | 'window'
  | 'menu'
  | 'parcels'
  | 'switch'
  | 'print-switch'
  | 'file'
  | 'copies'
  | 'gap'
  | 'line'

interface Row {
  look: Look
  /** The kinds of field; any kind if missing. */
  type?: string
  /** The names of the values that it edits; any name if missing. */
  names?: string[]
  /** The types of errand that have it; all types if missing. */
  when?: (type: RunType) => boolean
}

/** The first row that fits a field decides. A field that fits none is not drawn. */
const rows: Row[] = [
  { look: 'shop', names: ['proxyShopping'] },
  { look: 'address', type: 'address', names: ['receive', 'rider'] },
  { look: 'simple-address', type: 'address', names: ['receive_simple', 'rider_simple'] },
  { look: 'kit', type: 'address_kit', names: ['rider', 'rider_simple'] },
  { look: 'input', type: 'input' },
  { look: 'coupon', type: 'coupon' },
  { look: 'textarea', type: 'textarea' },
  { look: 'pictures', type: 'image' },
  { look: 'time', type: 'date', names: ['delivery_time'] },
  { look: 'window', type: 'date', names: ['delivery_time_simple'] },
  { look: 'menu', type: 'menu' },
  { look: 'parcels', type: 'express_info' },
  { look: 'menu', type: 'select' },
  { look: 'switch', type: 'checkbox', names: ['goodcode'], when: type => isOne(type.goodcode) },
  { look: 'switch', type: 'checkbox', names: ['ride_box'] },
  { look: 'switch', names: ['service_exclusive'], when: type => isOne(type.service_exclusive) },
  { look: 'print-switch', type: 'checkbox', names: ['color', 'page'] },
  { look: 'file', type: 'file', names: ['print_file'] },
  { look: 'copies', type: 'number', names: ['print_number'] },
  { look: 'gap', type: 'bgSeparate' },
  { look: 'line', type: 'separate' },
]

function lookOf(item: RunFormItem, errand: RunType) {
  const fits = ({ type, names, when }: Row) =>
    (!type || type === item.type) &&
    (!names || names.includes(item.form_name)) &&
    (!when || when(errand))
  return rows.find(fits)?.look
}

/** What a field switches on in the form. */
type Feature =
  | 'gap'
  | 'on'
  | 'image'
  | 'coupon'
  | 'shop'
  | 'window'
  | 'time'
  | 'start'
  | 'receive'
  | 'stations'
  | 'parcels'

/** The first feature that fits a field is the one that it has. */
const features: [Feature, (item: RunFormItem, errand: RunType) => boolean][] = [
  ['gap', item => item.type === 'bgSeparate'],
  ['on', item => item.type === 'checkbox' && isOne(item.is_required)],
  ['image', item => item.type === 'image'],
  ['coupon', item => item.type === 'coupon'],
  ['shop', item => item.type === 'proxyShopping'],
  ['window', item => item.type === 'date' && item.form_name === 'delivery_time_simple'],
  ['time', item => item.type === 'date' && item.form_name === 'delivery_time'],
  [
    'start',
    (item, { kind }) =>
      kind === 'drive' ||
      (item.type === 'address' && ['rider', 'rider_simple'].includes(item.form_name)),
  ],
  ['receive', item => item.type === 'address' && item.form_name === 'receive'],
  [
    'stations',
    (item, { kind }) =>
      item.type === 'menu' && item.form_name === 'pick_dealer' && ['fetch', 'send'].includes(kind),
  ],
  ['parcels', item => item.form_name === 'express_info'],
]

/** The fields of a form by the feature that they switch on. */
export function readForm(errand: RunType) {
  const found: Partial<Record<Feature, RunFormItem[]>> = {}
  for (const item of errand.forms ?? []) {
    const feature = features.find(([, fits]) => fits(item, errand))?.[0]
    if (feature) (found[feature] ??= []).push(item)
  }
  return found
}

export type Form = ReturnType<typeof readForm>

interface Field {
  item: RunFormItem
  look: Look
}

/** Leaves out the lines that divide nothing, as beside a field that isn't drawn. */
const withoutLooseLines = (fields: Field[]) =>
  fields.filter(({ look }, at) => {
    const next = fields[at + 1]?.look
    const isAfterField = fields.slice(0, at).some(field => field.look !== 'line')
    return look !== 'line' || (isAfterField && next && next !== 'line')
  })

/** The fields that stand together on one card. */
export function cardsOf(errand: RunType) {
  const cards: Field[][] = [[]]
  for (const item of errand.forms ?? []) {
    const look = lookOf(item, errand)
    if (look === 'gap') cards.push([])
    else if (look) cards.at(-1)!.push({ item, look })
  }
  return cards.map(withoutLooseLines).filter(card => card.length)
}

export const isPrint = (errand?: RunType) => errand?.en_name === 'send_print'
