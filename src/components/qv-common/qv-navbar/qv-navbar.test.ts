// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h } from 'vue'
import { route } from '@/common/route'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { push, relaunch, start, top } from '@/platform/stack/stack'
import QvNavbar from './qv-navbar.vue'

/**
 * The render function below reads this plain variable when a screen is drawn. It isn't reactive,
 * so `show` must set it before it relaunches.
 */
let bar: InstanceType<typeof QvNavbar>['$props'] = {}

start({
  load: async () => ({ render: () => h(QvNavbar, bar) }),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})
const app = mount(ScreenStack)

/**
 * Relaunching leaves a single screen, and `onTop` pushes a second one over it. Both draw a bar
 * from the same props, so the last bar found belongs to the upper screen.
 */
async function show(props: typeof bar, { onTop = false } = {}) {
  bar = props
  relaunch(route('/pages/shop/shop', { shop_id: 1 }))
  if (onTop) push(route('/pages/orders/viewOrder', { id: 1 }))
  await flushPromises()
  return app.findAllComponents(QvNavbar).at(-1)!
}

// The labels of all buttons are joined, so '返回首页' in the second row is two buttons, back and home,
// and an empty text means no button. States come as numbers and as strings, and both must work.
it.each([
  [{}, '返回', '首页'],
  [{ homeState: 1000 }, '返回首页', '首页'],
  [{ backState: '2000' }, '', ''],
  [{ backState: 2000, homeState: '1000' }, '首页', '首页'],
  [{ backState: 3000, homeState: 3000 }, '返回', '首页'],
])('%o: "%s" above another screen, "%s" on the first', async (props, above, first) => {
  const buttons = (screen: Awaited<ReturnType<typeof show>>) =>
    screen
      .findAll('button')
      .map(button => button.attributes('aria-label'))
      .join('')
  expect(buttons(await show(props, { onTop: true }))).toBe(above)
  expect(buttons(await show(props))).toBe(first)
})

it('leaves the taps to a host that wants them', async () => {
  const first = await show({ backState: 3000, homeState: 3000 })
  await first.get('button').trigger('click')
  expect(first.emitted('homeClick')).toHaveLength(1)

  // A back tap would normally remove the upper screen. Here it must still be on top afterwards,
  // with only the event sent.
  const second = await show({ backState: 3000 }, { onTop: true })
  await second.get('button').trigger('click')
  expect(second.emitted('backClick')).toHaveLength(1)
  expect(top.value?.route.path).toBe('/pages/orders/viewOrder')
})

// The two opacities add up to 1 in each row, and 200 px shows that the fade stops at 1. The third
// value is the colour of the status bar's text, which has already turned black halfway.
it.each([
  [0, '0', '1', 'white'],
  [90, '0.5', '0.5', 'black'],
  [200, '1', '0', 'black'],
])('at %i px the solid layer has opacity %s, the clear one %s', async (scrollTop, ...expected) => {
  const screen = await show({
    type: 'transparentFixed',
    fontColor: '#333',
    transparentFixedFontColor: 'white',
    scrollTop,
  })
  const opacity = (layer: string) => screen.get<HTMLElement>(layer).element.style.opacity
  expect([opacity('.solid'), opacity('.clear'), top.value?.barText]).toEqual(expected)
})
