/*
 * Checks the calculated times against fixed local dates, then looks up and chooses entries in the
 * same lists. Row numbers include today's extra first entry.
 */
import { expect, it } from 'vitest'
import { chooseSlot, localSlots, slotAgain } from '.'

/**
 * The 20 extra seconds show that times are counted from whole minutes.
 */
const at = (time: string) => new Date(`2026-03-31T${time}:20`)
const spaced = (delay: string | number, step: string | number) => ({
  open_hours_arrived_delay_minute: delay,
  arrived_minutes_step: step,
})

// At 12:03 plus 40 minutes it is 12:43, rounded up to 12:50, which leaves 670 minutes or 67 times.
// At 23:30 the sum passes midnight, so one time in the day's last minute remains.
it.each([
  ['12:03', '40', '10', 67, '12:50', '23:50'],
  ['12:03', '', '', 67, '12:50', '23:50'],
  ['22:55', 40, 10, 2, '23:40', '23:50'],
  ['23:30', 40, 10, 1, '23:59', '23:59'],
  ['22:51', 5, 5, 12, '23:00', '23:55'],
  ['12:00', 0, 0, 72, '12:00', '23:50'],
])('at %s, %s minutes ahead and %s apart', (now, delay, step, count, first, last) => {
  const [[soonest, ...today], ...later] = localSlots(at(now), spaced(delay, step), { showDay: 1 })
  expect(soonest.time).toBe(0)
  expect([today.length, today[0].name, today.at(-1)!.name]).toEqual([count, first, last])
  expect(later).toEqual([])
})

it('offers the whole of the days that follow', () => {
  const [, tomorrow, ...more] = localSlots(at('23:30'), spaced(40, '10'), { showDay: '3' })
  expect(more).toHaveLength(1)
  expect(tomorrow).toHaveLength(144)
  expect(tomorrow[0]).toEqual({ name: '00:00', time: new Date(2026, 3, 1).getTime() / 1000 })
})

// 1440 minutes hold 28 whole steps of 50, so the last time is 27 × 50 = 1350 minutes, or 22:30.
it('ends each day a little early if the times do not fill it', () => {
  const [, ...later] = localSlots(at('12:03'), spaced(40, 50))
  expect(later.map(slots => slots.at(-1)!.name)).toEqual(['22:30', '22:30'])
})

// 12:45 precedes the first listed time, 12:50, so its row is -1, yet the day is still found. 18:30
// is 34 steps after 12:50, plus one for the first entry.
it.each<[string, string, string[] | undefined]>([
  ['between two times', '12:45', ['今天', '12:45', '-1']],
  ['after midnight', '18:30', ['今天', '18:30', '35']],
  ['tomorrow', '2026-04-01T00:20', ['明天', '00:20', '2']],
  ['that is over', '12:00', undefined],
])('finds a time again that was chosen earlier: one %s', (_, time, found) => {
  const now = at('12:03')
  const chosen = time.length > 5 ? new Date(time) : new Date(`2026-03-31T${time}`)
  const answer = slotAgain(localSlots(now, spaced(40, 10)), +chosen / 1000, now)
  expect(answer && [answer.leftName, answer.rightName, String(answer.rightCurIndex)]).toEqual(found)
})

it.each([
  [true, 0, 0, ['今天', 'soon', 0]],
  [true, 1, 1, ['明天', '00:10', +new Date(2026, 3, 1, 0, 10) / 1000]],
  [false, 0, 0, ['今天', '12:53', +new Date(2026, 2, 31, 12, 53) / 1000]],
  [true, 0, 500, undefined],
])('chooses a time unasked: soonest %s, day %i, row %i', (isTodayFirstZero, day, row, answer) => {
  // Without the leading zero entry, row 0 is the current minute, not the first delayed time.
  const days = localSlots(at('12:53'), {}, { isTodayFirstZero })
  const place = { leftCurIndex: day, rightCurIndex: row }
  const chosen = chooseSlot(days, { ...place, firstDateText: 'soon' })
  expect(chosen && [chosen.leftName, chosen.rightName, chosen.time]).toEqual(answer)
  if (chosen) expect(chosen).toMatchObject(place)
})
