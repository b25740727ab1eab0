import type { Operator } from '../protocol/operator'
import { listed, ofShop, terms, type Coupon, type Terms } from './terms'

interface Held extends Coupon {
  /** How many days ago it was claimed. */
  claimed?: number
}

const errand = (name: string, more: Partial<Terms>) =>
  terms(name, { lifetime: 30, uses: 1, ...more })

const takeaway = (name: string, money: number, from: number, more: Partial<Terms> = {}) =>
  terms(name, { money: money.toFixed(2), min_money: from.toFixed(2), lifetime: 15, ...more })

const FIRST = 51

/** Tells a coupon of the seeded customer from those that were claimed since. */
export const isSeeded = ({ coupon_id }: { coupon_id: number }) => coupon_id >= FIRST

/**
 * What the seeded customer holds. The coupons for takeaway ask for much, for certain shops or for
 * certain hours, so that few orders become cheaper by themselves.
 */
export function held(operator: Operator): Held[] {
  const night = [
    { start_at: '00:00', end_at: '02:00' },
    { start_at: '21:00', end_at: '24:00' },
  ]
  const coupons: (Terms & Partial<Held>)[] = [
    errand('跑腿立减券', { money: '2.00', min_money: '6.00', expansion_high_money: '5.00' }),
    errand('跑腿折扣券', { kind: 2, discount: '8.5', min_money: '12.00' }),
    errand('远途跑腿券', { money: '10.00', min_money: '60.00' }),
    errand('起步价七折券', {
      kind: 2,
      discount: '7',
      min_money: '20.00',
      use_range: 'START_FEE',
      describe: '帮送帮取都能用',
    }),
    takeaway('聚餐大额神券', 20, 168, {
      expansion_high_money: '50.00',
      expansion_min_money: '188.00',
      describe: '人多更划算',
    }),
    takeaway('周末家宴券', 30, 228, { expansion_high_money: '45.00' }),
    takeaway('深夜食堂券', 8.8, 40.5, {
      limits: listed(operator, 1006, 1503, 1013),
      time_limit_type: 1,
      time_open_hours: night,
    }),
    takeaway('寿司尝鲜券', 6, 0, { limits: listed(operator, 1010) }),
    {
      ...takeaway('串串自由，撸串满减大礼包专享优惠券', 15, 99),
      ...ofShop(operator, 1006),
    },
    takeaway('全城通用券', 18, 158, {
      excepts: listed(operator, 1701, 1208, 1501),
      describe: '新店老店都能用，超市除外',
    }),
    takeaway('到店有礼券', 10, 128, { use_scope: ['DINE', 'PACKAGE'] }),
    takeaway('老朋友永久券', 66, 666, { lifetime: 0, use_scope: ['PLATFORM', 'SHOP'] }),
    { ...takeaway('第一杯奶茶券', 5, 15), ...ofShop(operator, 1101), claimed: 41 },
    { ...takeaway('周年庆折扣券', 0, 30, { kind: 2, discount: '8.8' }), claimed: 27 },
    { ...errand('雨天跑腿券', { money: '3.00', describe: '下雨天也准时到' }), claimed: 33 },
  ]
  return coupons.map((coupon, index) => ({ id: FIRST + index, shop_id: 0, ...coupon }))
}
