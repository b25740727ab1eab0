/*
 * Checks opening hours and shop refusals of delivery points against a clock fixed at 23:00, so
 * that cases without a time give the same result on every run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mixinHandleIsOrder, mixinTimeRange } from './point-limits'

const at = (time: string) => new Date(`2026-02-01T${time}`).getTime() / 1000

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.setSystemTime(at('23:00:00') * 1000)
})
afterEach(() => vi.useRealTimers())

// The end second still counts, a range may run past midnight, and a time without seconds on either
// side never matches.
test.each([
  ['08:00:00', '20:00:00', '20:00:00', true],
  ['08:00:00', '20:00:00', '20:00:01', false],
  ['08:00', '20:00', '12:00:00', false],
  ['22:00:00', '02:00:00', '23:00:00', true],
  ['22:00:00', '02:00:00', '01:59:59', true],
  ['22:00:00', '02:00:00', '02:00:01', false],
  ['22:00:00', '02:00', '23:00:00', false],
])('%s to %s at %s: %s', (start, end, time, isWithin) => {
  expect(mixinTimeRange(start, end, at(time))).toBe(isWithin)
})

test('a point is judged for the booked time and shop, afresh each time', () => {
  const point = {
    id: 1,
    name: '东门',
    address_pos: '',
    shops: [12, 13],
    open_hours: [{ start_at: '08:00:00', end_at: '20:00:00' }],
  }
  const closed = { disabledText: '该地址不在生效时间范围内', disabledOpenHours: true }
  const refused = { disabledText: '该地址不支持当前店铺配送', disabledOpenHours: false }

  expect(mixinHandleIsOrder(point)).toMatchObject({ disabled: true, ...closed })
  expect(mixinHandleIsOrder(point, at('12:00:00'), '13')).toMatchObject({
    disabled: true,
    ...refused,
  })
  // Ids are compared whole, so shop 1 isn't refused by 12 or 13. The same object is marked again,
  // which must clear the earlier texts.
  expect(mixinHandleIsOrder(point, at('12:00:00'), 1)).toMatchObject({ disabled: false })
  // Time 0 means now, which is outside the hours, but the refusal is reported first.
  expect(mixinHandleIsOrder({ ...point, shops: '12,13' }, 0, 12)).toMatchObject(refused)
})
