import { yuan } from '../orders/basket'
import { lineShown } from '../orders/shown'
import type { Call } from '../protocol/call'
import { patience } from './payment'
import { literal } from './pricing'
import { statusOf } from './progress'
import type { Errand } from './records'
import { rewardFor } from './rewards'

/** How the form calls an address. */
const labelOf = ({ priced }: Errand, end: 'receive' | 'rider') =>
  priced.type.forms.find(({ form_name }) => form_name.includes(end))?.label_name ?? ''

function printShown({ sent }: Errand, { origin }: Call) {
  return {
    file: `${origin}/oss${sent['print[url]']}`,
    file_name: sent['print[file_name]'],
    page_counts: Number(sent['print[page_counts]']),
    page: Number(sent['print[page]']),
    color: Number(sent['print[color]']),
  }
}

function goodsShown({ priced: { goods } }: Errand) {
  if (!goods) return {}
  const { shop, lines, price, packfee, total } = goods
  return {
    proxy_purchase_goods: {
      shop_id: shop.id,
      name: shop.name,
      goods_list: lines.map(lineShown),
      pack_fee: yuan(packfee),
      price: yuan(price),
      total: yuan(total),
    },
  }
}

function feesShown({ priced }: Errand) {
  const range = priced.fees.find(({ k }) => k === 'range')?.p ?? 0
  return {
    literal: literal(priced),
    prefees: { sum_fee: yuan(priced.prefee), range_fee: range.toFixed(2) },
  }
}

/** An errand as the app gets it. */
export function shownErrand(call: Call, errand: Errand) {
  const { operator } = call
  const { id, priced, sent, fields, created_at, paid_at } = errand
  const { type } = priced
  const status = statusOf(errand)
  const left = (since: number) => Math.max(0, since + patience(operator) - operator.now())
  const isPrint = type.en_name === 'send_print'
  return {
    id,
    long_id: `${created_at}${id}`,
    status,
    pay_status: paid_at ? 1 : 0,
    pay_type: errand.pay_type,
    kind: type.kind,
    run_kind: isPrint ? 1 : 0,
    open_source: 0,
    type_id: type.id,
    type_name: type.name,
    remain_time: status === 0 ? left(created_at) : 0,
    remain_takeout: status === 10 ? left(paid_at) : 0,
    created_at,
    pay_time: paid_at,
    delivery_time: Number(sent.delivery_time) || 0,
    completed_at: errand.completed_at,
    fields: {
      ...fields,
      weight_index: sent['indexes[weight]'],
      ride_device_index: sent['indexes[ride_device]'],
    },
    params: JSON.stringify({
      address_name: labelOf(errand, 'receive'),
      ride_address_name: labelOf(errand, 'rider'),
    }),
    extra: goodsShown(errand),
    images: errand.images,
    content: sent.content ?? '',
    goodcode: errand.code,
    preinstall_address_id: Number(sent.preinstall_address_id) || 0,
    amount: yuan(priced.amount),
    prefee: yuan(priced.prefee),
    price: yuan(priced.price),
    tips: yuan(priced.tips),
    actual: yuan(priced.actual),
    discounts: {
      coupon_discount: yuan(priced.coupon),
      first_discount: yuan(priced.first),
      member_store_value_discount: yuan(priced.stored),
    },
    fees: feesShown(errand),
    pay_return_coupon: {
      agency: rewardFor(priced.actual).map(({ coupon, num }) => ({ name: coupon.name, num })),
      agency_order_pay_return_type: 'pay',
    },
    ...(isPrint && { run_print: printShown(errand, call) }),
  }
}
