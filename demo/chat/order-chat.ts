import type { Order } from '../orders/records'
import { records, written, type Operator } from '../protocol/operator'
import { openGroup, write, type Group } from './records'

const orderChats = records('orderChats', () => new Map<number, Group>())

const summary = ({ id, created_at, priced, sent }: Order) => ({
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

/** An order's chat, which is opened when its buyer first enters it. */
export function chatOf(operator: Operator, order: Order) {
  const known = orderChats(operator).get(order.id)
  if (known) return known
  const group = openGroup(operator, order.priced.shop.name, [order.uid], summary(order))
  write(operator, group, { content: '您好，这一单有任何问题，都可以在这里告诉我们。' })
  orderChats(operator).set(order.id, group)
  return group
}
