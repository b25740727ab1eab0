// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import CategoryRail, { type Place } from './category-rail.vue'

/**
 * happy-dom does no layout, so sizes are defined on the element itself, where they hide the
 * inherited getters.
 */
const measure = (element: Element, sizes: Record<string, number>) =>
  Object.entries(sizes).forEach(([name, value]) => Object.defineProperty(element, name, { value }))

// Centring puts the entry's middle at the rail's middle: 400 + 60 / 2 - 300 / 2 = 280 across, 700
// + 50 / 2 - 600 / 2 = 425 down. The host's offset for index 2 is 70 * 2 = 140.
it.each([
  ['to the middle of a row', {}, { left: 280 }],
  ['to the middle of a column', { upright: true }, { top: 425 }],
  ['as far as its host says', { offset: ({ index }: Place) => 70 * index }, { left: 140 }],
])('scrolls the current entry %s', async (_, options, place) => {
  const rail = mount(CategoryRail, { props: { entries: [...'甲乙丙'], current: 0, ...options } })
  const scrollTo = vi.spyOn(rail.element, 'scrollTo')
  measure(rail.element, { clientWidth: 300, clientHeight: 600 })
  measure(rail.element.children[2], {
    offsetLeft: 400,
    offsetWidth: 60,
    offsetTop: 700,
    offsetHeight: 50,
  })

  await rail.setProps({ current: 2 })
  expect(scrollTo.mock.calls).toEqual([[{ ...place, behavior: 'smooth' }]])
})
