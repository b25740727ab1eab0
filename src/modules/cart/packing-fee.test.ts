/*
 * Checks `is_packfee` row by row: the level, fee type, scenes, `self_send` and table, then the
 * expected answer.
 */
import { expect, test } from 'vitest'
import { is_packfee } from './packing-fee'

test.each([
  ['shop', 1, ['platform'], 0, '', true],
  ['shop', '1', ['platform'], '0', '', true],
  ['goods', 1, ['platform'], 0, '', false],
  ['goods', 2, ['merchant'], 1, '', true],
  ['shop', 1, ['merchant'], 0, '', false],
  ['shop', 1, ['platform'], 0, 7, false],
  ['shop', 1, ['platform', 'fetch-dine'], 0, 7, true],
  ['shop', 1, undefined, 0, '', false],
] as const)(
  '%s, type %s, for %s, self_send %s, table %j',
  (level, type, scenes, self, table, fee) => {
    // `as const` makes the scenes read-only, so they are copied into the mutable array that the
    // parameter takes.
    expect(is_packfee(level, type, scenes && [...scenes], self, table)).toBe(fee)
  },
)
