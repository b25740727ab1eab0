/*
 * Turns the seeds into finished orders by replaying each one: sign in, read the address book, find
 * the goods on the menu, build the checkout's fields and run them through `priceOrder`. This
 * happens on a separate operator whose clock is moved to the order's time, while groups are added
 * to the operator that asked. Seeds share one such operator unless `soldThen` changes their goods.
 */
import { bookOf } from '../addresses/records'
import { spend } from '../coupons/records'
import { addGroup, neighbour } from '../groups/neighbours'
import { memberOf } from '../groups/places'
import type { Call } from '../protocol/call'
import { Operator, records } from '../protocol/operator'
import { GRANTED } from '../refunds/records'
import { shopById } from '../shops/storefront'
import { signIn, users } from '../users/records'
import { priceOrder, type Priced } from './pricing'
import { orders, type Order } from './records'
import { seeds, type Seed } from './seeds'

/**
 * Seconds from an order's creation to its payment.
 */
const PAID_AFTER = 14

/** The group of a past order, with neighbours beside its buyer. It has the order's id. */
function pastGroup(
  operator: Operator,
  {
    id,
    priced,
    paid_at,
    people_count,
    taken,
    minutes,
  }: Required<Seed>['group'] & {
    id: number
    priced: Priced
    paid_at: number
  },
) {
  // Needs a deal with places. `placed` sends the groupon fields whenever a seed has a group, and
  // without a deal this line throws.
  const { good, places } = priced.deal!
  // `taken` includes the buyer, who has place 0: with 3 taken, neighbours 1 and 2 join the buyer.
  const members = Array.from({ length: taken }, (_, place) =>
    place ? neighbour(place, paid_at) : memberOf(priced.user, 1, paid_at),
  )
  const ended_at = paid_at + minutes * 60
  return addGroup(operator, { id, good, people_count, price: places!.price, ended_at, members })
}

/**
 * Prices the order with another operator, set to its day, so that later changes to shops don't
 * affect it. A catalogue is slow to build, so only an order that alters one gets its own.
 */
function placed(
  shared: Operator,
  today: Operator,
  { at, shop, goods, remarks, sent, soldThen, group, coupon, ...rest }: Seed,
  id: number,
): Order {
  const time = at(today.now())
  const operator = soldThen ? new Operator() : shared
  // Shifts the clock by the difference, forwards or back, because the previous seed left the
  // shared operator at its own time. Signing in and pricing read this clock, so it has to be set
  // first.
  operator.ahead += time - operator.now()
  const { uid, token } = signIn(operator, users(operator)[0])
  const [{ name, phone, area, content, position }] = bookOf(operator, uid)
  const menu = shopById({ operator }, String(shop)).goods
  // Titles must match the menu exactly. One that isn't found throws at `Object.assign` below.
  const bought = Object.keys(goods).map(title => menu.find(good => good.title === title)!)
  const lines = bought.map(good => {
    // Must come before pricing. An undefined `soldThen` changes nothing, which keeps the shared
    // catalogue intact.
    Object.assign(good, soldThen)
    return {
      id: good.id,
      quantity: goods[good.title],
      spec_id: good.specs.at(-1)?.id ?? 0,
      taste_ids: Object.values(good.tastes).map(([first]) => first.id),
      groups: good.group.map(({ group_items }) => ({ item_id: group_items[0].id, quantity: 1 })),
    }
  })
  const coupon_item_id = coupon && spend(operator, uid, id, coupon)
  // The seed's own `sent` comes last and wins. Order 870301 thus replaces kind '0' with '1' and
  // blanks the address.
  const fields: Order['sent'] = {
    kind: '0',
    name,
    phone,
    address: `${area}「${content}」`,
    position,
    shops: JSON.stringify([{ id: shop, remarks, coupon_item_id }]),
    goods: JSON.stringify(lines),
    ...(group && { groupon_good_id: String(bought[0].groupon?.id), groupon_good_quantity: '1' }),
    ...(bought[0].local_group && {
      from_local_group: '1',
      local_group_good_id: String(bought[0].local_group.id),
    }),
    ...sent,
  }
  // The cast hides that only these four members exist, so pricing can't rely on anything else of a
  // call.
  const priced = priceOrder({ operator, token, fields, mode: operator.mode } as Call)
  const paid_at = time + PAID_AFTER
  // A granted refund decided at 81 cancels the order 81 seconds after payment, 95 after creation.
  // As `paid_at` is set too, `progress` reports it as refunded.
  return {
    id,
    uid,
    pay_id: id + 5_000_000,
    priced,
    sent: fields,
    pay_type: id % 2 ? 0 : 1,
    created_at: time,
    paid_at,
    cancelled_at: rest.refund?.status === GRANTED ? paid_at + rest.refund.decided! : 0,
    group: group && pastGroup(today, { id, priced, paid_at, ...group }),
    // Each operator may change its own.
    ...structuredClone(rest),
  }
}

export const pastOrders = records('pastOrders', operator => {
  const then = new Operator()
  // Keys that are whole numbers come out in ascending order, however the seeds are arranged.
  return Object.entries(seeds).map(([id, seed]) => placed(then, operator, seed, Number(id)))
})

export const allOrders = (operator: Operator) => [...orders(operator), ...pastOrders(operator)]
