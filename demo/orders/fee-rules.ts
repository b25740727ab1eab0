import { clockAt } from '../time-zone'

/** What a delivery costs beyond the shop's basic fee, and the same in words. Amounts are in yuan. */

/** Kilometres that the basic fee covers. */
const NEAR = 3
export const NIGHT = { start_at: '22:00', end_at: '06:00', price: 2 }
const LARGE_ORDER = { from: 200, price: 3 }
/** The operator's share of the basic fee of a shop that delivers by itself. */
export const SERVICE_FEE = 1
export const USUAL_PER_KILOMETRE = 1

export const furtherKilometres = (metres: number) => Math.ceil(Math.max(0, metres / 1000 - NEAR))

export function nightSurcharge(time: number) {
  const clock = clockAt(time)
  return clock >= NIGHT.start_at || clock < NIGHT.end_at ? NIGHT.price : 0
}

export const goodsSurcharge = (goods: number) => (goods >= LARGE_ORDER.from ? LARGE_ORDER.price : 0)

const furtherRule = (perKilometre: number) =>
  `超过${NEAR}公里，每公里加${perKilometre}元，不足1公里按1公里计`

export const runnerRules = (perKilometre = USUAL_PER_KILOMETRE) => [
  `${NEAR}公里内只收基础配送费，金额以各店铺标示为准`,
  furtherRule(perKilometre),
  `${NIGHT.start_at}至次日${NIGHT.end_at}的订单加${NIGHT.price}元，预约单按送达时间计`,
  `商品满${LARGE_ORDER.from}元的大额订单加${LARGE_ORDER.price}元`,
]

export const shopRules = (basic: number, perKilometre: number) => [
  `本店自行配送，${NEAR}公里内${basic}元（含平台服务费）`,
  furtherRule(perKilometre),
]

export const serviceRules = [`商家自配送订单，平台从配送费中收取${SERVICE_FEE}元服务费`]
