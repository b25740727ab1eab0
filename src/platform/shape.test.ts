/*
 * Checks how `fitted` completes a value from a blank: missing parts and those of another kind are
 * filled in, but a record that is there, such as the station, doesn't get the fields it lacks.
 */
import { expect, it } from 'vitest'
import { fitted } from './shape'

// Each row holds a name, the value, the blank and the outcome, where 'the blank' means that the
// blank comes back as it is.
it.each<[string, unknown, unknown, unknown]>([
  ['what is missing', {}, { a: '', b: [1] }, { a: '', b: [1] }],
  ['what is of another kind', { a: ['x'], b: 'x', c: 0 }, { a: '', b: [], c: false }, 'the blank'],
  ['no record', 'x', { a: '' }, 'the blank'],
  [
    'a part of a part',
    { a: { b: '王', c: null } },
    { a: { b: '', c: '' } },
    { a: { b: '王', c: '' } },
  ],
  [
    'nothing that a station lacks which was chosen in place of another',
    { site: { name: '东门' } },
    { site: { id: 3, name: '鼓楼', address: '鼓楼街1号' } },
    { site: { name: '东门' } },
  ],
  [
    'no code, which may be a text or a number',
    { a: '5', b: 5 },
    { a: 0, b: '' },
    { a: '5', b: '5' },
  ],
  ['nothing that the blank doesn’t name', { b: { c: 1 } }, { a: null }, { a: null, b: { c: 1 } }],
])('a blank stands in for %s', (_, value, blank, outcome) =>
  // Forms compare texts, so the order counts.
  expect(JSON.stringify(fitted(value, blank))).toBe(
    JSON.stringify(outcome === 'the blank' ? blank : outcome),
  ),
)
