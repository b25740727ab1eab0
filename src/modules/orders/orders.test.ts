import { expect, it } from 'vitest'
import {
  expectedTime,
  feeRows,
  lastRider,
  orderButtons,
  orderLine,
  orderTitle,
  readOrder,
  refundBar,
  reservedTime,
  tracking,
  type OrderReply,
} from '.'

type Part = Partial<OrderReply['shops'][number]>

const read = (order: Partial<OrderReply>, part: Part = {}) =>
  readOrder({
    id: 1,
    order_id: '1',
    pay_id: 2,
    status: 25,
    pay_status: 1,
    pay_type: 0,
    order_type: 1,
    od_mode: 1,
    market_type: 0,
    total_price: '9.00',
    created_at: 1,
    ...order,
    shops: [
      {
        shop_id: 3,
        shop_info: { id: 3, name: '面馆', coordinate: '120,30', phone: '1' },
        status: 0,
        pay_money: '9.00',
        ...part,
      },
    ],
  })

const zone = { name: '老城' }
const welcome = '欢迎使用老城服务'

it.each<[Partial<OrderReply>, Part, string, string]>([
  [{ status: '10' }, {}, '待骑手接单', welcome],
  [{ status: 10 }, { refund_status: '10' }, '订单正在退款', welcome],
  [{ status: 10, order_type: 3 }, {}, '', welcome],
  [{ order_type: '3' }, {}, '商家未接单', `${welcome} 商家未接单`],
  [{ order_type: 4 }, { status: '10' }, '商家已接单', `${welcome} 商家已接单`],
  [{ order_type: 5 }, {}, '商家未接单', `${welcome} 等待商家接单中`],
  [{}, { refund_status: 10 }, '订单退款中', `${welcome} 订单退款中`],
  [{}, { status: 20 }, '骑手正在派送', `${welcome} 骑手正在派送`],
  [{ order_type: 2, od_mode: 2 }, {}, '商家正在自派送', `${welcome} 商家正在自派送`],
  [{ order_type: 2 }, { status: 20 }, '商家正在派送', `${welcome} 商家正在派送`],
  [{ status: 28 }, {}, '骑手正在派送', `${welcome}订单正在配送中`],
  [{ status: 28, order_type: 3 }, {}, '', ''],
  [{ status: 99 }, {}, '订单已取消', '订单超时自动取消，请重新下单'],
])('tells where the order %j with the part %j stands', (order, part, title, line) => {
  expect([orderTitle(read(order, part)), orderLine(read(order, part), zone)]).toEqual([title, line])
})

it('offers what the state allows', () => {
  const offered = (order: Partial<OrderReply>, part?: Part, settings = {}) =>
    orderButtons(read(order, part), settings).map(({ action }) => action)
  expect(offered({ status: '0' })).toEqual(['cancel', 'payment'])
  expect(offered({ status: 99 })).toEqual([])
  expect(offered({ status: 5, show_complaint_btn: 1 })).toEqual(['addComplaint', 'appShare'])
  expect(offered({}, { show_refund_btn: '1' })).toEqual(['reimburse'])
  expect(offered({}, { show_refund_btn: '1' }, { is_hide_refund_btn: '1' })).toEqual([])
})

it('follows the last rider, first to the shop and then to the buyer', () => {
  const order = {
    position: '121,31',
    rider: { uid: 1, position: '120,31', mobile: '1' },
    sec_rider: { uid: 2, position: '120.5,31', mobile: '2' },
    third_rider: {},
    rider_private_phone_2: '95',
  }
  expect(lastRider(read(order))).toMatchObject({ uid: 2, mobile: '95' })
  const heading = (part: Part) => tracking(read(order, part))?.target?.title
  expect([heading({ status: 10 }), heading({ status: 20 })]).toEqual(['店铺位置', '买家位置'])
  expect(tracking(read({ ...order, order_type: 3 }))).toBeUndefined()
  expect(tracking(read({ ...order, rider: { uid: 66666666, position: '1,1' } }))).toBeUndefined()
})

it('says when the order comes', () => {
  const noon = new Date(2026, 0, 5, 12, 40).getTime() / 1000
  const info = { id: 3, name: '', send_limit: '40', min_send_limit: 30 }
  expect(expectedTime(read({ et_time: noon }, { shop_info: info }))).toBe('2026-01-05 12:30-12:40')
  const range = { zone_promise_range_start_sub_minutes: '10' }
  const reserved = read({ promise_time: noon })
  expect(reservedTime(reserved, range)).toBe('2026-01-05 12:30 - 12:40')
  expect(reservedTime(reserved, {})).toBe('2026-01-05 12:40')
})

it('lists what was paid besides the goods', () => {
  const rows = (order: Partial<OrderReply>, part?: Part) =>
    feeRows(read(order, part), read(order, part).shops[0], {}).map(row => row.label + row.amount)
  expect(rows({ rider_fee: '2.10', rider_discount: '2.10' })).toEqual(['总配送费¥0.00'])
  expect(rows({ order_type: 2 }, { total_shop_ridefee: '0.00' })).toEqual([])
  const part = { discounts: { coupon_discount: '3.00' }, coupon_item: { discount: '8.5' } }
  expect(rows({ order_type: 3 }, part)).toEqual(['优惠券（8.5折）-¥3.00'])
})

it('puts a refund that is asked for before one of single goods', () => {
  const bar = (part: Part) => {
    const order = read({ show_refund_details: '2' }, part)
    return refundBar(order, order.shops[0])
  }
  expect(bar({ refund_status: '10' })).toMatchObject({ text: '退款中 ¥9.00', tone: 'asked' })
  expect(bar({ refund_status: 11, refund: { reason: 77 } })?.reason).toBe('退款原因：进行中')
  expect(bar({})?.isPart).toBe(true)
})
