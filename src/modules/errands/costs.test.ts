/*
 * Checks the price rules that `costRules` derives from the costs of a type of errand, including
 * the units and which groups are left out.
 */
import { expect, it } from 'vitest'
import { costRules } from './costs'
import type { RunTypeCosts } from './records'

/**
 * Flattens each group into its title followed by one line per rule.
 */
const shown = (costs: RunTypeCosts) =>
  costRules(costs).flatMap(({ title, rules }) => [
    title,
    ...rules!.map(({ name, p, unit }) => `${name} ${p}${unit}`),
  ])

const near = [{ m: 3000, p: 5 }]

// Metres are shown as kilometres, so 5500 becomes "5.50公里". An empty `drive_ranges` leaves the
// delivery ranges in use, while a filled one replaces them.
it.each<[string, RunTypeCosts, string[]]>([
  [
    'distance',
    { delive_ranges: [...near, { m: '1000', p: '2' }], drive_ranges: [] },
    ['里程收费标准', '3.00公里内 5元', '超出1.00公里 2元/公里'],
  ],
  [
    'distance of a driver',
    { delive_ranges: near, drive_ranges: [{ m: 5500, p: 38 }] },
    ['里程收费标准', '5.50公里内 38元'],
  ],
  [
    'weight',
    {
      delive_weights: [
        { s: 1, e: 5, p: '0.00' },
        { s: 5, e: 10, p: 2 },
        { s: 10, e: 50, p: 1 },
      ],
    },
    ['物品重量计费', '1-5公斤不加价 0.00元', '5-10公斤加 2元', '10-50每公斤加 1元'],
  ],
  [
    'services, leaving out groups without a price',
    {
      tool_cars: null,
      customize_fee: [{ id: 1, name: '保价', open: 1, subs: [] }],
      night_service_bases: [{ n: '夜间', d: '22点后', p: 5 }],
      service_bases: [{ n: '上楼', p: 3 }],
    },
    ['其它', '夜间(22点后) 5元', '上楼 3元'],
  ],
])('tells what an errand costs by %s', (_, costs, text) => {
  expect(shown(costs)).toEqual(text)
})
