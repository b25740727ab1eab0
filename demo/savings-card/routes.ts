import { terms } from '../coupons/records'
import type { Endpoints } from '../protocol/call'

/** Nobody owns a savings card yet. Amounts are in thousandths of a yuan. */
const offer = { is_vip: 0, buy_count: 0, first_pay_fee: 2_900, pay_fee: 9_900, origin_fee: 15_000 }

const coupons = [
  terms('无门槛外卖券', { money: '5.00' }),
  terms('午餐满减券', { money: '6.00', min_money: '30.00' }),
  terms('夜宵折扣券', { kind: 2, discount: '8.5', min_money: '40.00' }),
  terms('跑腿券', { money: '3.00', min_money: '8.00', uses: 1 }),
  terms('周末聚餐券', { money: '15.00', min_money: '100.00' }),
]

export default {
  '/market_month_card/getConfig': () => ({
    ...offer,
    effect_day: 31,
    save_money: 30_000,
    custom_save_money: 0,
  }),

  '/market_month_card/getConfigOrigin': () => ({ ...offer, coupon_config: coupons }),
} satisfies Endpoints
