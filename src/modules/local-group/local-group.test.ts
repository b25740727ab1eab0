/*
 * Checks the wording and the stock state that localGroupFacts derives from goods and their deal,
 * both during the deal and after it.
 */
import { describe, expect, it } from 'vitest'
import { localGroupFacts, type LocalGroupGoods } from '.'

const goods = { id: 1, title: '小面', price: '19.8', total_sales: 7, monthly_sales: 3 }

describe('a deal for the neighbourhood', () => {
  // The cast lets a case give only the deal fields it needs; `more` sets fields of the goods
  // themselves.
  const facts = (localGroup: LocalGroupGoods['localGroup'], more = {}) =>
    localGroupFacts({ ...goods, localGroup, ...more } as LocalGroupGoods, { shop_sale_type: 0 })

  it('names its limits while it runs', () => {
    // 9.9 of 19.8 is half the price, hence 5.0折.
    const deal = { status: 1, price: 9.9, is_limit_buy: 2, limit_buys: 1, stock_mode: 2, stocks: 4 }
    expect(facts({ ...deal, is_limit_date: 1, limit_date: [1, 2, 3] })).toMatchObject({
      price: 9.9,
      formerPrice: '19.8',
      band: '5.0折 限购1份',
      sales: '销量7',
      terms: ['到期自动退', '仅剩4份', '周一、二、三可用'],
      isSoldOut: false,
    })
  })

  it('is ordinary goods once it has ended', () => {
    const ended = facts({ status: 3, price: 9.9 })
    expect(ended).toMatchObject({ price: '19.8', band: '', terms: [], isSoldOut: true })
    // The goods' own stock of 0 sells out even a running deal.
    expect(facts({ status: 1 }, { open_good_stocks: 1, good_stocks: 0 }).isSoldOut).toBe(true)
  })
})
