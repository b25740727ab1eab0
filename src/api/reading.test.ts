/*
 * Runs raw server data through `readable` with one shape per case and compares the outcome. A case
 * gives its name, the shape, what was sent and what should be read. The outcome is null for data
 * that counts as absent, undefined for data that doesn't fit, and otherwise the list or record in
 * its corrected form.
 */
import { expect, it } from 'vitest'
import { readable } from '@/platform/shape'
import { storedShapes } from '@/platform/stored-shapes'
import { rows } from './reading'
import {
  boardIndex,
  errandType,
  foundGoods,
  maybeWithId,
  profile,
  recognisedAddress,
  savingsCard,
  texts,
} from './shapes'

/**
 * `record` writes what it has read back into the object it was given, so each case for
 * `errandType` spreads this into a new object.
 */
const errand = { id: 12, kind: 'buy' }
const row = { id: 1 }
const found = { id: 1, shop: { id: 7 } }
const field = { type: 'input', form_name: 'price' }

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
  [
    'lines without a name between the fields of a form',
    errandType,
    { ...errand, forms: [{ type: 'separate' }, field, { type: 'bgSeparate', form_name: null }] },
    {
      ...errand,
      forms: [{ type: 'separate', form_name: '' }, field, { type: 'bgSeparate', form_name: '' }],
    },
  ],
  [
    'a form whose field lacks a name',
    errandType,
    { ...errand, forms: [{ type: 'input' }] },
    undefined,
  ],
  [
    'a phone number of digits, and a name that is null',
    recognisedAddress,
    { info: { phone: 13800138000, name: null } },
    { info: { phone: '13800138000', name: '', address: '', detail: '' } },
  ],
  ['tags of digits', texts, [1989, '老店'], ['1989', '老店']],
  ['a customer without a zone', profile, { zone_id: '0' }, { zone_id: 0 }],
  ['a bad row further down', savingsCard, { card_config: [row, {}] }, { card_config: [row] }],
  [
    'a setting of another kind',
    storedShapes.settings,
    { od_allow: 1, od_allow_tips: [] },
    { od_allow: 1 },
  ],
])('reads %s', (_, shape, sent, read) => {
  // `toEqual` tells null from undefined, which are different outcomes here, but takes a key that
  // holds undefined for a missing one.
  expect(readable(sent, shape)).toEqual(read)
})
