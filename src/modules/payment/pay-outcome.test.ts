/*
 * Checks that a status gives the same outcome as text or number, and that none means unpaid.
 */
import { expect, it } from 'vitest'
import { payOutcome } from './pay-outcome'

it.each([
  ['99', 'unpaid'],
  [100, 'cancelled'],
  ['10', 'paid'],
  ['0', 'unpaid'],
  [undefined, 'unpaid'],
])('status %s: %s', (status, outcome) => {
  expect(payOutcome(status)).toBe(outcome)
})
