/*
 * Pins down the edge cases of reading codes, JSON text and amounts of money: missing, damaged or
 * oddly typed input, and rounding.
 */
import { expect, test } from 'vitest'
import { cents, code, isOne, parseJson, same, yuan } from '.'
import { mathFloor, thousandths } from './thousandths'

test('a missing code is not 0', () => {
  // `Number` alone would turn '' and null into 0.
  expect([0, '0', '', null, undefined].map(value => code(value) === 0)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ])
  expect([1, '1', true].every(isOne)).toBe(true)
  expect([same(12, '12'), same(undefined, ''), same(0, '')]).toEqual([true, true, false])
})

test('JSON text that may be bad, missing or read already', () => {
  expect(parseJson('["a"]', [])).toEqual(['a'])
  // '' and '[' fail to parse, 'null' parses to null, and the last two aren't text, yet all end at
  // the fallback.
  for (const bad of ['', '[', 'null', null, undefined]) expect(parseJson(bad, [])).toEqual([])
  expect(parseJson(['a'], [])).toEqual(['a'])
})

test('amounts add up exactly', () => {
  // In cents: 510 + 1120 + 1370 + 0 = 3000.
  const sum = ['5.1', 11.2, '13.70', ''].reduce((total: number, amount) => total + cents(amount), 0)
  expect([sum, yuan(sum)]).toEqual([3000, '30.00'])
})

// Decimals are cut or padded to three digits: '1.2349' gives '1' + '234', '.5' gives '500'.
test.each([
  ['2.01', 2010],
  ['1.15', 1150],
  ['0.07', 70],
  ['100.1', 100_100],
  ['1.', 1000],
  ['.5', 500],
  ['+3', 3000],
  ['1.234', 1234],
  ['1.2349', 1234],
  [12.34, 12_340],
  ['', 0],
  ['1.2.3', NaN],
  ['1e3', NaN],
  ['-1', NaN],
  ['一', NaN],
])('%s yuan are %s thousandths', (typed, amount) => expect(thousandths(typed)).toBe(amount))

test('thousandths are shown as whole cents, never more than there are', () => {
  // 12,345 thousandths are 1234.5 cents, cut to 1234 and shown as 12.34.
  expect([2300, '1150', 12_345, 5000, 9, 4_350_019, undefined, 'x'].map(mathFloor)).toEqual([
    2.3, 1.15, 12.34, 5, 0, 4350.01, 0, 0,
  ])
})
