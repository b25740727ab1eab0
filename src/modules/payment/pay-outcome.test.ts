import { expect, it } from 'vitest'
import { payOutcome } from './pay-outcome'

it.each([
  ['99', false, 'cancelled'],
  [100, true, 'cancelled'],
  [10, true, 'paid'],
  ['10', false, 'paid'],
  ['0', false, 'unpaid'],
  [0, true, 'cancelled'],
  [undefined, false, 'unpaid'],
])('status %s, code closed %s: %s', (status, isClosed, outcome) => {
  expect(payOutcome(status, isClosed)).toBe(outcome)
})
