/*
 * Checks when `paintOnce` calls `paint`, which is mocked, so no canvas is needed. The call counts
 * add up over the loop: returning to width 1 paints a third time, as only the last picture is
 * kept.
 */
import { expect, it, vi } from 'vitest'
import { paintOnce } from './once'
import { paint } from './paint'

vi.mock('./paint', () => ({ paint: vi.fn(async ({ width }) => `${width} wide`) }))

it('paints a layout once, and anew after another one or a failure', async () => {
  const own = paintOnce()
  for (const [width, times] of [
    [1, 1],
    [1, 1],
    [2, 2],
    [1, 3],
  ]) {
    expect(await own({ width, items: [] })).toBe(`${width} wide`)
    expect(paint).toHaveBeenCalledTimes(times)
  }
  vi.mocked(paint).mockRejectedValueOnce(new Error('no picture'))
  await expect(own({ width: 3, items: [] })).rejects.toThrow('no picture')
  expect(await own({ width: 3, items: [] })).toBe('3 wide')
})
