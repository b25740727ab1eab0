/*
 * Checks which address ownEnd takes for the customer's own.
 */
import { expect, it } from 'vitest'
import { ownEnd } from './ends'

const form = (...names: string[]) => ({
  forms: names.map((form_name, id) => ({
    id,
    type: 'address',
    form_name,
    label_name: '',
    tips_text: '',
  })),
})

// "rider" and "rider_simple" count as two fields of one end, so a "buy" finds no "receive" among
// them and gets undefined.
it.each([
  ['send', ['rider_simple', 'content', 'receive_simple'], 'receive'],
  ['drive', ['rider', 'receive'], 'rider'],
  ['drive', ['receive'], 'receive'],
  ['buy', ['rider', 'rider_simple'], undefined],
  ['send', ['rider', 'rider', 'receive'], undefined],
  ['send', ['content'], undefined],
])('for "%s" with %j, the customer is at the end "%s"', (kind, names, end) =>
  expect(ownEnd({ kind, ...form(...names) })).toBe(end),
)
