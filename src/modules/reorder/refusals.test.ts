/*
 * Checks the reasons for which a past order can't be ordered again, from absurd quantities to
 * goods that are gone. The tables build order lines with `linesOf`, where the first change applies
 * to goods 1, the second to goods 2 and so on. Several rows hold more than one reason, so they
 * also fix which one is reported.
 */
import { expect, it } from 'vitest'
import type { Goods } from '../goods'
import type { SourceLine } from './copy'
import { barred, gone, hasQuantity, lacksRequired, type ShopNow } from './refusals'

/**
 * The title differs from the line's 旧名, which shows whether a message names the goods of today or
 * those of the order.
 */
const goods = (id: number) => ({ id, title: `面${id}`, price: 9, status: 0 })
/**
 * `good_id` is text while the goods have numbers as ids, so matching them has to bridge the types.
 */
const linesOf = (...changes: Partial<Goods>[]): SourceLine[] =>
  changes.map((change, at) => ({
    good_id: String(at + 1),
    title: '旧名',
    price: 9,
    quantity: 1,
    dump_starts: 0,
    good_info: { ...goods(at + 1), ...change },
  }))

it('takes only quantities that a customer can have ordered', () => {
  const [line] = linesOf({})
  const quantities = [1, '250', 0, -1, 1.5, '', 'abc', 1e9, 'Infinity']
  expect(quantities.filter(quantity => hasQuantity({ ...line, quantity }))).toEqual([1, '250'])
})

// One goods of a category is enough: goods 2 satisfies category 5 in the second row. Each of
// `requires` must have been bought, so goods 3 fails the third.
it.each<[ShopNow, boolean]>([
  [{}, false],
  [{ requires: [goods(1), goods(2)], required_cate_goods: { 5: [goods(3), goods(2)] } }, false],
  [{ requires: [goods(1), goods(3)] }, true],
  [{ required_cate_goods: { 5: [goods(1)], 6: [goods(3)] } }, true],
])('finds whether an order of goods 1 and 2 lacks what %j requires', (shop, lacks) => {
  expect(lacksRequired(linesOf({}, {}), shop)).toBe(lacks)
})

const special = { is_dump: '1', dump_starts: 2 }

// In the first row each goods meets only part of a condition, so nothing is barred. `special` with
// a shop limit meets two conditions, and the earlier in `bars` wins. Between lines, the earlier
// line wins, whatever the order of `bars`.
it.each<[Partial<Goods>[], ShopNow, boolean, string?]>([
  [[{ is_dump: 1 }, { dump_starts: 2 }, { is_new_buy: 1 }], {}, false],
  [[{}], { dump_good_limit_buy_num: 4 }, true],
  [[{}, special], { dump_good_limit_buy_num: '4' }, true, '店铺开启促销商品购买限制'],
  [[special, { is_new_buy: 1 }], {}, true, '有折扣商品且有最低起购'],
  [[{ is_new_buy: '1' }, special], {}, true, '有限新用户商品'],
  [[{}, { type: 'GROUP' }], {}, false, '有套餐或团购商品'],
  [[{ type: 'LOCAL_GROUP' }], {}, false, '有套餐或团购商品'],
])('bars %j in the shop %j for the first reason', (changes, shop, isReturning, reason) => {
  expect(barred(linesOf(...changes), shop, isReturning)).toBe(reason)
})

/**
 * As text, '9' would sort after '10', so this stock is short only if compared as numbers.
 */
const scarce = { good_starts: '10', good_stocks: '9' }

it.each<[Partial<Goods>[], string?]>([
  [[{ status: '0' }, scarce, { ...scarce, open_good_stocks: 1, good_stocks: 10 }]],
  [[{ status: '1' }, {}], '面1已下架'],
  [[{ status: 1 }, { status: 2 }], '面2已售罄'],
  [[{ ...scarce, open_good_stocks: 1 }], '面1已售罄'],
])('names the last of %j that is gone', (changes, text) => {
  expect(gone(linesOf(...changes))).toBe(text)
})

it('names deleted goods as the order does', () => {
  expect(gone([{ ...linesOf({})[0], good_info: null }])).toBe('旧名已售罄')
})
