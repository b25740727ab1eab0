// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { saveData } from '@/platform/storage'
import { timeLeft, useCountdown } from './countdown'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function open() {
  const atZero = vi.fn()
  let countdown!: ReturnType<typeof useCountdown>
  const widget = mount({
    setup() {
      countdown = useCountdown(atZero)
      return () => null
    },
  })
  return { ...countdown, atZero, close: () => widget.unmount() }
}

it('reaches a deadline by the clock of the server, also on a phone that slept', () => {
  // This puts the server's clock 600 seconds ahead of the phone's, so a deadline 900 seconds from
  // now by the phone is only 300 away.
  saveData('differenceTime', 600)
  const { left, until, atZero } = open()
  until(Math.floor(Date.now() / 1000) + 900)
  expect(left.value).toBe(300)

  // Moving the system time fires no timer, much like sleep. The next tick finds the end 100
  // seconds past, shows 0 rather than a negative number, and plans no further tick.
  vi.setSystemTime(Date.now() + 400_000)
  vi.advanceTimersByTime(5000)
  expect(left.value).toBe(0)
  expect(atZero).toHaveBeenCalledOnce()
})

// Each such start takes the grace of 3 seconds, NaN included, as it isn't above 0 either. With a
// restart at every zero, `atZero` runs at 3 and 6 seconds, so twice within 7.
it.each([0, -20, NaN])('waits before it acts on a start at %d, each time', seconds => {
  const { start, atZero } = open()
  atZero.mockImplementation(() => start(seconds))
  start(seconds)
  expect(atZero).not.toHaveBeenCalled()
  vi.advanceTimersByTime(7000)
  expect(atZero).toHaveBeenCalledTimes(2)
})

it.each(['stop', 'close'] as const)('does not act after a %s', end => {
  const countdown = open()
  countdown.start(2)
  countdown[end]()
  vi.advanceTimersByTime(5000)
  expect(countdown.atZero).not.toHaveBeenCalled()
})

// The brief form drops the hours only below 3600 seconds. Two days and 59 seconds therefore keep
// their "00" hours in both forms.
it.each([
  [899, '00:14:59', '14:59'],
  [3600, '01:00:00', '01:00:00'],
  [2 * 86_400 + 59, '2:00:00:59', '2:00:00:59'],
])('words %d seconds', (seconds, full, brief) => {
  expect([timeLeft(seconds), timeLeft(seconds, 'brief')]).toEqual([full, brief])
})
