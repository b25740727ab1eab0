import { randomInt } from 'node:crypto'
import { cents, sum } from '../orders/basket'
import { refuse, type Call } from '../protocol/call'
import { uploads } from '../uploads/records'
import { typeOf, type ErrandType } from './catalogue'
import { listIn, plainly } from './goods'
import { parcelRules } from './parcels'
import { priceErrand } from './pricing'
import { errands, type Errand, type Parcel } from './records'
import { hasPlace } from './way'

const FIRST_ID = 600_001
const MOST_IMAGES = 9

/** The values that the app sends as "group[name]". */
const grouped = (call: Call, group: string) =>
  Object.entries(call.fields).flatMap(([key, value]) =>
    key.startsWith(`${group}[`) ? [[key.slice(group.length + 1, -1), value ?? '']] : [],
  )

function known({ operator }: Call, pictures: string[]) {
  if (!pictures.every(path => uploads(operator).has(path))) refuse('图片已失效，请重新上传')
  return pictures
}

function imagesOf(call: Call) {
  const images = grouped(call, 'images').map(([, path]) => path)
  if (images.length > MOST_IMAGES) refuse(`最多上传${MOST_IMAGES}张图片`)
  return known(call, images)
}

/** Their sizes cost what the operator asks, whatever the app says. The customer pays for them in the tip. */
function parcelsOf(call: Call): Parcel[] {
  const parcels = listIn<Parcel>(call.fields['fields[express_info]'])
  const prices = parcels.map(({ priceRuleItem, imageList }) => {
    known(call, imageList)
    const size = parcelRules.rule.find(({ n }) => n === priceRuleItem.n)
    return cents((size ?? refuse('物品规格已调整，请重新选择')).p)
  })
  if (cents(call.fields.tips ?? 0) < sum(prices)) refuse('小费不能低于取件物品的费用')
  return parcels
}

const empty = ['', '[]', undefined]

/** Refuses an errand without something that its form asks for. */
function check(call: Call, type: ErrandType) {
  const { forms } = type
  const values = Object.fromEntries([...Object.entries(call.fields), ...grouped(call, 'fields')])
  const isMissing = (name: string) =>
    name === 'price' || name === 'tips' ? !(Number(values[name]) > 0) : empty.includes(values[name])
  const missing = forms.find(({ is_required, form_name }) => is_required && isMissing(form_name))
  // The hint of a text field is an example.
  if (missing)
    refuse(missing.type === 'textarea' ? `请填写${missing.label_name}` : missing.tips_text)
  if (hasPlace(type) && empty.includes(values.address)) refuse('请填写地址')
  if (values.ride_type === '1' && empty.includes(values.ride_address)) refuse('请填写地址')
}

/** Places an errand, if its price is still the one that the app has shown. */
export function place(call: Call): Errand {
  const { operator, fields: sent } = call
  check(call, typeOf(call))
  const priced = plainly(() => priceErrand(call))
  if (cents(sent.client_actual ?? NaN) !== priced.actual) refuse('价格有变动，请确认后重新提交')
  const fields = { ...Object.fromEntries(grouped(call, 'fields')), ...priced.type.fixed }
  const errand: Errand = {
    id: FIRST_ID + errands(operator).length,
    uid: priced.user.uid,
    priced,
    sent,
    fields,
    images: imagesOf(call),
    parcels: parcelsOf(call),
    code: Number(fields.goodcode) ? String(randomInt(1000, 10_000)) : '',
    pay_type: Number(sent.pay_type) || 0,
    created_at: operator.now(),
    paid_at: 0,
    taken_at: 0,
    completed_at: 0,
    cancelled_at: 0,
    earned: [],
  }
  errands(operator).push(errand)
  return errand
}
