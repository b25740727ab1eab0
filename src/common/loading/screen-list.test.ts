// @vitest-environment happy-dom
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { ApiReply } from '@/api/service'
import { screenKey } from '@/platform/stack/hooks'
import { back, push, start, top } from '@/platform/stack/stack'
import { changing } from '../changes'
import { pause } from '../rate'
import { useScreenList } from './screen-list'

// The tests share one stack, so a list left mounted could load again when a later test covers and
// uncovers the screen.
enableAutoUnmount(afterEach)

start({
  load: async () => ({ render: () => null }),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})

/**
 * Two rows at two per page make a full page, so a list fed with this never ends by itself.
 */
const full = { status: 1, msg: '', data: [1, 2], per: 2 }

const rowHeight = 100

/** A list on a screen with room for so many rows. */
function open(
  ask: (page: number) => Promise<ApiReply<number[]>>,
  room = 5,
  options?: Parameters<typeof useScreenList<ApiReply<number[]>>>[1],
) {
  let list!: ReturnType<typeof useScreenList<ApiReply<number[]>>>
  const scroller = {
    scrollTop: 0,
    clientHeight: room * rowHeight,
    // A getter, since the height must grow with the rows. Like a real scroller's, it is never less
    // than the visible height.
    get scrollHeight() {
      return Math.max(room, list.rows.length) * rowHeight
    },
  }
  const screen = Object.assign(top.value!, { scroller })
  mount(
    {
      setup: () => void (list = useScreenList(ask, options)),
      render: () => null,
    },
    { global: { provide: { [screenKey]: { screen, bottom: new Set(), pullDown: new Set() } } } },
  )
  return list
}

// With room for 5, four rows still leave the end in view and six don't. With 5.9, six rows end
// only 10 pixels below the edge, which still counts as the end, so a fourth page follows.
it.each([
  ['fill', 5, 6],
  ['pass the end of', 5.9, 8],
])('loads on until the rows %s the screen', async (_, room, rows) => {
  const ask = vi.fn(async () => full)
  const list = open(ask, room)
  await list.restart()
  await flushPromises()
  expect(list.rows).toHaveLength(rows)
  await list.restart()
  await flushPromises()
  // Two rounds of three pages make 6 requests, and two of four make 8, the same numbers as the
  // rows.
  expect(ask).toHaveBeenCalledTimes(rows)
})

it('waits while the screen is covered, and goes on when it is seen again', async () => {
  const ask = vi.fn(async () => full)
  const list = open(ask)
  push('/pages/user/set')
  await list.restart()
  await flushPromises()
  expect(ask).toHaveBeenCalledOnce()
  back()
  await flushPromises()
  expect(list.rows).toHaveLength(6)
})

it('goes on after a failure only when the customer comes back', async () => {
  const ask = vi.fn(async (page: number) => (page < 2 ? full : { ...full, status: 0 }))
  const list = open(ask)
  await list.restart()
  await flushPromises()
  push('/pages/user/set')
  await flushPromises()
  expect(ask).toHaveBeenCalledTimes(2)
  // One row is a short page, so the repeated request for page 2 also ends the list.
  ask.mockResolvedValue({ ...full, data: [3] })
  back()
  await flushPromises()
  expect(list).toMatchObject({ rows: [1, 2, 3], ended: true, failed: false })
})

it('stops at a page that brings nothing new', async () => {
  const ask = vi.fn(async () => full)
  // The row count stays at 2 after the second page, so the watcher that loads on isn't triggered
  // again.
  await open(ask, 5, { join: () => [1, 2] }).restart()
  await flushPromises()
  expect(ask).toHaveBeenCalledTimes(2)
})

it('reads a change that was made on another screen once', async () => {
  // The delay lets a reading still be under way when the customer returns. Two rows of three end
  // the list, so each full reading is one request.
  const ask = vi.fn(async () => {
    await pause(1)
    return { ...full, per: 3 }
  })
  const list = open(ask, 5, { of: { kind: 'address' } })
  await list.restart()
  push('/pages/user/set')
  await flushPromises()
  await changing({ kind: 'address', id: 1 }, Promise.resolve())
  back()
  await pause(10)
  expect(ask).toHaveBeenCalledTimes(2)
  push('/pages/user/set')
  await flushPromises()
  back()
  await flushPromises()
  // A list named by a key is renewed on each way back, even without a change.
  expect(ask).toHaveBeenCalledTimes(3)
})
