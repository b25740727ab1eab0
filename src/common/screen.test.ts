/*
 * Tests `useRepeat` and `useDelay` inside a real screen stack under fake timers. One widget on the
 * index screen starts a repeat of 1000 ms as it is set up. Pushing another screen hides it, while
 * setting `open` to false unmounts it with its screen still there. Each test gets a fresh widget,
 * because the hooks around it switch `open` on and off.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { StepEnded } from '@/api/service'
import ScreenStack from '@/platform/stack/ScreenStack.vue'
import { back, push, start } from '@/platform/stack/stack'
import { useDelay, useRepeat } from './screen'

const open = ref(false)
const turn = vi.fn<() => unknown>()
let delay: ReturnType<typeof useDelay>

const Widget = defineComponent({
  setup() {
    delay = useDelay()
    useRepeat(1000, turn).start()
    return () => null
  },
})

start({
  load: async path => ({
    render: () => (path.includes('index') && open.value ? h(Widget) : h('p')),
  }),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})
mount(ScreenStack)

beforeEach(async () => {
  vi.useFakeTimers()
  turn.mockReset()
  open.value = true
  await flushPromises()
})
afterEach(async () => {
  open.value = false
  await flushPromises()
  vi.useRealTimers()
})

/** A turn that lasts until it is told to end. */
function slowTurn() {
  // The promise runs its callback at once, so `end` is already the resolver when this returns. It
  // resolves with undefined, not false, so the repeat goes on afterwards.
  let end = () => {}
  turn.mockReturnValueOnce(new Promise<void>(resolve => (end = resolve)))
  return () => end()
}

it('repeats while the screen is seen, also after a failure, until a turn says no', async () => {
  // The first turn fails at 1000 ms, and the second still comes at 2000 ms.
  turn.mockRejectedValueOnce(new StepEnded('offline'))
  await vi.advanceTimersByTimeAsync(2000)
  expect(turn).toHaveBeenCalledTimes(2)

  push('/pages/shop/shop')
  await vi.advanceTimersByTimeAsync(5000)
  expect(turn).toHaveBeenCalledTimes(2)
  back()
  turn.mockReturnValueOnce(false)
  // Back on the screen, a whole period passes before the third turn. That one returns false, so
  // the remaining four seconds bring no other.
  await vi.advanceTimersByTimeAsync(5000)
  expect(turn).toHaveBeenCalledTimes(3)
})

it('begins no turn before the last has ended, even when the screen was left meanwhile', async () => {
  const end = slowTurn()
  await vi.advanceTimersByTimeAsync(1000)
  push('/pages/shop/shop')
  await flushPromises()
  back()
  // The return to the screen asks for a next turn, but the unfinished one blocks it. Only its end
  // starts a new period.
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
  delay(500, late)
  open.value = false
  await flushPromises()
  // The repeat was never stopped, so the end of this turn may ask for another. The delay refuses
  // it because the widget is closed, as it does the second `late`; the first `late` had its timer
  // cleared on unmounting.
  end()
  delay(500, late)
  await vi.advanceTimersByTimeAsync(5000)
  expect(turn).toHaveBeenCalledTimes(1)
  expect(late).not.toHaveBeenCalled()
})
