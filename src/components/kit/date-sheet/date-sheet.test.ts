// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import DateSheet from './date-sheet.vue'

/**
 * Renders both slots in place and ignores `show`, so the picker and its footer can be found inside
 * the wrapper.
 */
const Sheet = defineComponent({
  setup:
    (_, { slots }) =>
    () =>
      h('div', [slots.default?.(), slots.footer?.()]),
})

// A day outside the range moves to the nearest limit as a whole date: the 15th of March 2031
// becomes the 31st of May 2026, not a mix of both.
it.each([
  ['the chosen day', { modelValue: '2024-02-29' }, '2024-02-29'],
  ['the last day offered', { modelValue: '2031-03-15', max: '2026-05-31' }, '2026-05-31'],
  ['the first day offered', { modelValue: '', min: '2090-01-31' }, '2090-01-31'],
])('opens at %s', async (_, props, day) => {
  const sheet = mount(DateSheet, {
    props: { show: true, title: '日期', ...props },
    global: { stubs: { Sheet } },
  })
  await flushPromises()
  const chosen = sheet.findAll('.van-picker-column__item--selected')
  // Each column has one selected item; joined in order they give year, month and day.
  expect(chosen.map(column => column.text()).join('-')).toBe(day)
})
