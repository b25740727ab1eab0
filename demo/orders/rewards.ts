import { give, terms } from '../coupons/records'
import type { Operator } from '../protocol/operator'
import { perksOf } from '../shops/perks'
import { cents } from './basket'
import type { Priced } from './pricing'

/** The highest tier that a sum has reached, and the yuan still needed for the next. */
export function climb<Step>(steps: Step[], from: (step: Step) => number, sum: number) {
  const next = steps.find(step => cents(from(step)) > sum)
  return {
    reached: steps.findLast(step => cents(from(step)) <= sum),
    missing: next ? (cents(from(next)) - sum) / 100 : 0,
  }
}

function returnsOf({ shop, goods }: Priced) {
  const perks = perksOf(shop)
  return {
    agency: climb(perks.agency_shop_pay_return_config.rules, ({ money }) => money, goods),
    shop: climb(perks.shop_pay_return_config.rules, ({ money }) => money, goods),
  }
}

const giftsOf = ({ shop, goods }: Priced) =>
  climb(perksOf(shop).shop_gift_groups, ({ min_money }) => min_money, goods)

const named = ({ reached }: ReturnType<typeof returnsOf>['shop']) =>
  reached?.coupons.map(({ coupon, num }) => ({ name: coupon.name, num })) ?? []

/** The gifts and coupons that an order earns, as the checkout gets them. */
export function rewardsReply(priced: Priced) {
  const gifts = giftsOf(priced)
  const { agency, shop } = returnsOf(priced)
  return {
    shop_gift_groups: perksOf(priced.shop).shop_gift_groups,
    shop_gift_group_full: gifts.reached,
    shop_gift_group_margin: gifts.missing,
    agency_order_pay_return_coupons: named(agency),
    agency_order_pay_return_type: 'pay',
    agency_order_pay_return_diff_money: agency.missing,
    shop_order_pay_return_coupons: named(shop),
    shop_order_pay_return_type: 'pay',
    shop_order_pay_return_diff_money: shop.missing,
  }
}

/** The gifts and coupons that an order earns, as the order screens get them. */
export function rewardsShown(priced: Priced) {
  const { agency, shop } = returnsOf(priced)
  return {
    shop_gift_goods: giftsOf(priced).reached?.goods ?? [],
    pay_return_coupon: {
      agency: named(agency),
      agency_order_pay_return_type: 'pay',
      shop: named(shop),
      shop_order_pay_return_type: 'pay',
    },
  }
}

/** Puts the coupons that a paid order has earned into its buyer's wallet. */
export const returnCoupons = (operator: Operator, priced: Priced) =>
  Object.entries(returnsOf(priced)).flatMap(([giver, { reached }]) => {
    const { id, name, image_url } = priced.shop
    const from =
      giver === 'shop' ? { id: 42, shop_id: id, shop: { name, image_url } } : { id: 41, shop_id: 0 }
    return (reached?.coupons ?? []).flatMap(({ coupon, num }) => {
      const given = { ...from, ...terms(coupon.name, { money: coupon.money.toFixed(2) }) }
      return Array.from({ length: num }, () => give(operator, priced.user.uid, given))
    })
  })
