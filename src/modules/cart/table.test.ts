/*
 * Checks that each shop keeps its own table, that a newer table replaces the old one, and that a
 * seat lapses.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { sitDown, tableAt } from './table'

afterEach(() => void vi.useRealTimers())

it('is kept while the customer also orders at another shop of the food court', () => {
  sitDown(1, 11)
  sitDown(2, 21)
  sitDown(2, 22)
  expect([tableAt(1), tableAt(2)]).toEqual([11, 22])
})

it('is free by the evening, even if the screen that named it is loaded again', () => {
  vi.useFakeTimers({ now: new Date('2026-06-09T12:30') })
  sitDown('1701', '170101')
  vi.setSystemTime(new Date('2026-06-09T14:30'))
  expect([tableAt(1701), tableAt(1303)]).toEqual(['170101', undefined])

  vi.setSystemTime(new Date('2026-06-09T18:00'))
  // Naming the same table again keeps its old start, so 5.5 hours after 12:30 it stays lapsed.
  sitDown('1701', '170101')
  expect(tableAt(1701)).toBeUndefined()
  sitDown('1701', '170102')
  expect(tableAt(1701)).toBe('170102')
})
