/*
 * Checks the amount after one key; a key that would give a third decimal or "0.00" changes
 * nothing.
 */
import { expect, it } from 'vitest'
import { press } from './keypad'

it.each([
  ['0', '0', '0'],
  ['0', '5', '5'],
  ['0', '.', '0.'],
  ['4', '5', '45'],
  ['40', '0', '400'],
  ['1.2', '.', '1.2'],
  ['12.34', '5', '12.34'],
  ['0.0', '0', '0.0'],
  ['0.0', '5', '0.05'],
  ['0.05', 'delete', '0.0'],
  ['5', 'delete', '0'],
])('%s and the key %s give %s', (amount, key, next) => expect(press(amount, key)).toBe(next))
