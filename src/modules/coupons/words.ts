import { code } from '@/common/values'
import type { Coupon } from './coupon'

type Words = [condition: string, value: string]

interface Kind {
  above: Words
  none: Words
}

interface Place {
  money: Kind
  discount: Kind
  /** If missing, a random coupon is worded like one of a fixed amount. */
  random?: Kind
}

const inBatch: Kind = { above: ['满n可用', 's元'], none: ['无门槛券', 's元'] }

const offers = {
  money: { above: ['满n减', 'n'], none: ['无门槛券', '¥n'] },
  discount: { above: ['满n元', 's折'], none: ['折扣券', 'n折'] },
} satisfies Place

const expandable: Kind = { above: ['满s使用', 's元'], none: ['无门槛', 's元'] }
const expansion: Kind = { above: ['满s使用', '¥s'], none: ['无门槛', '¥s'] }
const packet: Kind = { above: ['满s可用', 's元'], none: ['无门槛优惠券', 's元'] }

/**
 * The wording of coupons in each part of the app. "n" stands for an amount without trailing zeros
 * and "s" for the amount as sent: the threshold in the condition, the coupon's amount in the value.
 * A condition may name the discount, too, as "d".
 */
const places = {
  /** Coupons on offer, whose condition and value are shown as one line. */
  offer: {
    ...offers,
    random: { above: ['满n最高可减', 'n'], none: ['最高可减', '¥n'] },
  },
  /** The customer's unused coupons. */
  held: offers,
  /** Coupons offered by a shop. */
  shop: {
    money: { above: ['满n可用', '¥n'], none: ['无门槛券', '¥n'] },
    discount: { above: ['满n可用', 's折'], none: ['折扣券', 's折'] },
  },
  /** Coupons that come with a membership. */
  pack: {
    money: { above: ['满n元使用', 'n元'], none: ['无门槛券', 'n元'] },
    discount: { above: ['满n元使用', 's折'], none: ['无门槛券', 's折'] },
  },
  /** Batches to claim from. */
  batch: {
    money: inBatch,
    discount: { above: ['满n可用', 's折'], none: ['无门槛券', 's折'] },
    random: inBatch,
  },
  /** What was claimed from a batch. */
  claimed: {
    money: { above: ['满s可用', 's元'], none: ['无门槛券', 's元'] },
    discount: { above: ['满s可用', 's折'], none: ['无门槛券', 's折'] },
  },
  /** Coupons that come with the savings card. */
  card: {
    money: { above: ['满s元可用', '¥s'], none: ['无门槛', '¥s'] },
    discount: { above: ['满s打d折', 's折'], none: ['无门槛', 's折'] },
  },
  /** The customer's coupons in the checkout. */
  order: {
    money: { above: ['满¥n使用', '¥n'], none: ['无门槛', '¥n'] },
    discount: { above: ['满¥n使用', 's折'], none: ['无门槛', 's折'] },
  },
  /** The customer's wallet. */
  wallet: {
    money: { above: ['满n元使用', '¥s'], none: ['无门槛券', '¥s'] },
    discount: { above: ['满n元使用', 's折'], none: ['无门槛券', 's折'] },
  },
  /** Coupons that can be expanded, in their list and in its dialogs. Discounts can't be. */
  expandable: { money: expandable, discount: expandable },
  expansion: { money: expansion, discount: expansion },
  /** Coupons from red packets. */
  packet: { money: packet, discount: packet },
} satisfies Record<string, Place>

export type CouponPlace = keyof typeof places

function read({ kind, money, discount, random_max_money }: Coupon, place: Place) {
  if (code(kind) === 2) return { words: place.discount, amount: discount }
  if (code(kind) === 3 && place.random) return { words: place.random, amount: random_max_money }
  return { words: place.money, amount: money }
}

const fill = (text: string, amount: unknown) =>
  text.replace('n', String(Number(amount ?? 0))).replace('s', String(amount ?? ''))

export function couponWords(coupon: Coupon, place: CouponPlace) {
  const { words, amount } = read(coupon, places[place])
  const [condition, value] = Number(coupon.min_money) > 0 ? words.above : words.none
  return {
    condition: fill(condition, coupon.min_money).replace('d', String(coupon.discount ?? '')),
    value: fill(value, amount),
  }
}

/** When the coupons that an order earns arrive. */
export const returnedWhen = (type?: string) =>
  type === 'done' ? '完成订单后返券' : '支付成功后返券'
