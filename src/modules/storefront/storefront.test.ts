import { describe, expect, it } from 'vitest'
import type { LocalGroupGoods } from './local-group'
import { localGroupFacts } from './local-group'
import { isPeakHour } from './peak-hours'
import { shopCouponWords, type ShopCoupon } from './shop-coupon'
import { firstDelivery, shopState } from './state'

const goods = { id: 1, title: '小面', price: '19.8', total_sales: 7, monthly_sales: 3 }

describe('a deal for the neighbourhood', () => {
  const facts = (localGroup: LocalGroupGoods['localGroup'], more = {}) =>
    localGroupFacts({ ...goods, localGroup, ...more } as LocalGroupGoods, { shop_sale_type: 0 })

  it('names its limits while it runs', () => {
    const deal = { status: 1, price: 9.9, is_limit_buy: 2, limit_buys: 1, stock_mode: 2, stocks: 4 }
    expect(facts({ ...deal, is_limit_date: 1, limit_date: [1, 2, 3] })).toMatchObject({
      price: 9.9,
      formerPrice: '19.8',
      band: ['5.0折', '限购1份'],
      notes: ['销量7', '到期自动退', '仅剩4份', '周一、二、三可用'],
      isSoldOut: false,
    })
  })

  it('is ordinary goods once it has ended', () => {
    const ended = facts({ status: 3, price: 9.9 })
    expect(ended).toMatchObject({ price: '19.8', notes: ['销量7'], isSoldOut: true })
    expect(ended.band).toBeUndefined()
    expect(facts({ status: 1 }, { open_good_stocks: 1, good_stocks: 0 }).isSoldOut).toBe(true)
  })
})

it.each([
  [
    { kind: 2, discount: '8.5', min_money: '30.00', expired_at: 0 },
    '8.5折|满30元，打8.5折|永久有效',
  ],
  [{ kind: 1, money: '5.00', min_money: '20.00', lifetime: 7 }, '¥5|满¥20使用|有效期：7天'],
])('a coupon %j reads %s', (coupon, words) => {
  expect(Object.values(shopCouponWords(coupon as unknown as ShopCoupon)).join('|')).toBe(words)
})

it.each([
  ['11:00', '13:00', '12:00:00', true],
  ['11:00', '13:00', '11:00:00', false],
  ['11:00', '13:00', '13:00:00', false],
  ['22:00', '02:00', '23:00:00', false],
])('from %s to %s, %s is busy: %s', (start_at, end_at, clock, isBusy) => {
  expect(isPeakHour([{ start_at, end_at }], new Date(`2026-05-01T${clock}`))).toBe(isBusy)
})

it.each([
  [0, 1, '营业中', ''],
  [1, 1, '可预约', '17:45'],
  [1, 0, '休息中', ''],
  [3, 1, '整顿中', ''],
  [6, 1, undefined, ''],
])('a shop in state %s/%s is %s', (status, is_contract, word, first) => {
  const shop = { id: 1, name: '面馆', status, is_contract, fast_order_delivery_time: '17:45' }
  expect(shopState(shop)?.word).toBe(word)
  expect(firstDelivery(shop)).toBe(first)
})
