/*
 * Checks how raw fees become the three displayed prices of a card.
 */
import { expect, it } from 'vitest'
import { cardPrice, type CardFees } from '.'

/**
 * Without `buy_count` the count is NaN, which isn't below 1, so the ordinary fee applies.
 */
const fees = { first_pay_fee: 2900, pay_fee: '9900', origin_fee: 15_000 }

// The first card saves 15000 - 2900 = 12100, shown as 12.10. A saving of 0 stays distinct from
// false, which means none to show.
it.each<[string, CardFees, unknown[]]>([
  ['the first card', { ...fees, buy_count: 0 }, ['2.90', '15.00', '12.10']],
  ['another card', { ...fees, buy_count: 1 }, ['9.90', '15.00', '5.10']],
  [
    'no price for newcomers',
    { ...fees, first_pay_fee: 0, buy_count: 0 },
    ['9.90', '15.00', '5.10'],
  ],
  ['a card for somebody unknown', fees, ['9.90', '15.00', '5.10']],
  ['a former price that still holds', { ...fees, origin_fee: 9900 }, ['9.90', '9.90', 0]],
  ['no former price', { ...fees, origin_fee: 0 }, ['9.90', false, false]],
  ['a former price that was lower', { ...fees, origin_fee: 9000 }, ['9.90', '9.00', false]],
])('prices %s', (_, offer, [now, before, saved]) => {
  expect(cardPrice(offer)).toEqual({ now, before, saved })
})
