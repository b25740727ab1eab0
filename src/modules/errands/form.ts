import { storedPicture } from '@/common/pictures'
import { isOne } from '@/common/values'
import { addressAt, endOf } from './addresses'
import { endItems } from './ends'
import type { RunFormItem, RunType } from './records'
import type { Errand } from './state'

/** The looks of fields that are one row with their value. */
export type ValueLook = 'input' | 'coupon' | 'time' | 'window' | 'menu'

/** How a field of the form is drawn. A gap or a line only stands between fields. */
export type Look =
  | ValueLook
  | 'shop'
  | 'address'
  | 'simple-address'
  | 'kit'
  | 'textarea'
  | 'pictures'
  | 'parcels'
  | 'switch'
  | 'file'
  | 'copies'
  | 'gap'
  | 'line'

/** What the app knows of a kind of field. */
interface Kind {
  look: Look
  /** Which fields are of this kind: any type, any name and any errand, unless these say otherwise. */
  type?: string
  names?: string[]
  when?: (errand: RunType) => boolean
  /** Where its value lives, if not among those of the order. */
  of?: 'print'
  changesPrice?: boolean
  /** The errand can't do without it, even if the operator doesn't say so. */
  isNeeded?: boolean
  /** Whether the customer has filled it in. Without this, the value that it edits tells. */
  isFilled?: (errand: Errand, field: Field) => boolean
}

/** The value that a field edits; undefined if nothing has one of its name. */
export const valueOf = ({ values, chosen }: Errand, { of, form_name }: Field) =>
  ((of ? chosen[of] : values) as Record<string, unknown>)[form_name]

/** A value that nothing has can't be missing. */
const hasValue = (errand: Errand, field: Field) => {
  const value = valueOf(errand, field)
  return value === undefined || String(value) !== ''
}

const isAboveZero = (errand: Errand, field: Field) => Number(valueOf(errand, field)) > 0

const hasPlace = ({ values }: Errand, { form_name }: Field) =>
  addressAt(values, endOf(form_name)).position !== ''

/** The first row that fits a field decides. A field that fits none is neither drawn nor needed. */
const kinds: Kind[] = [
  { look: 'shop', names: ['proxyShopping'], isNeeded: true },
  {
    look: 'address',
    type: 'address',
    names: ['receive', 'rider'],
    isNeeded: true,
    isFilled: hasPlace,
  },
  {
    look: 'simple-address',
    type: 'address',
    names: ['receive_simple', 'rider_simple'],
    isNeeded: true,
  },
  {
    look: 'kit',
    type: 'address_kit',
    names: ['rider'],
    isNeeded: true,
    isFilled: (errand, field) => !isOne(errand.values.ride_type) || hasPlace(errand, field),
  },
  { look: 'kit', type: 'address_kit', names: ['rider_simple'], isNeeded: true },
  {
    look: 'input',
    type: 'input',
    names: ['price', 'tips'],
    changesPrice: true,
    isFilled: isAboveZero,
  },
  { look: 'input', type: 'input' },
  { look: 'coupon', type: 'coupon' },
  // It edits the description under any name, and that is checked before all fields.
  { look: 'textarea', type: 'textarea', isFilled: () => true },
  { look: 'pictures', type: 'image', isFilled: errand => picturesOf(errand).length > 0 },
  { look: 'time', type: 'date', names: ['delivery_time'], isFilled: isAboveZero },
  { look: 'window', type: 'date', names: ['delivery_time_simple'] },
  {
    look: 'menu',
    type: 'menu',
    names: ['pick_dealer'],
    isFilled: (errand, field) => errand.runExpressSitesList.length > 0 || hasValue(errand, field),
  },
  { look: 'menu', type: 'menu' },
  { look: 'parcels', type: 'express_info', isFilled: ({ chosen }) => chosen.parcels.length > 0 },
  { look: 'menu', type: 'select' },
  { look: 'switch', type: 'checkbox', names: ['goodcode'], when: type => isOne(type.goodcode) },
  { look: 'switch', type: 'checkbox', names: ['ride_box'] },
  {
    look: 'switch',
    names: ['service_exclusive'],
    when: type => isOne(type.service_exclusive),
    changesPrice: true,
  },
  { look: 'switch', type: 'checkbox', names: ['color', 'page'], of: 'print', changesPrice: true },
  { look: 'file', type: 'file', names: ['print_file'], isNeeded: true },
  { look: 'copies', type: 'number', names: ['print_number'] },
  { look: 'gap', type: 'bgSeparate' },
  { look: 'line', type: 'separate' },
]

/** A field of the form: what the operator says of it, and what the app knows. */
export type Field = RunFormItem & Omit<Kind, 'type'>

function fieldOf(item: RunFormItem, errand: RunType): Field | undefined {
  const kind = kinds.find(
    ({ type, names, when }) =>
      (!type || type === item.type) &&
      (!names || names.includes(item.form_name)) &&
      (!when || when(errand)),
  )
  return kind && { ...kind, ...item }
}

/** Leaves out the lines that divide nothing, as beside a field that isn't drawn. */
const withoutLooseLines = (fields: Field[]) =>
  fields.filter(({ look }, at) => {
    const next = fields[at + 1]?.look
    const isAfterField = fields.slice(0, at).some(field => field.look !== 'line')
    return look !== 'line' || (isAfterField && next && next !== 'line')
  })

/** The fields of an errand's form, in groups that stand on one card each. */
export function cardsOf(errand: RunType) {
  const cards: Field[][] = [[]]
  for (const item of errand.forms ?? []) {
    const field = fieldOf(item, errand)
    if (field?.look === 'gap') cards.push([])
    else if (field) cards.at(-1)!.push(field)
  }
  return cards.map(withoutLooseLines).filter(card => card.length)
}

/** The last field of the errand's form that is drawn so and edits a value of this name, if given. */
export const fieldWith = ({ cards }: Pick<Errand, 'cards'>, look: Look, name?: string) =>
  cards.flat().findLast(field => field.look === look && (!name || field.form_name === name))

/** The last field for where the errand starts, which its stations fill in. */
export const startField = ({ cards }: Pick<Errand, 'cards'>) =>
  cards
    .flat()
    .findLast(
      ({ look, form_name }) =>
        ['address', 'simple-address'].includes(look) && endOf(form_name) === 'rider',
    )

/** The first field that has yet to be filled in. */
export const missingField = (errand: Errand) =>
  errand.cards.flat().find(field => {
    const { isNeeded, is_required, isFilled = hasValue } = field
    return (isNeeded || isOne(is_required)) && !isFilled(errand, field)
  })

/** The first address without a place. What is bought nearby has none to start from. */
export const missingPlace = ({ typeInfo, values }: Errand) =>
  endItems(typeInfo ?? {}).find(
    ({ form_name: end }) =>
      (end === 'receive' || values.ride_type === 1) && !addressAt(values, end).position,
  )

/** Nothing is repeated that the form doesn't show. */
export function picturesOf(errand: Errand) {
  const { pictures, again } = errand.chosen
  const repeated = fieldWith(errand, 'pictures') ? again?.images : undefined
  return pictures ?? (repeated ?? []).map(storedPicture)
}

export const isPrint = (errand?: RunType) => errand?.en_name === 'send_print'
