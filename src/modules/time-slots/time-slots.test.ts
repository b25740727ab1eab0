import { expect, it } from 'vitest'
import { localSlots } from '.'

const at = (time: string) => new Date(`2026-03-31T${time}:20`)

it.each([
  ['12:03', '40', '10', 67, '12:50', '23:50'],
  ['22:55', 40, 10, 2, '23:40', '23:50'],
  ['23:30', 40, 10, 1, '23:59', '23:59'],
  ['22:51', 5, 5, 12, '23:00', '23:55'],
  ['12:00', 0, 0, 72, '12:00', '23:50'],
])('at %s, %s minutes ahead and %s apart', (now, delay, step, count, first, last) => {
  const [today] = localSlots(at(now), delay, step, 1)
  expect([today.length, today[0].name, today.at(-1)!.name]).toEqual([count, first, last])
})

it('offers the whole of the days that follow', () => {
  const [, tomorrow, ...more] = localSlots(at('23:30'), 40, '10', '3')
  expect(more).toHaveLength(1)
  expect(tomorrow).toHaveLength(144)
  expect(tomorrow[0]).toEqual({ name: '00:00', time: new Date(2026, 3, 1).getTime() / 1000 })
})
