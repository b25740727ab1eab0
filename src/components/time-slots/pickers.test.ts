// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { localSlots } from '@/modules/time-slots'
import LocalTimes from './local-slots.vue'
import Shifts from './qv-new-date-reserve.vue'
import ServerTimes from './sub-take-new-wm-date.vue'

const Sheet = { template: '<div><slot /></div>' }
const global = { stubs: { Sheet } }

it('offers as soon as possible once, unless the shop rests, and asks for a day not loaded', async () => {
  const picker = mount(ServerTimes, { global })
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
  const picker = mount(ServerTimes, { global })
  await picker.setProps({ showDay: 1 })
  expect(picker.text()).not.toContain('选择其他店铺')
  picker.vm.hideToday()
  await picker.vm.$nextTick()
  expect(picker.text()).toContain('选择其他店铺')
})

it('begins another day with its first time, and reopens with the chosen one', async () => {
  const place = { leftCurIndex: 0, rightCurIndex: 1, scrollIntoView: 'index-1' }
  const dateInfo = { ...place, firstDateText: 'soon', time: 0 }
  const days = localSlots(new Date(2026, 2, 31, 12, 53), {})
  const picker = mount(LocalTimes, { global, props: { show: true, days, dateInfo } })
  const marked = () => picker.findAll('.on').map(button => button.text())
  expect(marked()).toEqual(['今天', '13:40'])

  await picker.findAll('.left button')[1].trigger('click')
  expect(marked()).toEqual(['明天', '00:00'])
  await picker.setProps({ show: false })
  await picker.setProps({ show: true })
  expect(marked()).toEqual(['今天', '13:40'])

  await picker.findAll('.right button')[0].trigger('click')
  expect(picker.emitted('confirm')).toMatchObject([[{ rightName: 'soon', time: 0 }]])
  expect(picker.emitted('update:show')).toEqual([[false]])
})

it('tells of another shift only', async () => {
  const picker = mount(Shifts, {
    global,
    props: { show: true, labels: ['noon', 'evening'], chosen: 1 },
  })
  const [noon, evening] = picker.findAll('.right button')
  await evening.trigger('click')
  await noon.trigger('click')
  expect(picker.emitted('confirm')).toEqual([[0]])
})
