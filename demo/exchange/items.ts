/*
 * Holds what the mall offers and what the seeded customer exchanged earlier. Short rows are turned
 * into goods or vouchers by two builders, and type tells the two apart wherever an exchange is
 * handled. Vouchers also say how long they take and what comes of it.
 */
import { terms, type Terms } from '../coupons/terms'

interface Facts {
  id: number
  name: string
  /** In whole points. */
  price: number
  /**
   * Goes down with each exchange and up again when a voucher fails.
   */
  count: number
  /**
   * The first one stands for the item in the customer's records.
   */
  pictures: string[]
  about: string
}

interface Goods extends Facts {
  type: 'GOOD'
}

/**
 * Set at most one of coupon and fails. They are handled independently when the time is up, so an
 * item with both would hand over its coupon and give the points back too.
 */
export interface Voucher extends Facts {
  type: 'COUPON'
  /** How many seconds it takes until it has come, or has failed. */
  takes: number
  /** What comes into the wallet. Others go to the customer's phone number. */
  coupon?: Terms
  /** Why it never comes. */
  fails?: string
}

export type Item = Goods | Voucher

/**
 * Price and count are both numbers, so the compiler won't notice if they are swapped.
 */
type Row = [id: number, name: string, price: number, count: number, picture: string, about: string]

const goods = ([id, name, price, count, picture, about]: Row): Goods => ({
  ...{ id, name, price, count, about, type: 'GOOD' },
  pictures: [1, 2, 3].map(view => `/exchange/${picture}-${view}.png`),
})

/**
 * more comes last and so wins over the defaults: the phone credit replaces the 8 seconds with
 * 86,400, a whole day.
 */
const voucher = (
  [id, name, price, count, picture, about]: Row,
  more: Partial<Voucher> = {},
): Voucher => ({
  ...{ id, name, price, count, about, type: 'COUPON', takes: 8 },
  pictures: [`/exchange/${picture}.png`],
  ...more,
})

/** In the order of the mall. */
export const seeds: Item[] = [
  voucher([1, '5元外卖券', 10, 500, 'takeaway', '满20元可用，7天内有效。'], {
    coupon: terms('云豆兑换外卖券', { money: '5.00', min_money: '20.00' }),
  }),
  goods([2, '云澜老街帆布袋', 28, 60, 'handbag', '加厚帆布，买菜、通勤都能装。']),
  goods([3, '桌面多肉小盆栽', 18, 35, 'potted-plant', '每周浇一次水就好，花盆一起带走。']),
  voucher([4, '3元跑腿券', 6, 500, 'errand', '满8元可用，7天内有效。'], {
    coupon: terms('云豆兑换跑腿券', { money: '3.00', min_money: '8.00', uses: 1 }),
  }),
  goods([5, '抱抱小熊', 128, 12, 'teddy-bear', '高45厘米，短绒面料，可以机洗。']),
  goods([6, '老城千片拼图', 39, 20, 'puzzle-piece', '把文庙街拼出来，成品50×70厘米。']),
  voucher([7, '8.8折外卖券', 15, 300, 'discount', '满30元可用，7天内有效。'], {
    coupon: terms('云豆兑换折扣券', { kind: 2, discount: '8.8', min_money: '30.00' }),
  }),
  goods([8, '手工竹骨折扇', 22, 40, 'folding-hand-fan', '竹骨绢面，附布套。']),
  voucher([9, '视频会员周卡', 20, 99, 'television', '会员充到绑定的手机号。'], {
    fails: '绑定的手机号未开通视频账号，云豆已退回',
  }),
  goods([10, '晴雨两用伞', 88, 25, 'umbrella', '黑胶涂层，颜色随机。']),
  goods([11, '云澜散步地图', 0, 800, 'world-map', '六条散步路线，凭兑换编号到服务中心领取。']),
  voucher([12, '10元话费', 30, 200, 'mobile-phone', '充到绑定的手机号，24小时内到账。'], {
    takes: 86_400,
  }),
  goods([13, '柴窑小茶壶', 198, 6, 'teapot', '每把都有自己的火痕，容量220毫升。']),
  goods([14, '纯棉中筒袜（两双装）', 15, 80, 'socks', '均码，适合36至43码的脚。']),
  voucher([15, '30元外卖券', 45, 100, 'feast', '满60元可用，7天内有效。'], {
    coupon: terms('云豆兑换大额券', { money: '30.00', min_money: '60.00' }),
  }),
  goods([16, '城市马拉松限量纪念章', 20, 0, 'sports-medal', '一共只做了200枚。']),
  goods([
    17,
    '头戴式无线降噪耳机 长续航折叠款（云澜十周年联名）',
    398,
    3,
    'headphone',
    '续航40小时。',
  ]),
]

/**
 * Goods end as claimed or waiting, vouchers as done, running or failed. Each word must have its
 * entry in ends, where the records are built.
 */
type Outcome = 'claimed' | 'waiting' | 'done' | 'running' | 'failed'

/** What the seeded customer exchanged before the demo began, the newest first. */
export const exchangedBefore: [item: number, quantity: number, daysAgo: number, end: Outcome][] = [
  [12, 1, 0.1, 'running'],
  [16, 1, 3, 'waiting'],
  [9, 1, 5, 'failed'],
  [1, 1, 9, 'done'],
  [14, 2, 14, 'claimed'],
  [4, 1, 18, 'done'],
  [8, 1, 25, 'claimed'],
  [1, 1, 30, 'done'],
  [3, 1, 32, 'claimed'],
  [7, 1, 33, 'done'],
  [4, 1, 35, 'done'],
  [1, 1, 37, 'done'],
]
