/*
 * Checks the fixed version and variant digits, both with separators and without.
 */
import { expect, test } from 'vitest'
import { uuid } from './ids'

test('ids have the layout of version 4', () => {
  expect(uuid()).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/)
  expect(uuid('')).toMatch(/^[\da-f]{12}4[\da-f]{19}$/)
})
