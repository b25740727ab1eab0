import { bookOf } from '../addresses/records'
import type { Call } from '../protocol/call'
import { Operator, records } from '../protocol/operator'
import { GRANTED } from '../refunds/records'
import { shopById } from '../shops/storefront'
import { signIn, users } from '../users/records'
import { priceOrder } from './pricing'
import { orders, type Order } from './records'
import { seeds, type Seed } from './seeds'

/**
 * Prices the order with another operator, set to its day, so that later changes to shops don't
 * affect it. A catalogue is slow to build, so only an order that alters one gets its own.
 */
function placed(
  shared: Operator,
  { at, shop, goods, remarks, sent, soldThen, ...rest }: Seed,
  id: number,
  now: number,
): Order {
  const time = at(now)
  const operator = soldThen ? new Operator() : shared
  operator.ahead += time - operator.now()
  const { uid, token } = signIn(operator, users(operator)[0])
  const [{ name, phone, area, content, position }] = bookOf(operator, uid)
  const lines = Object.entries(goods).map(([title, quantity]) => {
    const good = shopById({ operator }, String(shop)).goods.find(good => good.title === title)!
    Object.assign(good, soldThen)
    return {
      id: good.id,
      quantity,
      spec_id: good.specs.at(-1)?.id ?? 0,
      taste_ids: Object.values(good.tastes).map(([first]) => first.id),
      groups: good.group.map(({ group_items }) => ({ item_id: group_items[0].id, quantity: 1 })),
    }
  })
  const fields: Order['sent'] = {
    kind: '0',
    name,
    phone,
    address: `${area}「${content}」`,
    position,
    shops: JSON.stringify([{ id: shop, remarks }]),
    goods: JSON.stringify(lines),
    ...sent,
  }
  return {
    id,
    uid,
    pay_id: id + 5_000_000,
    priced: priceOrder({ operator, token, fields, mode: operator.mode } as Call),
    sent: fields,
    pay_type: id % 2 ? 0 : 1,
    created_at: time,
    paid_at: time + 14,
    cancelled_at: rest.refund?.status === GRANTED ? time + 14 + rest.refund.decided! : 0,
    ...rest,
  }
}

export const pastOrders = records('pastOrders', operator => {
  const then = new Operator()
  const now = operator.now()
  return Object.entries(seeds).map(([id, seed]) => placed(then, seed, Number(id), now))
})

export const allOrders = (operator: Operator) => [...orders(operator), ...pastOrders(operator)]
