import type { Endpoints } from '../protocol/call'

export default {
  /** Nobody owns a savings card yet. Amounts are in thousandths of a yuan. */
  '/market_month_card/getConfig': () => ({
    is_vip: 0,
    buy_count: 0,
    effect_day: 31,
    save_money: 30_000,
    custom_save_money: 0,
    first_pay_fee: 2_900,
    pay_fee: 9_900,
    origin_fee: 15_000,
  }),
} satisfies Endpoints
