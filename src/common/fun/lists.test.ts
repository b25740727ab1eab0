/*
 * Checks lookups and sums over rows with mixed codes, and how a page of rows joins a list.
 */
import { expect, test } from 'vitest'
import { array_indexOf, array_sum, array_sumEx, getList_handle } from './lists'

/**
 * The ids and prices mix text with numbers, and `b` is a gap that has to be skipped.
 */
const cart = { a: { id: '7', price: '1.5' }, b: undefined!, c: { id: 8, price: 2 } }

test('rows are found and added up whether their codes are numbers or text', () => {
  expect(array_indexOf([cart.a, cart.c], 'id', '8')).toBe(1)
  expect(array_indexOf(cart, 'id', 8)).toBe('c')
  expect(array_indexOf([cart.a], 'id', 9)).toBe(-1)
  expect(array_sum(cart, 'price')).toBe(3.5)
  expect(array_sumEx(cart, 'id', 7, 'price')).toBe('1.50')
  expect(array_sumEx(cart, 'id', 9, 'price')).toBe('0.00')
})

const rows = (count: number) => Array.from({ length: count }, (_, row) => row)

// Each case starts from 20 rows. The number returned is that of the page just added, not the
// following one. Without `per`, a short page can't be known to be the last.
test.each([
  ['a short first page', 1, { status: 1, data: rows(3), per: 10 }, 3, -1],
  ['a full third page', 3, { status: 1, data: rows(10), per: 10 }, 30, 3],
  ['an empty later page', 3, { status: 1, data: [], per: 10 }, 20, -1],
  ['a page of unknown size', 2, { status: 1, data: rows(3) }, 23, 2],
  ['a refused page', 3, { status: 0, data: rows(0) }, 0, -1],
])('%s', (_, page, reply, length, next) => {
  const [list, following] = getList_handle(rows(20), page, reply)
  expect([list.length, following]).toEqual([length, next])
})
