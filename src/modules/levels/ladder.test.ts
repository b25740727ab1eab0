/*
 * Checks how `readLevels` finds the customer's level and words each level's standing, with
 * `current` given as a boolean, a number or a text.
 */
import { expect, it } from 'vitest'
import { readLevels } from './ladder'

const silver = { id: 1, name: '白银会员', expire_date: '' }
const gold = { id: 2, name: '黄金会员', expire_date: '2027-01-31到期' }
const black = { id: 3, name: '黑金会员', expire_date: '' }

// `own` counts the plain membership put in front: gold, at index 1 of the reply, gives 2. A
// trailing `full` stands for `isFull`.
it.each([
  ['none', [silver, gold, black], 0, '已达成 未达成 未达成 未达成'],
  ['gold', [silver, { ...gold, current: true }, black], 2, '已达成 已达成 2027-01-31到期 未达成'],
  [
    'silver',
    [
      { ...silver, current: '1' },
      { ...gold, current: '0' },
    ],
    1,
    '已达成 已达成 未达成',
  ],
  ['the last', [silver, { ...gold, current: 1 }], 2, '已达成 已达成 2027-01-31到期 full'],
  ['no list at all', null, 0, '已达成'],
])('tells what a customer has reached whose level is %s', (_, levels, own, standings) => {
  const shown = readLevels(levels)
  expect(shown.own).toBe(own)
  const words = shown.list.map(({ standing }) => standing)
  expect([...words, ...(shown.isFull ? ['full'] : [])].join(' ')).toBe(standings)
})
