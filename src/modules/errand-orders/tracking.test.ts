/*
 * Checks which route `useErrandTracking` keeps when an order changes and the new request finds no
 * way. The first answer draws a line of two points, then the order is replaced while `fetch`
 * returns no data.
 */
import { effectScope, ref } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import { pause } from '@/common/action'
import { readRunOrder } from './record'
import { useErrandTracking } from './tracking'

const way = { data: { paths: [{ steps: [{ polyline: '1,1;2,2' }] }] } }
const none = { errcode: 20803, data: null }

const errand = (status: number) => {
  const fields = { position: '1,1', ride_position: '2,2' }
  const rider = { position: '3,3' }
  return readRunOrder({ id: 1, long_id: '1', kind: 'buy', actual: 1, status, fields, rider })
}

afterEach(() => void vi.restoreAllMocks())

test.each([
  [20, 'the last way stays'],
  [25, 'the way to the shop goes'],
])('while no newer way is known to a runner in state %i, %s', async status => {
  const fetching = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json(way))
  const order = ref(errand(20))
  // The scope lets the composable's watcher run without a component.
  const tracking = effectScope().run(() => useErrandTracking(() => order.value))!
  await vi.waitFor(() => expect(tracking.value?.line?.points).toHaveLength(2))

  fetching.mockImplementation(async () => Response.json(none))
  order.value = errand(status)
  await vi.waitFor(() => expect(fetching).toHaveBeenCalledTimes(2))
  // Seeing the second request is not enough: the code after its `await` must also have run before
  // the line is judged.
  await pause(0)
  expect(Boolean(tracking.value?.line)).toBe(status === 20)
})
