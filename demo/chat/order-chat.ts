/*
 * Opens a chat group for a takeout order, with its buyer as member and the shop as staff, joined
 * by the rider once there is one. Staff and stage are worked out on every call, so the group keeps
 * up with the order; the topic is fixed at opening.
 */
import { progress } from '../orders/progress'
import type { Order } from '../orders/records'
import { shownOrder } from '../orders/shown'
import { written, type Operator } from '../protocol/operator'
import { openGroup, type Person, type Stage, type Topic } from './records'

const topic = ({ id, created_at, priced, sent }: Order): Topic => ({
  type: 'takeout',
  current_type: 'order',
  id,
  meal_number: String(id % 100),
  type_name: '外卖订单',
  created_at: written(created_at),
  user_info: { name: sent.name },
  good_list: priced.lines.map(({ good, quantity }) => ({ title: good.title, quantity })),
  remarks: priced.wish.remarks ?? '',
})

/** The uid of a shop's chat account follows this one. */
const SHOPS = 50_000

function staffOf(operator: Operator, order: Order): Person[] {
  const { id, name, image_url } = order.priced.shop
  const shop: Person = { uid: SHOPS + id, nick_name: name, avatar_url: image_url, role: 'shop' }
  const rider: Partial<Person> = shownOrder(operator, order).rider
  // The shop stays first, which makes it the one to answer when a role has nobody.
  return rider.uid ? [shop, { ...(rider as Person), role: 'rider' }] : [shop]
}

function stageOf(operator: Operator, order: Order): Stage {
  // Below 30 the status alone doesn't tell whether the food has left, so `part` decides: from 20
  // on it is on its way.
  const { status, part } = progress(order, operator.now())
  if (status >= 100) return 'over'
  if (status >= 30) return 'brought'
  return part >= 20 ? 'coming' : 'waiting'
}

/** Opens the chat of an order's buyer with its shop and, later, its runner. */
export const openOrderChat = (operator: Operator, order: Order) =>
  openGroup(operator, {
    name: order.priced.shop.name,
    members: [order.uid],
    staff: () => staffOf(operator, order),
    stage: () => stageOf(operator, order),
    content: topic(order),
  })
