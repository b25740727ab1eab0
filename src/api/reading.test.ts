import { expect, it } from 'vitest'
import { readable } from '@/platform/shape'
import { storedShapes } from '@/platform/stored-shapes'
import { rows } from './reading'
import { boardIndex, errandType, foundGoods, maybeWithId, savingsCard } from './shapes'

const errand = { id: 12, kind: 'buy' }
const row = { id: 1 }
const found = { id: 1, shop: { id: 7 } }

it.each([
  ['an empty list', rows, null, null],
  ['a list with a bad row', foundGoods, [found, { id: 2, shop: null }, null], [found]],
  ['a list of bad rows only', foundGoods, [{ id: 2, shop: null }], undefined],
  ['an empty record', boardIndex, [], {}],
  ['an empty record that needs an id', maybeWithId, [], null],
  ['a record in place of a list', rows, {}, undefined],
  ['another record', maybeWithId, { name: 'x' }, undefined],
  [
    'an empty list in a record',
    errandType,
    { ...errand, fields_parsed: {} },
    { ...errand, fields_parsed: [] },
  ],
  ['a bad row further down', savingsCard, { card_config: [row, {}] }, { card_config: [row] }],
  [
    'a setting of another kind',
    storedShapes.settings,
    { od_allow: 1, od_allow_tips: [] },
    { od_allow: 1 },
  ],
])('reads %s', (_, shape, sent, read) => {
  expect(readable(sent, shape)).toEqual(read)
})
