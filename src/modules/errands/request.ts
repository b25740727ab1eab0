import type { Fields } from '@/api/signJiami'
import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import { linesOf, orderedLine } from '../cart'
import { isPrint } from './form'
import { hasSkill, roundedYuan } from './options'
import type { ExpressParcel } from './records'
import { chosenRound, chosenTime, usesStoredValue, type Errand } from './state'
import { fix, type SubmitData, type SubmitFields } from './submit-data'

const grouped = (group: string, values: object) =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [`${group}[${name}]`, value]))

const noStart = {
  ...{ ride_name: '', ride_phone: '', ride_address: '', ride_addition_text: '' },
  ride_position: '',
}

/** The order with the operator's fixed values laid over it, as it will be sent. */
function fixed({ submit_data, typeInfo }: Errand): SubmitData {
  const { fields, ...data } = submit_data
  const copy = { ...data, fields: { ...fields } }
  fix(copy, typeInfo?.fields_parsed)
  // A runner who buys nearby is not told of an address that was chosen before.
  if (!copy.fields.ride_type) Object.assign(copy.fields, noStart)
  return copy
}

const pick = <K extends keyof SubmitFields>(fields: SubmitFields, names: readonly K[]) =>
  Object.fromEntries(names.map(name => [name, fields[name] ?? '']))

/** The values on which the price depends. */
const priced = [
  'ride_position',
  'position',
  'weight',
  'ride_device',
  'customize_fee',
  'service_exclusive',
] as const

/** All values of the form that the order consists of. */
const created = [
  ...priced,
  'name',
  'phone',
  'ride_box',
  'ride_name',
  'ride_phone',
  'pick_dealer',
  'pick_name',
  'pick_tail',
  'goodcode',
  'gender',
  'form_good_code',
] as const

/** The goods that the runner buys, once the server has priced them. */
export const goodsOf = ({ proxyShoppingShopInfo: cart }: Errand) =>
  JSON.stringify(linesOf(cart).map(line => orderedLine(line)))

/** What the price depends on, and so stands in both requests. */
function common(errand: Errand, data: SubmitData): Fields {
  const { typeInfo, coupon, proxyShoppingCalcPrice: goods, proxyShoppingShopInfo: shop } = errand
  const round = chosenRound(errand)
  return {
    type_id: typeInfo!.id,
    kind: typeInfo!.kind,
    'fields[ride_type]': isPrint(typeInfo) ? 0 : data.fields.ride_type,
    ...grouped('indexes', data.indexes),
    delivery_time: chosenTime({ ...errand, submit_data: data }),
    ...(round && { delivery_time_limit: round.limit }),
    preinstall_address_id: errand.preinstallAddressId,
    use_member_store_value: usesStoredValue(errand) ? 1 : 0,
    coupon_id: coupon?.coupon_id ?? '',
    coupon_item_id: coupon?.id ?? '',
    price: goods?.total ?? data.price,
    ...(goods && { 'fields[shop_id]': shop!.id, 'fields[goods]': goodsOf(errand) }),
  }
}

export function priceRequest(errand: Errand): Fields {
  const data = fixed(errand)
  const request = common(errand, data)
  return {
    ...request,
    typeid: errand.typeInfo!.type_id,
    ...grouped('fields', pick(data.fields, priced)),
    tips: roundedYuan(data.tips),
    price: roundedYuan(request.price),
    ...(isPrint(errand.typeInfo) &&
      grouped('print', { url: errand.printFile.serverPath, ...data.print })),
  }
}

const withAddition = (address: string, addition: string) =>
  addition ? `${address}\t${addition}` : address

export function createRequest(
  errand: Errand,
  images: readonly string[],
  parcels: readonly ExpressParcel[],
): Fields {
  const data = fixed(errand)
  const { fields } = data
  const { fileName = '', serverPath = '' } = errand.printFile
  const { typeInfo, quote, checkedRiderSkill: skill, settingsInfo } = errand
  const print = isPrint(typeInfo)
    ? { url: serverPath, ...data.print, file_name: fileName }
    : { url: '', page_counts: '', color: '', page: '', file_name: '' }
  return {
    ...common(errand, data),
    content: data.content,
    tips: data.tips,
    template_id: data.template_id,
    ...(hasSkill(skill) && { rider_skill_name: skill.name, rider_skill_fee: skill.fee }),
    client_actual: quote?.actual ?? 0,
    client_amount: roundedYuan(quote?.amount),
    pay_type: errand.payTypeValue,
    ...grouped('fields', pick(fields, created)),
    'fields[address]': withAddition(fields.address, fields.addition_text),
    'fields[ride_address]': withAddition(fields.ride_address, fields.ride_addition_text),
    'fields[express_info]': JSON.stringify(parcels),
    ...grouped('print', print),
    _use_files: '',
    ...(errand.again && { again_order_id: errand.again.id }),
    ...(isOne(settingsInfo.open_user_run_assign_rider) && {
      appoint_rider_id: errand.selectRiderInfo.uid ?? '',
    }),
    ...Object.fromEntries([...new Set(images)].map((path, at) => [`images[${at}]`, path as Code])),
  }
}
