// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { screenKey } from '@/platform/stack/hooks'
import { back, push, start, top } from '@/platform/stack/stack'
import { clearData, getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Settings } from '@/store/types'
import { broadcastPause } from './broadcast-pause'
import Broadcast from './broadcast.vue'

/**
 * The cast lets the rows pass missing bounds and texts that are no numbers.
 */
const between = (broadcast_second_start?: unknown, broadcast_second_end?: unknown) =>
  ({ broadcast_second_start, broadcast_second_end }) as Settings

// With 8 to 20 the highest draw is 8 + floor(0.999 * 13) = 20. With 10 to 6 it is 7, so the start
// wins. A bound that can't be read makes the sum NaN, which falls back to 5.
it.each([
  [2, 3, [5, 5]],
  [10, 6, [10, 10]],
  ['8', '20', [8, 20]],
  [8, undefined, [5, 5]],
  ['', 20, [5, 5]],
  ['soon', 20, [5, 5]],
])('pauses between %s and %s for %j seconds', (start, end, pauses) => {
  expect([0, 0.999].map(luck => broadcastPause(between(start, end), luck))).toEqual(pauses)
})

// Empty screens are enough here: push and back only have to cover and uncover the home.
start({
  load: async () => ({ render: () => null }),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})

beforeEach(() => {
  clearData()
  vi.useFakeTimers()
  // Equal bounds leave nothing to chance, so a pause lasts exactly 10 seconds.
  useStore().settings = between(10, 10)
})
afterEach(() => vi.useRealTimers())

function open() {
  const bubble = mount(Broadcast, {
    global: { provide: { [screenKey]: { screen: top.value } } },
  })
  const after = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return bubble.text()
  }
  return { ...bubble, after, show: bubble.vm.show }
}

// The stored 7 is past the end of three entries, and 1 is stored before any name appears. The
// checks fall at 9, 10, 13, 20 and 30 seconds; the entry without a name never shows. The second
// list must not replace the first while that one is running.
it('names one buyer after the other, from where the last run stopped', async () => {
  saveData('broadcastIndex', 7)
  const { show, after } = open()
  show([{ nick_name: '阿杰' }, {}, { nick_name: '晴天' }])
  show([{ nick_name: '另一个' }])
  expect(getData('broadcastIndex')).toBe(1)
  expect(await after(9)).toBe('')
  expect(await after(1)).toContain('阿杰')
  expect(await after(3)).toBe('')
  expect(await after(7)).toBe('')
  expect(await after(10)).toContain('晴天')
  expect(getData('broadcastIndex')).toBe(1)
})

// Nine of ten seconds are over when the home is covered. Back on it, the pause starts anew instead
// of going on with the last second.
it('rests while the home is covered', async () => {
  const { show, after } = open()
  show([{ nick_name: '阿杰' }])
  await after(9)
  push('/pages/user/set')
  await nextTick()
  expect(await after(60)).toBe('')
  back()
  await nextTick()
  expect(await after(9)).toBe('')
  expect(await after(1)).toContain('阿杰')
})
