// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { SignedOut, StepEnded } from '@/api/service'
import { events } from '@/platform/events'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { back, push, start } from '@/platform/stack/stack'
import { useStore } from '@/store'
import { enter, useDelay, useRepeat } from '.'
import { route } from '../route'

const open = ref(false)
const turn = vi.fn<() => unknown>()
/**
 * Reassigned by each widget that mounts. After the unmount it still holds the closed widget's
 * function, so a test can call it late.
 */
let delay: ReturnType<typeof useDelay>

const Widget = defineComponent({
  setup() {
    delay = useDelay()
    useRepeat(1000, turn).start()
    return () => null
  },
})

const load = vi.fn<() => unknown>()
const Goods = {
  setup() {
    enter(load, { patience: 3000 })
    return () => null
  },
}

start({
  load: async path =>
    path.includes('goods')
      ? Goods
      : { render: () => (path.includes('index') && open.value ? h(Widget) : h('p')) },
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})
// One stack serves all tests, so a test that pushes a screen also goes back from it. Otherwise the
// widget's screen would stay hidden in the next one.
mount(ScreenStack)

beforeEach(async () => {
  vi.useFakeTimers()
  turn.mockReset()
  load.mockReset()
  // Fake timers must be in place first: mounting the widget starts its repetition, whose first
  // timeout would otherwise run on the real clock.
  open.value = true
  await flushPromises()
})
afterEach(async () => {
  open.value = false
  await flushPromises()
  vi.useRealTimers()
})

/** Makes the next run hang until the returned function is called. */
function slowTurn() {
  let end = () => {}
  turn.mockReturnValueOnce(new Promise<void>(resolve => (end = resolve)))
  return () => end()
}

it('repeats while the screen is seen, also after a failure, until a turn says no', async () => {
  turn.mockRejectedValueOnce(new StepEnded('offline'))
  await vi.advanceTimersByTimeAsync(2000)
  expect(turn).toHaveBeenCalledTimes(2)

  push('/pages/user/set')
  await vi.advanceTimersByTimeAsync(5000)
  expect(turn).toHaveBeenCalledTimes(2)
  back()
  // The 5000 ms have room for several turns, but the first one after the return gives false and
  // ends the repetition: 2 + 1 = 3.
  turn.mockReturnValueOnce(false)
  await vi.advanceTimersByTimeAsync(5000)
  expect(turn).toHaveBeenCalledTimes(3)
})

it('begins no turn before the last has ended, even when the screen was left meanwhile', async () => {
  const end = slowTurn()
  await vi.advanceTimersByTimeAsync(1000)
  push('/pages/user/set')
  await flushPromises()
  // Being seen again asks for the next turn, but the hanging one still counts as running, so no
  // timer starts until it ends.
  back()
  await vi.advanceTimersByTimeAsync(5000)
  expect(turn).toHaveBeenCalledTimes(1)
  end()
  await vi.advanceTimersByTimeAsync(1000)
  expect(turn).toHaveBeenCalledTimes(2)
})

it('does nothing more for a widget that has gone, whatever was still under way', async () => {
  const end = slowTurn()
  const late = vi.fn()
  await vi.advanceTimersByTimeAsync(1000)
  // This timer is pending at the unmount and gets cleared; the later call is turned down because
  // the widget has closed.
  delay(500, late)
  open.value = false
  await flushPromises()
  end()
  delay(500, late)
  await vi.advanceTimersByTimeAsync(5000)
  expect(turn).toHaveBeenCalledTimes(1)
  expect(late).not.toHaveBeenCalled()
})

// The goods screen's patience is 3000 ms. A start-up that ends at 2000 cancels that timer and
// causes the only load; one that ends at 4000 adds a second to the load from 3000.
it.each([
  ['in time', 2000, [0, 1]],
  ['late', 4000, [1, 2]],
])('loads a shared screen when the start-up ends %s', async (_, takes, loads) => {
  push(route('/pages/shop/goods', { good_id: 1, is_share: true }))
  await vi.advanceTimersByTimeAsync(takes)
  const before = load.mock.calls.length
  events.emit('start_index', undefined)
  await vi.advanceTimersByTimeAsync(5000)
  expect([before, load.mock.calls.length]).toEqual(loads)
  back()
})

it.each([
  ['after none', {}, 2],
  ['after an expired one', { login: true, token: 'old' }, 2],
  ['but not with the same one', { login: true, token: 'new' }, 1],
])(
  'loads once more when the customer comes back with another login, %s',
  async (_, userInfo, loads) => {
    useStore().userInfo = userInfo
    const comeBack = async () => {
      push('/pagesLogin/login/login')
      await flushPromises()
      back()
      await flushPromises()
      return load.mock.calls.length
    }
    load.mockRejectedValueOnce(new SignedOut())
    push(route('/pages/shop/goods', { good_id: 1 }))
    await flushPromises()
    expect(await comeBack()).toBe(1)
    useStore().userInfo = { login: true, token: 'new' }
    // A token other than the one of the first load runs it again, once: the second return finds
    // `new` already used.
    expect([await comeBack(), await comeBack()]).toEqual([loads, loads])
    back()
  },
)
