/*
 * Works out what an errand costs and puts the result into the form that the app shows. The fee
 * lines are collected first, in yuan, and added up in cents. Then the reductions come off that
 * fee, the tip and the runner's outlay are added, and the stored value pays what it can of the
 * rest. A choice that has no price ends the pricing with a refusal.
 */
import { cents, sum, yuan } from '../orders/basket'
import { nightSurcharge } from '../orders/fee-rules'
import { couponNamed, couponOff } from '../orders/pricing'
import { thanksFor } from '../orders/regulars'
import { refuse, type Call } from '../protocol/call'
import { balanceOf } from '../stored-value/account'
import { uploads } from '../uploads/records'
import { signedIn } from '../users/records'
import { pointOf } from '../zones/campus-points'
import { typeOf, type ErrandType } from './catalogue'
import { priceGoods } from './goods'
import { priceOfCopy } from './prints'
import { isFirstErrand } from './progress'
import { rewardFor } from './rewards'
import { rulesOf, weightsOf } from './shown'
import { priceOfWeight } from './tariffs'
import { furtherFee, metresOf } from './way'

/** Yuan that a runner lays out at most. */
export const DEAREST = 2000
/**
 * In cents, unlike DEAREST.
 */
const FIRST_OFF = 300

/** A line of the fee. `p` is in yuan. */
interface Fee {
  n: string
  p: number
  /** What the fee is for. */
  k: string
  /** The metres that it covers. */
  d?: number
}

function toolFee({ tools }: ErrandType, { fields }: Call) {
  if (!tools) return 0
  // The app sends a position in the list. A missing one becomes NaN, finds no tool and is refused.
  const tool = tools[Number(fields['indexes[ride_device]'])]
  return tool?.c ? tool.p : refuse('该配送工具暂不可用，请重新选择')
}

function weightFee(type: ErrandType, { fields }: Call) {
  const rows = weightsOf(type, fields['fields[position]'])
  if (!rows.length) return 0
  const price = priceOfWeight(rows, Number(fields['indexes[weight]']))
  // Only a missing price is refused; a weight that costs 0 is a valid choice.
  return price ?? refuse('请重新选择物品重量')
}

/** What was chosen of the surcharges; the app names each as "group-choice". */
function charges({ charges = [] }: ErrandType, { fields }: Call): Fee[] {
  // For example "1-2,3-1" picks choice 2 of group 1 and choice 1 of group 3. A choice that is
  // unknown or in a closed group adds no fee and is not refused.
  const chosen = (fields['fields[customize_fee]'] ?? '').split(',')
  return charges
    .filter(({ open }) => open)
    .flatMap(({ id, subs }) => subs.filter(({ i }) => chosen.includes(`${id}-${i}`)))
    .map(({ n, p }) => ({ n, p, k: 'customize' }))
}

/** Errands may go out in rounds, each with a deadline for ordering. */
function checkRound({ operator, fields }: Call) {
  // Without a deadline this is NaN and the check is skipped. An order in the very second of the
  // deadline still passes.
  const limit = Number(fields.delivery_time_limit)
  if (limit && limit < operator.now()) refuse('该时段已截止，请重新选择送达时间')
}

function feesOf(type: ErrandType, call: Call, metres: number): Fee[] {
  // The night fee goes by the delivery time that was chosen, or by the present if there is none.
  const time = Number(call.fields.delivery_time) || call.operator.now()
  const isAlone = call.fields['fields[service_exclusive]'] === '1'
  const more: Fee[] = [
    { n: '超出里程费', p: furtherFee(type.tariff, metres), k: 'range', d: metres },
    { n: '夜间服务费', p: nightSurcharge(time), k: 'night' },
    { n: '物品重量', p: weightFee(type, call), k: 'weight' },
    { n: '配送工具', p: toolFee(type, call), k: 'tool' },
    ...charges(type, call),
    { n: '专人直送', p: (isAlone && type.alone) || 0, k: 'exclusive' },
    { n: '配送点加价', p: Number(pointOf(call)?.price ?? 0), k: 'point' },
  ]
  // The start fee stays in the list whatever it is; the other lines appear only if they cost
  // something.
  return [{ n: '起步价', p: type.tariff.start, k: 'start' }, ...more.filter(({ p }) => p > 0)]
}

/** An amount that the customer sets. */
function amount(text = '0') {
  const value = cents(text || 0)
  // An empty text counts as 0. NaN fails this comparison too, so it is refused like a negative
  // amount.
  return value >= 0 ? value : refuse('金额不正确，请重新填写')
}

function printing({ operator, fields }: Call) {
  const copies = Number(fields['print[page_counts]'])
  const price = priceOfCopy(fields['print[color]'], fields['print[page]'])
  if (!uploads(operator).has(fields['print[url]'] ?? '')) refuse('打印文件已失效，请重新上传')
  if (!price || !(Number.isInteger(copies) && copies > 0)) return refuse('打印份数不正确')
  // Three copies in colour on both sides are 3 × 500 = 1500 cents.
  return copies * cents(price)
}

/** What the runner pays for the customer: the prints, the goods of a shop or a budget. */
function outlay(type: ErrandType, call: Call) {
  const { fields } = call
  // Prints return here, so a budget that was sent along is ignored and the limit below doesn't
  // apply to them.
  if (type.en_name === 'send_print') return { price: printing(call) }
  const goods = fields['fields[goods]']
    ? priceGoods(call, fields['fields[shop_id]'], fields['fields[goods]'])
    : undefined
  const price = goods?.total ?? amount(fields.price)
  // Exactly 2000 yuan still passes; 2000.01 doesn't.
  if (price > cents(DEAREST)) refuse(`骑手最多垫付${DEAREST}元<br>贵重商品请自行购买`)
  return { price, goods }
}

/** Prices an errand. Both the quote and the order use this, so they always agree. Amounts are in cents. */
export function priceErrand(call: Call) {
  const { operator, fields } = call
  const user = signedIn(call)
  const type = typeOf(call)
  const metres = metresOf(call, type)
  checkRound(call)
  const fees = feesOf(type, call, metres)
  const prefee = sum(fees.map(({ p }) => cents(p)))
  const first = isFirstErrand(operator, user.uid) ? Math.min(FIRST_OFF, prefee) : 0
  const used = couponNamed(call, user.uid, fields.coupon_item_id, 1)
  const discounted = used?.use_range === 'START_FEE' ? cents(type.tariff.start) : prefee
  // The coupon can take no more than the first reduction has left of the fee, so the two never eat
  // into the tip or the outlay. With a fee of 600 and 300 off, at most 300 remain for it.
  const coupon = Math.min(prefee - first, couponOff(used, prefee, discounted))
  const tips = amount(fields.tips)
  const { price, goods } = outlay(type, call)
  const due = prefee - first - coupon + tips + price
  // Comes last because it pays and doesn't reduce: it may cover the tip and the outlay as well. Of
  // 2100 due, a balance of 2000 leaves 100; a larger balance is used only up to what is due, so
  // the total can't fall below 0.
  const stored = fields.use_member_store_value === '1' ? Math.min(due, balanceOf(call)) : 0
  return {
    user,
    type,
    metres,
    fees,
    prefee,
    first,
    used,
    coupon,
    tips,
    price,
    goods,
    stored,
    amount: prefee + tips + price,
    actual: due - stored,
    thanks: thanksFor(call),
  }
}

export type Priced = ReturnType<typeof priceErrand>

export const literal = ({ fees }: Priced) => fees.map(fee => ({ ...fee, p: yuan(cents(fee.p)) }))

export function quoteOf(priced: Priced, { fields }: Call) {
  const { type, first, fees } = priced
  // feesOf drops lines without a price, so a missing line means 0.
  const exclusive = fees.find(({ k }) => k === 'exclusive')?.p ?? 0
  return {
    actual: yuan(priced.actual),
    amount: yuan(priced.amount),
    prefee: yuan(priced.prefee),
    tips: yuan(priced.tips),
    price: yuan(priced.price),
    is_first: first ? 1 : 0,
    first_discount: yuan(first),
    coupon_discount: yuan(priced.coupon),
    member_store_value_discount: yuan(priced.stored),
    service_exclusive_fee: yuan(cents(exclusive)),
    template_id: 500 + type.id,
    member_give_amount: priced.thanks / 100,
    agency_order_pay_return_coupons: rewardFor(priced.actual).map(({ coupon, num }) => ({
      name: coupon.name,
      num,
    })),
    agency_order_pay_return_type: 'pay',
    fee_rules: { rules: rulesOf(type, fields['fields[position]']) },
    literal: literal(priced),
  }
}
