/*
 * Checks the weights and surcharges on offer and the sum of the parcels' prices.
 */
import { expect, it } from 'vitest'
import { chargesOf, fixedFee, weightsOf } from './options'

const rule = (s: number, e: number, p: number | string) => ({ s, e, p })
const parcel = (p?: string) => ({
  expressSitesItem: { name: '' },
  pickupCode: '',
  mobileNumber: '',
  priceRuleItem: p ? { n: '', p } : {},
  imageList: [],
})

// The last rule adds to the price before it: 15 plus 2 for each kilogram from 10 on, so 10 costs
// 17 and 12 costs 21.
it.each([
  [
    'ranges, then kilogram by kilogram',
    [rule(0, 5, 10), rule(5, 10, 15), rule(10, 12, 2)],
    ['5 公斤内 10', '5-10 公斤 15', '10 公斤 17', '11 公斤 19', '12 公斤 21'],
  ],
  ['a single rule', [rule(1, 3, '0.1')], ['1 公斤 0.1', '2 公斤 0.2', '3 公斤 0.3']],
  ['a first rule above one kilogram', [rule(2, 5, 3), rule(6, 6, 1)], ['2-5 公斤 3', '6 公斤 4']],
  ['no rules', [], []],
])('offers weights by %s', (_, rules, titles) =>
  expect(weightsOf(rules).map(({ title, value }) => `${title} ${value}`)).toEqual(titles),
)

it('carries no more than 999 kilograms', () => {
  // The first rule is one entry at index 0. Kilograms 5 to 999 are 995 more, so the last has index
  // 995 and costs 1 + 995.
  const weights = weightsOf([rule(0, 5, 1), rule(5, 1500, 1)])
  expect(weights.at(-1)).toEqual({ index: 995, title: '999 公斤', value: 996 })
})

it('takes the first surcharge of each open group, unless the customer has chosen or must choose', () => {
  const group = (id: number, more: object) => ({
    id,
    name: '',
    open: 1,
    subs: [
      { i: 1, n: '', p: 1 },
      { i: 2, n: '', p: 2 },
    ],
    ...more,
  })
  const must = { default_first: '0' }
  const customize_fee = [group(1, {}), group(2, must), group(3, { open: 0 }), group(4, must)]
  const type = { id: 1, type_id: 1, name: '', kind: 'send', costs: { customize_fee } }
  // The choice is the text '2' while the item has the number 2, and they still match. Group 3 is
  // closed and drops out.
  const groups = chargesOf(type, { 4: { name: '', i: '2' } })
  expect(groups.map(({ id, subs }) => [id, subs?.map(item => item.checked)])).toEqual([
    [1, [true, false]],
    [2, [false, false]],
    [4, [false, true]],
  ])
})

// Plain addition would give 0.30000000000000004; the sum is made in cents. A parcel without a
// price adds nothing.
it('adds up the parcels without a binary remainder', () =>
  expect(fixedFee([parcel('0.1'), parcel(), parcel('0.2')])).toBe(0.3))
