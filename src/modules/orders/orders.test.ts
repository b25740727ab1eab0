/*
 * Runs the order module on replies shaped as the server sends them and compares the words,
 * buttons, amounts and map points it gives. A case names just the fields it is about; `read` adds
 * the rest and passes the reply through `readOrder`, so the functions under test get what the
 * screens get. Codes are given now as numbers and now as text, since the server may send either.
 * The Chinese texts are compared literally, so rewording a locale entry or a status table can fail
 * a case here.
 */
import { expect, it } from 'vitest'
import {
  arrivalTime,
  choiceRows,
  deliveryNote,
  feeRows,
  groupState,
  lastRider,
  offersChat,
  orderButtons,
  orderLine,
  orderTitle,
  pocketsOf,
  promisedTime,
  readOrder,
  refundBars,
  refundedAmount,
  shownRider,
  tracking,
  type OrderLine,
  type OrderReply,
} from '.'

type Part = Partial<OrderReply['shops'][number]>

/**
 * By default the order is paid and brought by a runner, and its shop has not accepted it yet (25,
 * type 1, part 0). `shops` stands after the spread of `order` and would replace any shops given
 * there, so changes to the shop go through `part`. That spread is shallow: a `shop_info` in `part`
 * replaces the default one whole.
 */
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
/**
 * The zone has no `site_name`, so the greeting falls back to its `name`: 欢迎使用, 老城, 服务.
 */
const welcome = '欢迎使用老城服务'

// With `od_mode` 2 the shop counts as delivering although its part is still at 0, because that
// rule comes before those that look at the part. In the group row, 3 people needed less 1 present
// leaves 2.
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
  [{ order_type: 2 }, { status: 10 }, '商家已接单', `${welcome} 商家已接单`],
  [{}, {}, '骑手正赶往商家', `${welcome} 骑手正赶往商家`],
  [{ status: 10, order_type: 5 }, {}, '待商家发货', welcome],
  [
    { status: 5, groupon_open: { people_count: '3', good_quantity: 1, members: [] } },
    {},
    '拼团中',
    '还差2人拼团成功',
  ],
  [{ status: 28 }, {}, '骑手正在派送', `${welcome}订单正在配送中`],
  [{ status: 28, order_type: 3 }, {}, '', ''],
  [{ status: 99 }, {}, '订单已取消', '订单超时自动取消，请重新下单'],
  [{ status: 100 }, {}, '订单已取消', '如有需要，请重新下单'],
])('tells where the order %j with the part %j stands', (order, part, title, line) => {
  expect([orderTitle(read(order, part)), orderLine(read(order, part), zone)]).toEqual([title, line])
})

it('offers what the state allows', () => {
  // Keeps the order of the buttons, so the expectations below also fix their sequence.
  const offered = (order: Partial<OrderReply>, part?: Part, settings = {}) =>
    orderButtons(read(order, part), settings).map(({ action }) => action)
  expect(offered({ status: '0' })).toEqual(['cancel', 'payment'])
  expect(offered({ status: 99 })).toEqual(['againOrder'])
  expect(offered({ status: 5, show_complaint_btn: 1 })).toEqual(['addComplaint', 'appShare'])
  expect(offered({}, { show_refund_btn: '1' })).toEqual(['againOrder', 'reimburse'])
  // The operator's setting wins over the shop's part, which still offers the refund.
  expect(offered({}, { show_refund_btn: '1' }, { is_hide_refund_btn: '1' })).toEqual(['againOrder'])
})

const dish = { id: 1, title: '面', price: 9, quantity: 1 }
/**
 * A line like this rules out ordering again when it is alone, but not beside an ordinary line, as
 * the first and last rows below show.
 */
const gathered = { good_info: { ...dish, market_type: '4' } }

// The first row alone may be ordered again. Its '0' and '0.00' are truthy as text, so they have to
// be read as numbers to count as nothing. Every other row has one trait that rules it out; a set
// meal, market type 6 or a `shop_vip_money` of 7.90 does so even beside an ordinary line.
it.each<[Partial<OrderReply>, Part, Partial<OrderLine>[], boolean]>([
  [{ groupon_good_id: '0' }, {}, [{ shop_vip_money: '0.00' }, gathered], true],
  [{ groupon_good_id: 5 }, {}, [{}], false],
  [{ market_type: '100' }, {}, [{}], false],
  [{}, { is_car_pocket: '1' }, [{}], false],
  [{}, {}, [{}, { type: 'GROUP' }], false],
  [{}, {}, [{}, { market_type: '6' }], false],
  [{}, {}, [{}, { shop_vip_money: '7.90' }], false],
  [{}, {}, [{ type: 'LOCAL_GROUP' }], false],
  [{}, {}, [gathered], false],
])('offers the order %j with the part %j and the lines %j again: %s', (order, part, lines, is) => {
  const goods = lines.map(line => ({ ...dish, ...line }))
  const buttons = orderButtons(read(order, { ...part, goods }), {})
  expect(buttons.some(({ action }) => action === 'againOrder')).toBe(is)
})

it.each<[Partial<OrderReply>, Part, string]>([
  [{}, { status: 10 }, '该订单由商家进行配送'],
  [{ platform_run_id: '7' }, { status: 20 }, '该订单是商家下跑腿单，由骑手配送'],
  [{ platform_run_id: 7, platform_run_cancel: '1' }, { status: 10 }, '该订单由商家进行配送'],
  [{}, { status: 0 }, ''],
  [{ status: 30 }, { status: 25 }, ''],
  [{ order_type: 1 }, { status: 10 }, ''],
])('says who delivers the shop’s order %j with the part %j', (order, part, note) => {
  // `order` is spread last so that the final row can turn the order into a runner's, which gets no
  // note.
  expect(deliveryNote(read({ order_type: 2, ...order }, part))).toBe(note)
})

it('counts a group as failed unless it is open or full', () => {
  // A group without a status counts as failed, just like status 3.
  const words = ['1', 2, 3, undefined].map(status => groupState({ status }))
  expect(words).toEqual(['拼团进行中', '拼团成功', '拼团失败', '拼团失败'])
})

it('offers the chat from acceptance until the order is dropped, if the operator has one', () => {
  const offers = (status: number, open_contact_service = '1') =>
    offersChat(read({ status }), { open_contact_service })
  // The arrow function is needed: `filter` would pass the index as the second argument if it were
  // given `offers` itself, and that would replace the default setting.
  expect([0, 5, 10, 40, 99, 101].filter(status => offers(status))).toEqual([10, 40])
  expect(offers(10, '0')).toBe(false)
})

it('follows the last rider, first to the shop and then to the buyer', () => {
  // The empty `third_rider` does not count, so the second rider is the last one, and
  // `rider_private_phone_2` takes the place of that rider's own number.
  const order = {
    position: '121,31',
    rider: { uid: 1, position: '120,31', mobile: '1' },
    sec_rider: { uid: 2, position: '120.5,31', mobile: '2' },
    third_rider: {},
    rider_private_phone_2: '95',
  }
  expect(lastRider(read(order))).toMatchObject({ uid: 2, mobile: '95' })
  const way = (part: Part) =>
    tracking(read(order, part))?.line?.points.map(point => point.longitude)
  // The line starts at the rider's 120.5. It ends at the shop's 120 while the part is at 10, and
  // at the buyer's 121 once it is at 20.
  expect(way({ status: 10 })).toEqual([120.5, 120])
  expect(way({ status: 20 })).toEqual([120.5, 121])
  // The order has passed to a runner who has not reported a position yet.
  const unseen = tracking(read({ ...order, third_rider: { uid: 3 } }))
  // The second rider's position must not stand in for the new runner's, so rider and line are
  // missing while both ends stay.
  expect(unseen).toMatchObject({ rider: undefined, ends: { length: 2 } })
  expect(unseen?.line).toBeUndefined()
  expect(tracking(read({ ...order, order_type: 3 }))).toBeUndefined()
  // This uid on the first rider rules out tracking, although the second rider still has a
  // position.
  expect(tracking(read({ ...order, rider: { uid: 66666666, position: '1,1' } }))).toBeUndefined()
})

it('keeps the rider from customers who must not call them', () => {
  const rider = { uid: 1, mobile: '1' }
  expect(shownRider(read({ rider }), {})?.mobile).toBe('1')
  // The setting hides the whole rider, not just the number. Without the setting the rider is
  // shown.
  expect(shownRider(read({ rider }), { show_rider_phone: '0' })).toBeUndefined()
  expect(shownRider(read({ rider, platform_run_cancel: 1 }), {})).toBeUndefined()
  expect(read({ business_private_phone: '95' }).shops[0].shop_info.phone).toBe('95')
})

/**
 * Built from local time, so it reads 12:40 in whatever time zone the tests run. Dividing by 1000
 * gives the seconds that orders use.
 */
const noon = new Date(2026, 0, 5, 12, 40).getTime() / 1000
const range = { reserve_order_open: 1, zone_promise_range_start_sub_minutes: '10' }

// With ranges on, 12:40 less 10 minutes gives 12:30 as the start. The arrival time uses `et_time`
// first, here 60 seconds later at 12:41, and falls back to the promised time.
it.each<[Partial<OrderReply>, object, string, string]>([
  [{ et_time: noon }, range, '', '2026-01-05 12:30-12:40'],
  [{ et_time: 0 }, range, '', ''],
  [{ promise_time: noon }, range, '2026-01-05 12:30 - 12:40', '2026-01-05 12:30 - 12:40'],
  [
    { promise_time: noon, et_time: noon + 60 },
    { ...range, reserve_order_open: 0 },
    '2026-01-05 12:40:00',
    '2026-01-05 12:41',
  ],
])('says when the order %j comes, with %j', (times, settings, promised, arrival) => {
  const shop_info = { id: 3, name: '', send_limit: '40', min_send_limit: 30 }
  const order = read(times, { shop_info })
  expect([promisedTime(order, settings), arrivalTime(order, settings)]).toEqual([promised, arrival])
})

it('reads goods in a pocket by their own id and choices', () => {
  const large = { id: 1, name: '大份', price: '4' }
  const line = { id: 7, good_id: 8, title: '面', price: 9, quantity: 1, specs: null, groups: null }
  // The choice stands in `params` alone, as the line's own `specs` is null.
  const goods = [{ ...line, params: { specs: [large] } }]
  const first = (is_car_pocket: string) => {
    // The same line is put in both places, so `is_car_pocket` alone makes the difference.
    const order = read({}, { is_car_pocket, goods, pocket: { pockets: [{ name: '甲', goods }] } })
    const [shown] = pocketsOf(order, order.shops[0])[0].lines
    return [shown.good_id, shown.image, choiceRows(shown).flatMap(row => row.items)]
  }
  expect(first('1')).toEqual([7, '/fixed/buyer/no.jpg', ['大份(¥4)']])
  expect(first('0')).toEqual([8, undefined, []])
})

it('names every group of a set meal, and of the free ones what was picked', () => {
  const group = (type: string, name: string, quantity: string) => ({
    type,
    name,
    group_items: [{ title: null, good: { title: '卤蛋' }, add_price: '0', quantity }],
  })
  // The free groups come first here but last in the result. An item picked 0 times is dropped
  // while its group keeps its label, and deleted goods leave an empty name before the quantity.
  const groups = [
    group('FREEDOM', '小菜', '2'),
    group('FREEDOM', '加料', '0'),
    group('FIX', '包含', '1'),
    { type: 'FIX', name: '已下架', group_items: [{ good: null, quantity: '1' }] },
    { type: 'FIX', name: '跑腿代购', group_items: [{ title: '酸梅汤', quantity: 1 }] },
  ]
  expect(choiceRows({ type: 'GROUP', groups } as unknown as OrderLine)).toEqual([
    { label: '包含', items: ['卤蛋 ×1'] },
    { label: '已下架', items: [' ×1'] },
    { label: '跑腿代购', items: ['酸梅汤 ×1'] },
    { label: '小菜', items: ['卤蛋(¥0) ×2'] },
    { label: '加料', items: [] },
  ])
})

it('lists what was paid besides the goods', () => {
  const rows = (order: Partial<OrderReply>, part?: Part) =>
    feeRows(read(order, part), read(order, part).shops[0], {}).map(row => row.label + row.amount)
  // A delivery fee that is discounted to nothing keeps its row, whereas a shop's fee of 0.00 gets
  // none.
  expect(rows({ rider_fee: '2.10', rider_discount: '2.10' })).toEqual(['总配送费¥0.00'])
  expect(rows({ order_type: 2 }, { total_shop_ridefee: '0.00' })).toEqual([])
  const part = { discounts: { coupon_discount: '3.00' }, coupon_item: { discount: '8.5' } }
  expect(rows({ order_type: 3 }, part)).toEqual(['优惠券（8.5折）-¥3.00'])
  const extras = { discounts: null, customize_fee_tags: [{ g: '上楼', i: '步梯', p: 2 }] }
  expect(rows({ order_type: 5, ship_fee: 8 }, extras)).toEqual(['物流配送费用¥8', '上楼(步梯)¥2'])
})

it('puts a refund that is asked for before one of single goods', () => {
  const bar = (part: Part) => {
    // Each case also has a partial refund, so the first two show that the shop's own refund status
    // goes first.
    const order = read({ show_refund_details: '2' }, part)
    return refundBars(order, order.shops[0])[0]
  }
  expect(bar({ refund_status: '10' })).toMatchObject({ text: '退款中 ¥9.00', tone: 'asked' })
  // Reason 77 is not in the table of reasons, so the general word is used.
  expect(bar({ refund_status: 11, refund: { reason: 77 } })?.reason).toBe('退款原因：进行中')
  expect(bar({})?.isPart).toBe(true)
})

it('adds up what was refunded to the cent', () => {
  const refunded = (order_refund_money: object) => refundedAmount(read({ order_refund_money }))
  // Added as plain numbers, 0.1 and 0.2 give 0.30000000000000004, which `toBe` would reject; 10
  // and 20 cents give exactly 0.3.
  expect(refunded({ total_refund_additional: '0.10', total_refund_price: '0.20' })).toBe(0.3)
  // An empty list in place of the amounts means that nothing was refunded.
  expect(refunded([])).toBeUndefined()
})
