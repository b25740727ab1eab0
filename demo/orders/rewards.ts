import { give, terms } from '../coupons/records'
import type { Operator } from '../protocol/operator'
import { perksOf } from '../shops/perks'
import { cents } from './basket'
import type { Priced } from './pricing'

/** The highest step that a sum has reached, and the yuan that are missing to the next. */
function climb<Step>(steps: Step[], from: (step: Step) => number, sum: number) {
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

/** The gifts and coupons that an order earns, as the checkout gets them. */
export function rewardsReply(priced: Priced) {
  const { shop_gift_groups } = perksOf(priced.shop)
  const gifts = climb(shop_gift_groups, ({ min_money }) => min_money, priced.goods)
  const returns = Object.entries(returnsOf(priced)).flatMap(([giver, { reached, missing }]) => [
    [
      `${giver}_order_pay_return_coupons`,
      reached?.coupons.map(({ coupon, num }) => ({ name: coupon.name, num })) ?? [],
    ],
    [`${giver}_order_pay_return_type`, 'pay'],
    [`${giver}_order_pay_return_diff_money`, missing],
  ])
  return {
    shop_gift_groups,
    shop_gift_group_full: gifts.reached,
    shop_gift_group_margin: gifts.missing,
    ...Object.fromEntries(returns),
  }
}

/** Lays the coupons that a paid order has earned into its buyer's wallet. */
export function returnCoupons(operator: Operator, priced: Priced) {
  for (const [giver, { reached }] of Object.entries(returnsOf(priced))) {
    const from = giver === 'shop' ? { id: 42, shop_id: priced.shop.id } : { id: 41, shop_id: 0 }
    for (const { coupon, num } of reached?.coupons ?? []) {
      const given = { ...from, ...terms(coupon.name, { money: coupon.money.toFixed(2) }) }
      for (let count = 0; count < num; count++) give(operator, priced.user.uid, given)
    }
  }
}
