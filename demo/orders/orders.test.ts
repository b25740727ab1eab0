/*
 * Follows orders through the operator's own endpoints: quoting, placing, paying, delivery,
 * listing, archiving and cancelling. Each test gets a new operator and a signed-in customer, and
 * the helpers `order`, `price` and `place` build on one another to send what the app would send.
 * Payment goes through `payables`, and time passes by commands to the clock. Many expected numbers
 * rest on the seeded catalogue and past orders, so changes to those seeds show up here.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { give, offers, terms, type HeldCoupon } from '../coupons/records'
import { isSeeded } from '../coupons/seeds'
import { command } from '../protocol/control'
import { written } from '../protocol/operator'
import { payables } from '../payment/records'
import { shops, type Good } from '../shops/catalogue'
import { users } from '../users/records'
import { pastOrders } from './past'

const NOODLES = 1001

/**
 * Both are replaced before each test. The helpers read them when called, so they must not be used
 * while tests are still being defined.
 */
let demo: ReturnType<typeof callOperator>
let me: Awaited<ReturnType<typeof demo.signIn>>
/**
 * Searches all shops and takes the first match, so titles used here have to be unique. The `!`
 * hides a mistyped title until a property is read.
 */
const good = (title: string): Good =>
  shops(demo.operator)
    .flatMap(shop => shop.goods)
    .find(row => row.title === title)!

beforeEach(async () => {
  demo = callOperator()
  me = await demo.signIn()
})

interface Asked {
  title: string
  quantity?: number
  dump?: number
  /**
   * Positions in the good's list of specs, of which only the first is sent; `tastes` holds names
   * instead.
   */
  specs?: number[]
  tastes?: string[]
}

/** An order to a place near the noodle shop. */
function order(rows: Asked[], more: object = {}, shop = NOODLES, wish = {}) {
  const goods = rows.map(({ title, quantity = 1, dump = 0, specs = [], tastes = [] }) => {
    const found = good(title)
    // Tastes are grouped in the catalogue, so the groups are flattened before the names are looked
    // up.
    const all = Object.values(found.tastes).flat()
    return {
      id: found.id,
      quantity,
      dump,
      spec_id: specs.map(index => found.specs[index].id)[0] ?? 0,
      taste_ids: all.filter(({ name }) => tastes.includes(name)).map(({ id }) => id),
      groups: [],
    }
  })
  // The order goes to the shop's own position, which keeps the distance at zero and the delivery
  // fee at its basic amount.
  const { coordinate } = shops(demo.operator).find(({ id }) => id === shop)!
  return {
    kind: 0,
    position: coordinate,
    shops: JSON.stringify([{ id: shop, ...wish }]),
    goods: JSON.stringify(goods),
    ...more,
  }
}

const price = (...asked: Parameters<typeof order>) =>
  demo.ask('/order/calculate_price', order(...asked), me)

/** Places an order at the price that the operator quoted for it. */
async function place(...asked: Parameters<typeof order>) {
  // The quote has to come first: `/order/complex` refuses an order whose shown fees are missing,
  // with -203.
  const { data } = await price(...asked)
  const shown = {
    'client_order_fees[0]': data.sum_order_fee,
    'client_rider_fees[0]': data.sum_rider_fee,
  }
  return (await demo.ask('/order/complex', { ...order(...asked), ...shown }, me)).data
}

/** The customer's coupons, except for those of old. */
const held = async () => {
  const { data } = await demo.ask('/coupon/getUserUnUsedCouponsV2', {}, me)
  // Seeded coupons are left out, so an empty list means that nothing given or earned in the test
  // is left.
  return data.filter((coupon: HeldCoupon) => !isSeeded(coupon))
}

// Each total is goods plus packing minus the full reduction. The first makes 25 + 4 + 8 + 1 - 3 =
// 35. In the second, the limit of two leaves the third piece at 22, which makes 33.6 + 22 + 1 =
// 56.6.
it.each<[string, Asked[], number, object]>([
  // Packing is 1 yuan for each order.
  [
    'choices',
    [{ title: '番茄牛腩面', specs: [1], tastes: ['中辣', '加牛肉'] }],
    25 + 4 + 8 + 1 - 3,
    { shop_break: '3.00' },
  ],
  [
    'a special price for two of three',
    [{ title: '红烧牛肉面', quantity: 3, dump: 1 }],
    2 * 16.8 + 22 + 1,
    { shop_break: '0.00' },
  ],
  ['less for more', [{ title: '葱油拌面', quantity: 3 }], 3 * 9.6 + 1, { shop_break: '0.00' }],
  [
    'goods without reduction',
    [{ title: '酱牛肉' }, { title: '重庆小面', quantity: 2 }],
    28 + 27 + 1 - 3,
    { shop_break: '3.00' },
  ],
])('prices %s from its own catalogue', async (_, asked, total, discounts) => {
  const { data } = await price(asked)
  // The sums are made of decimal fractions, which floating-point numbers can't hold exactly, so
  // they are compared closely instead of strictly.
  expect(data.sum_order_fee).toBeCloseTo(total, 5)
  expect(data.discounts).toMatchObject(discounts)
  expect(data.sum_rider_fee).toBe(2)
})

it('holds a shop’s terms against whatever the app asks for', async () => {
  const total = async (...asked: Parameters<typeof order>) =>
    (await price(...asked)).data.sum_order_fee
  // Four special pieces at most, and 0.5 for packing each.
  const lotus = [{ title: '麻辣藕片', quantity: 5, dump: 1 }]
  // The fifth piece costs the ordinary 9: 23.6 + 9 + 2.5 = 35.1.
  expect(await total(lotus, {}, 1401)).toBeCloseTo(4 * 5.9 + 9 + 2.5, 5)
  // Dine-in orders get no full reduction at this shop.
  const peanuts = [{ title: '盐水花生', quantity: 6 }]
  expect(await total(peanuts, { kind: 1, fetch_type: 0 }, 1401)).toBe(36)
  command(demo.operator, { clock: '2030-05-01T12:00:00' })
  for (const title of ['新客尝鲜甜甜圈', '会员曲奇礼盒', '早安三明治'])
    expect((await price([{ title }], {}, 1402)).status).toBe(-200)
})

it('says why it does not take an order', async () => {
  const status = async (...asked: Parameters<typeof order>) => (await price(...asked)).status
  expect(await status([{ title: '卤蛋' }])).toBe(-199)
  // Six pieces are in stock, so seven are refused.
  expect(await status([{ title: '酱牛肉', quantity: 7 }])).toBe(-200)
  // At two in the morning the shop is closed. An order for now gets -201 and one for three o'clock
  // -202, but one for eight o'clock is taken.
  command(demo.operator, { clock: '2030-05-01T02:00:00' })
  const dumplings = [{ title: '韭菜鸡蛋水饺' }]
  expect(await status(dumplings, {}, 1004)).toBe(-201)
  // The text has no time zone, so it is read as local time.
  const at = (time: string) => ({ promise_time: Date.parse(time) / 1000 })
  expect(await status(dumplings, at('2030-05-01T03:00:00'), 1004)).toBe(-202)
  expect(await status(dumplings, at('2030-05-01T08:00:00'), 1004)).toBe(1)
})

it('takes an order at the shown price only, and brings it once it is paid', async () => {
  const asked = order([{ title: '红烧牛肉面', dump: 1 }])
  // The shown fees are missing here, so the order counts as stale.
  expect((await demo.ask('/order/complex', asked, me)).status).toBe(-203)
  const { data } = await demo.ask('/order/calculate_price', asked, me)
  const shown = {
    'client_order_fees[0]': data.sum_order_fee,
    'client_rider_fees[0]': data.sum_rider_fee,
  }
  const made = (await demo.ask('/order/complex', { ...asked, ...shown }, me)).data
  expect(Number(made.total_price)).toBeCloseTo(data.sum_order_fee + data.sum_rider_fee, 5)

  const shownOrder = async () =>
    (await demo.ask('/customer2/getOrderDetail', { _id: made.ids[0] }, me)).data
  expect(await shownOrder()).toMatchObject({
    status: '0',
    pay_status: 0,
    total_price: made.total_price,
  })
  payables.order!.paid(demo.operator, String(made.pay_id), 'messenger')
  // Once paid, the order has no bill any more.
  expect(payables.order!.bill(demo.operator, String(made.pay_id))).toBeUndefined()

  const seen = []
  // The status is read before the clock moves, so the readings are at 0, 30, 60, 90 and 120
  // seconds after payment. At 60 and 90 seconds the order is still in the same state.
  for (let step = 0; step < 5; step++) {
    seen.push((await shownOrder()).status)
    command(demo.operator, { clock: 30 })
  }
  expect(seen).toEqual(['10', '25', '26', '26', '30'])
  const { data: dump } = await demo.ask('/home/getGoodDump', { _id: good('红烧牛肉面').id }, me)
  // One of the two pieces allowed at the special price is used up.
  expect(dump).toEqual({ dump_buys: 1, dump_limit: 2 })
})

it('drops an order that nobody pays', async () => {
  const asked = order([{ title: '番茄牛腩面' }], {
    'client_order_fees[0]': 23,
    'client_rider_fees[0]': 2,
  })
  const { ids } = (await demo.ask('/order/complex', asked, me)).data
  // A number moves the clock on by that many seconds, while text sets it. After 15 minutes without
  // payment the order is dropped.
  command(demo.operator, { clock: 15 * 60 })
  const { data } = await demo.ask('/customer2/getOrderDetail', { _id: ids[0] }, me)
  expect(data.status).toBe('99')
})

it('tells of each order amounts that add up to what was paid', async () => {
  const asked = order([{ title: '农家小炒肉盖饭' }], {}, 1002)
  // Changed fees make sure that the amounts are not right merely because of the usual ones.
  command(demo.operator, { set: { 'shops.1002.delivery_fee': 4, 'shops.1002.sub_deliver_min': 1 } })
  const { data } = await demo.ask('/order/calculate_price', asked, me)
  const shown = {
    'client_order_fees[0]': data.sum_order_fee,
    'client_rider_fees[0]': data.sum_rider_fee,
  }
  expect((await demo.ask('/order/complex', { ...asked, ...shown }, me)).status).toBe(1)

  const rows = (await demo.ask('/order/all', {}, me)).data
  // The seeded orders have to be in the list too, or the loop would check little more than the new
  // one.
  expect(rows.length).toBeGreaterThan(1)
  const sum = (amounts: unknown[]) => amounts.reduce<number>((all, one) => all + Number(one), 0)
  for (const {
    goods,
    shops: [part],
    ...row
  } of rows) {
    // Orders of type 1 carry the delivery cost on the row, less its discount; the others carry it
    // in the part of the shop.
    const delivery =
      row.order_type === '1' ? row.rider_fee - row.rider_discount : part.total_shop_ridefee
    const costs = goods.map((line: Record<string, number>) => line.price * line.quantity)
    const total = sum([...costs, part.packfee, delivery, row.ship_fee])
    // Goods, packing, delivery and shipping, minus all discounts, must give the amount paid.
    expect(total - sum(Object.values(part.discounts))).toBeCloseTo(Number(part.pay_money), 5)
  }
})

it('lists the orders of ten days and the running ones, by status or refund, page by page', async () => {
  // Hides the seeded orders above 870009, so that the lists below stay short enough to spell out.
  for (const order of pastOrders(demo.operator)) order.isDeleted = order.id > 870009
  // Fifty rows are meant to fit everything on one page. `fields` comes later in the object and can
  // therefore set another limit.
  const ids = async (fields: object) =>
    (await demo.ask('/order/all', { limit: 50, ...fields }, me)).data.map(
      ({ id }: { id: number }) => id,
    )
  const all = await ids({ status: -1, has_refund: '' })
  expect(all.slice(0, 2)).toEqual([860001, 870001])
  expect(all).not.toContain(860006)
  // Page 2 with ten rows covers positions 10 to 19 of the whole list.
  expect(await ids({ limit: 10, page: 2 })).toEqual(all.slice(10, 20))
  // Several statuses come as one text, separated by commas.
  expect(await ids({ status: '5,25' })).toEqual([870007, 870009])
  expect(await ids({ status: '', has_refund: 1 })).toEqual([870002, 870003, 870004])

  command(demo.operator, { clock: 10 * 86_400 })
  // Ten days later the age limit removes whatever is over. These two have a status below 30, so
  // they stay.
  expect(await ids({ status: -1 })).toEqual([870007, 870009])
})

it('keeps the orders that are over in the archive, by their days', async () => {
  const ids = async (first: number, last: number, fields = {}) => {
    // The days are taken from the orders themselves, cut down to the date, so the test needs no
    // fixed dates.
    const [from, to] = [first, last].map(id =>
      written(pastOrders(demo.operator).find(order => order.id === id)!.created_at).slice(0, 10),
    )
    const days = { created_at_start: from, created_at_end: to }
    const { data } = await demo.ask('/customer2/getHistoryOrderList', { ...days, ...fields }, me)
    return data.map(({ id }: { id: number }) => id)
  }
  // Both end days count, and the newest order comes first.
  expect(await ids(850001, 850003)).toEqual([850003, 850002, 850001])
  expect(await ids(850001, 860001, { page: 2, limit: 2 })).toHaveLength(2)
  // The voucher of that day can still be used.
  expect(await ids(870007, 870007)).toEqual([860004, 870405])
})

it('takes a shipped order at the shown price, and returns the coupons that it has earned', async () => {
  // The shop has to offer shipping before an order of kind 2 can be tried.
  command(demo.operator, { set: { 'shops.1002.open_ship': 1 } })
  const made = await place([{ title: '农家小炒肉盖饭', quantity: 3 }], { kind: 2 }, 1002)
  // Placing the order earns nothing yet; the two coupons come with the payment.
  expect(await held()).toEqual([])
  payables.order!.paid(demo.operator, String(made.pay_id), 'messenger')
  expect(await held()).toMatchObject([{ money: '3.00' }, { money: '3.00' }])
})

describe('an order that comes to nothing', () => {
  type Made = { ids: number[]; pay_id: number }
  // Tells the operator that the messenger has been paid, without going through its pages.
  const pay = ({ pay_id }: Made) => payables.order!.paid(demo.operator, String(pay_id), 'messenger')
  // Paid orders are cancelled at the default path, unpaid ones at `/order/cancel`.
  const cancel = ({ ids }: Made, path = '/order/cancel_paid') =>
    demo.ask(path, { _id: ids[0], reason: 2, remarks: '点错了' }, me)
  const beefOnMenu = async () =>
    (await demo.ask('/home/searchShopGood', { shop_id: NOODLES, k: '酱牛肉' }, me)).data[0]
      .good_stocks

  it.each<[string, (made: Made) => unknown]>([
    ['is cancelled', made => cancel(made, '/order/cancel')],
    ['is never paid', () => command(demo.operator, { clock: 15 * 60 })],
    [
      'is cancelled after its payment',
      made => {
        pay(made)
        return cancel(made)
      },
    ],
  ])('leaves coupon and stock to the next one when it %s', async (_, end) => {
    const { id } = give(demo.operator, 20001, offers(demo.operator).normal[0])
    // Six pieces are the whole stock, so the next order for beef can only succeed if they come
    // back.
    const allBeef: Parameters<typeof order> = [
      [{ title: '酱牛肉', quantity: 6 }],
      {},
      NOODLES,
      { coupon_item_id: id },
    ]
    const made = await place(...allBeef)
    // The coupon is gone as soon as the order is placed, before any payment.
    expect(await held()).toEqual([])
    const noodles = [{ title: '重庆小面', quantity: 3 }]
    expect((await price(noodles, {}, NOODLES, { coupon_item_id: id })).msg).toBe('优惠券已失效')
    expect(await price([{ title: '酱牛肉' }])).toMatchObject({ status: -200 })
    expect(await beefOnMenu()).toBe(0)

    await end(made)
    // The same coupon is back, recognised by its id, and so are all six pieces. The order is then
    // placed again to show that both can really be used.
    expect(await held()).toMatchObject([{ id }])
    expect(await beefOnMenu()).toBe(6)
    pay(await place(...allBeef))
    expect(await beefOnMenu()).toBe(0)
  })

  it('counts neither as a first order nor against a special price', async () => {
    // Zero means that the customer has not paid for an order yet.
    command(demo.operator, { set: { 'users.20001.is_first': 0 } })
    const special = [{ title: '红烧牛肉面', quantity: 2, dump: 1 }]
    const total = async () => (await price(special)).data.sum_order_fee
    const asNewcomer = await total()
    // Both are placed before either is paid, and the payments follow in this order, so only the
    // first is marked as the first one.
    const [first, second] = [await place(special), await place([{ title: '番茄牛腩面' }])]
    const isNew = () => !users(demo.operator)[0].is_first
    for (const made of [first, second]) pay(made)
    // The newcomer's advantage is gone and both special pieces are used up, so the same basket
    // costs more.
    expect(await total()).toBeGreaterThan(asNewcomer)

    await cancel(first)
    // The second order is still paid, so the customer remains an old one until that is cancelled
    // too.
    expect(isNew()).toBe(false)
    await cancel(second)
    expect(isNew()).toBe(true)
    // The old total also shows that the special pieces of the cancelled order no longer count
    // against the limit.
    expect(await total()).toBe(asNewcomer)
  })

  it('takes back the coupons that it earned, also where it cost nothing', async () => {
    // A coupon of 500 yuan exceeds the price of the order, so nothing is left to pay.
    const all = { id: 9, shop_id: 0, ...terms('免单券', { money: '500.00' }) }
    const { id } = give(demo.operator, 20001, all)
    const rice = [{ title: '农家小炒肉盖饭', quantity: 3 }]
    const made = await place(rice, { kind: 1, fetch_type: 1 }, 1002, { coupon_item_id: id })
    expect(made.total_price).toBe('0.00')
    // There was no call to `pay`: an order that costs nothing counts as paid when it is placed,
    // and earns its coupons at once.
    expect(await held()).toMatchObject([{ money: '3.00' }, { money: '3.00' }])
    await cancel(made)
    // `toMatchObject` compares the length of arrays, so this also proves that the two earned
    // coupons are gone while the spent one has returned.
    expect(await held()).toMatchObject([{ id }])
  })
})
