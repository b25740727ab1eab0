/*
 * Checks which rider and home address comeBack leaves for the next order. Each case stores an
 * absence under a fake clock, moves the clock on, and reads both hand-overs back with peek.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { clearData, saveData } from '@/platform/storage'
import { give, peek } from '../hand-over'
import { comeBack } from './absence'

beforeEach(() => {
  clearData()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

it.each([
  ['nothing is open', {}, undefined, undefined],
  ['a form about something else is open', { open: ['clubDrafts:'] }, undefined, undefined],
  ['the home still shows the address', { shown: true }, undefined, 2],
  ['an order is open', { open: ['errandDrafts:11'] }, undefined, 2],
  ['it was a short while', { hours: 4 }, { uid: 7 }, 2],
])('what the next order begins with after an absence: %s', (_, given, runner, address) => {
  // A case overrides just what it names. Six hours make 21,600 seconds, past the 18,000 at which
  // comeBack starts to drop things; four make 14,400.
  const { hours, open, shown } = { hours: 6, open: [], shown: false, ...given }
  give('selectRiderInfo', { uid: 7 } as never)
  give('homeAddress', { title: '', address: '', location: '', addressId: 2 })
  saveData('isMyAddress', shown)
  saveData('absence', { since: Date.now() / 1000, open })
  vi.advanceTimersByTime(hours * 3_600_000)
  comeBack()
  expect([peek('selectRiderInfo'), peek('homeAddress')?.addressId]).toEqual([runner, address])
})
