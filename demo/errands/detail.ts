/*
 * Turns an errand's record into the answer that the app displays. shownErrand works out the status
 * and the money once, then adds what the helpers make of the runner, the goods, the fees and the
 * customer's options. Much of it depends on the present time: moments stored in the errand count
 * only once they have been reached. Nothing here changes the errand.
 */
import { complaintOf } from '../complaints/records'
import { writePosition } from '../maps/position'
import { yuan, type Line } from '../orders/basket'
import { lineShown } from '../orders/shown'
import type { Call } from '../protocol/call'
import { longNumber } from '../protocol/operator'
import { journeyOf } from './journey'
import { dutyOf, moneyOf } from './money'
import { patience } from './payment'
import { literal } from './pricing'
import { statusOf } from './progress'
import { ended, type Errand } from './records'
import { rewardFor } from './rewards'
import { runnerOf } from './runners'
import { hasPlace, isDriving } from './way'

/** Seconds that the money of an errand that nobody took needs to come back. */
const MONEY_BACK = 60

/** How the form calls an address. */
const labelOf = ({ priced }: Errand, end: 'receive' | 'rider') =>
  priced.type.forms.find(({ form_name }) => form_name.includes(end))?.label_name

/** What the runner takes pictures of. */
function photosOf({ priced: { type, goods } }: Errand) {
  if (isDriving(type)) return []
  // An errand with goods gives one picture for each line of them; any other falls back on the
  // picture of its type.
  return goods?.lines.map(({ good }) => good.image) ?? [`/goods/${type.picture}.png`]
}

/** The runner and what they have done so far. */
function runnerShown({ operator }: Call, errand: Errand) {
  const now = operator.now()
  // The time of taking can lie ahead of now, so it is compared with the clock rather than tested
  // for being set. Until then the app gets an empty runner and 0.
  if (errand.taken_at > now) return { rider: {}, rider_time: 0 }
  // Without a journey the position is empty, but the runner is still shown.
  const at = journeyOf(operator, errand)?.at
  return {
    rider: { ...runnerOf(errand), position: at ? writePosition(at) : '' },
    rider_time: errand.taken_at,
  }
}

/** What the customer may do with an errand. */
function flagsOf({ operator }: Call, errand: Errand, status: number) {
  const { refunds, id, priced } = errand
  // The newest refund must stand last in the list, since the buttons and refund_status go by it
  // alone.
  const last = refunds.at(-1)
  const isAsked = last?.status === 0
  const isTaken = errand.taken_at <= operator.now()
  // refund_status packs two numbers into one: plan 1 with status 2 gives 10 * (1 + 1) + 2 = 22.
  // Adding 1 to the plan keeps plan 0 with status 0, which gives 10, apart from 0 for no refund at
  // all. A refund with status 0 hides both the delete and the refund button, whereas has_refund
  // looks through all refunds for a status below 2.
  return {
    refund_status: last ? 10 * (last.plan + 1) + last.status : 0,
    has_refund: refunds.some(({ status }) => status < 2) ? 1 : 0,
    has_complaint: complaintOf(operator, id, 'RUN') ? 1 : 0,
    show_complaint_btn: isTaken ? 1 : 0,
    show_delete: status >= 30 && !isAsked ? 1 : 0,
    show_refund_btn: [10, 20, 25].includes(status) && !isAsked ? 1 : 0,
    can_change_address: [10, 20].includes(status) && hasPlace(priced.type) ? 1 : 0,
    // A customer whose refund was refused may want to talk about it.
    show_link_btn: last?.status === 2,
  }
}

function printShown({ sent }: Errand, { origin }: Call) {
  // These come from the customer's form as it was sent, whose keys carry the brackets; the counts
  // are turned into numbers here.
  return {
    file: `${origin}/oss${sent['print[url]']}`,
    file_name: sent['print[file_name]'],
    page_counts: Number(sent['print[page_counts]']),
    page: Number(sent['print[page]']),
    color: Number(sent['print[color]']),
  }
}

/** Here the items of a set meal have their names, not their goods. */
const boughtLine = (line: Line) => ({
  ...lineShown(line),
  groups: line.groups.map(({ group_items, ...group }) => ({
    ...group,
    group_items: group_items.map(({ good, ...item }) => ({ ...item, title: good.title })),
  })),
})

function goodsShown({ priced: { goods } }: Errand) {
  // An errand without goods still gets an object, so extra is never undefined.
  if (!goods) return {}
  const { shop, lines, price, packfee, total } = goods
  return {
    proxy_purchase_goods: {
      shop_id: shop.id,
      name: shop.name,
      goods_list: lines.map(boughtLine),
      pack_fee: yuan(packfee),
      price: yuan(price),
      total: yuan(total),
    },
  }
}

function feesShown({ priced }: Errand) {
  // Without a fee for range, range_fee reads 0.00.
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
  const now = operator.now()
  // Worked out once and handed on to flagsOf, so that the buttons agree with the status in the
  // same answer.
  const status = statusOf(errand, now)
  const money = moneyOf(errand)
  // Nobody calls a seeded errand off: its time begins anew.
  const left = (since: number) => patience(operator) - ((now - since) % patience(operator))
  // True for the first 60 seconds after an untaken errand was cancelled: at 59 seconds
  // remain_takeout is -1, at 60 it is 0.
  const isMoneyUnderWay = status === ended.untaken && now - errand.cancelled_at < MONEY_BACK
  // The same pictures serve for pickup and completion; each list stays empty until its moment has
  // come.
  const photos = photosOf(errand)
  const isPrint = type.en_name === 'send_print'
  // The order of the spreads matters: errand.more comes last and overrides any field of the same
  // name, even the flags. The two countdowns wrap around instead of reaching 0: with a patience of
  // 900 seconds, 1000 seconds after the start leave 900 - 100 = 800, and exactly 900 seconds after
  // it the full 900 show again.
  return {
    id,
    long_id: longNumber(created_at, id),
    status,
    pay_status: paid_at ? 1 : 0,
    pay_type: errand.pay_type,
    kind: type.kind,
    run_kind: isPrint ? 1 : 0,
    open_source: 0,
    type_id: type.id,
    type_name: type.name,
    remain_time: status === 0 ? left(created_at) : 0,
    remain_takeout: status === 10 ? left(paid_at) : isMoneyUnderWay ? -1 : 0,
    created_at,
    pay_time: paid_at,
    delivery_time: Number(sent.delivery_time) || 0,
    completed_at: errand.completed_at <= now ? errand.completed_at : 0,
    ...runnerShown(call, errand),
    rider_private_phone: '',
    fields: {
      ...fields,
      rider_pickup_images: errand.left_at <= now ? photos : [],
      rider_complete_images: errand.completed_at <= now ? photos : [],
      weight_index: sent['indexes[weight]'],
      ride_device_index: sent['indexes[ride_device]'],
    },
    params: JSON.stringify({
      address_name: labelOf(errand, 'receive') ?? '',
      ride_address_name: labelOf(errand, 'rider') ?? (priced.goods ? '购买店铺' : ''),
    }),
    extra: goodsShown(errand),
    images: errand.images,
    content: sent.content ?? '',
    goodcode: errand.code,
    preinstall_address_id: Number(sent.preinstall_address_id) || 0,
    amount: yuan(money.amount),
    prefee: yuan(priced.prefee),
    price: yuan(money.price),
    tips: yuan(money.tips),
    actual: yuan(money.actual),
    cancel_duty: yuan(dutyOf(operator, errand)),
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
    ...flagsOf(call, errand, status),
    ...errand.more,
  }
}
