/*
 * Checks the search history against stored texts, then the price, sales text and link of found
 * goods. Table rows override a shared record, so each shows just the fields that decide its case.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { getData, saveData } from '@/common/fun'
import type { Settings } from '@/store/types'
import { foundPrice, foundRoute, foundSales, rememberWord, searchedWords, type FoundGoods } from '.'

// A fresh Pinia keeps store state from leaking between tests.
beforeEach(() => setActivePinia(createPinia()))

const ten = [...'abcdefghij']

// Adding k to ten words drops j, the oldest; adding j again only moves it to the front. Broken
// JSON counts as no history.
it.each([
  ['', ' 面 ', [' 面 ']],
  [JSON.stringify(ten), 'k', ['k', ...ten.slice(0, 9)]],
  [JSON.stringify(ten), 'j', ['j', ...ten.slice(0, 9)]],
  ['["面', '粥', ['粥']],
  ['[null,{},"面"]', '粥', ['粥', '面']],
])('with %s stored, remembers %j', (stored, word, words) => {
  saveData('historyhSearchWords', stored)
  expect(rememberWord(word)).toEqual(words)
  expect(JSON.parse(getData('historyhSearchWords'))).toEqual(words)
  expect(searchedWords()).toEqual(words)
})

const goods: FoundGoods = { id: 5, title: '面', price: '10', shop: { id: 1, name: '面馆' } }
const reduced = { is_dump: '1', dump_money: '8' }

// With `dump_disabled` 1 the special price is ignored, so the market type decides: 3 gives 7, but
// 6 keeps 10.
it.each([
  [{ ...reduced, dump_disabled: '0' }, '8', '10'],
  [{ ...reduced, dump_disabled: 1 }, '10', ''],
  [{ ...reduced, dump_disabled: 1, market_type: 3, market_price: '7' }, '7', '10'],
  [{ market_type: 6, market_price: '7' }, '10', ''],
])('prices %j', (record, now, before) => {
  // `toEqual` ignores undefined properties, so `word` needs no mention here.
  expect(foundPrice({ ...goods, ...record })).toEqual({ now, before })
})

// The third row wants total sales but has none, so the monthly figure steps in.
it.each<[Partial<FoundGoods>, Settings, string]>([
  [{ total_sales: 90, monthly_sales: 7 }, { shop_sale_type: 0 }, '已售90'],
  [{ total_sales: 90, monthly_sales: 7 }, { shop_sale_type: 1 }, '月售7'],
  [{ monthly_sales: '7' }, { shop_sale_type: '0' }, '月售7'],
  [{}, {}, ''],
])('tells the sales of %j with %j: %s', (record, settings, text) => {
  expect(foundSales({ ...goods, ...record }, settings)).toBe(text)
})

it('opens goods of a flash sale at their ordinary price, and a gather discount as such', () => {
  const detail = '/pages/shop/goods?vfrom=shop-search&good_id=5'
  // `foundRoute` blanks `seckill`, so the link carries no trace of it.
  const flashSale = { ...goods, market_type: 3, seckill: { seckill_id: 7 } }
  expect(foundRoute(flashSale)).toBe(detail)
  expect(foundRoute({ ...goods, market_type: '4' })).toBe(detail + '&is_gether=1')
})
