/*
 * Turns an errand into the labelled lines and pictures that its screens show. Most builders list
 * their lines in display order and let a condition in front of a line turn it into something
 * falsy, which the shared filter then drops. Sums and times arrive as numbers or text, so they are
 * compared as numbers before a line is left out. The fees also depend on the mode, which chooses
 * the budget, and on the operator's settings.
 */
import { mixinDate } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Code, Settings, SpecialSetting } from '@/store/types'
import { isDriving, type ExpressParcel } from '../errands'
import { riderName } from '../orders'
import { runnerText, runnerWord } from './kind'
import { otherEnd, parcelsOf, runnerOf, type BoughtGoods, type RunOrder } from './record'
import type { ErrandMode } from './mode'

/** One line about an errand. */
export interface Fact {
  label: string
  /**
   * A line without a value is still shown with its label, because the filter looks at the line and
   * not at what it holds.
   */
  value?: Code
  /** Shown in place of a value. */
  tags?: string[]
  /** The text that a tap copies. */
  copies?: Code
  /** What a tap opens. */
  opens?: 'run_detailed' | 'lookrecord' | 'makePhoneCall'
  /** What the customer saves is shown in red. */
  isSaved?: boolean
}

/**
 * A line, or what `condition && line` leaves when the condition fails.
 */
type Maybe = Fact | false | '' | undefined | null | 0

const facts = (...lines: Maybe[]) => lines.filter(line => Boolean(line)) as Fact[]

/**
 * A time of 0 means not yet, also as the text "0", which is truthy. A missing time becomes NaN,
 * which isn't above 0 either, so both give no line.
 */
const at = (label: string, time?: Code): Maybe =>
  Number(time) > 0 && { label: `${label}：`, value: mixinDate(time) }

/** What the customer has asked for, in words. */
export function wishes(order: RunOrder): Fact[] {
  const { kind, run_kind, content, delivery_time, fields } = order
  const { pick_dealer, pick_name, pick_tail } = fields
  // With an address at the other end, the pickup and sending lines below are left out.
  const hasNoOtherEnd = code(fields.ride_type) === 0
  // Empty parts leave no stray comma: 驿站, no name and 12 give "驿站，12".
  const fetched = [pick_dealer, pick_name, pick_tail].filter(Boolean).join('，')
  const tags = [isOne(fields.ride_box) ? t('BWXPS') : '', fields.ride_device ?? ''].filter(Boolean)
  // The note is always there, with a word for "none" if it is empty. Pickup details give way as
  // soon as express_info holds a parcel; an empty list "[]" doesn't count as one.
  return facts(
    { label: `${t('BZXX')}:`, value: content || t('wu') },
    tags.length > 0 && { label: `${t('QRYQ')}:`, tags },
    hasNoOtherEnd &&
      kind === 'fetch' &&
      !parcelsOf(order).length &&
      fetched && { label: `${t('QJXX')}：`, value: fetched },
    hasNoOtherEnd &&
      kind === 'send' &&
      !isOne(run_kind) &&
      pick_dealer && { label: `${t('JJXX')}：`, value: pick_dealer },
    Number(delivery_time) > 0 && {
      label: `${t('songDaShiJian')}:`,
      value: mixinDate(delivery_time),
    },
  )
}

/**
 * The sum is compared as a number but shown as it came: "9.00" gives "¥9.00", while "0.00" or
 * nothing gives no line.
 */
const paid = (label: string, sum?: Code): Maybe => Number(sum) > 0 && { label, value: `¥${sum}` }

/** What the goods cost that the runner buys. */
export const goodsFacts = ({ pack_fee, price, total }: BoughtGoods) =>
  facts(paid(t('daBaoFei'), pack_fee), paid(t('shangPinFei'), price), paid(t('xiaoJi'), total))

export function feeFacts(order: RunOrder, mode: ErrandMode, special: SpecialSetting): Fact[] {
  const { amount, prefee, tips, actual, discounts } = order
  // Empty defaults keep the word "undefined" out of the label and the sum when the operator has
  // set neither.
  const { custom_recharge_name = '', custom_recharge_unit = '' } = special
  // The sum alone decides whether the line appears; the text may be worded differently. A coupon
  // of "3.00" reads "-¥3.00", and one of "0.00" gives no line.
  const saved = (label: string, sum: Code | undefined, text = `-¥${sum}`): Maybe =>
    Number(sum) > 0 && { label, value: text, isSaved: true }
  // Stored value is counted in the operator's own unit, so its line below brings its own text
  // without the yuan sign.
  const stored = discounts?.member_store_value_discount
  // The four fees stay even when they are missing, as 0, whereas savings show only above 0.
  return facts(
    { label: `${t('FYHJ')}：`, value: `${Number(amount ?? 0)}${t('yuan')}` },
    { label: t('peiSongFei'), value: `¥${prefee ?? 0}`, opens: 'run_detailed' },
    { label: t('YSFY'), value: `¥${mode.budget(order) ?? 0}` },
    { label: t('xiaoFei'), value: `¥${tips ?? 0}` },
    saved(t('youHuiQuan'), discounts?.coupon_discount),
    saved(t('shouDanLiJian'), discounts?.first_discount),
    saved(
      t('zhangHu') + custom_recharge_name + t('diKou'),
      stored,
      `-${stored}${custom_recharge_unit}`,
    ),
    { label: `${t('SJFK')}：`, value: `¥${actual}`, opens: 'lookrecord' },
  )
}

export function deliveryFacts(order: RunOrder, { show_rider_phone }: Settings): Fact[] {
  // From 99 on there is nothing to tell about the delivery.
  if (order.status >= 99) return []
  const runner = runnerOf(order)
  // While nobody has taken the errand, the name line keeps its label but has no value and opens
  // nothing. A show_rider_phone of 0 removes the whole line, name included.
  return facts(
    code(show_rider_phone) !== 0 && {
      label: `${runnerWord(order)}${t('mingZi')}：`,
      value: runner && riderName(runner),
      opens: runner && 'makePhoneCall',
    },
    { label: `${t('JDSJ')}：`, value: mixinDate(order.rider_time) },
  )
}

/** Undefined for anything but prints. */
export function printFacts({ run_kind, run_print }: RunOrder): Fact[] | undefined {
  // A print without a file counts as none, so callers get either all four lines or undefined.
  if (!isOne(run_kind) || !run_print?.file) return undefined
  const { file, file_name, page_counts, page, color } = run_print
  // Anything but 1 reads as no, a missing value too.
  const yesOrNo = (value?: Code) => (isOne(value) ? '是' : '否')
  // The name is shown, but a tap copies `file`.
  return [
    { label: `${t('DYWJ')}：`, value: file_name, copies: file },
    { label: `${t('DYSL')}：`, value: `×${page_counts}` },
    { label: `${t('SFSM')}：`, value: yesOrNo(page) },
    { label: `${t('SFCY')}：`, value: yesOrNo(color) },
  ]
}

/**
 * The pickup code, name and phone ending appear only if filled in. The last two times are left out
 * until they are set, while the order time is always shown.
 */
export function orderFacts(order: RunOrder): Fact[] {
  const { id, long_id, created_at, delivery_time, completed_at, fields } = order
  const { form_good_code, pick_name, pick_tail } = fields
  return facts(
    form_good_code && { label: `${t('quJianMa')}：`, value: form_good_code },
    pick_name && { label: `${t('shouJianRen')}${t('xingMing')}：`, value: pick_name },
    pick_tail && { label: `${t('shouJianRen')}${t('SJWH')}：`, value: pick_tail },
    { label: `${t('dingDanHao')}：`, value: id },
    { label: `${t('DDBH')}：`, value: long_id, copies: long_id },
    { label: `${t('XDSJ')}：`, value: mixinDate(created_at) },
    at(t('songDaShiJian'), delivery_time),
    at(t('WCSJ'), completed_at),
  )
}

export function parcelFacts(parcel: Partial<ExpressParcel>): Fact[] {
  const { expressSitesItem: site, pickupCode, mobileNumber, priceRuleItem: size } = parcel
  // The brackets belong to the address, so a site without one shows just its name: 驿站 with 东门
  // gives "驿站(东门)".
  const address = site?.address && `(${site.address})`
  return facts(
    { label: `${t('kuaiDiZhanDian')}：`, value: `${site?.name ?? ''}${address || ''}` },
    { label: `${t('QJXX')}：`, value: pickupCode },
    mobileNumber && { label: `${t('SJWH')}：`, value: mobileNumber },
    size?.n && { label: `${t('wuPinGuiGe')}：`, value: `${size.n} - ¥${size.p}` },
  )
}

/**
 * One stop of the way. The label is the place's name from `params`; the rest comes from `fields`.
 */
interface ErrandEnd {
  label: string
  name?: string
  phone?: string
  address?: string
}

/** The addresses in the order in which the runner goes there. */
export function errandEnds(order: RunOrder): ErrandEnd[] {
  const { kind, fields, params } = order
  // Goods may be bought anywhere near the customer, so there is no address to go to.
  const isNearby = kind === 'buy' && code(fields.ride_type) === 0
  // Without a name in `params` this end is dropped, even if it has an address.
  const end = params.address_name && {
    label: params.address_name,
    name: fields.name,
    phone: fields.phone,
    address: fields.address,
  }
  // The nearby text has to be spread last to replace the empty address of the other end. A
  // ride_address without a name still makes a stop, with an empty label.
  const other = (isNearby || fields.ride_address) && {
    ...otherEnd(order),
    label: params.ride_address_name ?? '',
    ...(isNearby && { address: t('JJGM') }),
  }
  // Buying, fetching and driving start at the other end. Any other kind, such as "send", starts at
  // the customer's own.
  const beginsThere = kind === 'buy' || kind === 'fetch' || isDriving(kind)
  const ends = beginsThere ? [other, end] : [end, other]
  // An end that came out empty becomes an empty list, which flatMap dissolves, so the result has
  // none, one or two stops.
  return ends.flatMap(end => end || [])
}

/** Pictures come as a list or as a text with commas. */
const paths = (value?: string[] | string | null) =>
  (typeof value === 'string' ? value.split(',') : (value ?? [])).filter(Boolean)

/** The pictures of an errand that can be looked at. */
export function albums(order: RunOrder, seesOwn: boolean) {
  const { fields, images } = order
  // Albums without pictures are filtered out at the end, so handing over an empty list is enough
  // to hide the customer's own.
  return [
    { caption: runnerText(order, t('QSQHTP')), pictures: paths(fields.rider_pickup_images) },
    { caption: runnerText(order, t('QSWCTP')), pictures: paths(fields.rider_complete_images) },
    { caption: t('CkCZTP'), pictures: seesOwn ? paths(images) : [] },
  ].filter(({ pictures }) => pictures.length)
}
