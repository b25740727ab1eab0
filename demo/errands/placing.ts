import { randomInt } from 'node:crypto'
import { cents, sum } from '../orders/basket'
import { refuse, type Call } from '../protocol/call'
import { uploads } from '../uploads/records'
import { signedIn } from '../users/records'
import { typeOf, type ErrandType } from './catalogue'
import { listIn, plainly } from './goods'
import { parcelRules } from './parcels'
import { priceErrand, type Priced } from './pricing'
import { ALIPAY, errands, type Errand, type Parcel } from './records'
import { hasPlace } from './way'

const FIRST_ID = 600_001
const MOST_IMAGES = 9

/** The values that the app sends as "group[name]". */
const grouped = (sent: Call['fields'], group: string) =>
  Object.entries(sent).flatMap(([key, value]) =>
    key.startsWith(`${group}[`) ? [[key.slice(group.length + 1, -1), value ?? '']] : [],
  )

function known({ operator }: Call, pictures: string[]) {
  if (!pictures.every(path => uploads(operator).has(path))) refuse('图片已失效，请重新上传')
}

/** Their sizes cost what the operator asks, whatever the app says. The customer pays for them in the tip. */
function checkParcels(call: Call, parcels: Parcel[]) {
  const prices = parcels.map(({ priceRuleItem, imageList }) => {
    known(call, imageList)
    const size = parcelRules.rule.find(({ n }) => n === priceRuleItem.n)
    return cents((size ?? refuse('物品规格已调整，请重新选择')).p)
  })
  if (cents(call.fields.tips ?? 0) < sum(prices)) refuse('小费不能低于取件物品的费用')
}

const empty = ['', '[]', undefined]

/** Refuses an errand without something that its form asks for. */
function check(call: Call, type: ErrandType) {
  const { forms } = type
  const values = Object.fromEntries([
    ...Object.entries(call.fields),
    ...grouped(call.fields, 'fields'),
  ])
  const isMissing = (name: string) =>
    name === 'price' || name === 'tips' ? !(Number(values[name]) > 0) : empty.includes(values[name])
  const missing = forms.find(({ is_required, form_name }) => is_required && isMissing(form_name))
  // The hint of a text field is an example.
  if (missing)
    refuse(missing.type === 'textarea' ? `请填写${missing.label_name}` : missing.tips_text)
  if (hasPlace(type) && empty.includes(values.address)) refuse('请填写地址')
  if (values.ride_type === '1' && empty.includes(values.ride_address)) refuse('请填写地址')
}

/** The errand that a form describes, before anybody has paid for it. */
export function errandOf({ operator, fields: sent }: Call, id: number, priced: Priced): Errand {
  const fields = { ...Object.fromEntries(grouped(sent, 'fields')), ...priced.type.fixed }
  return {
    id,
    uid: priced.user.uid,
    priced,
    sent,
    fields,
    images: grouped(sent, 'images').map(([, path]) => path),
    parcels: listIn<Parcel>(fields.express_info),
    code: Number(fields.goodcode) ? String(randomInt(1000, 10_000)) : '',
    pay_type: Number(sent.pay_type) ? ALIPAY : 0,
    created_at: operator.now(),
    paid_at: 0,
    taken_at: Infinity,
    left_at: Infinity,
    completed_at: Infinity,
    cancelled_at: 0,
    earned: [],
    increases: [],
    refunds: [],
  }
}

/** Places an errand, if its price is still the one that the app has shown. */
export function place(call: Call): Errand {
  const { operator, fields: sent } = call
  signedIn(call)
  check(call, typeOf(call))
  const priced = plainly(() => priceErrand(call))
  if (cents(sent.client_actual ?? NaN) !== priced.actual) refuse('价格有变动，请确认后重新提交')
  const errand = errandOf(call, FIRST_ID + errands(operator).length, priced)
  if (errand.images.length > MOST_IMAGES) refuse(`最多上传${MOST_IMAGES}张图片`)
  known(call, errand.images)
  checkParcels(call, errand.parcels)
  errands(operator).push(errand)
  return errand
}
