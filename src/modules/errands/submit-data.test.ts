/*
 * Checks how fixed and entered values are stored in an order's data and shown as text.
 */
import { expect, it } from 'vitest'
import { fix, newSubmitData, setValue, shownValue } from './submit-data'

it('reads the numbers that an operator has fixed as text', () => {
  const data = newSubmitData()
  const fixed = { tips: '3', ride_type: '0', pick_tail: '0012' }
  fix(
    data,
    Object.entries(fixed).map(([key, value]) => ({ key, value })),
  )
  const { tips, fields } = data
  expect([tips, fields.ride_type, fields.pick_tail]).toEqual([3, 0, '0012'])
})

// The price starts as a number, so '0.00' shows nothing, while pick_tail starts as text and keeps
// '0000'. No holder has 'colour', so its value is dropped.
it.each<[string, unknown, string]>([
  ['pick_tail', '0000', '0000'],
  ['pick_tail', '', ''],
  ['tips', 0, ''],
  ['tips', 0.5, '0.5'],
  ['price', '0.00', ''],
  ['colour', '红', ''],
])('shows the %s %j as "%s"', (name, value, text) => {
  const data = newSubmitData()
  setValue(data, name, value)
  expect(shownValue(data, name)).toBe(text)
})
