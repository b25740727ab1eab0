import { bookOf } from '../addresses/records'
import type { Call } from '../protocol/call'
import { Operator, records } from '../protocol/operator'
import { toRepeat } from '../reorder/seeds'
import type { Good } from '../shops/catalogue'
import { shopById } from '../shops/storefront'
import { signIn, users } from '../users/records'
import { priceOrder } from './pricing'
import { recent } from './recent'
import type { Order } from './records'

const FIRST_ID = 870_001
const FIRST_USUAL_ID = 860_001

export interface Seed extends Partial<Order> {
  shop: number
  goods: Record<string, number>
  remarks?: string
  /** How the goods differed on the day of the order. */
  soldThen?: Partial<Good>
}

const FETCHED = { kind: '1', fetch_type: '1', address: '', position: '' }

/** The seeded customer's past orders, one a day from yesterday back. Each shows a rare case. */
const seeds: Seed[] = [
  {
    shop: 1001,
    goods: { 番茄牛腩面: 1, 一人食牛肉面套餐: 1, 卤蛋: 2 },
    remarks: '不要香菜，到了放门口就好',
    tips: [{ amount: 200, remark: '辛苦啦' }],
    more: {
      sec_rider: { uid: 30012, realname: '何立夏', mobile: '13900007012' },
      rider_private_phone_2: '17000002012',
      business_private_phone: '17000001001',
      extra: { rider_complete_images: '/goods/beef-noodle-soup.png,/goods/boiled-egg.png' },
      shop_gift_goods: [
        {
          good_id: 10010001,
          quantity: 1,
          good: { title: '红烧牛肉面', unit: '碗', image: '/goods/beef-noodle-soup.png' },
        },
      ],
      pay_return_coupon: {
        agency: [{ name: '午餐加油券', num: 1 }],
        shop: [
          { name: '回头客券', num: 2 },
          { name: '加料券', num: 1 },
        ],
      },
    },
  },
  {
    shop: 1002,
    goods: { 农家小炒肉盖饭: 2 },
    refund: { status: 10, reason: 9, remarks: '送来的时候已经凉了', asked: 600 },
  },
  {
    shop: 1009,
    goods: { 玛格丽特披萨: 1, 肉酱意面: 1 },
    refund: { status: 11, reason: 1, remarks: '商家来电说披萨卖完了', asked: 30, decided: 81 },
  },
  {
    shop: 1008,
    goods: { 原味炸全鸡: 1 },
    refund: {
      status: 12,
      reason: 2,
      remarks: '点错了，想要的是半只',
      message: '餐品已送达并签收，如有问题请致电门店',
      asked: 300,
      decided: 480,
    },
  },
  {
    shop: 1003,
    goods: { 鲜肉大包: 2, 现磨豆浆: 1, 蟹黄汤包: 1 },
    pockets: [2, 1],
    partRefunds: [
      { title: '现磨豆浆', quantity: 1, packing: 50, remarks: '豆浆卖完了', after: 20 },
    ],
  },
  { shop: 1206, goods: { 全价猫粮: 1 }, sent: { kind: '2' } },
  {
    shop: 1303,
    goods: { 水晶虾饺: 2, 艇仔粥: 1 },
    sent: FETCHED,
    more: {
      status: '25',
      completed_at: 0,
      show_complaint_btn: 0,
      show_delete: 0,
      qr_code_show: 1,
      is_local_group: 1,
      local_group_order: { limit_date: [1, 2, 3, 4, 5], is_limit_effect: 0 },
    },
  },
  {
    shop: 1102,
    goods: { 燕麦拿铁: 2 },
    sent: FETCHED,
    more: {
      market_type: 100,
      brand_channel: { take_info: [{ take_code: 'A318', take_phone: '8000', qrdata: 'A318' }] },
    },
  },
  {
    shop: 1002,
    goods: { 小炒肉双人餐: 1 },
    sent: { groupon_good_id: '1' },
    group: { people_count: 2, good_quantity: 1 },
  },
  // The reviews of these two are in reviews/records.ts, by the orders' ids.
  { shop: 1010, goods: { 三文鱼寿司拼盘: 1, 鳗鱼饭团: 2 }, isReviewed: true },
  { shop: 1011, goods: { 牛油果鸡胸沙拉: 1 }, isReviewed: true },
  ...toRepeat,
  {
    id: 870_031,
    shop: 1001,
    goods: { 番茄牛腩面: 1 },
    refund: { status: 11, reason: 9, remarks: '汤洒了大半', asked: 400, decided: 520 },
    more: { status: '102' },
  },
]

/** Plain orders, an evening every other day, which fill the list. The last has dropped out of it. */
const usual: Seed[] = [
  { shop: 1006, goods: { 羊肉串: 2, 掌中宝: 1, 烤鸡翅: 1, 蒜蓉烤生蚝: 1, 烤鱿鱼: 1, 烤玉米: 3 } },
  { shop: 1101, goods: { 黑糖珍珠奶茶: 1, 多肉葡萄: 1 } },
  { shop: 1004, goods: { 鲜虾三鲜水饺: 1 } },
  { shop: 1010, goods: { 三文鱼寿司拼盘: 1, 鳗鱼饭团: 2 } },
  { shop: 1202, goods: { 本地小番茄: 1, 上海青: 2, 土鸡蛋: 1 } },
  { shop: 1007, goods: { 双层芝士牛堡: 1, 现炸粗薯条: 1 } },
]

/**
 * Prices the order with another operator, set to its day, so that later changes to shops don't
 * affect it. A catalogue is slow to build, so only an order that alters one gets its own.
 */
function placed(
  shared: Operator,
  { shop, goods, remarks, sent, soldThen, ...rest }: Seed,
  id: number,
  time: number,
): Order {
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
    cancelled_at: rest.refund?.status === 11 ? time + 14 + rest.refund.decided! : 0,
    ...rest,
  }
}

export const pastOrders = records('pastOrders', operator => {
  const then = new Operator()
  const lunchtime = new Date(operator.now() * 1000).setHours(12, 6, 21, 0) / 1000
  const dinnertime = lunchtime + 6.5 * 3600
  return [
    ...Object.entries(recent).map(([id, seed], index) =>
      placed(then, seed, Number(id), operator.now() - (index + 1) * 480),
    ),
    // The list shows ten days, so the days begin again after the ninth.
    ...seeds.map((seed, index) =>
      placed(then, seed, seed.id ?? FIRST_ID + index, lunchtime - ((index % 9) + 1) * 86_400),
    ),
    ...usual.map((seed, index) =>
      placed(then, seed, FIRST_USUAL_ID + index, dinnertime - (2 * index + 1) * 86_400),
    ),
  ]
})
