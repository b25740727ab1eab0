// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import type { DateInfo } from '@/modules/time-slots'
import LocalSlots from './local-slots.vue'
import QvNewDateReserve from './qv-new-date-reserve.vue'
import SubTakeNewWmDate from './sub-take-new-wm-date.vue'

const Sheet = { template: '<div><slot /></div>' }
const open = <C extends Component>(component: C) =>
  mount(component, { global: { stubs: { Sheet } } })

afterEach(() => vi.useRealTimers())

it('offers as soon as possible once, unless the shop rests, and asks for a day not loaded', async () => {
  const picker = open(SubTakeNewWmDate)
  const info = {
    firstDateText: 'soon',
    time: 0,
    leftCurIndex: 0,
    rightCurIndex: 0,
    scrollIntoView: 'index-0',
  }
  const times = () => picker.findAll('.right button').map(button => button.text())

  picker.vm.initDate([{ hour: '12:20', timestamp: 1_800_000_000 }], 0)
  for (const [status, shown] of [
    [0, ['soon', '12:20']],
    ['0', ['soon', '12:20']],
    [1, ['12:20']],
  ] as const) {
    picker.vm.show(info, status)
    await picker.vm.$nextTick()
    expect(times()).toEqual(shown)
  }

  await picker.findAll('.left button')[2].trigger('click')
  expect(picker.emitted('getDateTime')).toEqual([[2]])
  expect(picker.text()).toContain('加载中')

  await picker.findAll('.left button')[0].trigger('click')
  picker.vm.initDate([{ hour: '09:00', timestamp: 1_800_170_000 }], 2)
  await picker.vm.$nextTick()
  expect(times()).toEqual(['12:20'])
})

it('sends the customer elsewhere when no day is left', async () => {
  const picker = open(SubTakeNewWmDate)
  await picker.setProps({ showDay: 1 })
  expect(picker.text()).not.toContain('选择其他店铺')
  picker.vm.hideToday()
  await picker.vm.$nextTick()
  expect(picker.text()).toContain('选择其他店铺')
})

it.each([
  [{}, 0, 0, ['今天', 'soon', 0]],
  [{}, 1, 1, ['明天', '00:10', +new Date(2026, 3, 1, 0, 10) / 1000]],
  [
    { isTodayFirstZero: false, isCurMinutesCeil: true },
    0,
    0,
    ['今天', '13:00', +new Date(2026, 2, 31, 13) / 1000],
  ],
  [{ twoIndexTimeInterval: '' }, 0, 1, ['今天', '13:40', +new Date(2026, 2, 31, 13, 40) / 1000]],
  [{}, 0, 500, undefined],
])('confirms a time of its own unasked: %o, day %i, row %i', async (props, day, row, answer) => {
  vi.setSystemTime(new Date(2026, 2, 31, 12, 53, 20))
  const picker = open(LocalSlots)
  await picker.setProps({ ...props, greaterTwoIndexTimeInterval: '10' })
  const info = { firstDateText: 'soon', time: 0, scrollIntoView: '' }
  picker.vm.initDate({ ...info, leftCurIndex: day, rightCurIndex: row }, 'auto')
  const chosen = picker.emitted<[DateInfo]>('confirm')?.[0][0]
  expect(chosen && [chosen.leftName, chosen.rightName, chosen.time]).toEqual(answer)
})

it('tells of another shift only', async () => {
  const picker = open(QvNewDateReserve)
  picker.vm.initDate(['noon', 'evening'], 1)
  await picker.vm.$nextTick()
  const [noon, evening] = picker.findAll('.right button')
  await evening.trigger('click')
  await noon.trigger('click')
  expect(picker.emitted('confirm')).toEqual([[0]])
})
