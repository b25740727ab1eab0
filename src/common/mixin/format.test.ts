/*
 * Checks the text that the formatters make from raw server values: prices, moments, weekdays,
 * discounts, sales counts and escaped strings. Numbers often arrive as strings, so many cases give
 * both forms.
 */
import { expect, test } from 'vitest'
import { useStore } from '@/store'
import {
  displayPrice,
  mixinCalcDiscountRate,
  mixinDate,
  mixinDump,
  mixinGetWeek,
  mixinNumFloorAdd,
  mixinSplitEnter,
  objToUrlParams,
} from './format'

test('prices in thousandths', () => {
  expect([1500, '1500', 0, '', 'x', undefined].map(value => displayPrice(value))).toEqual([
    '1.50',
    '1.50',
    0,
    0,
    0,
    0,
  ])
  // The parts are summed before dividing: 1000 + 500 + 250 = 1750 thousandths, which is 1.75.
  expect(displayPrice(1000, { price: 500 }, [{ price: '250' }])).toBe('1.75')
})

test('moments, whole and in part', () => {
  // Built from local time, as the formatter prints local time, so the test holds in any time zone.
  const moment = new Date(2026, 0, 5, 8, 3, 9).getTime() / 1000
  expect(mixinDate(moment)).toBe('2026-01-05 08:03:09')
  expect(mixinDate(String(moment), true, true, false)).toBe('2026-01-05 08:03')
  expect(mixinDate(moment, false)).toBe('08:03:09')
  expect(mixinDate(moment, false, true, false)).toBe('08:03')
  expect(mixinDate(moment, true, false)).toBe('2026-01-05')
  expect([null, 0, '0', '明天'].map(value => mixinDate(value))).toEqual(['', '', '', '明天'])
})

test('days of the week', () => {
  expect(mixinGetWeek([1, 3, 0])).toBe('周一、三、日')
  expect(mixinGetWeek('1,3,7')).toBe('周一、三、日')
  expect(mixinGetWeek([])).toBe('周一至周日')
})

test('reductions in tenths', () => {
  expect([85, 80, '90'].map(mixinCalcDiscountRate)).toEqual([8.5, 8, 9])
  // 15 of 20 gives 7.5. A reduced price of 0 counts as absent, so 80 is read as a percentage.
  expect([mixinDump(20, 15), mixinDump(85), mixinDump(80, 0)]).toEqual(['7.5折', '8.5折', '8.0折'])
})

test('sales counts are rounded down unless the operator shows them as they are', () => {
  const counts = [undefined, 99, 100, '356', 1234, 9999, 12000]
  expect(counts.map(mixinNumFloorAdd)).toEqual([
    '',
    '99',
    '100+',
    '300+',
    '1000+',
    '9999+',
    '9999+',
  ])
  // The setting lives in the store, so it is changed only after the rounded counts are checked.
  useStore().settings.sales_show_type = '0'
  expect(mixinNumFloorAdd(356)).toBe('356')
})

test('texts as the server writes them', () => {
  expect(mixinSplitEnter('one\\ntwo\\r\\nthree')).toEqual(['one', 'two', 'three'])
  expect(objToUrlParams({ name: '%E5%BA%97', off: '100%' })).toBe('name=店&off=100%')
})
