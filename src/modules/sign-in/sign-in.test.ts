/*
 * Checks that the first log alone decides a reward's caption and whether there is an id to claim
 * it by, with statuses as numbers or strings.
 */
import { expect, it } from 'vitest'
import { claimOf, type StreakReward } from '.'

it.each<[StreakReward['logs'], string, unknown]>([
  [undefined, '未达成', undefined],
  [[], '未达成', undefined],
  [[{ id: 7, status: 0 }], '领取', 7],
  [[{ id: 7, status: '0' }], '领取', 7],
  [[{ id: 7, status: '1' }], '已领取', undefined],
  // Only the newest counts.
  [
    [
      { id: 8, status: 0 },
      { id: 7, status: 1 },
    ],
    '领取',
    8,
  ],
])('with the logs %j a reward reads %s', (logs, caption, log_id) => {
  // `toEqual` lets a missing `log_id` match undefined.
  expect(claimOf({ logs })).toEqual({ caption, log_id })
})
