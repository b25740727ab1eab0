/*
 * Runs the shop's deals through pricing, ordering, payment and cancellation: group purchases,
 * flash sales, gather discounts, price cuts and deals used at the shop. Small helpers build the
 * request fields for each deal, and `order` merges them into a basket with one kind of goods.
 * `price` stops at the quote, while `place` goes on to an unpaid order and returns functions to
 * pay, cancel or view it. The tests share `demo` and `me`, which are renewed before each one.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { pay } from '../payment/records'
import { command } from '../protocol/control'
import { shops, type Good } from '../shops/catalogue'
import { signIn, userOf } from '../users/records'

const SHOP = 1701
const EATEN = { kind: 1, fetch_type: 0, from_local_group: 1 }
/**
 * Added once per delivered order, whatever the quantity: two flash-sale buckets come to 2 * 12.9 +
 * 1 = 26.8. The deal used at the shop has no such charge.
 */
const PACKING = 1

let demo: ReturnType<typeof callOperator>
let me: Awaited<ReturnType<typeof demo.signIn>>

beforeEach(async () => {
  demo = callOperator()
  me = await demo.signIn()
  // A text sets the clock to a moment, while the numbers used further down move it on by seconds.
  // The fixed time matters to the flash sales, one of which must be running and another not yet
  // begun.
  command(demo.operator, { clock: '2030-05-01T12:01:00' })
})

const shop = () => shops(demo.operator).find(({ id }) => id === SHOP)!
const find = (title: string) => shop().goods.find(good => good.title === title)!

type Fields = Record<string, unknown>
/** The fields that name a deal, given its goods. */
type Named = Fields | ((good: Good) => Fields | Promise<Fields>)

/**
 * `named` is either plain fields or a function of the goods, which may ask the demo first. Its
 * fields are spread last, so they can replace the defaults, as `EATEN` does with `kind`.
 */
async function order(title: string, named: Named, quantity = 1) {
  const good = find(title)
  return {
    kind: 0,
    position: shop().coordinate,
    shops: JSON.stringify([{ id: SHOP }]),
    goods: JSON.stringify([{ id: good.id, quantity, spec_id: 0, taste_ids: [], dump: 0 }]),
    ...(typeof named === 'function' ? await named(good) : named),
  }
}

const price = async (...asked: Parameters<typeof order>) =>
  demo.ask('/order/calculate_price', await order(...asked), me)

/**
 * Quotes first, because the order sends back the fees that the customer was shown. A refused quote
 * throws its message, so a broken setup is not mistaken for the behaviour under test.
 */
async function place(who: typeof me, ...asked: Parameters<typeof order>) {
  const fields = await order(...asked)
  const { data, msg } = await demo.ask('/order/calculate_price', fields, who)
  if (!data) throw new Error(msg)
  const shown = {
    'client_order_fees[0]': data.sum_order_fee,
    'client_rider_fees[0]': data.sum_rider_fee,
  }
  const { ids, pay_id } = (await demo.ask('/order/complex', { ...fields, ...shown }, who)).data
  // Nothing is paid until `pay` is called, which lets a test place rival orders before any
  // payment.
  return {
    /** Whether the payment was taken. */
    pay: () => pay(demo.operator, { kind: 'order', orderInfo: { pay_id } }, 'messenger').ok,
    cancel: () => demo.ask('/order/cancel', { _id: ids[0] }, who),
    shown: async () => (await demo.ask('/customer2/getOrderDetail', { _id: ids[0] }, who)).data,
  }
}

const meal =
  (more: Fields = {}) =>
  ({ groupon }: Good) => ({
    groupon_good_id: groupon!.id,
    groupon_good_quantity: 1,
    ...more,
  })
const openGroups = async (title: string, who = me) =>
  (await demo.ask('/groupon/openList', { groupon_id: find(title).groupon!.id }, who)).data
/**
 * Joins the first open group of the goods called `title`, or of the ordered goods if it is empty.
 * Naming other goods produces the mismatch that one of the refusals needs.
 */
const joining =
  (title = '', more: Fields = {}) =>
  async (good: Good) => {
    const [group] = await openGroups(title || good.title)
    // The group's size and its leader's address are copied into the order, since a group can
    // insist on that address. `more` comes after them, so a test can spoil one field, such as
    // `position`.
    const { people_count, leader_address_info } = group
    return {
      ...meal({ groupon_open_id: group.id, people_count, ...leader_address_info, ...more })(good),
    }
  }
const flash = ({ seckill }: Good) => ({ seckill_good_id: seckill!.id })
const gather = ({ gather_discount }: Good) => ({ gather_discount_good_id: gather_discount!.id })
const local =
  (more: Fields = {}) =>
  ({ local_group }: Good) => ({ ...EATEN, local_group_good_id: local_group!.id, ...more })

/**
 * Begins a price cut and lets 250 seconds pass, after which the table below expects the teapot at
 * 9.9. Each call begins a cut of its own.
 */
async function cut({ bargain }: Good) {
  const { data } = await demo.ask('/bargain/createOpen', { bargain_good_id: bargain!.id }, me)
  command(demo.operator, { clock: 250 })
  return { bargain_good_id: bargain!.id, bargain_open_id: data.id }
}

// After the name and the total, a row holds the arguments of `order`. Buying several places needs
// the quantity twice, in the deal's fields and in the basket: 3 * 9.9 + 1 = 30.7.
it.each<[string, number, ...Parameters<typeof order>]>([
  ['a new group', 36.8 + PACKING, '酸菜鱼双人餐', meal()],
  ['a group of a chosen size', 31 + PACKING, '自选团麻辣香锅', meal({ people_count: 3 })],
  ['a group joined', 36 + PACKING, '自选团麻辣香锅', joining()],
  ['places by pieces', 3 * 9.9 + PACKING, '鲜肉小馄饨', meal({ groupon_good_quantity: 3 }), 3],
  ["a group at its leader's address", 17.8 + PACKING, '写字楼拼单便当', joining()],
  ['a group of sold-out goods', 8.8 + PACKING, '手工汤圆', joining()],
  ['a group, but alone', 58 + PACKING, '酸菜鱼双人餐', { is_market_only_buy: 1 }],
  ['a flash sale', 2 * 12.9 + PACKING, '单人炸鸡桶', flash, 2],
  ['a flash sale before its time, alone', 12 + PACKING, '现炸薯条', { is_market_only_buy: 1 }],
  ['a gather discount', 8.8 + PACKING, '冷泡乌龙茶', gather],
  ['a price cut', 9.9 + PACKING, '紫砂小茶壶', cut],
  ['a deal for use at the shop', 99, '双人烤鱼套餐', local()],
])('prices %s', async (_, total, ...asked) => {
  const { data, msg } = await price(...asked)
  // Checked before the total, so that a refusal fails with its reason.
  expect(msg).toBe('')
  // Sums such as 3 * 9.9 are not exact in binary floating point, so equality would be too strict.
  expect(data.sum_order_fee).toBeCloseTo(total, 5)
})

// The same dish is quoted twice: as a group purchase the reduction line is off, and bought alone
// it is on.
it("tells of the shop's full reduction only where no deal rules it out", async () => {
  const line = async (named: Named) => (await price('酸菜鱼双人餐', named)).data.show_break_discount
  expect([await line(meal()), await line({ is_market_only_buy: 1 })]).toEqual([0, 1])
})

// Each row gives part of the expected message, then an order that breaks one rule of a deal.
it.each<[string, string, ...Parameters<typeof order>]>([
  ['a flash sale before its time', '秒杀时间', '现炸薯条', flash],
  ['more than the limit', '限购2份', '单人炸鸡桶', flash, 3],
  ['the deal of other goods', '活动信息有误', '阳春面', () => flash(find('单人炸鸡桶'))],
  ['a group of other goods', '该团与商品不符', '酸菜鱼双人餐', joining('手工汤圆')],
  ['a group of no size', '选择成团人数', '自选团麻辣香锅', meal()],
  [
    'more pieces than places',
    '最多只能购买3件',
    '鲜肉小馄饨',
    meal({ groupon_good_quantity: 4 }),
    4,
  ],
  [
    'another address than the leader’s',
    '团长的地址',
    '写字楼拼单便当',
    joining('', { position: '1,1' }),
  ],
  [
    'a cut that never began',
    '砍价已结束',
    '紫砂小茶壶',
    ({ bargain }) => ({ bargain_good_id: bargain!.id, bargain_open_id: 1 }),
  ],
  ['to deliver what is for the shop', '用餐方式', '双人烤鱼套餐', local({ kind: 0 })],
  ['to fetch what is for eating there', '用餐方式', '工作日午市套餐', local({ fetch_type: 1 })],
  ['a local deal that is not named', '团购信息有误', '双人烤鱼套餐', EATEN],
  ['a local deal as ordinary goods', '到店团购下单', '双人烤鱼套餐', {}],
])('refuses %s', async (_, reason, ...asked) => {
  const { status, msg } = await price(...asked)
  // Refusals differ in their code, 0 or a negative number such as -200, so any status below 1
  // counts.
  expect([status < 1, msg]).toEqual([true, expect.stringContaining(reason)])
})

/** Another customer, who has never ordered. */
const stranger = (openid: string) =>
  signIn(demo.operator, userOf(demo.operator, { openid, nick_name: openid, avatar_url: '' }))

it('gives each place of a group to whoever pays for it first', async () => {
  const title = '酸菜鱼双人餐'
  const [invited] = await openGroups(title)
  const named = joining()
  // Both orders exist before either is paid, so the two payments compete for the one place left.
  const [mine, other] = [await place(me, title, named), await place(stranger('a'), title, named)]
  const detail = async () =>
    (await demo.ask('/groupon/openDetail', { groupon_open_id: invited.id })).data
  // Two unpaid orders have taken no place: the count is still 1.
  expect((await detail()).good_quantity).toBe(1)
  expect([mine.pay(), other.pay()]).toEqual([true, false])
  // The order that paid first moves on to 10, and the one whose payment was refused ends at 99.
  expect([(await mine.shown()).status, (await other.shown()).status]).toEqual(['10', '99'])
  expect(await detail()).toMatchObject({ good_quantity: 2, status: 2 })
})

it('brings the orders of a group once neighbours have filled it', async () => {
  const { pay, shown } = await place(me, '写字楼拼单便当', meal())
  // The order has no group to show until it is paid.
  expect((await shown()).groupon_open).toBeUndefined()
  pay()
  expect(await shown()).toMatchObject({ status: '5', groupon_open: { good_quantity: 1 } })
  // In these 120 seconds the group grows from 1 to 4 and fills up, which moves the order from 5 to
  // 10.
  command(demo.operator, { clock: 3 * 40 })
  expect(await shown()).toMatchObject({ status: '10', groupon_open: { good_quantity: 4 } })
  command(demo.operator, { clock: 120 })
  expect((await shown()).status).toBe('30')
})

const DAY = 86_400

// Two groups left unfilled for 180 seconds end differently, at 101 or 26, depending on the goods.
// The last two rows bracket a limit: the unused shop deal is at 25 after 29 days and at 101 after
// 30.
it.each<[string, string, Named, number]>([
  ['101', '深夜卤味拼盘', meal(), 180],
  ['26', '老街糖水', meal(), 180],
  ['25', '双人烤鱼套餐', local(), 29 * DAY],
  ['101', '双人烤鱼套餐', local(), 30 * DAY],
])('moves to %s an order for %s that nobody joins or uses', async (status, title, named, clock) => {
  const { pay, shown } = await place(me, title, named)
  pay()
  command(demo.operator, { clock })
  expect((await shown()).status).toBe(status)
})

it('counts what was bought in a deal until it is cancelled', async () => {
  const left = async () =>
    (await demo.ask('/home/getGoodInfo', { _id: find('单人炸鸡桶').id }, me)).data.seckill.stocks
  const { cancel } = await place(me, '单人炸鸡桶', flash, 2)
  // Placing the order is enough to count, without payment. It takes the stock from 6 to 4 and uses
  // up this customer's limit of 2, so even one more is refused.
  expect([await left(), (await price('单人炸鸡桶', flash)).status]).toEqual([4, -200])
  await cancel()
  expect([await left(), (await price('单人炸鸡桶', flash)).status]).toEqual([6, 1])
})

it('lets a price cut be used once', async () => {
  // The cut is made once and kept as plain fields, so every quote below refers to the same one.
  const named = await cut(find('紫砂小茶壶'))
  const { cancel } = await place(me, '紫砂小茶壶', named)
  const again = async () => (await price('紫砂小茶壶', named)).status
  // An unpaid order already uses up the cut; cancelling it makes the cut available again.
  expect(await again()).toBe(-200)
  await cancel()
  expect(await again()).toBe(1)
})
