// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h, reactive } from 'vue'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { back, pressBack, push, start } from '@/platform/stack/stack'
import Sheet from './sheet.vue'

/**
 * Shared by both tests; the first one leaves its sheets closed for the second.
 */
const open = reactive<Record<string, boolean>>({})

/**
 * Reads `open` while rendering, so setting a name there shows its sheet, and a sheet that closes
 * itself writes back.
 */
const sheet = (name: string, yields = false) =>
  h(
    Sheet,
    { yields, show: open[name] ?? false, 'onUpdate:show': show => (open[name] = show) },
    () => name,
  )

start({
  load: async path => ({
    render: () =>
      path.includes('index')
        ? [sheet('first'), sheet('second'), sheet('offers', true), sheet('coupons', true)]
        : h('p'),
  }),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})
const app = mount(ScreenStack)

it('puts the newest sheet on top and gives it the back button while its screen is seen', async () => {
  await flushPromises()
  // Each opening is flushed on its own, because depth is given out when the watcher runs. Set
  // together, the sheets would not be numbered in this order.
  for (const name of ['second', 'first']) {
    open[name] = true
    await flushPromises()
  }
  const [first, second] = app
    .findAll<HTMLElement>('.sheet')
    .map(({ element }) => Number(element.style.zIndex))
  // The elements come in document order, yet "first" was opened last and so lies higher.
  expect(first).toBeGreaterThan(second)

  push('/pages/user/set')
  pressBack()
  // The sheets' screen is covered by the new one, so neither of them takes the press.
  expect(open).toEqual({ first: true, second: true })

  back()
  pressBack()
  expect(open).toEqual({ first: false, second: true })
  // Lets the closed sheet give up its hold on the back button before the next press.
  await flushPromises()
  pressBack()
  expect(open).toEqual({ first: false, second: false })
})

// "first" is an ordinary sheet, so it hides both yielding ones although "offers" is older. Once it
// closes, "offers" goes before "coupons", which was opened later. At each step only one sheet is
// drawn, and the press closes that one.
it('keeps sheets that yield away from the eye and the back button until it is their turn', async () => {
  for (const name of ['offers', 'first', 'coupons']) {
    open[name] = true
    await flushPromises()
  }
  for (const name of ['first', 'offers', 'coupons']) {
    expect(app.findAll('.sheet').map(sheet => sheet.text())).toEqual([name])
    pressBack()
    await flushPromises()
  }
})
