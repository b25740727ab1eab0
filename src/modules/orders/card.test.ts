/*
 * Checks the cards of live and archived orders from the server's rows to the words on screen. Most
 * cases go through read(), which runs a row through listedOrders first, so they cover the
 * conversion of codes sent as strings as well as the rules for states and buttons.
 */
import { expect, it } from 'vitest'
import {
  archivedCardButtons,
  archivedOrders,
  cardButtons,
  cardState,
  listedOrders,
  type OrderLine,
  type OrderRow,
} from '.'

type Row = Partial<OrderRow>
type Part = Partial<NonNullable<OrderRow['shops']>[number]>

/**
 * The order is spread last: a case that sets `shops` replaces the default shop, and `part` is then
 * lost.
 */
const row = (order: Row, part: Part = {}) =>
  ({
    status: 30,
    order_type: 1,
    goods: [],
    shops: [{ status: 10, shop_info: { phone: '1' }, ...part }],
    ...order,
  }) as OrderRow

const read = (order: Row, part?: Part) => listedOrders([row(order, part)])[0]
const refunding = { refund_status: '10' }

// The pairs pin the order of the rows in cardState. With the same refund, type 1 at status 10
// reads as refunding but type 5 as waiting to be shipped; at 25 a shop that has not accepted a
// type 2 order comes before the refund.
it.each<[Row, Part, string]>([
  [{ status: '0' }, {}, '待支付'],
  [{ status: 10 }, refunding, '订单正在退款'],
  [{ status: 10, order_type: '5' }, refunding, '待商家发货'],
  [{ status: 10, order_type: 3 }, refunding, '待骑手接单'],
  [{ status: 25, order_type: 2 }, { status: '0', ...refunding }, '商家未接单'],
  [{ status: 20 }, { status: 0, ...refunding }, '订单正在退款'],
  [{ status: 25, order_type: 2 }, {}, '进行中'],
  [{ status: 28, order_type: 5 }, {}, '骑手正在派送'],
  [{ status: 26, order_type: 3 }, {}, ''],
  [{ status: 15 }, {}, ''],
  [{ status: 30 }, refunding, '已完成'],
  [{ status: 99 }, {}, '已取消'],
  [{ status: 102 }, {}, '已退款'],
])('words the state of %j with %j as "%s"', (order, part, words) => {
  expect(cardState(read(order, part))).toBe(words)
})

const captions = (order: Row, part?: Part) =>
  cardButtons(read(order, part))
    .map(({ caption }) => caption)
    .join(' ')

// Captions are joined in display order, so a case fails on a wrong order as well as on a wrong
// set.
it.each<[Row, Part, string]>([
  [{ status: '0' }, {}, '立即支付 取消订单'],
  [{ status: 5 }, {}, '再来一单 邀请好友拼团'],
  [{ show_link_btn: true }, { show_buyer_can_receive: '1' }, '取餐 联系客服 评价晒单 再来一单'],
  [{ status: '40', show_link_btn: '0' }, {}, '查看评价 再来一单'],
  [{ status: 30, has_refund: '1' }, {}, '再来一单'],
  [{ status: 40, has_refund: 1 }, {}, '再来一单'],
])('offers for %j with %j: %s', (order, part, offered) => {
  expect(captions(order, part)).toBe(offered)
})

const lines = (...goods: object[]) => ({ goods: goods as OrderLine[] })
/**
 * Puts the deal on the goods of a line, where it is looked up, and not on the line itself.
 */
const sold = (market_type: number) => ({ good_info: { market_type } })

// A set meal blocks from the second line too, whereas a deal or a member price there does not. A
// member price of '0.00' is none.
it.each<[Row, Part, boolean]>([
  [{}, { is_car_pocket: '1' }, false],
  [{ local_group_good_id: '7' }, {}, false],
  [{ market_type: '100' }, {}, false],
  [lines({ type: 'LOCAL_GROUP' }), {}, false],
  [lines(sold(2)), {}, false],
  [lines(sold(6)), {}, false],
  [lines(sold(99)), {}, false],
  [lines({ shop_vip_money: '0.50' }), {}, false],
  [lines({}, { type: 'GROUP' }), {}, false],
  [lines({ ...sold(1), shop_vip_money: '0.00' }), {}, true],
  [lines({}, { ...sold(4), shop_vip_money: '0.50' }), {}, true],
])('offers to repeat %j with %j: %s', (order, part, isOffered) => {
  expect(captions(order, part).includes('再来一单')).toBe(isOffered)
})

it('leaves out the rows that lack shops or goods', () => {
  // An explicit undefined overrides the default of row(), which leaving the key out would not.
  const rows = [{ shops: undefined }, { shops: [] }, { goods: undefined }, { id: 4 }]
  expect(listedOrders(rows.map(order => row(order))).map(({ id }) => id)).toEqual([4])
})

// A private number only replaces a phone that exists: an empty one stays empty, and an empty
// private number replaces nothing.
it('calls every shop that has a phone by the private number', () => {
  const shops = ['', '2'].map(phone => ({ shop_info: { phone } })) as OrderRow['shops']
  const phones = (order: Row) => read(order).shops.map(({ shop_info }) => shop_info.phone)
  expect(phones({ shops, business_private_phone: '170' })).toEqual(['', '170'])
  expect(phones({ shops, business_private_phone: '' })).toEqual(['', '2'])
})

// Archived rows carry one shop in order_shop and shop_info instead of a list, and archivedOrders
// must build `shops` from them. Goods in pockets end up in one flat list, and an empty array for
// `pocket` counts as no goods.
it('shows an archived order like a live one, also where its shop is gone', () => {
  const pocket = {
    pockets: [
      { name: '甲', goods: [{ title: '面' }] },
      { name: '乙', goods: [] },
    ],
  }
  const rows = [
    { order_shop: { pay_money: '8' }, shop_info: { id: 3, phone: '1' }, goods: [], pocket },
    { shop_info: null, goods: [{ title: '茶' }] },
    { pocket: [] },
  ]
  const base = { status: '30', business_private_phone: '170' }
  const [noodles, tea, nothing] = archivedOrders(
    rows.map(order => ({ ...base, ...order })) as Parameters<typeof archivedOrders>[0],
  )
  expect(noodles.shops).toMatchObject([{ shop_id: 3, pay_money: '8', shop_info: { phone: '170' } }])
  expect([noodles, tea, nothing].map(({ goods }) => goods.map(({ title }) => title))).toEqual([
    ['面'],
    ['茶'],
    [],
  ])
  // Without its shop the order can still be reviewed; the contact button is absent because
  // show_link_btn is not set.
  expect(archivedCardButtons(tea).map(({ caption }) => caption)).toEqual(['评价晒单'])
})
