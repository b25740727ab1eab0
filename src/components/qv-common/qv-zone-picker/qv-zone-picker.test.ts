// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { getZoneByPid } from '@/api/api-list'
import QvZonePicker from './qv-zone-picker.vue'

vi.mock('@/api/api-list', () => ({ getZoneByPid: vi.fn() }))

/**
 * Maps a parent's id to the names beneath it, starting from 0. The names serve as ids too, so a
 * chosen row leads directly to its children.
 */
const tree: Record<string, string[]> = {
  0: ['江南', '海东'],
  江南: ['云澜', '青溪'],
  海东: ['望海'],
  云澜: ['澜江'],
  望海: ['港湾', '灯塔'],
}

/**
 * Every reply waits for this promise. A test that replaces it holds back the requests made from
 * then on.
 */
let line = Promise.resolve()

vi.mocked(getZoneByPid).mockImplementation(async fields => {
  await line
  const data = tree[String(fields?.pid)].map(name => ({ id: name, name }))
  return { status: 1, msg: '', data } as never
})

/**
 * Draws the content and the footer in place, because the confirm button sits in the footer slot.
 */
const Sheet = defineComponent({
  setup:
    (_, { slots }) =>
    () =>
      h('div', [slots.default?.(), slots.footer?.()]),
})

it('confirms nothing until the cities are those of the chosen province', async () => {
  const picker = mount(QvZonePicker, { props: { column: 2 }, global: { stubs: { Sheet } } })
  await flushPromises()

  let answer = () => {}
  line = new Promise(resolve => (answer = resolve))
  const confirm = picker.get('.main-button')
  // Both taps happen before the next render.
  picker.findAll<HTMLElement>('li')[1].element.click()
  // 海东 is chosen but its cities are still on their way, so confirming now would pair it with a
  // city of 江南.
  await confirm.trigger('click')
  expect(picker.emitted('confirm')).toBeUndefined()

  answer()
  await flushPromises()
  await confirm.trigger('click')
  expect(picker.get('.zone-picker').text()).toBe('海东 - 望海')
})

// Without `column` there are three levels. Choosing 海东 moves the second to 望海 with no tap, and the
// third must then list what belongs to 望海, or 灯塔 couldn't be found.
it('takes the city that it moved to by itself', async () => {
  const picker = mount(QvZonePicker, { global: { stubs: { Sheet } } })
  await flushPromises()
  for (const name of ['海东', '灯塔']) {
    await picker
      .findAll('li')
      .find(row => row.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  await picker.get('.main-button').trigger('click')
  await flushPromises()
  expect(picker.get('.zone-picker').text()).toBe('海东 - 望海 - 灯塔')
})
