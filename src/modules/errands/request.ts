/*
 * Turns an errand into the flat fields of two requests, one that asks for its price and one that
 * places it. Both begin with `common`, so that time, coupon and goods are the same in what is
 * priced and what is ordered. Values of the form pass through `sent`, which blanks a start that
 * doesn't count, and then through `pick` and `grouped`, which give them keys with brackets. The
 * errand is only read here, and its `typeInfo` must be set before either request is built.
 */
import type { Fields } from '@/api/signJiami'
import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import { contentsOf } from '../cart'
import { checkedRecharge } from '../stored-value'
import { isPrint } from './form'
import { hasSkill, roundedYuan } from './options'
import type { ExpressParcel } from './records'
import { endAt } from './standing'
import { chosenRound, chosenTime, type Errand } from './state'
import type { Values } from './values'

/**
 * Writes an object as flat keys: `fields` with `{ weight: 2 }` becomes `fields[weight]: 2`.
 */
const grouped = (group: string, values: object) =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [`${group}[${name}]`, value]))

/**
 * The extra text is blanked as well, or `withAddition` would still send it behind an empty
 * address.
 */
const noStart = {
  ...{ ride_name: '', ride_phone: '', ride_address: '', ride_addition_text: '' },
  ride_position: '',
}

/** The errand as it is sent. A runner who buys nearby is not told of an address that was chosen before. */
const sent = ({ values }: Errand): Values => (values.ride_type ? values : { ...values, ...noStart })

/**
 * A value that is missing or null goes out as an empty text, while 0 stays 0.
 */
const pick = (values: Values, names: readonly (keyof Values)[]) =>
  Object.fromEntries(names.map(name => [name, values[name] ?? '']))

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
export const goodsOf = ({ chosen }: Errand) => contentsOf(chosen.proxyShoppingShopInfo)

/** What the price depends on, and so stands in both requests. */
function common(errand: Errand): Fields {
  // Once the goods are priced, their total takes the place of the budget, and the shop and goods
  // are named too.
  const { chosen, values, typeInfo, coupon, proxyShoppingCalcPrice: goods } = errand
  // Without a round the limit is left out altogether, not sent blank.
  const round = chosenRound(errand)
  return {
    type_id: typeInfo!.id,
    kind: typeInfo!.kind,
    'fields[ride_type]': isPrint(typeInfo) ? 0 : values.ride_type,
    'indexes[weight]': values.weight_index,
    'indexes[ride_device]': values.ride_device_index,
    delivery_time: chosenTime(errand),
    ...(round && { delivery_time_limit: round.limit }),
    preinstall_address_id: endAt(errand, 'receive').preinstallAddressId ?? 0,
    use_member_store_value: checkedRecharge(errand) ? 1 : 0,
    coupon_id: coupon?.coupon_id ?? '',
    coupon_item_id: coupon?.id ?? '',
    price: goods?.total ?? values.price,
    ...(goods && {
      'fields[shop_id]': chosen.proxyShoppingShopInfo!.id,
      'fields[goods]': goodsOf(errand),
    }),
  }
}

/**
 * What is set after `common` wins, so the rounded price replaces the plain one. The print fields
 * are added for print errands alone.
 */
export function priceRequest(errand: Errand): Fields {
  const { typeInfo, chosen } = errand
  const request = common(errand)
  return {
    ...request,
    typeid: typeInfo!.type_id,
    ...grouped('fields', pick(sent(errand), priced)),
    tips: roundedYuan(errand.values.tips),
    price: roundedYuan(request.price),
    ...(isPrint(typeInfo) &&
      grouped('print', { url: chosen.printFile?.serverPath, ...chosen.print })),
  }
}

/**
 * The tab parts the address from the extra text, as in `云澜花园「3幢」`, tab, `门铃坏了`.
 */
const withAddition = (address: string, addition: string) =>
  addition ? `${address}\t${addition}` : address

export function createRequest(
  errand: Errand,
  images: readonly string[],
  parcels: readonly ExpressParcel[],
): Fields {
  // Both the start's address and its extra text must be read from here, not from `errand.values`,
  // or a start that was blanked would come back.
  const values = sent(errand)
  const { typeInfo, quote, settingsInfo, chosen } = errand
  const { fileName = '', serverPath = '' } = chosen.printFile ?? {}
  // Other errands send the same print keys, but blank, even if a file was once chosen.
  const print = isPrint(typeInfo)
    ? { url: serverPath, ...chosen.print, file_name: fileName }
    : { url: '', page_counts: '', color: '', page: '', file_name: '' }
  // Pictures are numbered after repeats are dropped, so the numbers have no gaps: a, b, a gives
  // `images[0]` and `images[1]`.
  return {
    ...common(errand),
    content: values.content,
    tips: values.tips,
    template_id: values.template_id,
    ...(hasSkill(chosen.checkedRiderSkill) && {
      rider_skill_name: chosen.checkedRiderSkill.name,
      rider_skill_fee: chosen.checkedRiderSkill.fee,
    }),
    client_actual: quote?.actual ?? 0,
    client_amount: roundedYuan(quote?.amount),
    pay_type: errand.payTypeValue,
    ...grouped('fields', pick(values, created)),
    'fields[address]': withAddition(values.address, values.addition_text),
    'fields[ride_address]': withAddition(values.ride_address, values.ride_addition_text),
    'fields[express_info]': JSON.stringify(parcels),
    ...grouped('print', print),
    _use_files: '',
    ...(chosen.again && { again_order_id: chosen.again.id }),
    ...(isOne(settingsInfo.open_user_run_assign_rider) && {
      appoint_rider_id: chosen.rider?.uid ?? '',
    }),
    ...Object.fromEntries([...new Set(images)].map((path, at) => [`images[${at}]`, path as Code])),
  }
}
