/*
 * Turns a shop's flags and amounts into lists of rules, each with a threshold and what it brings.
 * A perk that the shop doesn't offer becomes an empty list, never a missing field. perksOf puts
 * the lists together from the helpers above it.
 */
import type { ShopRecord } from './catalogue'

const returned = (money: number, off: number, num: number, name: string) => ({
  money,
  coupons: [{ coupon: { name: `${off}元${name}`, money: off }, num }],
})

const fromAnyOrder = ({ start_price }: ShopRecord, money: number) =>
  money ? [{ min: start_price, money }] : []

/** A shop's free gifts are the cheapest goods on its menu. */
function giftGroups({ shop_gift_status, goods }: ShopRecord) {
  if (!shop_gift_status) return []
  // Prices are converted to numbers before they are compared, and toSorted works on a copy, so the
  // menu keeps its order. A shop with one good offers it at both thresholds.
  const cheapest = goods
    .toSorted((one, other) => Number(one.price) - Number(other.price))
    .map(({ id, title, unit, image }) => ({
      good_id: id,
      good: { title, unit, image },
      quantity: 1,
    }))
  return [
    { min_money: 30, goods: cheapest.slice(0, 1) },
    { min_money: 60, goods: cheapest.slice(0, 2) },
  ]
}

/** The rules for the perks shown on a shop's card, lowest threshold first. */
export const perksOf = (shop: ShopRecord) => ({
  shop_gift_groups: giftGroups(shop),
  sub_delivers: fromAnyOrder(shop, shop.sub_deliver_min),
  reduce_ridefees: fromAnyOrder(shop, shop.reduce_ridefee_max),
  agency_shop_pay_return_config: {
    rules: shop.extra.open_agency_pay_return_coupon
      ? [returned(35, 3, 1, '外卖红包'), returned(60, 3, 2, '外卖红包')]
      : [],
  },
  shop_pay_return_config: {
    rules: shop.extra.open_shop_pay_return_coupon ? [returned(60, 8, 1, '回头客券')] : [],
  },
})
