import { expect, it } from 'vitest'
import { canAfford } from '.'

it.each([
  ['price and points are equal', 39_000, '19500', 2, true],
  ['one thousandth is missing', 38_999, 19_500, 2, false],
  ['it is free', 0, 0, 1, true],
  ['it is free, but the points are unknown', undefined, 0, 1, false],
  ['the price is unknown', 39_000, undefined, 1, false],
])('when %s, points suffice: %s for %s × %s: %s', (_, points, price, quantity, enough) => {
  expect(canAfford(points, { price }, quantity)).toBe(enough)
})
