/*
 * Runs the rules for tasks and ordinary posts on tables of states. Each state goes through
 * `stepOf`, `publisherActions` or `takerActions`, and `on` joins the names of the allowed actions,
 * so that an action too many fails as well as a missing one.
 */
import { expect, it } from 'vitest'
import { publisherActions, stepOf, takerActions } from './task'

const on = (actions: Record<string, boolean>) =>
  Object.keys(actions)
    .filter(name => actions[name])
    .join(' ')

const task = (task_status: number, refund_status = 0, status = 20) => ({
  id: 1,
  is_task: true,
  status,
  task_status,
  refund_status,
})

// With task state 20 and refund state 10, the pending refund blocks `cancel`, and `work` needs
// refund state 0 or 12, so only the taker's `refund` is left.
it.each([
  [task(0, 0, 0), '1 待支付', 'cancel pay', 'showsState'],
  [task(10, 0, 10), '1 待审核', 'cancel', 'showsState'],
  [task(10), '1 待接单', 'cancel', 'showsState'],
  [task(10, 0, 15), '1 审核不通过', 'cancel', 'showsState'],
  [task(20), '2', 'cancel', 'work'],
  [task(20, 10), '2', '', 'refund'],
  [task(20, 11), '2', 'cancel', ''],
  [task(20, 12), '2', 'cancel', 'work'],
  [task(25), '2', 'confirm', 'showsState'],
  [task(25, 10), '2', 'confirm', 'refund'],
  [task(25, 12), '2', 'confirm', ''],
  [task(30), '3 已完成', '', 'showsState'],
  [task(99), '3 已取消', '', 'showsState'],
  [task(100, 0, 50), '3 已取消', '', 'showsState'],
  [task(101, 0, 50), '3 已退款', '', 'showsState'],
  [task(102, 11, 50), '3 已退款', '', ''],
])('%j: step %s, publisher "%s", taker "%s"', (state, step, publisher, taker) => {
  // `at` counts from 0 but the table from 1. Task state 20 has no label, so the trim leaves just
  // "2".
  const { at, label = '' } = stepOf(state)
  expect(`${at + 1} ${label}`.trim()).toBe(step)
  expect(on(publisherActions(state))).toBe(publisher)
  expect(on(takerActions(state))).toBe(taker)
})

// An ordinary post can be cancelled only below status 15, a task below 40, so 15 gives nothing
// here.
it.each([
  [0, 'cancel pay'],
  [10, 'cancel'],
  [15, ''],
  [20, 'setDown'],
  [50, ''],
  [60, 'remove'],
  [70, 'remove'],
])('an ordinary post in state %d: "%s"', (status, publisher) => {
  const post = { id: 1, is_task: false, status, task_status: 0, refund_status: 0 }
  expect(on(publisherActions(post))).toBe(publisher)
})
