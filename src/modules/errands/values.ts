import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import { feeText } from '../surcharges'
import { withDetail } from '../address'
import { placeText, prefix } from './addresses'
import type { End } from './ends'
import { fieldWith, startField, valueOf, type Field } from './form'
import { chargesOf, fixedFee, roundedYuan, toolsOf } from './options'
import type { AgainOrder } from './records'
import { endAt } from './standing'
import type { Errand, Unvalued } from './state'

/** What an order says of its errand, by the server's names. */
const blank = {
  content: '',
  /** The budget for what the runner buys, in yuan. */
  price: 0 as Code,
  /** With the parcels' fee and that of the runner's skill. */
  tips: 0,
  /** In Unix seconds, 0 for as soon as possible. */
  delivery_time: 0 as Code,
  template_id: 0 as Code,
  name: '',
  phone: '',
  address: '',
  addition_text: '',
  position: '',
  /** 0: the runner buys near the customer. 1: the runner starts from the address below. */
  ride_type: 0,
  ride_name: '',
  ride_phone: '',
  ride_address: '',
  ride_addition_text: '',
  ride_position: '',
  weight: '',
  weight_index: 0,
  ride_device: '',
  ride_device_index: 0,
  customize_fee: '',
  goodcode: 0,
  ride_box: 0 as Code,
  service_exclusive: 0,
  pick_dealer: '',
  pick_name: '',
  pick_tail: '',
  gender: '' as Code,
  form_good_code: '',
}

export type Values = typeof blank

const text = (value: unknown) => (typeof value === 'object' ? '' : String(value ?? ''))

/** Whether a value is a number, however a server writes it. */
const isNumber = (name: string) => typeof blank[name as keyof Values] === 'number'

/** What a row shows: nothing for a missing value or the number 0. The text "0000" is a value. */
export function shownValue(errand: Errand, field: Field) {
  const value = valueOf(errand, field)
  return isNumber(field.form_name) && !Number(value) ? '' : String(value ?? '')
}

/** What the operator provides for a new errand. */
function presetBy({ typeInfo }: Unvalued) {
  const forms = typeInfo?.forms ?? []
  const on = forms.filter(({ type, is_required }) => type === 'checkbox' && isOne(is_required))
  return {
    content: text(forms.find(({ type }) => type === 'textarea')?.value),
    ...Object.fromEntries(on.map(({ form_name }) => [form_name, 1])),
  }
}

/** What an earlier errand was made of. Nothing is repeated that the form doesn't show. */
function repeated(errand: Unvalued, { content, price, goodcode, fields }: AgainOrder) {
  const old = fields ?? {}
  const names = ['weight', 'ride_device', 'pick_dealer', 'pick_name', 'pick_tail'] as const
  return {
    ...Object.fromEntries(names.map(name => [name, text(old[name])])),
    content: fieldWith(errand, 'textarea') ? text(content) : '',
    price: fieldWith(errand, 'input', 'price') ? Number(price) || 0 : 0,
    goodcode: Number(goodcode) ? 1 : 0,
    ride_box: old.ride_box ?? 0,
    ride_type: isOne(old.ride_type) ? 1 : 0,
    weight_index: Number(old.weight_index) || 0,
  }
}

/** An end of an errand, as its order says it. */
function valuesAt(errand: Unvalued, end: End): Partial<Values> {
  const place = endAt(errand, end)
  const text = placeText(place)
  return {
    [`${prefix[end]}name`]: place.name,
    [`${prefix[end]}phone`]: place.phone,
    [`${prefix[end]}address`]: text && withDetail(text, place.content),
    [`${prefix[end]}addition_text`]: place.addition_text,
    [`${prefix[end]}position`]: place.position,
  }
}

/** What the customer has entered or, where they haven't, what is known. */
export const enteredIn = (errand: Unvalued): Values => ({
  ...blank,
  ...presetBy(errand),
  ...(errand.chosen.again && repeated(errand, errand.chosen.again)),
  ...valuesAt(errand, 'receive'),
  ...valuesAt(errand, 'rider'),
  ...errand.chosen.values,
})

const fixedIn = ({ typeInfo }: Pick<Unvalued, 'typeInfo'>) =>
  (typeInfo?.fields_parsed ?? []).filter(({ key }) => Object.hasOwn(blank, key))

/** Whether the operator has fixed a value, so that no field changes it. */
export const isFixed = (errand: Errand, name: string) =>
  fixedIn(errand).some(({ key }) => key === name)

/** The same with what follows from it. The operator's fixed values come before all others. */
export function valuesOf(errand: Unvalued): Values {
  const { typeInfo, dateInfo, dateSimpleInfo, delive_weights: weights, chosen } = errand
  const fixed = fixedIn(errand).map(({ key, value }) => [
    key,
    isNumber(key) ? Number(value) || 0 : value,
  ])
  const entered: Values = { ...enteredIn(errand), ...Object.fromEntries(fixed) }
  const weight = weights.find(({ title }) => title === entered.weight) ?? weights.at(0)
  const tools = toolsOf(typeInfo).filter(({ show }) => show)
  const tool = tools.find(({ title }) => title === entered.ride_device) ?? tools.at(0)
  return {
    ...entered,
    price: errand.proxyShoppingCalcPrice?.total ?? entered.price,
    tips: roundedYuan(entered.tips + fixedFee(chosen.parcels)),
    delivery_time: dateSimpleInfo.time ?? dateInfo.time,
    template_id: errand.template_id,
    ride_type: typeInfo?.kind === 'drive' || startField(errand) ? 1 : entered.ride_type,
    ...(weight && { weight: weight.title, weight_index: weight.index }),
    ride_device: tool?.title ?? '',
    ride_device_index: tool?.index ?? 0,
    customize_fee: feeText(chargesOf(typeInfo, chosen.surcharges)),
    ...Object.fromEntries(fixed),
  }
}
