/*
 * Follows surcharge groups from the server's list through the filter and the customer's choice to
 * the text that names the chosen items.
 */
import { expect, it } from 'vitest'
import { chosenFee, feeText, withFee } from '../surcharges'
import { offeredFees, type CustomizeFeeGroup } from './custom-fees'

/**
 * Arrives checked, so the test shows that offeredFees sets the mark anew.
 */
const item = (i: number) => ({ i, n: `item ${i}`, p: i, checked: true })
const group = (id: number, more: Partial<CustomizeFeeGroup>): CustomizeFeeGroup => ({
  id,
  name: '',
  open: '1',
  type: 'merchant',
  subs: [item(1), item(2)],
  ...more,
})

it('asks for one item of each group that holds for who delivers', () => {
  const groups = [
    group(1, {}),
    group(2, { type: 'platform' }),
    group(3, { open: 0 }),
    group(4, { subs: [] }),
    group(5, { subs: [item(7)] }),
  ]
  const offered = offeredFees(groups, '1')
  expect(offered.map(({ id }) => id)).toEqual([1, 5])
  // Group 5 has a single item and is preselected; group 1 has two and still waits for a choice.
  expect(offered.find(one => !chosenFee(one))).toBe(offered[0])
  expect(feeText(offered)).toBe('5-7')

  const first = withFee(offered, offered[0], item(1))
  expect(feeText(withFee(first, offered[0], item(2)))).toBe('1-2,5-7')
  // Without self-delivery only the platform's group is left.
  expect(offeredFees(groups, 0).map(({ id }) => id)).toEqual([2])
})
