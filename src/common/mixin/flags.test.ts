/*
 * Pins down which loosely typed values count as switched on, and which count as empty.
 */
import { expect, test } from 'vitest'
import { mixinIsTrue, mixinSizeOf } from './flags'

test('what the server means by a switch', () => {
  const off = [null, undefined, false, 'false', 0, '0', -1, '', [], {}]
  // Lists and objects are judged by size alone, so `[0]` is on although its entry is 0.
  const on = [true, 'true', '1', 2, 'abc', [0], { a: 0 }]
  expect(off.filter(mixinIsTrue)).toEqual([])
  expect(on.filter(flag => !mixinIsTrue(flag))).toEqual([])
})

test('how much there is in a value', () => {
  // A number has no keys, so even 5 has size 0.
  expect([5, null, '', [], 'a', [0]].map(value => mixinSizeOf(value))).toEqual([
    false,
    false,
    false,
    false,
    true,
    true,
  ])
  expect(mixinSizeOf({ son: [] }, 'son')).toBe(false)
  expect(mixinSizeOf({ son: [1, 2] }, 'son', 'object')).toBe(2)
  expect(mixinSizeOf(null, 'son')).toBe(false)
})
