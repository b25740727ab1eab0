/*
 * Builds the group-meal channel from the shops of the customer's zone: a filtered and sorted list
 * of meals, a few recommended shops, and groups to join nearby. Goods are paired with their shops
 * first, because filters and output need both. The list and the nearby groups describe a meal
 * through the same function.
 */
import { mealCates } from '../deals/offers'
import { boughtIn, offerNow } from '../deals/left'
import type { Call } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import type { Good, ShopRecord } from '../shops/catalogue'
import { byOrder, metresTo, sellerOf, shopsOfZone, shownShop } from '../shops/search'
import { visitor } from '../users/records'
import { openGroups } from './neighbours'
import { groupShown } from './records'

/** What the channel of group meals lists for a zone. */

export const cates = Object.entries(mealCates).map(([name, picture], index) => ({
  id: index + 1,
  name,
  icon: `/tags/${picture}.png`,
}))

interface Meal {
  shop: ShopRecord
  good: Good
}

/**
 * Lets through only goods with a groupon, which is what makes the later uses of groupon! valid.
 */
const mealsOf = (shop: ShopRecord): Meal[] =>
  shop.goods.filter(({ groupon }) => groupon).map(good => ({ shop, good }))

const isOnSale = ({ good }: Meal) => good.status === 0

const goodShown = ({ id, title, image, price }: Good) => ({ id, title, image, price })

/**
 * The count of successes starts from half the monthly sales and adds what was bought here: 85
 * sales and 2 bought give 43 + 2 = 45.
 */
function mealShown({ shop, good }: Meal, operator: Operator) {
  return {
    ...offerNow(operator, good, 'groupon')!,
    success_count: Math.round(good.monthly_sales / 2) + boughtIn(operator, good, 'groupon'),
    good: goodShown(good),
    shop: sellerOf(shop),
  }
}

/**
 * Maps the app's sort field to the wording that byOrder reads. Only these three keys are
 * translated.
 */
const orders: Record<string, string> = {
  success_count: 'success_count desc',
  price: 'price asc',
  people_count: 'people_count asc',
}

export function meals(call: Call) {
  const { cate_id, shop_id, keyword = '', sort = '' } = call.fields
  // The app sends an id but goods carry the category's name. An unknown id gives undefined, which
  // switches the filter off.
  const cate = cates.find(({ id }) => String(id) === cate_id)?.name
  return shopsOfZone(call)
    .filter(({ id }) => !shop_id || String(id) === shop_id)
    .flatMap(mealsOf)
    .filter(isOnSale)
    .filter(({ good }) => !cate || good.groupon!.cate === cate)
    .filter(({ good, shop }) => `${good.title} ${shop.name}`.includes(keyword.trim()))
    .map(meal => mealShown(meal, call.operator))
    .toSorted(byOrder(orders[sort]))
}

const RECOMMENDED = 3

/** The shops with the most group meals. */
export const recommended = (call: Call) =>
  shopsOfZone(call)
    .toSorted(byOrder('groupon_count desc'))
    .slice(0, RECOMMENDED)
    .map(shop => ({
      ...shownShop(shop, call),
      groupon_goods: mealsOf(shop)
        .filter(isOnSale)
        .map(({ good }) => ({ good: goodShown(good), price: good.groupon!.price })),
    }))

/** A group of each meal that the customer could join, the nearest shop first. */
export function nearbyGroups(call: Call) {
  const { operator } = call
  // A visitor's uid is undefined and matches no member, so no group is left out for them.
  const uid = visitor(call)?.uid
  return shopsOfZone(call)
    .toSorted((one, other) => metresTo(one, call) - metresTo(other, call))
    .flatMap(mealsOf)
    .flatMap((meal, at) => {
      // Asking for open groups can itself add neighbours' groups to the store.
      const foreign = openGroups(operator, meal.good).filter(
        ({ members }) => !members.some(({ user_id }) => user_id === uid),
      )
      // The meal's position varies which group is shown: with three groups, meal 4 gets the one at
      // index 1. With none, the divisor 1 avoids a remainder by zero, the result is undefined and
      // the meal is dropped.
      const group = foreign.at(at % (foreign.length || 1))
      // success_count moves under groupon. groupShown is spread last, so its good replaces the
      // meal's.
      const { success_count, ...shown } = mealShown(meal, operator)
      return group
        ? { ...shown, ...groupShown(group, operator.now()), groupon: { success_count } }
        : []
    })
}
