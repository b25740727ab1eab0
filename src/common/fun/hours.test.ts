/*
 * Checks opening hours, the next opening and the wording of times against a clock that each test
 * sets.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { saveData } from '@/platform/storage'
import { addMinutes, checkAuditTime, duration, handleIsInTime } from './hours'

// Only `Date` is faked, so real timers keep running.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => vi.useRealTimers())

/**
 * Without a zone suffix the text is read as local time, as `todayAt` does with its hours.
 */
const setClock = (time: string) => vi.setSystemTime(new Date(`2026-01-31T${time}`))

const range = (text: string) => {
  const [start_at, end_at] = text.split('-')
  return { start_at, end_at }
}

// At 02:10 the range 22:00-02:30 counts from yesterday evening, while at 02:40 it begins tonight.
// An end of 23:59 is taken as 24:00, which keeps 23:59:30 open.
test.each([
  ['22:00-02:30', '23:15:00', true],
  ['22:00-02:30', '02:10:00', true],
  ['22:00-02:30', '02:40:00', false],
  ['22:00-02:30', '21:59:59', false],
  ['00:00-23:59', '23:59:30', true],
  ['08:00-10:00', '08:00:00', true],
  ['08:00-10:00', '09:59:59', true],
  ['08:00-10:00', '10:01:00', false],
])('%s at %s: open is %s', (hours, time, isOpen) => {
  setClock(time)
  const { start_at, end_at } = range(hours)
  expect(checkAuditTime(start_at, end_at).isBusiness).toBe(isOpen)
})

const open = 0
const resting = 1

// A resting shop skips the current range: at 15:00 that is index 1, and (1 + 1) % 2 leads back to
// 08:00.
test.each([
  ['12:00', open, '14:00'],
  ['06:00', open, '08:00'],
  ['20:00', open, '08:00'],
  ['09:00', open, '08:00'],
  ['09:00', resting, '14:00'],
  ['15:00', resting, '08:00'],
])('at %s a shop of status %i opens at %s', (time, status, opening) => {
  setClock(time)
  const hours = ['08:00-10:00', '14:00-16:00'].map(range)
  expect(handleIsInTime(hours, status)).toBe(opening)
})

test('the next opening does not depend on the order of the hours', () => {
  setClock('12:00')
  expect(handleIsInTime(['14:00-16:00', '08:00-10:00'].map(range))).toBe('14:00')
  expect(handleIsInTime([])).toBe('')
})

test('a phone whose clock is behind shows no opening that is over', () => {
  setClock('12:00')
  saveData('differenceTime', 5 * 3600)
  // By the phone's own 12:00 this would be 14:00.
  expect(handleIsInTime(['08:00-10:00', '14:00-16:00'].map(range))).toBe('08:00')
})

test('times and durations in words', () => {
  expect(addMinutes('23:50:05', 15)).toBe('00:05:05')
  expect([60, '60.9', 90].map(duration)).toEqual(['60秒', '60.9秒', '1.50分'])
})
