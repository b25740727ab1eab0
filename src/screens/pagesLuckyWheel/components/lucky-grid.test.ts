// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import LuckyGrid from './lucky-grid.vue'

const list = Array.from({ length: 8 }, (_, index) => ({ id: index + 1, name: `奖品${index}` }))
const run = vi.fn<Element['animate']>()

beforeEach(() => {
  vi.useFakeTimers()
  Element.prototype.animate = run
  run.mockClear()
})
afterEach(() => void vi.useRealTimers())

function open() {
  const grid = mount(LuckyGrid, { props: { list } })
  const { start } = grid.vm as unknown as { start: (id: unknown, duration: number) => void }
  return { grid, start }
}

it('ends each run on its own prize, whatever is asked for meanwhile', () => {
  const { grid, start } = open()
  start(8, 6000)
  vi.advanceTimersByTime(7139)
  start(3, 6000)
  expect(grid.emitted('end')).toBeUndefined()
  vi.advanceTimersByTime(1)
  expect(grid.emitted('end')).toEqual([[list[7]]])

  start(8, 0)
  vi.advanceTimersByTime(80)
  expect(grid.emitted('end')).toEqual([[list[7]], [list[7]]])
})

it('stays where it is for a prize that it lacks, and can run again', () => {
  const { grid, start } = open()
  start('3', 6000)
  expect(grid.emitted('error')).toEqual([['没有找到该中奖id 3']])
  expect(run).not.toHaveBeenCalled()
  start(3, 6000)
  expect(run).toHaveBeenCalledOnce()
})

it('ends with its screen', () => {
  const { grid, start } = open()
  start(3, 6000)
  grid.unmount()
  vi.runAllTimers()
  expect(grid.emitted('end')).toBeUndefined()
})
