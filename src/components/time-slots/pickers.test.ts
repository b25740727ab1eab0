// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { localSlots } from '@/modules/time-slots'
import LocalSlots from './local-slots.vue'
import QvNewDateReserve from './qv-new-date-reserve.vue'
import SubTakeNewWmDate from './sub-take-new-wm-date.vue'

const Sheet = { template: '<div><slot /></div>' }
const global = { stubs: { Sheet } }

const soonest = { firstDateText: 'soon', time: 0 }

it('offers as soon as possible first, unless the shop rests, and asks for a day not loaded', async () => {
  // An empty list is a day that hasn't been loaded; only today has a time.
  const days = [[{ hour: '12:20', timestamp: 1_800_000_000 }], [], []]
  const dateInfo = { ...soonest, leftCurIndex: 0, rightCurIndex: 0 }
  const picker = mount(SubTakeNewWmDate, { global, props: { show: true, days, dateInfo } })
  const times = () => picker.findAll('.right button').map(button => button.text())

  expect(times()).toEqual(['soon', '12:20'])
  await picker.setProps({ isResting: true })
  expect(times()).toEqual(['12:20'])

  await picker.findAll('.left button')[2].trigger('click')
  // Choosing the third day asks for it by its index, 2, and shows the loading text meanwhile.
  expect(picker.emitted('getDateTime')).toEqual([[2]])
  expect(picker.text()).toContain('加载中')

  await picker.findAll('.left button')[0].trigger('click')
  // The reply for the third day arrives after the customer has gone back to today, and must not
  // change the times on show.
  await picker.setProps({ days: [days[0], [], [{ hour: '09:00', timestamp: 1_800_170_000 }]] })
  expect(times()).toEqual(['12:20'])
})

it('moves on when today is over, and sends the customer elsewhere when no day is left', async () => {
  const tomorrow = [{ hour: '09:00', timestamp: 1_800_083_000 }]
  const picker = mount(SubTakeNewWmDate, {
    global,
    props: { show: true, days: [[], tomorrow, []] },
  })
  // Undefined means that a day has no times left, unlike the empty list of a day not loaded. The
  // mark therefore moves to tomorrow.
  await picker.setProps({ days: [undefined, tomorrow, []] })
  expect(picker.findAll('.on').map(button => button.text())).toEqual(['明天'])
  expect(picker.text()).toContain('09:00')
  expect(picker.text()).not.toContain('选择其他店铺')
  // With one day to show, tomorrow no longer counts, so today's end leaves nothing to choose.
  await picker.setProps({ showDay: 1 })
  expect(picker.text()).toContain('选择其他店铺')
})

it('begins another day with its first time, and reopens with the chosen one', async () => {
  const days = localSlots(new Date(2026, 2, 31, 12, 53), {})
  // Chosen from a list that began earlier.
  const dateInfo = { ...soonest, time: days[0][1].time, leftCurIndex: 0, rightCurIndex: 4 }
  const picker = mount(LocalSlots, { global, props: { show: true, days, dateInfo } })
  const marked = () => picker.findAll('.on').map(button => button.text())
  expect(marked()).toEqual(['今天', '13:40'])

  await picker.findAll('.left button')[1].trigger('click')
  expect(marked()).toEqual(['明天', '00:00'])
  // Looking at tomorrow without choosing a time is forgotten on closing: the list reopens at the
  // confirmed one.
  await picker.setProps({ show: false })
  await picker.setProps({ show: true })
  expect(marked()).toEqual(['今天', '13:40'])

  await picker.findAll('.right button')[0].trigger('click')
  // As soon as possible is reported as time 0, and choosing it closes the sheet.
  expect(picker.emitted('confirm')).toMatchObject([[{ rightName: 'soon', time: 0 }]])
  expect(picker.emitted('update:show')).toEqual([[false]])
})

it('tells of another shift only, also once a round has closed while the list was open', async () => {
  const picker = mount(QvNewDateReserve, {
    global,
    props: { show: true, labels: ['morning', 'noon', 'evening'], chosen: 2 },
  })
  // The morning round closes, so evening moves from index 2 to 1 while remaining the chosen shift.
  await picker.setProps({ labels: ['noon', 'evening'], chosen: 1 })
  const [noon, evening] = picker.findAll('.right button')
  await evening.trigger('click')
  await noon.trigger('click')
  // Tapping evening, already chosen, reports nothing. Noon is reported as 0, its index in the
  // shortened list.
  expect(picker.emitted('confirm')).toEqual([[0]])
})
