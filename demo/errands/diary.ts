/*
 * Builds a customer's seeded history as form input rather than as finished errands; past.ts
 * replays each entry through pricing and placing on an operator set to that entry's time.
 * Addresses and small field groups are spread into templates such as `fruit` or `keys`, which hold
 * neither time nor status. `diary` adds those two, by hand for the recent ids and by formula for
 * the older ones, counting back in seconds from the `now` it is given.
 */
import { terms, type Terms } from '../coupons/terms'
import { places } from '../maps/city'
import { writePosition } from '../maps/position'
import { timeOfDay } from '../time-zone'
import { ended, type Refund } from './records'
import { stations } from './parcels'

/** An errand of the past, as its form was filled in. */
export interface Entry {
  /** When it was placed. */
  at: number
  /** Where it stands, and stays. */
  status: number
  type: number
  /**
   * Sent under these very names, whereas past.ts wraps the names in `fields` as `fields[name]`.
   * Keys that carry their own brackets, such as `print[color]`, therefore belong here.
   */
  form?: Record<string, string>
  fields?: Record<string, string | number>
  /** A reference picture of this thing. */
  picture?: string
  /** What was printed. */
  file?: { name: string; text: string }
  coupon?: Terms
  /**
   * Laid over the defaults of `refundOf` in past.ts: plan 0 and the errand's whole sum. A partial
   * refund must bring its own plan and its amount in cents: 890018 spent 47.6 of 60 yuan, which
   * leaves 1240.
   */
  refund?: Pick<Refund, 'status' | 'remarks'> & Partial<Refund>
  more?: object
}

type What = Omit<Entry, 'at' | 'status'>

/**
 * The place must match a name in `places` exactly, or the destructuring throws while the module
 * loads. Without a name and phone, the customer's own are used.
 */
const spot = (place: string, detail: string, name = '林小满', phone = '13800138000') => {
  const { address, ...position } = places.find(({ name }) => name === place)!
  return {
    name,
    phone,
    address: `${address}，${place}「${detail}」`,
    position: writePosition(position),
  }
}
const home = spot('书院坊生活广场', '3幢2单元501')
const office = spot('桂子软件园', 'B座7楼前台')
const parents = spot('澜庭花园', '6幢1802', '林国平', '13800138001')

/** The other end of an errand. */
const other = (end: typeof home) => ({
  ride_type: 1,
  ...Object.fromEntries(Object.entries(end).map(([name, value]) => [`ride_${name}`, value])),
})
/**
 * Carries no `ride_` fields, so `endsOf` in journey.ts finds no second position here.
 */
const nearby = { ride_type: 0 }

const onBike = { 'indexes[weight]': '0', 'indexes[ride_device]': '1' }
const light = { weight: '5公斤以内', ride_device: '电动车' }

/**
 * `station` counts from 0, so `parcel(1, …)` waits at the station whose id is 2.
 */
const parcel = (station: number, pickupCode: string, n: string, p: string) => ({
  expressSitesItem: stations[station],
  pickupCode,
  mobileNumber: '8000',
  priceRuleItem: { n, p },
  imageList: [],
})
const small = ['小件（2公斤内）', '2'] as const

/**
 * The list is JSON because past.ts turns every field into a string. The tip equals the parcels'
 * prices together: 2 + 3.5 + 2 = 7.5.
 */
const parcels: What = {
  type: 33,
  form: { tips: '7.5' },
  fields: {
    ...home,
    express_info: JSON.stringify([
      parcel(1, '6-2-3018', ...small),
      parcel(1, '6-4-1127', '中件（2至5公斤）', '3.5'),
      parcel(2, 'A-0915', ...small),
    ]),
  },
}
const cakes: What = {
  type: 12,
  form: { content: '要刚出笼的，桂花蜜另外装' },
  fields: {
    ...home,
    ...other(spot('文庙博物馆', '文庙桂花糕', '文庙桂花糕', '09908601801')),
    shop_id: 1801,
    goods: JSON.stringify([
      { id: 18_010_001, quantity: 2, taste_ids: [], groups: [] },
      { id: 18_010_003, quantity: 1, taste_ids: [], groups: [] },
    ]),
  },
}
/**
 * The shop fills the plain fields and the parents the `ride_` ones, the reverse of `fruit`.
 * `endsOf` starts from the plain position for a type of kind 'send' and from the `ride_` one
 * otherwise, so the ends must suit the type.
 */
const flowers: What = {
  type: 21,
  form: { content: '一束康乃馨，别压着', tips: '2', ...onBike },
  fields: {
    ...spot('石桥花鸟市场', '12号 阿芸花坊', '阿芸花坊', '13900139012'),
    ...other(parents),
    ...light,
    customize_fee: '1-3',
    goodcode: 1,
  },
  picture: 'bouquet',
}
const birthdayCake: What = {
  type: 21,
  form: { content: '六寸草莓蛋糕，平着拿，到了先打电话', tips: '3', ...onBike },
  fields: {
    ...spot('采菱广场', '一楼 甜小姐蛋糕房', '甜小姐蛋糕房', '13900139103'),
    ...other(parents),
    ...light,
    customize_fee: '1-2',
  },
  picture: 'birthday-cake',
}
const umbrella: What = {
  type: 31,
  form: { content: '一楼服务台的黑色长柄伞，报林小满', ...onBike },
  fields: { ...office, ...other(spot('市图书馆', '一楼服务台', '服务台', '09908601040')) },
  picture: 'umbrella',
}
const eggs: What = {
  type: 11,
  form: { content: '鸡蛋十二个，要新鲜的', price: '15', appoint_rider_id: '30012' },
  fields: { ...home, ...nearby },
}
const fruit: What = {
  type: 11,
  form: { content: '阳光玫瑰两串，再要一盒蓝莓', price: '60', tips: '2' },
  fields: { ...parents, ...other(spot('米市口农贸市场', '水果区6号', '果果鲜', '13900139066')) },
  picture: 'grapes',
}
const medicine: What = {
  type: 13,
  form: { content: '布洛芬缓释胶囊一盒，退热贴两片装', price: '35' },
  fields: { ...home, ...nearby, gender: '成人女性' },
}
const keys: What = {
  type: 21,
  form: { content: '一串钥匙，装在信封里', ...onBike },
  fields: { ...office, ...other(home), ...light, customize_fee: '1-1', goodcode: 1 },
}
const contract: What = {
  type: 22,
  form: { content: '两份合同，需要当面签收' },
  fields: { ...office, ...other(spot('澜江金融中心', '21楼2106', '沈经理', '13900139021')) },
}
const notes: What = {
  type: 51,
  form: { 'print[page_counts]': '3', 'print[color]': '0', 'print[page]': '1' },
  fields: { ...home, ...nearby },
  file: {
    name: '读书会提纲.txt',
    text: '读书会提纲\n\n一、各自最喜欢的一章\n二、城与河\n三、下次读什么\n',
  },
}
const queue: What = {
  type: 41,
  form: { content: '文庙博物馆周末早场，两个人' },
  fields: { ...spot('文庙博物馆', '南门检票口'), ...nearby, customize_fee: '1-2' },
}
const driveHome: What = {
  type: 61,
  fields: { ...home, ...other(spot('长桥美食街', '东口停车场')) },
}
const toStation: What = {
  type: 71,
  fields: { ...spot('云澜火车站', '进站口'), ...other(home) },
}

const DAY = 86_400

/** What the customer has had done again and again, from twelve days ago back through the months. */
const routine = [fruit, parcels, keys, medicine, flowers, notes, eggs, toStation, contract, queue]
/**
 * Eleven statuses against ten routine errands: the two cycles drift apart, and no pairing recurs
 * within the forty old entries.
 */
const often = [40, 30, 30, 40, 30, ended.cancelledUnpaid, 30, 40, 30, ended.untaken, 30]
const LONG_AGO = 40
const weekly = terms('跑腿周周券', { money: '1.50', uses: 1 })

/** The seeded customer's past errands by id; the README says what each one shows. */
export function diary(now: number): Record<number, Entry> {
  const ago = (minutes: number) => now - minutes * 60
  // Keeps the hour fixed whenever the demo runs: `daysAgo(8, 5, 40)` is today's 05:40:37 less 8 ×
  // 86,400 seconds. At least one day back is surely past.
  const daysAgo = (days: number, hour: number, minute = 12) =>
    timeOfDay(now, hour, minute, 37) - days * DAY

  // Errands under way must be old enough for the steps that past.ts adds. Status 25 is reached 14
  // + 160 + 720 = 894 seconds after placing, and 890005 was placed 1,560 seconds ago.
  const recent: Record<number, Entry> = {
    890_001: { at: daysAgo(3, 10), status: 30, ...eggs },
    890_002: { at: ago(2), status: 0, ...birthdayCake },
    890_003: { at: ago(3), status: 10, ...umbrella },
    890_004: { at: ago(16), status: 20, ...cakes },
    890_005: {
      at: ago(26),
      status: 25,
      ...parcels,
      more: { rider_private_phone: '17000002012' },
    },
    890_006: { at: daysAgo(1, 20), status: 30, ...notes },
    890_007: { at: daysAgo(2, 9), status: 40, ...flowers },
    890_008: { at: daysAgo(4, 21), status: ended.unpaid, ...medicine },
    890_009: { at: daysAgo(4, 12), status: ended.cancelledUnpaid, ...keys },
    890_010: {
      at: daysAgo(5, 17),
      status: ended.cancelled,
      ...umbrella,
      refund: { status: 1, remarks: '同事顺路帮我带回来了' },
    },
    890_011: {
      at: daysAgo(6, 11),
      status: ended.refunded,
      ...fruit,
      refund: { status: 1, remarks: '骑手来电说今天的阳光玫瑰卖完了' },
    },
    890_012: {
      at: daysAgo(7, 15),
      status: ended.refundedByOffice,
      ...contract,
      refund: { status: 1, remarks: '骑手车子坏在路上，客服帮忙退款' },
    },
    890_013: { at: daysAgo(8, 5, 40), status: ended.untaken, ...toStation },
    890_014: { at: daysAgo(5, 22, 48), status: 30, ...driveHome },
    890_015: { at: ago(8), status: 20, ...toStation },
    890_016: {
      at: ago(34),
      status: 20,
      ...medicine,
      refund: { status: 0, remarks: '家里找到了一盒没开封的' },
    },
    890_017: {
      at: ago(42),
      status: 25,
      ...birthdayCake,
      refund: { status: 2, remarks: '不想要了', message: '蛋糕已经取到，正在送，没法退了' },
    },
    890_018: {
      at: daysAgo(7, 18),
      status: 30,
      ...fruit,
      refund: { plan: 1, status: 1, amount: 1240, remarks: '水果实际花了47.6元，预算多退少补' },
    },
  }
  // Entry 1, for example, is 891002: 15 days ago at 14:17, status 30, `parcels`, with a coupon.
  // Starting at twelve days keeps these out of the list tabs, which drop finished errands after
  // ten.
  const old = Array.from({ length: LONG_AGO }, (_, at): [number, Entry] => [
    891_001 + at,
    {
      at: daysAgo(12 + at * 3, 9 + ((at * 5) % 12), (at * 17) % 60),
      status: often[at % often.length],
      ...routine[at % routine.length],
      ...(at % 4 === 1 && { coupon: weekly }),
    },
  ])
  return { ...recent, ...Object.fromEntries(old) }
}
