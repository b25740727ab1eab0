import { expect, it } from 'vitest'
import { openWindows, windowFrom } from './windows'

it.each([
  ['07:00', 0, 0, '今天 上午 11:30', 9],
  ['11:28', 0, 0, '今天 上午 11:30', 9],
  ['11:29', 0, 0, '今天 中午 14:00', 8],
  ['13:00', 0, 2, '今天 下午 20:00', 8],
  ['13:00', 1, 0, '明天 上午 11:30', 8],
  ['19:59', 0, 2, '明天 上午 11:30', 6],
])('at %s, day %i and part %i give %s, of %i windows', (time, day, part, shown, count) => {
  const windows = openWindows(new Date(`2026-12-31T${time}`))
  const { leftName, rightTitle, time: end } = windowFrom(windows, day, part)
  const ends = new Date(end * 1000).toTimeString().slice(0, 5)
  expect([`${leftName} ${rightTitle} ${ends}`, windows.length]).toEqual([shown, count])
})
