/*
 * Describes the demo customer's order history in short form, not as complete order records. A seed
 * names a shop, its goods by title and a function from the present time to the time of ordering,
 * so the history stays equally old whenever the demo runs. Optional keys add what is special about
 * an order, such as a refund, a group or a held stage. The ids stay below 880_001, where newly
 * placed orders begin, and being integer keys they are enumerated in ascending order, however they
 * are written.
 */
import { terms, type Terms } from '../coupons/terms'
import { ASKED, byItself, GRANTED, groupFailed, REFUSED } from '../refunds/records'
import type { Good } from '../shops/catalogue'
import { timeOfDay } from '../time-zone'
import { READY } from './progress'
import type { Order } from './records'

/**
 * Borrows the fields of `Order` as optional ones, so a seed states only what sets it apart. The id
 * is left out because it is the key in `seeds`, and `group` because it has a shorter form here.
 * Leaving a field out is not the same as zero: 850_005 writes `paid_at: 0` to be an order that was
 * never paid.
 */
export interface Seed extends Partial<Omit<Order, 'id' | 'group'>> {
  /** When the order was placed, given the present time. */
  at: (now: number) => number
  shop: number
  /**
   * Quantities by title. Pocket sizes count an order's lines from the front, so the order of
   * writing matters beside `pockets`: with [2, 1], the first two goods share a pocket and the
   * third has its own.
   */
  goods: Record<string, number>
  remarks?: string
  /**
   * Amounts are strings in yuan: 860_002 takes '3.00' off from '20.00' upwards. 860_005 has kind 2
   * with discount '9', which its title calls 九折, ten percent off.
   */
  coupon?: Terms
  /** The size of the order's group, the places taken, and the minutes that it had to fill. */
  group?: { people_count: number; taken: number; minutes: number }
  /** How the goods differed on the day of the order. */
  soldThen?: Partial<Good>
}

/**
 * Takes the clock time on the present day, then goes back by whole days of 86_400 seconds:
 * `daysAgo(1, 12)` is yesterday at 12:06:21. Use at least 1 day, since 0 could give a time that is
 * still to come.
 */
const daysAgo = (days: number, hour: number) => (now: number) =>
  timeOfDay(now, hour, 6, 21) - days * 86_400
/**
 * Counts back from the present moment and not from a clock hour, so these orders are equally
 * recent at any time of day. Of the 870_30x orders, the lowest id is therefore the newest, at 8
 * minutes.
 */
const minutesAgo = (minutes: number) => (now: number) => now - minutes * 60

/**
 * Strings, as in the fields of a submitted order. Several seeds hold this same object, so to
 * change it for one order, spread it into a new one, as 850_009 does to add its pick-up point.
 */
const FETCHED = { kind: '1', fetch_type: '1', address: '', position: '' }

/** Seconds after payment at which an order is about halfway to its buyer. */
const ON_ITS_WAY = 80

/**
 * Without `heldAt`, orders placed 16 and 24 minutes ago would be long past the 80 seconds at which
 * their runner is halfway. The two that use this differ in their `errand`.
 */
const pizza = { shop: 1009, goods: { 玛格丽特披萨: 1 }, heldAt: ON_ITS_WAY }
/**
 * The base of the group orders, whose `group` decides how they end. With 3 of 3 places taken, the
 * group is full. 870_009 has 1 of 2 and 14_400 minutes, or 10 days, but was placed 9 days ago, so
 * it is still gathering. 870_305 has 2 of 4 and had 10 minutes, 40 minutes ago, so it has failed;
 * the 600 seconds of its refund are those same 10 minutes.
 */
const forTwo = { shop: 1002, goods: { 小炒肉双人餐: 1 } }

/**
 * The demo customer's past orders by id; the README says what each one shows. Their reviews and
 * complaints are kept with those subjects.
 */
export const seeds: Record<number, Seed> = {
  // Orders of the last months, for the archive: one of each kind.
  850_001: {
    at: daysAgo(90, 12),
    shop: 1001,
    goods: { 番茄牛腩面: 1, 酱牛肉: 2, 卤蛋: 2 },
    remarks: '面和汤分开装，不要香菜，到了放门口的鞋柜上就好，谢谢师傅',
    more: {
      extra: { rider_complete_images: '/goods/beef-noodle-soup.png,/goods/boiled-egg.png' },
      shop_gift_goods: [
        {
          good_id: 10010001,
          quantity: 1,
          good: { title: '红烧牛肉面', unit: '碗', image: '/goods/beef-noodle-soup.png' },
        },
      ],
    },
  },
  850_002: { at: daysAgo(88, 10), shop: 1206, goods: { 全价猫粮: 2 }, sent: { kind: '2' } },
  850_003: { at: daysAgo(75, 12), ...forTwo, group: { people_count: 3, taken: 3, minutes: 30 } },
  850_004: {
    at: daysAgo(61, 9),
    shop: 1102,
    goods: { 燕麦拿铁: 2 },
    sent: FETCHED,
    more: {
      market_type: 100,
      brand_channel: { take_info: [{ take_code: 'B207', take_phone: '8000', qrdata: 'B207' }] },
    },
  },
  850_005: { at: daysAgo(60, 18), shop: 1006, goods: { 羊肉串: 20, 烤玉米: 2 }, paid_at: 0 },
  850_006: {
    at: daysAgo(47, 12),
    shop: 1003,
    goods: { 鲜肉大包: 2, 现磨豆浆: 1, 蟹黄汤包: 1 },
    pockets: [2, 1],
    partRefunds: [
      { title: '现磨豆浆', quantity: 1, packing: 50, remarks: '豆浆卖完了', after: 20 },
    ],
    refund: {
      status: REFUSED,
      reason: 9,
      remarks: '汤包洒了一半',
      message: '豆浆的钱已经退回，汤包送到时包装完好，如有问题请致电门店',
      asked: 900,
      decided: 1500,
    },
  },
  850_007: {
    at: daysAgo(39, 11),
    shop: 1701,
    goods: { 双人烤鱼套餐: 1 },
    sent: FETCHED,
    heldAt: Infinity,
  },
  850_008: {
    at: daysAgo(33, 18),
    shop: 1009,
    goods: { 玛格丽特披萨: 1, 肉酱意面: 1 },
    refund: { status: GRANTED, reason: 1, remarks: '商家来电说披萨卖完了', asked: 30, decided: 81 },
  },
  850_009: {
    at: daysAgo(18, 12),
    shop: 1303,
    goods: { 水晶虾饺: 2, 艇仔粥: 1 },
    sent: { ...FETCHED, address: '望江早茶一号取餐口', position: '118.612,29.049' },
    isReviewed: true,
  },

  // Plain orders that fill the list. The last is too old for it.
  860_001: {
    at: daysAgo(1, 18),
    shop: 1006,
    goods: { 羊肉串: 2, 掌中宝: 1, 烤鸡翅: 1, 蒜蓉烤生蚝: 1, 烤鱿鱼: 1, 烤玉米: 3 },
  },
  860_002: {
    at: daysAgo(3, 18),
    shop: 1101,
    goods: { 黑糖珍珠奶茶: 1, 多肉葡萄: 1 },
    coupon: terms('下午茶券', { money: '3.00', min_money: '20.00' }),
  },
  860_003: {
    at: daysAgo(5, 18),
    shop: 1004,
    goods: { 鲜虾三鲜水饺: 1 },
    coupon: terms('夜宵补给券', { money: '2.60' }),
  },
  860_004: {
    at: daysAgo(7, 18),
    shop: 1010,
    goods: { 三文鱼寿司拼盘: 1, 鳗鱼饭团: 2 },
    coupon: terms('寿司尝鲜券', { money: '6.00' }),
  },
  860_005: {
    at: daysAgo(9, 18),
    shop: 1202,
    goods: { 本地小番茄: 1, 上海青: 2, 土鸡蛋: 1 },
    coupon: terms('买菜九折券', { kind: 2, discount: '9' }),
  },
  860_006: {
    at: daysAgo(11, 18),
    shop: 1007,
    goods: { 双层芝士牛堡: 1, 现炸粗薯条: 1 },
    coupon: terms('汉堡满减券', { money: '5.00', min_money: '30.00' }),
  },

  // Orders of the last days, each with a rare case.
  870_001: {
    at: daysAgo(1, 12),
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
  870_002: {
    at: daysAgo(2, 12),
    shop: 1002,
    goods: { 农家小炒肉盖饭: 2 },
    refund: { status: ASKED, reason: 9, remarks: '送来的时候已经凉了', asked: 600 },
  },
  870_003: {
    at: daysAgo(3, 12),
    shop: 1009,
    goods: { 玛格丽特披萨: 1, 肉酱意面: 1 },
    refund: { status: GRANTED, reason: 1, remarks: '商家来电说披萨卖完了', asked: 30, decided: 81 },
  },
  870_004: {
    at: daysAgo(4, 12),
    shop: 1008,
    goods: { 原味炸全鸡: 1 },
    refund: {
      status: REFUSED,
      reason: 2,
      remarks: '点错了，想要的是半只',
      message: '餐品已送达并签收，如有问题请致电门店',
      asked: 300,
      decided: 480,
    },
  },
  870_005: {
    at: daysAgo(5, 12),
    shop: 1003,
    goods: { 鲜肉大包: 2, 现磨豆浆: 1, 蟹黄汤包: 1 },
    pockets: [2, 1],
    partRefunds: [
      { title: '现磨豆浆', quantity: 1, packing: 50, remarks: '豆浆卖完了', after: 20 },
    ],
  },
  870_006: { at: daysAgo(6, 12), shop: 1206, goods: { 全价猫粮: 1 }, sent: { kind: '2' } },
  870_007: {
    at: daysAgo(7, 12),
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
  870_008: {
    at: daysAgo(8, 12),
    shop: 1102,
    goods: { 燕麦拿铁: 2 },
    sent: FETCHED,
    more: {
      market_type: 100,
      brand_channel: { take_info: [{ take_code: 'A318', take_phone: '8000', qrdata: 'A318' }] },
    },
  },
  870_009: {
    at: daysAgo(9, 12),
    ...forTwo,
    group: { people_count: 2, taken: 1, minutes: 60 * 24 * 10 },
  },
  870_010: {
    at: daysAgo(2, 18),
    shop: 1010,
    goods: { 三文鱼寿司拼盘: 1, 鳗鱼饭团: 2 },
    isReviewed: true,
  },
  870_011: { at: daysAgo(6, 18), shop: 1011, goods: { 牛油果鸡胸沙拉: 1 }, isReviewed: true },
  870_012: {
    at: daysAgo(8, 18),
    shop: 1001,
    goods: { 番茄牛腩面: 1 },
    refund: { status: GRANTED, reason: 9, remarks: '汤洒了大半', asked: 400, decided: 520 },
    more: { status: '102' },
  },

  // Orders of the last hour: each way of being handed over, and each end of a group.
  870_301: { at: minutesAgo(8), shop: 1013, goods: { 皮蛋瘦肉粥: 1, 葱油饼: 2 }, sent: FETCHED },
  870_302: { at: minutesAgo(16), ...pizza, errand: 'called' },
  870_303: { at: minutesAgo(24), ...pizza, errand: 'called off' },
  870_304: { at: minutesAgo(32), ...forTwo, group: { people_count: 3, taken: 3, minutes: 30 } },
  870_305: {
    at: minutesAgo(40),
    ...forTwo,
    group: { people_count: 4, taken: 2, minutes: 10 },
    refund: byItself(groupFailed, 600),
  },
  870_306: {
    at: minutesAgo(48),
    shop: 1001,
    goods: { 重庆小面: 2, 卤蛋: 3 },
    heldAt: READY,
    partRefunds: [
      { title: '卤蛋', quantity: 2, packing: 0, remarks: '卤蛋只剩一个了，抱歉', after: 20 },
    ],
  },

  // Orders to repeat. Only the first and the last can be; the last is from before its shop had pockets.
  870_401: {
    at: daysAgo(3, 13),
    shop: 1001,
    goods: { 红烧牛肉面: 2, 葱油拌面: 2, 卤蛋: 3 },
    remarks: '面和汤分开装',
  },
  870_402: {
    at: daysAgo(4, 18),
    shop: 1501,
    goods: { 蒜香烤黑鱼: 1, 米饭: 2 },
    soldThen: { status: 0 },
  },
  870_403: { at: daysAgo(5, 13), shop: 1403, goods: { 雪花肥牛: 1, 时蔬拼盘: 1 } },
  870_404: { at: daysAgo(6, 15), shop: 1401, goods: { 麻辣藕片: 2, 盐水花生: 1 } },
  870_405: {
    at: daysAgo(7, 15),
    shop: 1402,
    goods: { 葡式蛋挞: 2, 新客尝鲜甜甜圈: 1 },
    soldThen: { is_new_buy: 0 },
  },
  870_406: { at: daysAgo(8, 13), shop: 1404, goods: { 照烧鸡腿便当: 1, 金枪鱼饭团: 3 } },
}
