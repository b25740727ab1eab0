/*
 * Checks what the archive changes when it reads an order and tells of it, with one paid order as
 * the base of each case.
 */
import { expect, it } from 'vitest'
import { archive, lastRider, readArchived, type OrderReply } from '.'

const read = (more: Partial<OrderReply>) =>
  readArchived({
    id: 1,
    order_id: '1',
    pay_id: 2,
    status: '30',
    pay_status: 1,
    pay_type: 0,
    order_type: 1,
    od_mode: 1,
    market_type: 0,
    total_price: '9.00',
    created_at: 1,
    shops: [
      { shop_id: 3, shop_info: { id: 3, name: '面馆', phone: '1' }, status: 25, pay_money: 9 },
    ],
    ...more,
  })

// From 30 to 98 the line is the welcome, whatever the title; from 99 on orderLine words it.
// Statuses without an entry in the table get an empty title.
it.each([
  [25, '骑手已接单', ''],
  [28, '', ''],
  [40, '订单已评价', '欢迎使用老城服务，期待再次光临！'],
  [99, '订单已取消', '订单超时自动取消，请重新下单'],
  [103, '', ''],
])('tells of the status %i: %s %s', (status, title, line) => {
  const order = read({ status })
  expect([archive.title(order), archive.line(order, { name: '老城' })]).toEqual([title, line])
})

it('knows the first runner only, and no private numbers', () => {
  // The reply still carries a second runner and both private numbers; readArchived must overwrite
  // them before readOrder sees them.
  const order = read({
    rider: { uid: 1, mobile: '1' },
    sec_rider: { uid: 2, mobile: '2' },
    rider_private_phone: '95',
    business_private_phone: '96',
  })
  expect(lastRider(order)).toMatchObject({ uid: 1, mobile: '1' })
  expect(order.shops[0].shop_info.phone).toBe('1')
})

it('shows a complaint that was filed, and takes no new one', () => {
  const buttons = (has_complaint: number, show_complaint_btn = 1) =>
    archive.buttons(read({ has_complaint, show_complaint_btn }), {}).length
  // Both flags are needed: the server's permission to show the button and a complaint that exists.
  expect([buttons(1), buttons(0), buttons(1, 0)]).toEqual([1, 0, 0])
})
