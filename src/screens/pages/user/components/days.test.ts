import { afterEach, expect, it, vi } from 'vitest'
import { lastDayFrom } from './days'

afterEach(() => void vi.useRealTimers())

it.each([
  ['2026-01-09', '2026-02-09'],
  ['2026-05-09', '2026-06-09'],
  ['2026-05-30', '2026-06-09'],
  ['2026-06-09', '2026-06-09'],
])('searches from %s until %s at the latest', (first, last) => {
  vi.useFakeTimers({ now: new Date(2026, 5, 9, 0, 5) })
  expect(lastDayFrom(first)).toBe(last)
})
