import { expect, test } from 'vitest'
import { cents, code, isOne, parseJson, same, yuan } from '.'

test('a missing code is not 0', () => {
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
  for (const bad of ['', '[', 'null', null, undefined]) expect(parseJson(bad, [])).toEqual([])
  expect(parseJson(['a'], [])).toEqual(['a'])
})

test('amounts add up exactly', () => {
  const sum = ['5.1', 11.2, '13.70', ''].reduce((total: number, amount) => total + cents(amount), 0)
  expect([sum, yuan(sum)]).toEqual([3000, '30.00'])
})
