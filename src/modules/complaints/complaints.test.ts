/*
 * Checks which complaint types are found for a target, in the various shapes they may arrive in,
 * and whom an order can be complained about.
 */
import { expect, it } from 'vitest'
import type { OrderReply } from '../orders'
import { complaintTypes, subjectOfOrder } from '.'

it.each([
  ['a list', { shop: ['慢', '贵'] }, ['慢', '贵']],
  ['a list with gaps', { shop: { 1: '慢', 3: '贵' } }, ['慢', '贵']],
  ['JSON text', '{"shop":["慢","贵"]}', ['慢', '贵']],
  ['entries that are no names', { shop: ['慢', null, { id: 1 }, ''] }, ['慢']],
  ['no list for this target', { rider: ['慢'] }, []],
  ['an empty list for an empty record', [], []],
  ['nothing', null, []],
  ['a text', 'shop', []],
])('finds the types of a target in %s', (_, types, names) => {
  expect(complaintTypes(types, { type: 'shop', name: '商家' })).toEqual(names)
})

// The rider needs fields of its own and a shop that doesn't deliver itself: `self_send` "1" drops
// it in the second row, an empty list in the third.
it.each([
  [{ rider: { uid: 1 } }, '商家 骑手'],
  [{ rider: { uid: 1 }, self_send: '1' }, '商家'],
  [{ rider: [] }, '商家'],
  [{}, '商家'],
])('%j is complained about to %s', (order, names) => {
  const { targets } = subjectOfOrder(order as unknown as OrderReply)
  expect(targets.map(({ name }) => name).join(' ')).toBe(names)
})
